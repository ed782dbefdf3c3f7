/*
 * Checks how views lead to their controllers, how a page can be left while a loading message is
 * up, and how bar items run commands. The tests share a fixture that puts one plain page into a
 * navigation controller and makes that the window's root, so searches and taps go through a real
 * stack.
 */
#include "app/ZQ50UI/Widgets/ZQHUD.h"
#include "app/ZQFramework/Category/UIBarButtonItemFactory.h"
#include "app/ZQFramework/Category/UIView/ViewController.h"
#include "app/ZQFramework/Controller/ZQNavigationController.h"
#include "app/ZQFramework/Spare/UIView/ViewController.h"
#include "app/ZQFramework/Spare/UIView/Vistor.h"
#include "platform/ui/UITabBarController.h"
#include "platform/ui/UIWindow.h"
#include "platform/ui/input/Finger.h"
#include "tests/app/support/AppTest.h"

class PlainPage : public UIViewController {
    Q_OBJECT
public:
    void loadView() override { setView(make<UIView>()); }
};

class Controllers : public AppTest {
protected:
    Controllers() {
        // page is declared further down but has its value here, since members are initialised
        // before the constructor's body runs.
        window()->setRootViewController(make<ZQNavigationController>(Ref<UIViewController>(page)));
    }

    Ref<PlainPage> page = make<PlainPage>();
};

TEST_F(Controllers, AreFoundFromTheirViews) {
    const auto view = make<UIView>();
    // A view outside any page has no controller; once it is added to the page's view, the page is
    // found.
    EXPECT_FALSE(viewController(view.get()));
    page->view()->addSubview(view);
    EXPECT_EQ(viewController(view.get()), page.get());
    // From the same view, topMostController gives the window's root, the navigation controller,
    // while topViewController gives the page on top of the stack.
    EXPECT_EQ(topMostController(view.get()), window()->rootViewController());
    EXPECT_EQ(topViewController(), page.get());
}

TEST_F(Controllers, CanBeLeftWhileTheyLoad) {
    UINavigationController* navigation = page->navigationController();
    const auto slow = make<PlainPage>();
    navigation->pushViewController(slow, false);
    ZQHUD::loadingWithMessage();
    // A tap on the content while the message is up leaves the slow page in place; the tap in the
    // upper left corner of the bar still goes back.
    Finger::tap({100, 100});
    EXPECT_EQ(navigation->topViewController(), slow.get());
    Finger::tap({28, 45});
    EXPECT_EQ(navigation->topViewController(), page.get());
    // The message must go along with the page it was shown for. That may take a moment, hence the
    // wait.
    EXPECT_TRUE(waitUntil([&] { return !ProgressHUD::latestIn(window()); }));
}

TEST_F(Controllers, RunTheCommandsOfTheirBarItems) {
    for (const auto& item : {itemWithImageName("icon_back"), itemWithTitle("编辑")}) {
        int runs = 0;
        // The block holds runs by reference, so it must not run after this round of the loop. Each
        // item starts from its own zero.
        setCommand(item.get(), Command::withBlock(nullptr, [&](const QVariant&) { runs++; }));
        page->navigationItem()->setRightBarButtonItem(item);
        settle();
        Finger::tap(item->view().get());
        EXPECT_EQ(runs, 1);
    }
}

#include "ControllerTest.moc"
