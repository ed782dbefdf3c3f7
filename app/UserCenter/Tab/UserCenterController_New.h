/*
 * Connects what UserCenterPage learns about the user with the head cell that displays it. The show
 * methods keep no copy and pass each value straight on. They depend on the child page that buildUI
 * creates.
 */
#pragma once

#include "app/UserCenter/Tab/UserCenterPage.h"
#include "app/UserCenter/Tab/ZQMainPageViewController_New.h"
#include "app/UserCenter/Wallet/Invite/PullNewBusinesses.h"

// The user's own tab: the page of cards, whose head it fills, and the marks for new messages.
class UserCenterController_New : public UserCenterPage {
    Q_OBJECT
    FIELD(Ref<UIView>, contentView)
public:
    void buildUI() override;
    void viewWillAppear(bool animated) override;

protected:
    void refreshPersonalInfoAfterLoginStatusChanged() override;
    void showProfile(const OwnProfile& profile) override { head().showProfile(profile); }
    void showAvatar(const UIImage& image) override { head().userIconView->configImage(image); }
    void showPrizeMark(bool isShown) override { head().imgPrize->setHidden(!isShown); }

private:
    // Valid once buildUI has run. The child's view is loaded on demand, so the head is there even
    // before the child has appeared.
    MainPageHeadCell& head() { return *mainPageController->headerCell(); }
    void configurationBarButtonItems();
    void judgePullNewActivity();
    void showGuideViewIfNeeded();

    Ref<ZQMainPageViewController_New> mainPageController;
    const Ref<ActivityInfoOfPullNewUserBusiness> acitivityInfoBusiness =
        make<ActivityInfoOfPullNewUserBusiness>();
};
