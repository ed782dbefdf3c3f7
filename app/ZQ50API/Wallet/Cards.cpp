/*
 * Lists the user's gift cards and coupons, and activates new ones by number and password. The
 * lists are gets without parameters; the activations are posts that carry a request id.
 */
#include "app/ZQ50API/Wallet/Cards.h"

#include "app/ZQFramework/Network/RequestIds.h"

AsyncTask<Ref<GiftCardListRequest>> ZQ50API::loadMyGiftCard() {
    return ZQAPI::get<GiftCardListRequest>("getZqMoneyList");
}

AsyncTask<Ref<GiftTicketListRequest>> ZQ50API::loadMyGiftTicket() {
    return ZQAPI::get<GiftTicketListRequest>("getValidCouponV2");
}

// Both are posted, so that no address holds a password.
AsyncTask<Ref<ZQ50Request>> ZQ50API::activeGiftCardWithCardNum(const QString& number,
                                                               const QString& password) {
    const QVariantMap card{{"zqMoneyName", number}, {"zqMoneyPwd", password}};
    // The text beside the card names what is being activated. Its prefix keeps gift card 123 apart
    // from coupon 123, and the password stays out of it.
    return ZQAPI::post<ZQ50Request>("activateZqMoneyV2", withRequestId(card, "gift card " + number));
}

AsyncTask<Ref<ZQ50Request>> ZQ50API::activeGiftTicketWithTicketNum(const QString& number,
                                                                   const QString& password) {
    // The server's field names differ from those of a gift card: couponPsw here, zqMoneyPwd there.
    const QVariantMap coupon{{"couponCode", number}, {"couponPsw", password}};
    return ZQAPI::post<ZQ50Request>("bindCouponV3", withRequestId(coupon, "coupon " + number));
}

#include "moc_Cards.cpp"
