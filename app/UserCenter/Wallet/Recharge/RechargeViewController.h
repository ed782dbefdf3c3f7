/*
 * Holds the state of the recharge page. A route may hand it the needed sum and the books to be
 * bought; without books it is a plain list of options. Two businesses feed it: one loads the
 * options, the other tells whether the invitation campaign runs.
 */
#pragma once

#include "app/UserCenter/Wallet/Invite/PullNewBusinesses.h"
#include "app/UserCenter/Wallet/Recharge/RechargeBusiness.h"
#include "app/ZQ50UI/Labels/ZQ50HtmlLabel.h"
#include "app/ZQFramework/Controller/ZQViewController.h"
#include "app/ZQFramework/Route/Scheme.h"

// xib://RechargeViewController: sells gold bells, and shows the books for which they are needed.
class RechargeViewController : public ZQViewController, public Routable {
    Q_OBJECT
    FIELD(qint64, needMoney) // smaller options are not listed
    FIELD(bool, bOnlyMaster) // their silver bells don't count
    FIELD(QVariantList, booksArray)
    FIELD(qint64, benefitMoney)
    FIELD(qint64, totalPrice) // before that saving

    FIELD(Ref<UIView>, bookInfoBackgroundView)
    FIELD(Ref<UIView>, bookInfoContainer)
    FIELD(Ref<UILabel>, summary)
    FIELD(Ref<UILabel>, accountInfo)
    FIELD(Ref<UIView>, rechargeCellContainer)
    FIELD(Ref<NSLayoutConstraint>, optionsHeight)
    FIELD(Ref<UILabel>, tip)
    FIELD(Ref<ZQ50HtmlLabel>, tips)
    FIELD(Ref<UIButton>, restoreBells)
    FIELD(Ref<UIButton>, btnPullNew)
    FIELD(Ref<NSLayoutConstraint>, restoreBellsWidthConstraint)
    FIELD(Ref<NSLayoutConstraint>, pullNewWidthConstraint)
public:
    Schemes schemes() const override;
    void buildData() override;
    void buildUI() override;
    void loadData(const QVariant& cursor) override;

    Q_SLOT void restore();
    Q_SLOT void invite();
    Q_SLOT void openBooks();
    void goBack();

private:
    void guestLoginEnded(bool succeeded);
    void showOptions(const RechargeBusiness::Options& all);
    void showBooks();
    // Takes the sum after the saving, in bells, and shows it in yuan too.
    void showSummary(qint64 total);
    void showBalance();
    void showTips();
    // True hides the invitation button and gives its room to the restore button.
    void configButtonFields(bool onlyRestore);
    void handleChargeWith(const QString& productId);
    bool isAlone();

    // The inherited business refers to this same object, so its modelChanged tells of new options.
    const Ref<RechargeBusiness> rechargeBusiness = make<RechargeBusiness>();
    const Ref<ActivityInfoOfPullNewUserBusiness> acitivityInfoBusiness =
        make<ActivityInfoOfPullNewUserBusiness>();
    // Never set back, so the limit holds for the page's whole life.
    int touristLoginTime = 0;
};
