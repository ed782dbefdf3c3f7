/*
 * Turns the phone and checks that the window, the status bar, the screen's picture and the desktop
 * window follow the orientations the front page allows, and that pages above or below it get the
 * width they are due. The turning tests push, pop, present or dismiss pages, give the screen time
 * to turn, and then measure. The orientations of device and screen are shared by the whole
 * process, so the fixture sets both back to portrait when it goes. Two further tests send a key to
 * the desktop window and addresses to the application.
 */
#include "tests/ui/Pages.h"

#include "platform/core/UIDevice.h"
#include "platform/ui/UIApplication.h"
#include "platform/ui/UINavigationController.h"
#include "platform/ui/input/ScreenWidget.h"

#include <QKeyEvent>

namespace {
// Allows the orientations the test gives it. After each turn it notes its view's width, so the
// list tells how many turns were reported as well as how wide the page was by then.
class TurningPage : public Page {
public:
    TurningPage(const QString& name, UIInterfaceOrientationMask allowed) : Page(name), allowed(allowed) {}
    UIInterfaceOrientationMask supportedInterfaceOrientations() override { return allowed; }
    void didRotateFromInterfaceOrientation(UIInterfaceOrientation) override { widths << view()->width(); }
    void motionBegan() override { shakes++; }

    UIInterfaceOrientationMask allowed;
    QList<double> widths;
    int shakes = 0;
};

// Passes the question on to the top page, so a push or pop changes what the whole stack allows. It
// needs a page on the stack, since the top one is asked without a check.
class TurningStack : public UINavigationController {
public:
    using UINavigationController::UINavigationController;
    UIInterfaceOrientationMask supportedInterfaceOrientations() override {
        return topViewController()->supportedInterfaceOrientations();
    }
};

class DeviceTest : public Phone {
protected:
    DeviceTest() { show(stack); }
    ~DeviceTest() override {
        // Both are global state: a test that ends in landscape would otherwise hand its
        // orientation to the next one.
        UIDevice::setOrientation(UIDevice::Orientation::Portrait);
        UIScreen::mainScreen().setOrientation(UIInterfaceOrientation::Portrait);
    }

    // Must stand before stack, which takes it as its root page: members are built in the order
    // they are declared.
    Ref<TurningPage> upright = make<TurningPage>("书架", MaskPortrait);
    Ref<TurningStack> stack = make<TurningStack>(upright);
};
}

TEST_F(DeviceTest, ScreenAndDesktopWindowTurnForAPageThatAsks) {
    ScreenWidget desktop;
    UIDevice::setOrientation(UIDevice::Orientation::LandscapeLeft);
    UIViewController::attemptRotationToDeviceOrientation();
    // The one page on the stack allows portrait alone, so the turned device changes nothing yet.
    EXPECT_EQ(window->size(), QSizeF(375, 667));

    // A device in LandscapeLeft has its interface in LandscapeRight, which is what this page
    // allows.
    const auto comic = make<TurningPage>("漫画", MaskLandscapeRight);
    stack->pushViewController(comic, false);
    UIViewController::attemptRotationToDeviceOrientation();
    wait(0.5);
    photograph("landscape");
    EXPECT_EQ(UIApplication::sharedApplication().statusBarOrientation(),
              UIInterfaceOrientation::LandscapeRight);
    // A single entry: the turn was reported once, with the new width already in place.
    EXPECT_EQ(comic->widths, QList<double>{667});
    EXPECT_EQ(stack->navigationBar()->width(), 667);
    // The picture has two pixels a point, so 667 x 375 points become 1334 x 750. The desktop
    // window below is measured in points.
    EXPECT_EQ(UIScreen::mainScreen().picture().size(), QSize(1334, 750));
    EXPECT_EQ(desktop.size(), QSize(667, 375));

    // Nobody asks for a rotation here. The pop alone has to bring the screen back upright.
    stack->popViewController(true);
    wait(1);
    EXPECT_EQ(upright->view()->width(), 375);
    EXPECT_EQ(desktop.size(), QSize(375, 667));
}

TEST_F(DeviceTest, AnUprightPageIsLoadedForTheWidthThatItWillHave) {
    // Keeps the width the view has when it loads, before a later layout could correct it.
    struct Measured : TurningPage {
        Measured() : TurningPage("设置", MaskPortrait) {}
        void viewDidLoad() override {
            TurningPage::viewDidLoad();
            width = view()->width();
        }
        double width = 0;
    };
    const auto book = make<TurningPage>("book", MaskLandscapeRight);
    stack->pushViewController(book, false);
    // The device is not turned in this test; the mask of the landscape page alone has to turn the
    // screen.
    UIViewController::attemptRotationToDeviceOrientation();
    const auto pushed = make<Measured>(), presented = make<Measured>();
    stack->pushViewController(pushed, true);
    wait(1);
    // The push starts from a landscape screen, yet the page loads at 375 and not at 667. The book
    // below keeps its 667.
    EXPECT_EQ(pushed->width, 375);
    EXPECT_EQ(book->view()->width(), 667);
    stack->popViewController(true);
    wait(1);
    UIViewController::attemptRotationToDeviceOrientation();
    ASSERT_EQ(book->view()->width(), 667);

    // The same again for a page that is presented instead of pushed.
    book->presentViewController(presented, true);
    wait(1);
    EXPECT_EQ(presented->width, 375);
    EXPECT_EQ(book->view()->width(), 667);
    presented->dismissViewController(true);
    wait(1);
    EXPECT_EQ(window->size(), QSizeF(667, 375));
    EXPECT_EQ(book->view()->width(), 667);
}

TEST_F(DeviceTest, PageBelowAPresentedOneKeepsItsSize) {
    const auto film = make<TurningPage>("film", MaskLandscape);
    upright->presentViewController(film, true);
    wait(1);
    EXPECT_EQ(film->view()->size(), QSizeF(667, 375));
    // The screen lies on its side for the film, but the stack beneath is not laid out anew for 667
    // x 375.
    EXPECT_EQ(stack->view()->size(), QSizeF(375, 667));
    film->dismissViewController(true);
    wait(1);
    EXPECT_EQ(window->size(), QSizeF(375, 667));
    EXPECT_EQ(stack->view()->frame(), window->bounds());
}

TEST_F(DeviceTest, F2ShakesThePhone) {
    ScreenWidget desktop;
    // The key goes to the desktop window, which has to pass it on to the front page as a shake.
    QKeyEvent key(QEvent::KeyPress, Qt::Key_F2, {});
    QCoreApplication::sendEvent(&desktop, &key);
    EXPECT_EQ(upright->shakes, 1);
}

TEST_F(DeviceTest, OnlyWebAndMailAddressesGoOutside) {
    UIApplication& application = UIApplication::sharedApplication();
    application.openOutside = [this](const QUrl& address) {
        log += address.scheme() + ' ';
        return true;
    };
    for (const char* address :
         {"https://localhost/", "file:///bin/sh", "itms-apps://store", "mailto:a@localhost"})
        application.openURL(QUrl(address));
    // The handler holds a pointer to this test, so it may not stay in the shared application.
    // Without it even a web address is reported as not opened.
    application.openOutside = nullptr;
    EXPECT_EQ(heard(), "https mailto");
    EXPECT_FALSE(application.openURL(QUrl("https://localhost/")));
}
