/*
 * Checks the base classes of pages on a real stack: bar background, status bar, advert caption,
 * table and tabs. Small pages at the top override just what a test needs. Tests push them, or open
 * a link, and then compare frames and titles, sometimes after a tap. The expected frames assume a
 * screen of 375 by 667 points with 64 at the top for status and navigation bar and 49 at the
 * bottom for tabs.
 */
#include "app/ZQFramework/Controller/AdvertCaption.h"
#include "app/ZQFramework/Controller/ZQTabBarController.h"
#include "app/ZQFramework/Controller/ZQTableViewController.h"
#include "app/ZQFramework/Route/UILink.h"
#include "app/ZQFramework/Spare/NSObjectCast.h"
#include "platform/core/UserDefaults.h"
#include "platform/ui/UIApplication.h"
#include "platform/ui/UIScreen.h"
#include "platform/ui/UIWindow.h"
#include "platform/ui/components/LoadMoreFooter.h"
#include "platform/ui/components/RefreshHeader.h"
#include "platform/ui/input/Finger.h"
#include "tests/app/support/AppTest.h"

namespace {
using BasePages = AppTest;

// The manner chosen at construction turns into flags in buildData: Shows leaves both off, Ignores
// sets noCareAD and Hides sets allHideAD.
struct AdvertPage : ZQViewController {
    enum Manner { Shows, Ignores, Hides };
    explicit AdvertPage(Manner manner) : manner(manner) {}
    void buildData() override {
        noCareAD = manner == Ignores;
        allHideAD = manner == Hides;
        ADoffsetY = 50;
    }
    const Manner manner;
};

struct TablePage : ZQTableViewController {
    int numberOfRowsInSection(UITableView*, int) override { return 3; }
    Ref<UITableViewCell> cellForRow(UITableView*, const NSIndexPath&) override {
        return make<UITableViewCell>();
    }
    void didSelectRow(UITableView*, const NSIndexPath& path) override { tapped = path.row; }
    // -1 means that no row was tapped yet, which keeps it apart from row 0.
    int tapped = -1;
};

struct FullScreenPage : ZQViewController {
    bool prefersStatusBarHidden() override { return true; }
};

// Carries only a number and a link. The tab controller puts the page that the link names in its
// place, as the order test below shows.
Ref<UIViewController> placeholder(int index, const QString& link) {
    const auto page = make<ZQTabBarViewController>();
    page->tabIndex = index;
    setUILink(*page, link);
    return page;
}
}

TEST_F(BasePages, LayTheirBackgroundBehindTheBarWhereverTheyBegin) {
    for (const bool extends : {false, true}) {
        const auto page = make<ZQViewController>();
        // Set before the push, so that it already counts when the page is first laid out.
        page->extendedLayoutIncludesOpaqueBars = extends;
        push(page);
        EXPECT_EQ(onScreen(page->view()).top(), extends ? 0 : 64);
        page->setError({"ZQAPI", 3}); // not even a prompt covers it
        settle();
        // Either way the background covers the same 64 points at the top of the screen, whether
        // the page's view begins at 0 or below the bar.
        EXPECT_EQ(onScreen(page->navigationBarBackground()), QRectF(0, 0, 375, 64));
        // The picture has two pixels to a point, so this looks at (300, 50), which lies inside the
        // bar.
        EXPECT_EQ(UIScreen::mainScreen().picture().pixelColor(600, 100), QColor(40, 44, 51));
    }
    // A page that was never put on a stack has no such background.
    EXPECT_FALSE(make<ZQViewController>()->navigationBarBackground());
}

TEST_F(BasePages, DecideAboutTheStatusBar) {
    push(make<FullScreenPage>());
    EXPECT_TRUE(UIApplication::sharedApplication().isStatusBarHidden());
    // The next page's own answer replaces the one before, so the status bar comes back.
    push(make<ZQViewController>());
    EXPECT_FALSE(UIApplication::sharedApplication().isStatusBarHidden());
}

TEST_F(BasePages, ShowTheAdvertCaptionWhileItIsSwitchedOn) {
    push(make<AdvertPage>(AdvertPage::Shows));
    // As long as the switch is off, even a page that allows the caption doesn't create it.
    EXPECT_FALSE(window()->viewWithTag(AdvertCaption::tag));

    UserDefaults::standard().set("ZQ50AppSettingsadSwitch", true);
    push(make<AdvertPage>(AdvertPage::Shows));
    const UIView* caption = window()->viewWithTag(AdvertCaption::tag);
    ASSERT_TRUE(caption);
    // 343 and the width of 32 add up to 375, so the caption ends at the right edge of the screen.
    EXPECT_EQ(caption->frame(), QRectF(343, 582, 32, 20));
    // Shows stands in the middle so that the caption is seen to go, return and go again. It is the
    // same view throughout, and pushing a page only hides or shows it.
    for (const auto manner : {AdvertPage::Ignores, AdvertPage::Shows, AdvertPage::Hides}) {
        push(make<AdvertPage>(manner));
        EXPECT_EQ(caption->isHidden(), manner != AdvertPage::Shows) << manner;
    }
}

TEST_F(BasePages, KeepTheirTableInAPlainView) {
    TablePage* page = push(make<TablePage>());
    EXPECT_EQ(page->tableView->superview(), page->view());
    // The table takes what the bar leaves: 667 - 64 = 603.
    EXPECT_EQ(onScreen(page->tableView.get()), QRectF(0, 64, 375, 603));
    EXPECT_EQ(onScreen(page->navigationBarBackground()), QRectF(0, 0, 375, 64));
    // Below the bar the first row takes 44 points, so this falls 20 points into the second one,
    // row 1.
    Finger::tap({100, 64 + 44 + 20});
    settle();
    EXPECT_EQ(page->tapped, 1);
}

TEST_F(BasePages, AsTabsLendTheirTitleAndButtonsWhileTheyAreShown) {
    open("sb://Examples/ExampleTabsController");
    auto* tabs = &top<ZQTabBarController>();
    ASSERT_TRUE(tabs);
    const UINavigationItem* bar = tabs->navigationItem();
    UIViewController* first = tabs->controllerAtIndex(0);
    EXPECT_EQ(bar->title(), "在读");
    // The shown tab fills the whole window and runs on under both bars.
    EXPECT_EQ(onScreen(first->view()), window()->bounds());
    EXPECT_EQ(tabBar(first), tabs->tabBar.get());
    // What the shown tab sets on itself has to appear on the bar of the tab controller, since that
    // controller is the page on the stack.
    first->setTitle("三本在读");
    first->navigationItem()->setRightBarButtonItem(make<UIBarButtonItem>(QString("编辑")));
    EXPECT_EQ(bar->title(), "三本在读");
    EXPECT_TRUE(bar->rightBarButtonItem());

    UITabBarItem* firstItem = tabs->tabBar->items().first().get();
    firstItem->setBadgeValue("1");
    // Three tabs share 375 points, so the third covers 250 to 375; at 640 the tap is inside the
    // bar that begins at 618.
    Finger::tap({310, 640});
    EXPECT_EQ(tabs->currentIndex(), 2);
    // A tab that isn't shown leaves both the controller and the view tree. Its title can still
    // change, but reaches the bar only when it is shown again.
    EXPECT_FALSE(first->parentViewController() || first->view()->superview());
    first->setTitle("四本在读");
    EXPECT_EQ(bar->title(), "读过");
    EXPECT_FALSE(bar->rightBarButtonItem());
    // Leaving a tab keeps its badge. Choosing the tab again clears it, as the last check shows.
    EXPECT_EQ(firstItem->badgeValue(), "1");

    tabs->setCurrentIndex(0);
    EXPECT_EQ(tabs->oldIndex, 2);
    EXPECT_EQ(tabs->tabBar->selectedItem(), firstItem);
    EXPECT_EQ(bar->title(), "四本在读");
    EXPECT_TRUE(firstItem->badgeValue().isEmpty());
}

TEST_F(BasePages, AsTabsComeInTheOrderOfTheirNumbersAndKeepClearOfTheBars) {
    expectError("NoPage");
    const auto tabs = cast<ZQTabBarController>(instantiateController("sb://Examples/ExampleTabsController"));
    // Given in the order 3, 1, 2, the pages are sorted by tabIndex. The second can't be made and
    // is dropped, which leaves the reading page at 0 and the table at 1.
    tabs->viewControllers = {placeholder(3, "code://ZQTableViewController"),
                             placeholder(1, "sb://Examples/ExampleReadPage"),
                             placeholder(2, "code://NoPage")};
    push(tabs);
    ASSERT_EQ(tabs->viewControllers.size(), 2);
    EXPECT_EQ(tabs->controllerAtIndex(0)->title(), "读过");
    tabs->setCurrentIndex(1);
    const auto* list = qobject_cast<ZQTableViewController*>(tabs->controllerAtIndex(1));
    ASSERT_TRUE(list);
    // A table used as a tab lies under both bars, so its content is kept clear of them by 64 at
    // the top and 49 at the bottom.
    EXPECT_EQ(list->tableView->contentInset(), makeInsets(64, 0, 49, 0));

    // What others add to the insets stays theirs, whatever tab is shown meanwhile.
    const auto header = make<RefreshHeader>([] {});
    list->tableView->addSubview(header);
    list->tableView->addSubview(make<LoadMoreFooter>([] {}));
    // Refreshing adds 54 at the top while the footer adds 44 at the bottom. Switching tabs back
    // and forth must neither drop these nor add the bars' share twice.
    header->beginRefreshing();
    tabs->setCurrentIndex(0);
    tabs->setCurrentIndex(1);
    EXPECT_EQ(list->tableView->contentInset(), makeInsets(64 + 54, 0, 49 + 44, 0));
    header->endRefreshing();
    settle();
    // The end of the refresh takes back only its own 54; the footer's 44 stay.
    EXPECT_EQ(list->tableView->contentInset(), makeInsets(64, 0, 49 + 44, 0));
}
