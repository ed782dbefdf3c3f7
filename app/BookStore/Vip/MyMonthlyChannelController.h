/*
 * Declares a page that is also the delegate of its header: the page loads the membership and
 * stores the days left, and the header gets its caption and figure from the two totalCount
 * methods.
 */
#pragma once

#include "app/BookStore/Vip/BuyVipBusiness.h"
#include "app/ZQ50UI/Controller/MyReadingListController.h"
#include "app/ZQFramework/Route/Scheme.h"
#include "platform/ui/UIButton.h"
#include "platform/ui/UILabel.h"

// sb://MyBook/MyMonthlyChannelController: the user's membership, below a header with the days that are left.
class MyMonthlyChannelController : public ZQViewController, public Routable, public MyReadingListDelegate {
    Q_OBJECT
    FIELD(QString, userPubId)
    FIELD(Ref<UILabel>, stateLabel)
    FIELD(Ref<UIButton>, buyButton)
public:
    Schemes schemes() const override { return {{"userPubId", {Scheme::Optional, "NSString"}}}; }
    QString totalCountName() override { return "VIP剩余天数"; }
    QString totalCountNumber() override { return totalText(daysLeft); }

    void buildData() override;
    void viewWillAppear(bool animated) override;
    void loadData(const QVariant& cursor) override;

private:
    Q_SLOT void buy();
    Q_SLOT void openVipPage();

    const Ref<BuyVipBusiness> vip = make<BuyVipBusiness>();
    // Empty until the first load succeeds, which keeps "not known yet" apart from the 0 of a user
    // without a membership.
    std::optional<qint64> daysLeft;
};
