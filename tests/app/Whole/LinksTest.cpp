/*
 * Every link the app knows is opened in turn, and its page must show something and have a way back
 * to the first page. The links are dealt out among several tests by their index. visit() does the
 * whole round for one link: it opens it, makes the extra taps that Pages has for it, looks at the
 * screen, and goes back step by step.
 */
#include "app/ZQFramework/Route/UILink.h"
#include "app/ZQFramework/Route/ZQRoute.h"
#include "platform/ui/UIScreen.h"
#include "standin/users/People.h"
#include "tests/app/Whole/PageParameters.h"
#include "tests/app/Whole/Pages.h"
#include "tests/app/support/AppTest.h"
#include "tests/app/support/Eyes.h"
#include "tests/app/support/SeenTips.h"
#include "tests/app/support/Sight.h"

namespace {
constexpr int shares = 8; // tests among which the links are divided, to run side by side

class Links : public AppTest, public testing::WithParamInterface<int> {
protected:
    Links() { SeenTips::markGuides(); }

    void visit(const QString& link) {
        SCOPED_TRACE(link.toStdString());
        // This controller is made only to learn the class that has to appear. The page on the
        // screen is another one.
        const QString pageClass = instantiateController(link)->className();
        const Pages::Part* part = Pages::part(link);
        const bool isTab = link.startsWith("sb:") && link.count('/') == 2;
        if (isTab)
            open(link);
        else
            push(part ? part->opener : link);
        if (part)
            for (const QString& text : part->taps)
                tap(text);

        EXPECT_TRUE(isInSight(pageClass) || saysWhyNot()) << "The page does not open";
        EXPECT_TRUE(waitUntil(showsSomething)) << "The page is blank";
        if (part && !part->closing.isEmpty()) tap(part->closing);
        for (int page = 0; page < 4 && !isHome(); ++page)
            leave();
        EXPECT_TRUE(isHome()) << "Nothing leads back";
        // Clears away what a failed way back has left, so that the next link still starts from the
        // first page.
        navigation()->popToRootViewController(false);
        pass(3); // a HUD goes
    }

private:
    void push(const QString& link) {
        tellStep("open " + link);
        const Ref<UIViewController> page = instantiateController(link);
        ZQRoute::route().pushView(page, parameters.of(link.section('/', -1), *page));
        settle();
    }

    static bool isInSight(const QString& pageClass) {
        return std::ranges::any_of(Sight().views(), [&](const Sight::Spot& spot) {
            // A subclass of the expected controller counts too.
            return spot.view->controller() && spot.view->controller()->inherits(pageClass.toLatin1());
        });
    }
    static bool saysWhyNot() { return AppTest::isInSight("您没有AppStore书籍"); }

    // Below the navigation bar. A search begins with its field alone.
    static bool showsSomething() {
        if (UIResponder::firstResponder()) return true;
        // Shrinking the picture keeps the counting of colours short. A background with only one
        // other colour still counts as blank, for it takes at least three.
        const QImage page = UIScreen::mainScreen().picture().copy(0, 128, 750, 1206).scaled(94, 150);
        QSet<QRgb> colours;
        for (int y = 0; y < page.height(); ++y)
            for (int x = 0; x < page.width(); ++x)
                colours << page.pixel(x, y);
        return colours.size() > 2;
    }

    static bool isHome() {
        // A question can lie over the first page while the stack holds just one controller, so an
        // open "确定" means that one isn't home yet.
        return navigation()->viewControllers().size() == 1 && !Sight().find("确定", Sight::ToTouch);
    }

    // The innermost page, menu or question goes first.
    static void leave() {
        // Takes one step only, and visit() calls it up to four times. The words are tried in this
        // order, and the place beside a menu is tapped only when none of them is there.
        const Sight sight;
        for (const char* way : {"返回", "确定", "取消", "关闭"})
            if (const auto button = sight.find(QString(way), Sight::ToTouch))
                return tap(button->rect.center());
        tap({180, 150}); // beside a menu
    }

    PageParameters parameters{seller};
};
}

INSTANTIATE_TEST_SUITE_P(Share, Links, testing::Range(0, shares));

TEST_P(Links, EachOpensAPageWithAWayBack) {
    const QString login = "sb://UserCenter/ZQLoginController"; // which sends away who is signed in
    QStringList links = Pages::all();
    ASSERT_GT(links.size(), 150);
    launch();
    // Only the first share visits the login, and before anybody is signed in. All shares then drop
    // it from the list, so their indices still fit together: share 3 takes 3, 11, 19 and so on,
    // and no link is left out or taken twice.
    if (GetParam() == 0) visit(login);
    links.removeOne(login);
    signInAs(standin::People::lin);
    for (qsizetype index = GetParam(); index < links.size(); index += shares)
        visit(links[index]);
}
