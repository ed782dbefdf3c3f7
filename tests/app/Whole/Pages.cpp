/*
 * Collects the links of the application's pages, so that a test can go through them without a
 * complete list kept by hand. They come from three sources: links written in the code and
 * resources, a list of pages that have none, and the classes of Routable pages that neither names.
 * A second table tells which pages are parts of others and which taps lead to them. The order of
 * the result matters to callers that divide it by position.
 */
#include "tests/app/Whole/Pages.h"

#include "app/ZQFramework/Route/UILink.h"
#include "platform/core/Bundle.h"
#include "platform/core/Classes.h"
#include "platform/ui/UIViewController.h"

#include <QDirIterator>
#include <QRegularExpression>

namespace {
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

// Each entry gives the part, the page to open for it, and the texts to tap there in turn. No taps
// means that the part shows as soon as its opener does: the cart opens with its e-books, while the
// paper books need one tap. The last entry first hides a book and goes back, because only then
// does the view of hidden books have one to open. A changed text on a button has to be changed
// here as well.
const Pages::Part parts[]{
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

// The folder above the one that holds Info.plist, with symbolic links resolved: from
// "/x/resources/Info.plist" comes "/x/resources/..", to which "/app" or "/resources" is added. So
// the sources must lie beside that folder when the test runs.
QString house() { return QFileInfo(Bundle::pathForResource("Info.plist")).canonicalPath() + "/.."; }

QStringList linksWritten() {
    static const QRegularExpression link(R"re("((?:sb|xib|code)://(?!Examples)\w[\w/]+)")re");
    QStringList links;
    for (const char* room : {"/app", "/resources"})
        for (QDirIterator files(house() + room, {"*.h", "*.cpp", "*.xml", "*.plist"}, QDir::Files,
                                QDirIterator::Subdirectories);
             files.hasNext();) {
            // fileName() of a QFile is the path it was given, not just the last piece, which is
            // why a folder can be looked for in it. A file that can't be opened is passed over
            // without a word.
            QFile file(files.next());
            if (file.fileName().contains("/Examples/") || !file.open(QIODevice::ReadOnly)) continue;
            for (const auto& match : link.globalMatch(QString::fromUtf8(file.readAll())))
                links << match.captured(1);
        }
    // Folders are walked in no promised order. Sorting gives each process the same positions;
    // otherwise tests that take every fourth page could miss some and repeat others.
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

}

// The links written and the list are joined first, and the classes only add what is still lacking.
// A page that is neither linked nor Routable isn't found by this, and has to be entered in
// pagesWithoutLink by hand.
QStringList Pages::all() {
    QStringList links = linksWritten() + pagesWithoutLink;
    for (const QMetaObject* each : Classes::all()) {
        const QString name = each->className();
        if (!each->inherits(&UIViewController::staticMetaObject) || name.startsWith("Example") ||
            std::ranges::any_of(links, [&](const QString& link) { return link.endsWith('/' + name); }))
            continue;
        // Routable is no part of Qt's meta-object, so an instance has to be made to ask for it. It
        // is dropped at once and is never shown.
        if (dynamic_cast<const Routable*>(Classes::make(name).get())) links << linkTo(name);
    }
    return links;
}

// Null means that the page opens by its own link. Otherwise the pointer leads into the constant
// table, so callers may keep it and must not delete it.
const Pages::Part* Pages::part(const QString& link) {
    const auto found = std::ranges::find(parts, link, &Part::link);
    return found == std::end(parts) ? nullptr : found;
}
