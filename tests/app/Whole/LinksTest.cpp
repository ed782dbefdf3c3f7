#include "app/ZQFramework/Route/UILink.h"
#include "app/ZQFramework/Route/ZQRoute.h"
#include "platform/core/Bundle.h"
#include "platform/core/Classes.h"
#include "platform/ui/UIScreen.h"
#include "standin/users/People.h"
#include "tests/app/Whole/PageParameters.h"
#include "tests/app/support/AppTest.h"
#include "tests/app/support/Eyes.h"
#include "tests/app/support/SeenTips.h"
#include "tests/app/support/Sight.h"

#include <QDirIterator>
#include <QRegularExpression>

namespace {
constexpr int shares = 8; // tests among which the links are divided, to run side by side

// Pages that only their own features open, by their classes.
const QStringList pagesWithoutLink{"code://PullNewUserSucessVC",
                                   "code://ReadPlanIntroduceController",
                                   "sb://AddressManager/AddressEditController",
                                   "sb://BookListUpdate/ZQBookListUpdateViewController",
                                   "sb://BookPost/VotedPeopleListController",
                                   "sb://BookShelf/ShelfGroupPickerController",
                                   "sb://BookShelf/WiFiImportViewController",
                                   "sb://BookShelf/ZQBookShelfMenuController",
                                   "sb://BookStore/BookCatalogController",
                                   "sb://BookStore/DefaultImagePickerController",
                                   "sb://BookStore/PaperBookCatalogController",
                                   "sb://BookStore/PaperBookExtractController",
                                   "sb://Cart/EBookCartController",
                                   "sb://Cart/PaperCartController",
                                   "sb://CloudShelf/ZQCloudBookDetailViewController",
                                   "sb://CloudShelf/ZQCloudBooksEditViewController",
                                   "sb://CloudShelf/ZQCloudBooksGroupViewController",
                                   "sb://CloudShelf/ZQCloudBorrowBooksViewController",
                                   "sb://CloudShelf/ZQCloudBuyBooksViewController",
                                   "sb://CloudShelf/ZQCloudMonthlyPaymentViewController",
                                   "sb://CloudShelf/ZQHiddenCloudBooksViewController",
                                   "sb://CloudShelf/ZQIAPBooksViewController",
                                   "sb://Discover/DiscoverBookFriendMomentsController",
                                   "sb://Discover/ShareToSinaViewController",
                                   "sb://Home/SearchSwapController",
                                   "sb://Home/ZQCommunityFocusViewController",
                                   "sb://Home/ZQCommunityHotViewController",
                                   "sb://Home/ZQHomeBellViewController",
                                   "sb://Home/ZQHomeNewFriendViewController",
                                   "sb://Home/ZQHomePraiseViewController",
                                   "sb://Home/ZQHomeReplyViewController",
                                   "sb://Home/ZQHomeZhuigengViewController",
                                   "sb://MyBook/IntergrationStoreController",
                                   "sb://MyBook/ZQAddFriendFromNearPersonPageController",
                                   "sb://MyBook/ZQLogisticsPageController",
                                   "sb://MyBook/ZQMyBoughtEBookController",
                                   "sb://MyBook/ZQMyBoughtPaperBookController",
                                   "sb://MyBook/ZQMyEBookOrderDetailController",
                                   "sb://MyBook/ZQSearchAndAddBookFriendController",
                                   "sb://ReadingPlan/ReadPlanCreatePlanSearchViewController",
                                   "sb://ReadingPlanSub/ReadPlanRankController",
                                   "sb://ReadingPlanSub/ReadPlanStatusController",
                                   "sb://RecommendBook/StrategyBookPickerController",
                                   "sb://SendBook/ZQMySendBooksViewController",
                                   "sb://SendBook/ZQSentOrReceivedBooksViewController",
                                   "sb://UserCenter/StealBookViewController",
                                   "sb://UserCenter/ZQManagerViewController",
                                   "sb://UserCenter/ZQPersonalInfoController",
                                   "sb://Web/ZQShareToFriendViewController",
                                   "xib://SearchBookTypeController",
                                   "xib://ZQChatReportViewController",
                                   "xib://ZQSearchMyFriendsViewController"};

// Pages that are only a part of another one, and the taps that show them there.
const struct Part {
    const char *link, *opener;
    QStringList taps;
    QString closing; // a choice, when a tap beside it doesn't close it
} parts[]{
    {"sb://Cart/EBookCartController", "sb://Cart/CartController", {}},
    {"sb://Cart/PaperCartController", "sb://Cart/CartController", {"纸质书"}},
    {"sb://UserCenter_Manage/MyReadingListController", "code://MyBoughtBookController", {}},
    {"sb://ReadingPlanSub/ReadPlanStatusController",
     "sb://ReadingPlanSub/ReadPlanStatusContentController",
     {}},
    {"sb://ReadingPlanSub/ReadPlanRankController",
     "sb://ReadingPlanSub/ReadPlanStatusContentController",
     {"排名"}},
    {"sb://Home/SearchSwapController", "sb://Home/SearchController", {"红楼梦"}},
    {"xib://SearchBookTypeController", "sb://Home/SearchController", {"电子书"}, "纸书"},
    {"sb://BookShelf/ZQBookShelfMenuController", "sb://CloudShelf/ZQCloudShelfViewController", {"菜单"}},
    {"sb://BookShelf/ShelfGroupPickerController",
     "sb://BookShelf/ShelfGroupController",
     {"编辑", "唐诗三百首", "移动到分组"}},
    {"sb://CloudShelf/ZQCloudBooksGroupViewController",
     "sb://CloudShelf/ZQCloudShelfViewController",
     {"菜单", "状态分组", "书友赠书"}},
    {"sb://CloudShelf/ZQCloudBookDetailViewController",
     "sb://CloudShelf/ZQCloudShelfViewController",
     {"菜单", "整理书架", "红楼梦", "隐藏", "返回", "菜单", "查看隐藏", "红楼梦"}}};

QString house() { return QFileInfo(Bundle::pathForResource("Info.plist")).canonicalPath() + "/.."; }

QStringList linksWritten() {
    static const QRegularExpression link(R"re("((?:sb|xib|code)://(?!Examples)\w[\w/]+)")re");
    QStringList links;
    for (const char* room : {"/app", "/resources"})
        for (QDirIterator files(house() + room, {"*.h", "*.cpp", "*.xml", "*.plist"}, QDir::Files,
                                QDirIterator::Subdirectories);
             files.hasNext();) {
            QFile file(files.next());
            if (file.fileName().contains("/Examples/") || !file.open(QIODevice::ReadOnly)) continue;
            for (const auto& match : link.globalMatch(QString::fromUtf8(file.readAll())))
                links << match.captured(1);
        }
    links.sort();
    links.removeDuplicates();
    return links;
}

QString linkTo(const QString& pageClass) {
    QDirIterator scenes(house() + "/resources/layouts", {pageClass + ".xml"}, QDir::Files,
                        QDirIterator::Subdirectories);
    if (!scenes.hasNext()) return "code://" + pageClass;
    return "sb://" + QFileInfo(scenes.next()).dir().dirName() + '/' + pageClass;
}

// Also the pages that declare what they are opened with and to which no link is written.
QStringList allLinks() {
    QStringList links = linksWritten() + pagesWithoutLink;
    for (const QMetaObject* each : Classes::all()) {
        const QString name = each->className();
        if (!each->inherits(&UIViewController::staticMetaObject) || name.startsWith("Example") ||
            std::ranges::any_of(links, [&](const QString& link) { return link.endsWith('/' + name); }))
            continue;
        if (dynamic_cast<const Routable*>(Classes::make(name).get())) links << linkTo(name);
    }
    return links;
}

class Links : public AppTest, public testing::WithParamInterface<int> {
protected:
    Links() { SeenTips::markGuides(); }

    void visit(const QString& link) {
        SCOPED_TRACE(link.toStdString());
        const QString pageClass = instantiateController(link)->className();
        const auto part = std::ranges::find(parts, link, &Part::link);
        const bool isTab = link.startsWith("sb:") && link.count('/') == 2;
        if (isTab)
            open(link);
        else
            push(part == std::end(parts) ? link : part->opener);
        if (part != std::end(parts))
            for (const QString& text : part->taps)
                tap(text);

        EXPECT_TRUE(isInSight(pageClass) || saysWhyNot()) << "The page does not open";
        EXPECT_TRUE(waitUntil(showsSomething)) << "The page is blank";
        if (part != std::end(parts) && !part->closing.isEmpty()) tap(part->closing);
        for (int page = 0; page < 4 && !isHome(); ++page)
            leave();
        EXPECT_TRUE(isHome()) << "Nothing leads back";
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
            return spot.view->controller() && spot.view->controller()->inherits(pageClass.toLatin1());
        });
    }
    static bool saysWhyNot() { return AppTest::isInSight("您没有AppStore书籍"); }

    // Below the navigation bar. A search begins with its field alone.
    static bool showsSomething() {
        if (UIResponder::firstResponder()) return true;
        const QImage page = UIScreen::mainScreen().picture().copy(0, 128, 750, 1206).scaled(94, 150);
        QSet<QRgb> colours;
        for (int y = 0; y < page.height(); ++y)
            for (int x = 0; x < page.width(); ++x)
                colours << page.pixel(x, y);
        return colours.size() > 2;
    }

    static bool isHome() {
        return navigation()->viewControllers().size() == 1 && !Sight().find("确定", Sight::ToTouch);
    }

    // The innermost page, menu or question goes first.
    static void leave() {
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
    QStringList links = allLinks();
    ASSERT_GT(links.size(), 150);
    launch();
    if (GetParam() == 0) visit(login);
    links.removeOne(login);
    signInAs(standin::People::lin);
    for (qsizetype index = GetParam(); index < links.size(); index += shares)
        visit(links[index]);
}
