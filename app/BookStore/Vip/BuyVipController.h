#pragma once

#include "app/BookStore/Vip/BuyVipBusiness.h"
#include "app/ZQFramework/Controller/ZQViewController.h"
#include "app/ZQFramework/Route/Scheme.h"
#include "platform/ui/UILabel.h"

// One length of a membership, with its price.
class VipOfferView : public UIView {
    Q_OBJECT
    FIELD(Ref<UILabel>, daysLabel)
    FIELD(Ref<UILabel>, priceLabel)
public:
    Q_SIGNAL void tapped();

private:
    Q_SLOT void choose() { emit tapped(); }
};

// sb://MyBook/BuyVipController: the user's membership, and the offers that begin or extend it.
class BuyVipController : public ZQViewController, public Routable {
    Q_OBJECT
    FIELD(QString, referer) // where the user came from
    FIELD(Ref<UILabel>, stateLabel)
    FIELD(Ref<UILabel>, rulesLabel)
    FIELD(Ref<UIView>, offersView)
    FIELD(Ref<NSLayoutConstraint>, offersHeight)
public:
    Schemes schemes() const override { return {{"referer", {Scheme::Optional, "NSString"}}}; }
    void buildData() override;
    void buildUI() override;
    void loadData(const QVariant& cursor) override;

private:
    void showOffers(const QList<VipOffer>& offers);
    void buy(const QString& productId);
    Q_SLOT void restore();
    void waitForMembership(const AsyncTask<>& payment, const QString& success);

    const Ref<BuyVipBusiness> vip = make<BuyVipBusiness>();
};
