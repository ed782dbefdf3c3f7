/*
 * Checks how the router moves pages on the navigation stack: pushing, returning to a marked page
 * with a result, popping several at once, opening pages by link and popping one up over the
 * window. The fixture builds a stack from a line of titles and reads it back in the same form, so
 * expectations can be written as text. A mark belongs to a page; folding pushes and pops look for
 * it to decide how far to go back.
 */
#include "app/ZQFramework/Route/ZQRoute.h"

#include "app/ZQFramework/Category/NSDictionaryObject.h"
#include "app/ZQFramework/Route/UILink.h"
#include "app/ZQFramework/Route/ZQRouteInfo.h"
#include "platform/core/Classes.h"
#include "platform/core/Properties.h"
#include "platform/ui/UINavigationController.h"
#include "platform/ui/UIWindow.h"
#include "tests/app/support/AppTest.h"

// The page that the links below name. It requires a text called "result", so a link opened without
// one is refused, and a result handed back can be read from the field.
class RouteTestPage : public UIViewController, public Routable {
    Q_OBJECT
    FIELD(QString, result)
public:
    Schemes schemes() const override { return {{"result", {Scheme::Required, "NSString"}}}; }
};
REGISTER_CLASS(RouteTestPage)

namespace {
class Router : public AppTest {
protected:
    // The pages by their titles; those with a star are marked.
    void stack(const QString& titles) {
        QList<Ref<UIViewController>> pages;
        for (QString title : titles.split(' ')) {
            const auto page = make<UIViewController>();
            // The star has to be looked for before remove() takes it out of the title in place.
            // "B*" becomes a marked page titled "B".
            setMarked(*page, title.endsWith('*'));
            page->setTitle(title.remove('*'));
            pages << page;
        }
        navigation()->setViewControllers(pages, false);
    }
    QString stack() {
        // Pushes and pops may still be under way; the titles are read after they have ended.
        settle();
        QStringList titles;
        for (const auto& page : navigation()->viewControllers())
            titles << page->title();
        return titles.join(' ');
    }
    static Ref<UIViewController> page(const QString& title) {
        const auto page = make<UIViewController>();
        page->setTitle(title);
        return page;
    }

    ZQRoute& route = ZQRoute::route();
};
}

TEST_F(Router, PushesInPlaceOfWhatLiesAboveAMark) {
    stack("tabs A B* C D");
    // C and D lie above the marked B, so they go and E lands directly on B. Without a mark, as in
    // the second stack, it is a plain push.
    route.foldPushView(page("E"));
    EXPECT_EQ(stack(), "tabs A B E");
    stack("tabs A B");
    route.foldPushView(page("C"));
    EXPECT_EQ(stack(), "tabs A B C");
}

TEST_F(Router, ReturnsToAMarkedPageWithAResult) {
    stack("tabs A");
    const auto marked = make<RouteTestPage>();
    marked->setTitle("M");
    // Starts with another value, so that "chosen" below can only have come from the return.
    setParams(*marked, {{"result", "none"}});
    navigation()->pushViewController(marked, false);
    // Marks the page on top, so it has to come before B is pushed.
    route.markCurrentController();
    route.pushView(page("B"));
    settle();
    route.pushView(page("C"));
    settle();
    // M is two pages down: B and C are popped together, and the parameter is written to M's
    // property of the same name.
    route.foldPopViewWithParam({{"result", "chosen"}});
    EXPECT_EQ(stack(), "tabs A M");
    EXPECT_EQ(marked->result, "chosen");
    EXPECT_FALSE(route.lastMarkedController()); // the flow has ended

    route.markCurrentController();
    // The page handed over is not the marked one; the mark is gone all the same.
    route.cancleMarkCurrentController(*make<RouteTestPage>());
    EXPECT_FALSE(route.lastMarkedController());
    route.foldPopViewWithParam(); // a plain step back
    EXPECT_TRUE(logged("can not find marked controller"));
    EXPECT_EQ(stack(), "tabs A");
}

// Its result may make a page give up its mark.
TEST_F(Router, KeepsTheMarkedPageWhateverThatDoesWithItsResult) {
    // Drops its mark while the router is handing over the result. The router must therefore hold
    // on to the page it returns to; looking for the mark again afterwards would find none, and B
    // and C would not be popped as they should.
    struct Hasty : RouteTestPage {
        bool setValueForKey(const QVariant& value, const QString& key) override {
            ZQRoute::route().cancleMarkCurrentController(*this);
            return RouteTestPage::setValueForKey(value, key);
        }
    };
    stack("tabs");
    const auto flow = make<Hasty>();
    flow->setTitle("M");
    navigation()->pushViewController(flow, false);
    route.markCurrentController();
    for (const char* title : {"B", "C"})
        navigation()->pushViewController(page(title), false);
    route.foldPopViewWithParam({{"result", "chosen"}});
    EXPECT_EQ(stack(), "tabs M");
}

TEST_F(Router, LeavesNoMarkOnAPageToWhichSomebodyWentBack) {
    stack("tabs A");
    route.markCurrentController();
    route.pushView(page("B"));
    settle();
    // Goes back through the navigation controller and not through the router. A mark left on A
    // would make a later folding pop return to a flow that is over.
    navigation()->popViewController(true);
    settle();
    EXPECT_FALSE(route.lastMarkedController());
}

TEST_F(Router, PopsSeveralPagesAtOnce) {
    // With four pages, popping 3 leaves the root. Popping 4 would take the root too, so nothing is
    // popped, and neither is it for 0 or a negative count.
    for (const auto& [count, left] :
         {std::pair(2, "tabs A"), {3, "tabs"}, {4, "tabs A B C"}, {0, "tabs A B C"}, {-1, "tabs A B C"}}) {
        stack("tabs A B C");
        route.popViews(count);
        EXPECT_EQ(stack(), left) << count;
    }
}

TEST_F(Router, ShowsNoPageThatLacksWhatItNeeds) {
    expectError("miss result");
    expectError("not a NSDictionary");
    expectError("not support scheme");
    expectError("NoSuchPage");
    expectError("NoSuchStoryboard");
    stack("tabs");
    // Empty parameters lack the required result, and the second call brings no dictionary at all.
    // Whatever the reason for a refusal, the stack must stay as it was.
    route.pushViewWithURL("code://RouteTestPage", {});
    route.pushViewWithURL("code://RouteTestPage");
    route.pushViewWithURL("http://example.com/", {});
    route.pushViewWithURL("CODE://RouteTestPage", {});
    route.pushViewWithURL("code://NoSuchPage", {});
    route.pushViewWithURL("sb://NoSuchStoryboard/Page", {});
    EXPECT_EQ(stack(), "tabs");
    EXPECT_TRUE(logged("not support scheme http://example.com/"));
    EXPECT_TRUE(logged("NoSuchPage"));
    EXPECT_TRUE(logged("NoSuchStoryboard"));

    for (const char* link : {"code://RouteTestPage", "xib://RouteTestPage"}) {
        route.pushViewWithURL(link, {{"result", "x"}});
        settle();
        const auto* page = qobject_cast<RouteTestPage*>(navigation()->topViewController());
        // Stops here if another page, or none, is on top, since the next line reads through the
        // pointer.
        ASSERT_TRUE(page) << link;
        EXPECT_EQ(page->result, "x");
        navigation()->popViewController(false);
    }
}

TEST_F(Router, PopsAPageUpOverTheWindowAndKeepsIt) {
    stack("tabs");
    // Does not keep the page alive. When the block below ends, the test's own reference is gone,
    // so a pointer that is still set shows that the page is held elsewhere until dismissView lets
    // it go.
    QPointer<UIViewController> shown;
    {
        const auto popup = page("popup");
        shown = popup.get();
        route.popupView(popup, {});
    }
    settle();
    ASSERT_TRUE(shown);
    EXPECT_EQ(shown->view()->superview(), window());
    route.dismissView(shown);
    settle();
    EXPECT_FALSE(shown);
    EXPECT_EQ(stack(), "tabs");
}

TEST(UILink, IsKeptWithoutTheSpaceAround) {
    const auto object = make<Object>();
    setUILink(*object, " \tsb://Home ");
    EXPECT_EQ(UILink(*object), "sb://Home");
    setUILink(*object, "  ");
    // Nothing but space counts as no link: the result is a null string, not just an empty one.
    EXPECT_TRUE(UILink(*object).isNull());
}

#include "RouteTest.moc"
