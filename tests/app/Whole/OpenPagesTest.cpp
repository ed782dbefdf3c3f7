// An open page tells the same as the same page opened anew, whatever has happened since.
//
// Each page is opened, and something happens. The user gives it the ordinary occasions to hear of it: he
// waits, leaves the application and comes back, goes to another page and back. Then it is compared with a new
// one.
#include "app/Common/UserInfo.h"
#include "app/ZQFramework/Route/UILink.h"
#include "app/ZQFramework/Route/ZQRoute.h"
#include "platform/core/Now.h"
#include "platform/ui/UINavigationController.h"
#include "platform/ui/UIScrollView.h"
#include "platform/ui/UIWindow.h"
#include "standin/StandIn.h"
#include "standin/core/World.h"
#include "standin/users/People.h"
#include "tests/app/Whole/Look.h"
#include "tests/app/Whole/OtherPhone.h"
#include "tests/app/Whole/PageParameters.h"
#include "tests/app/Whole/Pages.h"
#include "tests/app/support/AppTest.h"
#include "tests/app/support/SeenTips.h"
#include "tests/app/support/Sight.h"

#include <QDir>
#include <QRegularExpression>
#include <QUrlQuery>

using standin::People::lin;

namespace {
// These run when OPEN_PAGES_EVENT is unset; a name given there replaces them. Events are compared
// as plain text in showDuring(), happen() and the tests, so a misspelt one behaves like "Nothing".
const QStringList eventsAlways{"FailedRefresh", "OpenedOffline", "Overnight"};
const QStringList eventsByHand{"Nothing",      "ServersFault",         "SignedOut",  "SignedIn",
                               "AnotherUser",  "OtherPhone",           "LostAnswer", "SilentRefresh",
                               "OpenedSilent", "OtherPhoneThenRefresh"};

// OPEN_PAGES_EVENT chooses one that happens, each page in a process of its own; OPEN_PAGES the pages, by a
// regular expression, "." all of them; OPEN_PAGES_PICTURES a folder for pictures of those that differ.
const QString chosenPages = qEnvironmentVariable(
    "OPEN_PAGES",
    "/(MoreBarList|MemberList|ChannelDetail|BookDetail|AddressManager|ZQMyBought(EBook|PaperBook)|"
    "DiscoverBookFriendMoments|SubHome|ZQHomeNotificationView|IntergrationStore|ZQMyGradeView|"
    "ZQGoldenBell|ZQMyGiftCard|MyNote|PostPublish|BookCollect|ZQMyChannel)(View)?Controller$");
const QString chosenEvent = qEnvironmentVariable("OPEN_PAGES_EVENT");
// Without a chosen event four tests take turns: share 1 gets pages 1, 5, 9 and so on. With one,
// 250 shares give each test a single page, as long as no more than 250 pages are left.
const int pageShares = chosenEvent.isEmpty() ? 4 : 250; // tests among which the pages are divided
QStringList events() { return chosenEvent.isEmpty() ? eventsAlways : QStringList(chosenEvent); }

class OpenPages : public AppTest, public testing::WithParamInterface<std::tuple<QString, int>> {
protected:
    // Both moments come from one date: 23:50 today and, 8 hours and 10 minutes later, 8:00 the
    // next morning unless the clocks change. So a page of "Overnight" lives through a change of
    // date.
    OpenPages() {
        SeenTips::markGuides();
        evening = QDateTime(currentDateTime().date(), QTime(23, 50));
        morning = evening.addSecs(8 * 3600 + 600);
    }

    static QStringList links() {
        QStringList links = Pages::all();
        links.removeOne("sb://UserCenter/ZQLoginController"); // which sends away who is signed in
        links.removeIf([](const QString& link) {
            const bool isTab = link.startsWith("sb:") && link.count('/') == 2;
            const Pages::Part* part = Pages::part(link); // menus over the shelves go with the next tap
            return isTab || (part && QString(part->opener).contains("Shelf"));
        });
        return links.filter(QRegularExpression(chosenPages));
    }

    // A page, or that of which it is a part with the taps that lead to it.
    Ref<UIViewController> show(const QString& link) {
        const Pages::Part* part = Pages::part(link);
        const QString opener = part ? part->opener : link;
        const Ref<UIViewController> page = instantiateController(opener);
        ZQRoute::route().pushView(page, parameters->of(opener.section('/', -1), *page));
        settle();
        for (const QString& text : part ? part->taps : QStringList())
            tap(text);
        pass(4); // a HUD goes
        return page;
    }

    static bool isOnTop(const Ref<UIViewController>& page) {
        return navigation()->topViewController() == page.get() &&
               !window()->rootViewController()->presentedViewController();
    }

    // Prepares what the event needs before or during the opening; what comes to a page already
    // open is left to happen().
    Ref<UIViewController> showDuring(const QString& event, const QString& link) {
        if (event == "Overnight") {
            setTime(evening);
            pass(31); // until that day has been noticed, too
        }
        if (event == "OpenedOffline") {
            const Pages::Part* part = Pages::part(link);
            const QString opener = part ? part->opener : link;
            // Made for a throwaway page while the server still answers. PageParameters keeps the
            // order and the plan it has loaded, so show() gets the same ones later without loading
            // them again.
            parameters->of(opener.section('/', -1), *instantiateController(opener)); // needs the server
            stopServer();
        }
        Ref<UIViewController> page;
        const auto open = [&] { page = show(link); };
        // whileSilent() starts the server again itself, so only "OpenedOffline" has to do it
        // afterwards.
        event == "OpenedSilent" ? whileSilent(open) : open();
        if (event == "OpenedOffline") startServer();
        return page;
    }

    // Names without a branch here, such as "Nothing" or "OpenedOffline", only settle. Signing in
    // comes after the settle() that follows the logout, so "AnotherUser" has left lin behind
    // before su arrives. "SignedIn" needs no logout, since its page was opened signed out.
    void happen(const QString& event) {
        if (event == "FailedRefresh") {
            stopServer();
            refresh();
            startServer();
        } else if (event == "ServersFault") {
            seller.setRawAnswer({.status = 500});
            refresh();
            // The 500 must be gone before the new pages are opened, or they would be compared with
            // the fault in them.
            seller.clearRawAnswer();
        } else if (event == "SilentRefresh")
            whileSilent([this] { refresh(); });
        else if (event == "Overnight")
            setTime(morning);
        else if (event == "SignedOut" || event == "AnotherUser")
            UserInfo::userLogout();
        settle();
        if (event == "SignedIn") signInAs(lin);
        if (event == "AnotherUser") signInAs(standin::People::su);
        if (event.startsWith("OtherPhone")) doOnOtherPhone(seller, lin);
        settle();
    }

    // The server takes connections, says nothing, and is gone.
    void whileSilent(const Steps& steps) {
        seller.server.delay = 1000;
        withoutWaiting([&] {
            steps();
            pass(150);
        });
        // The delay goes back to zero while the server is down: no request still held back gets
        // its answer after all, and the restarted server answers without delay.
        stopServer();
        pass(2);
        seller.server.delay = 0;
        startServer();
    }

    void setTime(const QDateTime& moment) {
        setNow(moment);
        seller.world().setNow(moment.toMSecsSinceEpoch());
    }

    void refresh() {
        if (canBePulled()) pullToRefresh();
        pass(3);
    }

    // One list that doesn't scroll sideways is enough. In a list 375 wide, content of 375 or 376
    // counts, while a row of pages 750 wide doesn't. Without such a list refresh() only lets time
    // pass.
    static bool canBePulled() {
        return std::ranges::any_of(Sight().lists(), [](const UIScrollView* list) {
            return list->contentSize().width() <= list->width() + 1;
        });
    }

    void giveOccasions(const Steps& goAndReturn) {
        pass(70);
        leaveAndComeBack();
        goAndReturn();
        pass(70);
    }

    // The page may have closed during the wait or the return to the application, so it is checked
    // at the moment of leaving and not before. The empty page pushed over it and popped again
    // stands for a visit elsewhere.
    void giveOccasions(const Ref<UIViewController>& page) {
        giveOccasions([&] {
            if (!isOnTop(page)) return;
            AppTest::push(make<UIViewController>());
            pass(2);
            navigation()->popViewController(false);
            settle();
        });
    }

    static void leaveAll() {
        navigation()->popToRootViewController(false);
        pass(40); // the next return of the network counts again
    }

    // ADD_FAILURE() notes the difference and goes on, so the remaining pages of a share are still
    // compared.
    static void expectEqual(const QString& name, const Look& open, const Look& anew, const Look& again) {
        const QStringList differences = open.differences(anew, again);
        if (differences.isEmpty()) return;
        if (const QString folder = qEnvironmentVariable("OPEN_PAGES_PICTURES"); !folder.isEmpty()) {
            const QString file = folder + '/' + QString(name).replace(QRegularExpression("\\W+"), "-");
            open.picture.save(file + "-open.png");
            anew.picture.save(file + "-anew.png");
        }
        ADD_FAILURE() << name.toStdString() << " differs from a new page:\n"
                      << differences.join('\n').toStdString();
    }

    // The page can vanish at several steps, after a logout for instance, so isOnTop() is asked
    // again before each use, and a page that has gone isn't compared. The open page is looked at
    // before the new ones are pushed over it, and after the last refresh, as atPage() itself may
    // scroll and load more.
    void compareAfter(const QString& event, const QString& link) {
        const Ref<UIViewController> page = showDuring(event, link);
        if (!isOnTop(page)) return leaveAll(); // it says why not, and has gone
        happen(event);
        giveOccasions(page);
        if (event.endsWith("ThenRefresh") && isOnTop(page)) refresh();
        if (isOnTop(page)) {
            const Look open = Look::atPage();
            show(link);
            const Look anew = Look::atPage();
            show(link);
            expectEqual(event + ' ' + link, open, anew, Look::atPage());
        }
        leaveAll();
    }

    // A weak network: of all answers that a page waits for as it opens, one is lost.
    void compareAfterEachLostAnswer(const QString& link) {
        // This first opening isn't counted. What is asked for only once, and then kept, would
        // otherwise land in the list of actions although later openings don't ask for it.
        show(link);
        leaveAll();
        const qsizetype first = seller.requests().size();
        show(link);
        const Look anew = Look::atPage();
        QStringList actions;
        for (const ServerRequest& request : seller.requests().mid(first))
            if (const QString action = request.parameter("action"); !action.isEmpty()) actions << action;
        actions.removeDuplicates();
        leaveAll();
        show(link);
        const Look again = Look::atPage();
        leaveAll();
        // One more opening for each action. The list also holds what atPage() caused by scrolling;
        // if show() alone doesn't ask for such an action, showWithout() returns null and the
        // action is passed over.
        for (const QString& action : std::as_const(actions)) {
            const Ref<UIViewController> page = showWithout(action, link);
            if (page && isOnTop(page)) giveOccasions(page);
            if (page && isOnTop(page))
                expectEqual("LostAnswer " + link + ' ' + action, Look::atPage(), anew, again);
            leaveAll();
        }
    }

    Ref<UIViewController> showWithout(const QString& action, const QString& link) {
        bool isLost = false;
        // Only the first answer to the action is broken: breakAfter is 0 for that one and -1 for
        // the others, so a page that asks again gets its answer. The function refers to isLost on
        // this stack and must be taken off before returning.
        seller.distort = [&](QJsonObject&) {
            const bool loses = !isLost && seller.requests().last().parameter("action") == action;
            isLost = isLost || loses;
            seller.server.breakAfter = loses ? 0 : -1;
        };
        const Ref<UIViewController> page = show(link);
        seller.distort = nullptr;
        seller.server.breakAfter = -1;
        return isLost ? page : nullptr;
    }

    // Empty until somebody is signed in, because PageParameters wants that. The test has to fill
    // it before show() or showDuring() is called.
    std::optional<PageParameters> parameters;
    QDateTime evening, morning;
};

// A suite of its own because its second parameter counts tabs, not shares of pages.
class OpenTabs : public OpenPages {};

// Gives names such as "Overnight_2". GoogleTest accepts only letters, digits and underscores here,
// which the names of events must keep to.
std::string nameOf(const testing::TestParamInfo<std::tuple<QString, int>>& each) {
    return (std::get<0>(each.param) + '_' + QString::number(std::get<1>(each.param))).toStdString();
}

const QStringList tabs{"sb://Home", "sb://BookStore", "sb://BookShelf", "sb://Discover", "sb://UserCenter"};
}

INSTANTIATE_TEST_SUITE_P(Pages, OpenPages,
                         testing::Combine(testing::ValuesIn(events()), testing::Range(0, pageShares)),
                         nameOf);
INSTANTIATE_TEST_SUITE_P(Tabs, OpenTabs,
                         testing::Combine(testing::ValuesIn(events()), testing::Range(0, int(tabs.size()))),
                         nameOf);

TEST_P(OpenPages, EqualNewOnes) {
    const auto& [event, share] = GetParam();
    tolerateErrors();
    launch();
    const QStringList all = links();
    if (share >= all.size()) return;
    signInAs(lin);
    parameters.emplace(seller);
    if (event == "Overnight") doOnOtherPhone(seller, lin); // an evening on which much has happened
    // Steps over the pages of the other shares. The pages of one share follow each other in the
    // same process, with the same world and the same parameters.
    for (qsizetype index = share; index < all.size(); index += pageShares) {
        const QString& link = all[index];
        if (event == "LostAnswer") {
            compareAfterEachLostAnswer(link);
            continue;
        }
        if (event == "SignedIn") { // its parameters are lin's, as they would come with a link
            // Makes the order or the plan, if the page needs one, while lin is still signed in.
            // They are kept, so show() finds them after the logout.
            parameters->of(link.section('/', -1), *instantiateController(link));
            UserInfo::userLogout();
            pass(4);
        }
        compareAfter(event, link);
    }
}

// Tabs stay open as long as the application runs.
TEST_P(OpenTabs, EqualThemselvesAfterARestart) {
    const auto& [event, index] = GetParam();
    const QString& link = tabs[index];
    const QString other = link == "sb://Discover" ? "sb://BookShelf" : "sb://Discover";
    const QString picture = QDir::tempPath() + "/open.png";
    // Here OPEN_PAGES defaults to "." and so lets each tab through, unlike the shorter choice for
    // pages. "LostAnswer" is left out, since happen() has no branch for it.
    if (!link.contains(QRegularExpression(qEnvironmentVariable("OPEN_PAGES", "."))) || event == "LostAnswer")
        return;
    tolerateErrors();
    life([&] { // what comes once comes now
        launch();
        if (event != "SignedIn") signInAs(lin);
        for (const QString& tab : tabs)
            open(tab);
        pass(10);
    });
    // The life that is tested: the tab is opened, the event happens, and the occasions follow. The
    // other tab must differ from this one, or going there would be no leaving; hence the exception
    // for Discover.
    life([&] {
        if (event == "Overnight") setTime(evening);
        if (event == "OpenedOffline") stopServer();
        open(link);
        pass(4);
        if (event == "OpenedOffline") startServer();
        happen(event);
        giveOccasions([&] {
            open(other);
            pass(2);
            open(link);
        });
        const Look look = Look::atPage();
        // What the next life needs must outlast this one: the texts go through remember(), the
        // picture through a file.
        remember("open", look.lines);
        look.picture.save(picture);
    });
    // The new tab starts at the hour at which the old one ended. It is looked at twice, with a
    // visit elsewhere and a wait between, so what changes by itself in that time doesn't count as
    // a difference.
    life([&] {
        if (event == "Overnight") setTime(morning);
        open(link);
        pass(4);
        const Look anew = Look::atPage();
        open(other);
        pass(2);
        open(link);
        pass(70);
        expectEqual(event + ' ' + link, {remembered("open").toStringList(), QImage(picture)}, anew,
                    Look::atPage());
    });
}
