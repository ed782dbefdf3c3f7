/*
 * Runs the form of the user's tab in which shelf, main page and menu take turns below one
 * collapsing header. showPage is the centre: it marks the button, makes the page on its first
 * visit, swaps the views and hands the page's list to the header. Pages are kept once made, so a
 * later visit finds the same controller. Login state and profile arrive through the overrides of
 * UserCenterPage, which fill the header and the title.
 */
#include "app/UserCenter/Earlier/UserCenterController.h"

#include "app/Common/SignInFirst.h"
#include "app/Common/UserInfo.h"
#include "app/Links/MyLists.h"
#include "app/Links/SearchPage.h"
#include "app/Links/ShelfPages.h"
#include "app/Links/UserPages.h"
#include "app/UserCenter/Earlier/MenuControllers.h"
#include "app/UserCenter/Earlier/Notifications.h"
#include "app/UserCenter/Earlier/ZQMainPageViewController.h"
#include "app/ZQ50UI/Labels/CustomButtonView.h"
#include "app/ZQ50UI/Motion/InvisibleRefresh.h"
#include "app/ZQFramework/Category/UIBarButtonItemFactory.h"
#include "app/ZQFramework/Controller/ChildControllers.h"
#include "app/ZQFramework/Controller/ZQNavigationBarBackground.h"
#include "app/ZQFramework/Route/LoginPage.h"
#include "platform/core/Classes.h"
#include "platform/core/NotificationCenter.h"
#include "platform/ui/UINib.h"

REGISTER_CLASS(UserCenterController)

void UserCenterController::buildData() {
    UserCenterPage::buildData();
    NotificationCenter::shared().addObserver(this, ZQHomeGoToBookShelf,
                                             [this](const Notification&) { gotoBookShelf(); });
}

void UserCenterController::buildUI() {
    UserCenterPage::buildUI();
    // Without a tab bar there is nothing at the bottom to leave room for.
    if (!tabBar(this)) contentBottom->setConstant(0);
    configurationBarButtonItems();
    // Needed before showPage, which calls follow on it. The layout pass that comes next gives the
    // page buttons the x that showPage copies to the indicator.
    header = make<CollapsingHeader>(userInfoViewTopLayoutConstraint);
    view()->layoutIfNeeded();
    showPage(Shelf);
}

void UserCenterController::configurationBarButtonItems() {
    const auto search = buttonWithNormalImageName("search", {}, {}, this, [] { openSearchPage(); });
    search->accessibilityLabel = "搜索";
    const auto buttons = make<UIView>(QRectF(5, 0, 54, 44));
    buttons->addSubview(barButton("setting_btn", "设置", &UserCenterPage::setttingBtnClicked));
    buttons->addSubview(barButton("ExperienceInfo_entrance", "阅历", &UserCenterPage::openBigDataController));
    // The last subview is the button added just above, so this has to stay right behind that line.
    // From 32 with a width of 22 it ends at 54, the width of the container.
    buttons->subviews().last()->setFrame({32, 11, 22, 22});
    if (tabBar(this)) {
        navigationItem()->setLeftBarButtonItems({spacer(), itemWithView(buttons)});
        navigationItem()->setRightBarButtonItems({itemWithView(search), loadingIndicatorItem()});
    } else { // the way back keeps its place
        navigationItem()->setRightBarButtonItems({itemWithView(search), itemWithView(buttons)});
    }
}

UserCenterController::Page UserCenterController::makePage(int index) {
    // Stays for Manager; the shelf and the main page replace it below.
    Ref<UIViewController> page = make<ZQManagerViewController>();
    if (index == 0) page = shelfForUserCenter();
    if (index == 1) page = make<ZQMainPageViewController>();
    embedChild(*this, page, *contentView);
    // Whatever page is made has to implement the protocol: a cast to a reference throws
    // std::bad_cast when it does not fit.
    auto& below = dynamic_cast<ZQScrollViewContainerProtocol&>(*page);
    below.standBelowHeader();
    return {page, below.scrollView()};
}

void UserCenterController::showPage(int index) {
    for (const auto& button : std::as_const(pageButtons))
        button->setSelected(button == pageButtons[index]);
    // Only sets the constraint; pageButtonClicked lays it out inside an animation, so the
    // indicator glides.
    indicatorLayoutConstraint->setConstant(pageButtons[index]->x());
    // A reference, so that the result of makePage further down is stored in pages for the next
    // visit.
    Page& page = pages[index];
    // The page is on screen already. On the very first call both controllers are null and thus
    // equal, so the first half of the test is needed to let the page be made.
    if (page.controller && page.controller == current.controller) return;
    if (current.controller) current.controller->view()->removeFromSuperview();
    if (page.controller)
        contentView->addSubview(page.controller->view());
    else
        page = makePage(index);
    current = page;
    // A page's own background for the navigation bar has no place below the shared header.
    for (const auto& part : page.controller->view()->subviews())
        if (qobject_cast<ZQNavigationBarBackground*>(part.get())) part->setHidden(true);
    // follow compares the list's height with its content, so the new view needs its final size
    // first.
    contentView->layoutIfNeeded();
    header->follow(*page.scrollView);
    // One indicator serves whichever list is shown, so it is tied anew at each change.
    setLoadingIndicator(page.scrollView, loadingIndicatorView.get());
}

void UserCenterController::pageButtonClicked(UIButton* button) {
    // No change of page while the current list refreshes unseen; this holds for gotoBookShelf too,
    // which comes through here.
    if (isInvisibleRefreshing(current.scrollView)) return;
    showPage(int(pageButtons.indexOf(button)));
    UIView::animate(0.1, [button] { button->superview()->layoutIfNeeded(); });
}

void UserCenterController::gotoBookShelf() {
    pageButtonClicked(pageButtons[Shelf].get());
    // Comes after the change of page, because collapse moves the list that the header follows at
    // that moment.
    header->collapse();
}

void UserCenterController::refreshPersonalInfoAfterLoginStatusChanged() {
    // The guest's view and the bells exclude each other: just one of them is visible.
    userInfoView->setHidden(UserInfo::isUserLogin());
    bellBackground->setHidden(!UserInfo::isUserLogin());
    // The default picture goes in at each change of login, so the face of the last user does not
    // stay until a new one is loaded.
    showAvatar(UIImage::imageNamed("ZQ_USER_DEFAULT"));
}

void UserCenterController::showProfile(const OwnProfile& profile) {
    const auto titleView = UINib::view<CustomButtonView>("CustomButtonView", this);
    titleView->normalTitle = profile.name;
    titleView->customFont = UIFont::systemFontOfSize(16);
    titleView->normalImage = profile.ownerLevelImage();
    // Called once title, font and image are set, so the layout takes all three into account.
    titleView->updateLayoutSubViews();
    navigationItem()->setTitleView(titleView);
    levelLabel->setText("LV" + profile.level);
    goldBellNumLabel->setText(profile.goldBells);
    sliverBellNumLabel->setText(profile.silverBells);
    VImageView->setHidden(!profile.ownsChannel);
}

void UserCenterController::loginOrRegistBtnClicked() { openLoginPage(); }

void UserCenterController::myGoldenBellBtnClicked() { MyLists::openBells(); }
// True opens the silver bells; the call without an argument above is for the gold ones.
void UserCenterController::mySilverBellBtnClicked() { MyLists::openBells(true); }
void UserCenterController::myWalletBtnClicked() { openRechargePage(); }

void UserCenterController::myLevelBtnClicked() { openGradePage(); }

void UserCenterController::myBookFriendBtnClicked() {
    // For a guest the test leads to the login, and this call opens no friends page.
    if (isSignedInOrLogIn()) openFriendsPage();
}

#include "moc_UserCenterController.cpp"
