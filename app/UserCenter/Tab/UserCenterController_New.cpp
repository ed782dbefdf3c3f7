/*
 * Builds the user's own tab around an embedded page of cards, and hands that page's head what the
 * base class finds out about the user. On appearing, it refreshes the profile through the base
 * class, asks whether the invitation activity runs, and clears the badge of its tab. The answer
 * shows or hides the invitation entry in the head. If the entry is visible, a guide is laid over
 * the window once.
 */
#include "app/UserCenter/Tab/UserCenterController_New.h"

#include "app/Common/TabBadgeBusiness.h"
#include "app/Common/UserInfo.h"
#include "app/Common/ZQGlobal.h"
#include "app/Shared/Widgets/MessageEntryButton.h"
#include "app/ZQ50UI/Widgets/ZQHelperView.h"
#include "app/ZQFramework/Category/UIBarButtonItemFactory.h"
#include "app/ZQFramework/Controller/ChildControllers.h"
#include "app/ZQFramework/Route/ZQRoute.h"
#include "platform/core/Classes.h"
#include "platform/ui/UIWindow.h"

REGISTER_CLASS(UserCenterController_New)

void UserCenterController_New::buildUI() {
    UserCenterPage::buildUI();
    ADoffsetY = 50;
    configurationBarButtonItems();
    // The methods that fill the head reach it through this controller, so it must exist before
    // anything is shown.
    mainPageController = make<ZQMainPageViewController_New>();
    mainPageController->userPubId = UserInfo::sharedInstance().userPubId;
    // Gives contentView its final size before the child is fitted into it.
    view()->layoutIfNeeded();
    embedChild(*this, mainPageController, *contentView);
}

void UserCenterController_New::configurationBarButtonItems() {
    navigationItem()->setRightBarButtonItems(
        {itemWithView(barButton("setting_btn", "设置", &UserCenterPage::setttingBtnClicked)),
         loadingIndicatorItem()});
    // Both buttons share one item 64 wide: the first covers 0 to 22, the second 42 to 64, which
    // leaves 20 between them.
    const auto leftBarView = make<UIView>(QRectF(5, 0, 64, 44));
    leftBarView->addSubview(
        barButton("ExperienceInfo_entrance", "阅历", &UserCenterPage::openBigDataController));
    const auto notifications = make<MessageEntryButton>(MessageEntryButton::Notifications);
    notifications->setFrame({42, 11, 22, 22});
    leftBarView->addSubview(notifications);
    navigationItem()->setLeftBarButtonItems({spacer(), itemWithView(leftBarView)});
}

void UserCenterController_New::viewWillAppear(bool animated) {
    UserCenterPage::viewWillAppear(animated);
    judgePullNewActivity();
    TabBadgeBusiness::hideTabbarBadgeAtIndex(ZQRoute::UserCenter);
}

void UserCenterController_New::refreshPersonalInfoAfterLoginStatusChanged() {
    head().refreshPersonalInfoAfterLoginStatusChanged();
}

void UserCenterController_New::judgePullNewActivity() {
    acitivityInfoBusiness->checkPullNewUserActivityInfo().continueWith(
        this, [this](const AsyncTask<Ref<ActivityOfPullNewRequest>>& check) {
            // Without an answer the entry stays as it was, and the check below goes by what the
            // head shows at that moment.
            if (const auto answer = check.result())
                head().setPullNewViewHidden(answer->activityInfo->activityStatus == 0);
            if (!head().pullNewViewHidden()) showGuideViewIfNeeded();
        });
}

void UserCenterController_New::showGuideViewIfNeeded() {
    // The answer may come after the user has left the tab. The guide then stays unmarked and gets
    // its chance at a later appearance.
    if (!isOnScreen() || ZQGlobal::hasShowUserCenterGuide()) return;
    // The entry's place is converted to window coordinates next, so the layout has to be up to
    // date.
    view()->layoutIfNeeded();
    const UIView& entry = *head().pullNewClickView;
    UIWindow* window = view()->window(); // so that a tap on the bars closes it, too
    const QPointF middle = entry.convertRectToView(entry.bounds(), window).center();
    // The entry's middle falls 182 from the left and 20 from the top of the picture. With the
    // middle at (300, 200), the picture covers 118 to 350 across and 180 to 333 down.
    const auto guide = make<ZQHelperView>(QList{UIImage::imageNamed("UserCenter_PullNew")},
                                          QList{QRectF(middle.x() - 182, middle.y() - 20, 232, 153)},
                                          QColor::fromRgbF(0, 0, 0, 0.7F));
    guide->autoDismiss = false;
    guide->accessibilityLabel = "邀请引导";
    guide->showInView(window);
    ZQGlobal::setHasShowUserCenterGuide(true);
}

#include "moc_UserCenterController_New.cpp"
