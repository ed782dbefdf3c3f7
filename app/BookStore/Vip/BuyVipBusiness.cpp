#include "app/BookStore/Vip/BuyVipBusiness.h"

#include "app/ZQ50API/Block.h"

namespace {
using Terms = BuyVipBusiness::Terms;

QList<VipOffer> offersIn(const BlockRequest& block) {
    QList<VipOffer> offers;
    for (const QVariant& each : block.blockObject().value("offers").toList()) {
        const QVariantMap entry = each.toMap();
        const VipOffer offer{entry["productId"].toString(), entry["days"].toInt(), entry["price"].toInt()};
        if (offer.productId.startsWith("Reader_VIP_")) offers << offer;
    }
    return offers;
}

AsyncTask<Terms> termsFor(const Ref<VipMembershipRequest>& membership) {
    const auto rules = ZQ50API::fetchBuyVIPRule(membership->isMember);
    return ZQ50API::fetchVipPriceInfo().then(nullptr, [=](const Ref<BlockRequest>& prices) {
        return rules.then(nullptr, [=](const Ref<BlockRequest>& text) {
            return Terms{membership, offersIn(*prices), text->message().remove('\r')};
        });
    });
}
}

AsyncTask<Terms> BuyVipBusiness::loadTerms() {
    return askForContent(ZQAPI::get<VipMembershipRequest>("getVipMembership").then(nullptr, termsFor));
}

#include "moc_BuyVipBusiness.cpp"
