/*
 * Runs the page on which bells are bought. loadData asks for the tips, the invitation campaign and
 * the options at once, and each answer fills its own part of the page. A tap on an option goes
 * through a command to handleChargeWith, which buys the product, tells the result and posts
 * refreshBellsNotification; the page hears that itself and asks for the balance again. A finished
 * guest login starts another load, up to a limit. Whether the page is alone in its navigation
 * controller decides how it closes and what it may open.
 */
#include "app/UserCenter/Wallet/Recharge/RechargeViewController.h"

#include "app/Common/GuestMerge.h"
#include "app/Common/SignInToBuy.h"
#include "app/Links/OrderPages.h"
#include "app/Links/UserPages.h"
#include "app/Services/Purchases/IapManager.h"
#include "app/Services/Purchases/Notifications.h"
#include "app/UserCenter/Wallet/Invite/PullNewUserController.h"
#include "app/UserCenter/Wallet/Recharge/RechargeViews.h"
#include "app/ZQ50API/Block.h"
#include "app/ZQ50UI/Widgets/Waiting.h"
#include "app/ZQ50UI/Widgets/ZQHUD.h"
#include "app/ZQFramework/Category/UIBarButtonItemFactory.h"
#include "app/ZQFramework/Notifications.h"
#include "app/ZQFramework/Route/ZQRoute.h"
#include "platform/core/Classes.h"
#include "platform/core/NotificationCenter.h"
#include "platform/core/Properties.h"
#include "platform/core/Tuple.h"
#include "platform/services/Analytics.h"
#include "platform/ui/UINib.h"
#include "platform/ui/UIScreen.h"
#include "platform/ui/components/Collapsible.h"

REGISTER_CLASS(RechargeViewController)

namespace {
constexpr double optionHeight = 52;
constexpr int mostGuestLogins = 3;
const QString rateTip = "充值比例：1元=100铃铛。";
// rateTip has to stay above this, since the constants of a file are initialised in their order.
const QString defaultTips = "温馨提示\n1、" + rateTip +
                            "\n2、充值所赠银铃铛可作为副账号余额使用，支付时会先扣除副账号银铃铛。"
                            "\n3、苹果平台账号余额与其他平台不能通用。";

void place(const Ref<UIView>& view, UIView& container, const QRectF& frame) {
    view->setFrame(frame);
    view->setAutoresizingMask(UIView::FlexibleWidth);
    container.addSubview(view);
}
}

Schemes RechargeViewController::schemes() const {
    return {{"needMoney", {Scheme::Optional, "id"}},
            {"bOnlyMaster", {Scheme::Optional, "BOOL"}},
            {"booksArray", {Scheme::Optional, "id"}},
            {"benefitMoney", {Scheme::Optional, "NSNumber"}},
            {"totalPrice", {Scheme::Optional, "NSNumber"}}};
}

void RechargeViewController::buildData() {
    business = rechargeBusiness;
    ZQViewController::buildData();
    mayLoadSilently = true;
    connect(business.get(), &ZQBusiness::modelChanged, this,
            [this] { showOptions(business->model().value<RechargeBusiness::Options>()); });
    NotificationCenter::shared().addObserver(this, TouristLoginFinish, [this](const Notification& login) {
        // A "code" in the notification means that the guest login failed.
        guestLoginEnded(!login.userInfo.contains("code"));
    });
    NotificationCenter::shared().addObserver(this, refreshBellsNotification,
                                             [this](const Notification&) { showBalance(); });
}

void RechargeViewController::buildUI() {
    ZQViewController::buildUI();
    setTitle("充值");
    if (isAlone())
        navigationItem()->setLeftBarButtonItem(itemWithImageName("icon_back", this, [this] { goBack(); }));
    // Until the campaign is known, the restore button has the whole row.
    configButtonFields(true);
    showBooks();
    loadData({});
}

void RechargeViewController::loadData(const QVariant&) {
    showTips();
    acitivityInfoBusiness->checkPullNewUserActivityInfo().then(
        this, [this](const auto& answer) { configButtonFields(answer->activityInfo->activityStatus == 0); });
    showLoadingWhile(this, rechargeBusiness->loadGetDeposit());
}

void RechargeViewController::guestLoginEnded(bool succeeded) {
    // Each ended login counts, failed ones too. The first three load again if they succeeded; a
    // fourth sets the error, which stops a circle of expired login, guest login and load.
    if (touristLoginTime++ < mostGuestLogins && succeeded) return loadData({});
    setError({URLError::domain, 200});
}

void RechargeViewController::showOptions(const RechargeBusiness::Options& all) {
    // An empty list leaves the options of an earlier load in place.
    if (all.isEmpty()) return;
    // The loop walks a copy, because each removal changes the container's subviews.
    for (const auto& cell : QList(rechargeCellContainer->subviews()))
        cell->removeFromSuperview();
    // The cells take the container's width, so the layout must be settled first.
    view()->layoutIfNeeded();
    const auto charge = Command::withBlock(this, [this](const QVariant& product) {
        handleChargeWith(product.value<Tuple>().first().toString());
    });
    double y = 0;
    for (const auto& option : RechargeBusiness::optionsCovering(all, needMoney, bOnlyMaster)) {
        const auto cell = UINib::view<RechargeCell>("RechargeCell");
        cell->setModel(*option);
        cell->command = charge;
        place(cell, *rechargeCellContainer, {0, y, rechargeCellContainer->width(), optionHeight});
        y += optionHeight;
    }
    // Three options of 52 make a height of 156.
    optionsHeight->setConstant(y);
}

void RechargeViewController::showBooks() {
    bookInfoBackgroundView->setHidden(booksArray.isEmpty());
    setCollapsed(bookInfoBackgroundView.get(), booksArray.isEmpty());
    if (booksArray.isEmpty()) return;
    qint64 total = totalPrice;
    // A totalPrice of 0 counts as not given. Books of 1200 and 800 bells then make 2000, and a
    // benefitMoney of 300 leaves 1700 for the summary, while the view of a single book shows the
    // price before the saving.
    if (total == 0)
        for (const QVariant& book : std::as_const(booksArray))
            total += valueAtPath(book, "priceValue").toLongLong();
    view()->layoutIfNeeded();
    if (booksArray.size() == 1) {
        const auto one = UINib::view<BookInfoView>("BookInfoView");
        one->setModel(booksArray.first(), total);
        place(one, *bookInfoContainer, bookInfoContainer->bounds());
    } else {
        const auto several = UINib::view<BooksInfoView>("BooksInfoView");
        several->setModel(booksArray);
        place(several, *bookInfoContainer, bookInfoContainer->bounds());
    }
    showSummary(total - benefitMoney);
    showBalance();
}

void RechargeViewController::showSummary(qint64 total) {
    QString text = QString("总计：%1铃铛，折合￥%2").arg(total).arg(total / 100.0, 0, 'f', 2);
    if (benefitMoney > 0) text.prepend(QString("已优惠%1铃铛，").arg(benefitMoney));
    // With 1700 bells after a saving of 300, "300铃铛", "1700铃铛" and "￥17.00" turn red. Without a
    // saving the first mark isn't found and only the other two parts are red.
    summary->setAttributedText(
        withRedParts(text, {{"已优惠", "，总计"}, {"总计：", "，折合"}, {"折合", ""}}));
}

void RechargeViewController::showBalance() {
    // The balance is shown only beside books, so without them no request is sent.
    if (booksArray.isEmpty()) return;
    business->ask(ZQ50API::getAccount()).then(this, [this](const Ref<AccountRequest>& answer) {
        accountInfo->setText(QString("(余额%1铃铛)").arg(answer->account->total()));
    });
}

void RechargeViewController::showTips() {
    business->ask(ZQ50API::tipForChargeAmount()).continueWith(this, [this](const auto& block) {
        if (block.succeeded()) {
            // Only one of the two labels has text: the server's words go to tips, the built-in
            // ones to tip.
            tip->setText({});
            return tips->setHtml(block.result()->rawMessage());
        }
        if (!tips->html().isEmpty()) return; // from an earlier load
        // The search for the line break begins after "1、", so the break below the heading doesn't
        // count and just the rate is red.
        NSAttributedString text = withRedParts(defaultTips, {{"1、", "\n"}});
        text.addAttribute(NSParagraphStyleAttributeName,
                          QVariant::fromValue(NSParagraphStyle{.lineSpacing = 8}), {0, text.length()});
        tip->setAttributedText(text);
    });
}

void RechargeViewController::configButtonFields(bool onlyRestore) {
    // On a screen 375 wide, full is 355 and half is 172.5, which leaves a gap of 10 between the
    // buttons.
    const double full = UIScreen::mainScreen().bounds().width() - 20, half = (full - 10) / 2;
    restoreBellsWidthConstraint->setConstant(onlyRestore ? full : half);
    pullNewWidthConstraint->setConstant(onlyRestore ? 0 : half);
    btnPullNew->setHidden(onlyRestore);
}

void RechargeViewController::handleChargeWith(const QString& productId) {
    if (!isAlone() && !mayBuyOrLogIn()) return; // else the login would open below it
    const AsyncTask<> purchase = IapManager::defaultIapManager().buyVCWithID(productId);
    // What was paid is told also when the page has been left.
    showLoadingWhile(this, purchase).continueWith(nullptr, [productId](const AsyncTask<>& ended) {
        if (!ended.succeeded()) {
            ZQHUD::alertWithMessage(ended.takeError().message);
            return Analytics::event("充值失败", {{"label", ended.error().domain}});
        }
        ZQHUD::alertWithMessage("充值成功");
        NotificationCenter::shared().post(refreshBellsNotification);
        Analytics::event("充值成功", {{"label", productId}});
    });
    // This is tied to the page, unlike the messages above: a page that is gone needs no closing.
    purchase.then(this, [this](Nothing) { goBack(); });
}

void RechargeViewController::restore() {
    const AsyncTask<> replay = IapManager::defaultIapManager().restoreComletedTransactions();
    GuestMerge::mergeOldGuest();
    // Only the replay is waited for, not the merge of the old guest.
    showLoadingWhile(this, replay).then(nullptr, [](Nothing) {
        ZQHUD::alertWithMessage("铃铛已经恢复");
        NotificationCenter::shared().post(refreshBellsNotification);
    });
}

void RechargeViewController::invite() {
    if (!navigationController()) return openInvitationPage();
    navigationController()->pushViewController(make<PullNewUserController>(), true);
}

void RechargeViewController::openBooks() {
    if (!isAlone()) openBooksToBuy(booksArray); // else they would open below it
}

bool RechargeViewController::isAlone() {
    return navigationController() && navigationController()->viewControllers().size() == 1;
}

void RechargeViewController::goBack() {
    if (isAlone()) return navigationController()->dismissViewController(true);
    // A purchase can end while another page lies on top; then this one stays where it is.
    if (navigationController() && navigationController()->topViewController() == this)
        ZQRoute::route().dismissView(this);
}

#include "moc_RechargeViewController.cpp"
