#include "app/ZQ50API/Wallet/Cards.h"

AsyncTask<Ref<GiftCardListRequest>> ZQ50API::loadMyGiftCard() {
    return ZQAPI::get<GiftCardListRequest>("getZqMoneyList");
}

AsyncTask<Ref<GiftTicketListRequest>> ZQ50API::loadMyGiftTicket() {
    return ZQAPI::get<GiftTicketListRequest>("getValidCouponV2");
}

// Both as forms, so that no address holds a password.
AsyncTask<Ref<ZQ50Request>> ZQ50API::activeGiftCardWithCardNum(const QString& number,
                                                               const QString& password) {
    return ZQAPI::postWithParam<ZQ50Request>(ZQNetworkParam::paramForAPI(
        "activateZqMoneyV2", {}, {{"zqMoneyName", number}, {"zqMoneyPwd", password}}));
}

AsyncTask<Ref<ZQ50Request>> ZQ50API::activeGiftTicketWithTicketNum(const QString& number,
                                                                   const QString& password) {
    return ZQAPI::postWithParam<ZQ50Request>(
        ZQNetworkParam::paramForAPI("bindCouponV3", {}, {{"couponCode", number}, {"couponPsw", password}}));
}

#include "moc_Cards.cpp"
