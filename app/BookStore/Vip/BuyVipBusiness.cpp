/*
 * Loads the user's membership, alone or together with the offers and rules for buying one. The
 * membership must come first in loadTerms, since isMember decides which rules are asked for.
 */
#include "app/BookStore/Vip/BuyVipBusiness.h"

#include "app/ZQ50API/Block.h"
#include "app/ZQFramework/Category/ZQ50Formater.h"

namespace {
using Terms = BuyVipBusiness::Terms;

AsyncTask<Ref<VipMembershipRequest>> fetchMembership() {
    return ZQAPI::get<VipMembershipRequest>("getVipMembership");
}

QList<VipOffer> offersIn(const BlockRequest& block) {
    QList<VipOffer> offers;
    for (const QVariant& each : block.blockObject().value("offers").toList()) {
        const QVariantMap entry = each.toMap();
        const VipOffer offer{entry["productId"].toString(), entry["days"].toInt(), entry["price"].toInt()};
        // Entries whose product has another prefix are left out.
        if (offer.productId.startsWith("Reader_VIP_")) offers << offer;
    }
    return offers;
}

AsyncTask<Terms> termsFor(const Ref<VipMembershipRequest>& membership) {
    // Both requests are made before either is waited for; the nested steps then join them,
    // whichever answers first.
    const auto rules = ZQ50API::fetchBuyVIPRule(membership->isMember);
    return ZQ50API::fetchVipPriceInfo().then(nullptr, [=](const Ref<BlockRequest>& prices) {
        return rules.then(nullptr, [=](const Ref<BlockRequest>& text) {
            return Terms{membership, offersIn(*prices), text->message().remove('\r')};
        });
    });
}
}

qint64 VipMembershipRequest::daysLeft() const {
    constexpr qint64 day = 24 * 3600 * 1000;
    // Adding a day less one millisecond rounds up: 36 hours left give 2 days, exactly 24 hours
    // give 1, and an end equal to serverDate gives 0.
    return isMember ? (monthlyEndTime - qint64(serverDate) + day - 1) / day : 0;
}

QString VipMembershipRequest::summary() const {
    if (!isMember) return "开通会员，精品图书随心畅读";
    return "有效期至 " + ZQ50Formater::stringFromInterval(monthlyEndTime, "yyyy-MM-dd");
}

AsyncTask<Ref<VipMembershipRequest>> BuyVipBusiness::loadMembership() {
    return askForContent(fetchMembership());
}

AsyncTask<Terms> BuyVipBusiness::loadTerms() {
    return askForContent(fetchMembership().then(nullptr, termsFor));
}

#include "moc_BuyVipBusiness.cpp"
