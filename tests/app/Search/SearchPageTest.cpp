/*
 * Uses the search page as a reader does: a word is typed, a kind, an order or a category chosen,
 * the list scrolled, a result opened and left again. Checks look at three levels: the views in
 * sight, the view models behind the table through rows() and prices(), and the parameters the
 * server received through asked(). search() returns once the page has settled, so results can be
 * checked directly after it. Where an answer has to be still on its way, a test delays the server
 * and acts inside withoutWaiting().
 */
#include "app/Common/BuryPoint.h"
#include "app/Common/UserInfo.h"
#include "app/Common/ZQGlobal.h"
#include "app/Search/Cells/SearchBookCell.h"
#include "app/Search/Results/MoreSearchResultController.h"
#include "app/Search/Words/SearchController.h"
#include "app/Services/Library/Cloud/ZQCloudBooksManager.h"
#include "app/Services/Reading/ZQBaseReaderViewController.h"
#include "app/Services/Search/SaveSearchRecord.h"
#include "app/ZQ50API/Deeds.h"
#include "app/ZQ50API/Discover/ArticleRecords.h"
#include "app/ZQFramework/Store/BookShelf.h"
#include "platform/ui/UINavigationController.h"
#include "standin/StandIn.h"
#include "standin/books/Books.h"
#include "standin/users/People.h"
#include "tests/app/support/AppTest.h"
#include "tests/app/support/WebHands.h"

class SearchPage : public AppTest {
public:
    // Looks the field up at each call, so the same helper serves the search page and the list that
    // opens above it.
    static UITextField* field() { return &first<UITextField>(); }
    void openSearch() {
        open("sb://BookShelf");
        tap("搜索");
    }
    void openSearchAbove(int enterFrom) { // as other pages do
        open("sb://Home/SearchController", {{"enterFrom", enterFrom}});
    }
    static void search(const QString& word) {
        type(field(), word);
        press(Qt::Key_Return);
        settle();
    }
    static void chooseKind(const QString& kind) {
        tap("搜索类型");
        tap(the(kind).at(0));
    }

    // The results are two levels down: the search page has a SearchSwapController among its
    // children, and that one knows the list in sight. Call this again after a change of category,
    // since the current controller may be another one by then. The page on top has to be the
    // search page.
    static MoreSearchResultController& list() {
        for (const auto& child : top<SearchController>().childViewControllers())
            if (const auto swap = qobject_cast<SearchSwapController*>(child.get()))
                return *qobject_cast<MoreSearchResultController*>(swap->currentController());
        giveUp("The search page has no results");
    }
    // Reads the models that feed the table, so rows that are scrolled out of sight count too.
    static CellViewModels rows() {
        return dynamic_cast<ZQ50TableViewProxy*>(list().tableView->dataSource().get())->cellViewModels;
    }
    static QList<double> prices() {
        QList<double> all;
        // Rows with another kind of model are skipped, so the result can be shorter than rows().
        for (const auto& row : rows())
            if (const auto book = refIn<SearchMediaPaperList>(row->model)) all << book->lowestPrice;
        return all;
    }
    static QString given(const QString& name) {
        return params(*navigation()->topViewController())[name].toString();
    }
    // Takes the latest request of that action. At least one must have been made, because last()
    // needs a list that is not empty.
    QString asked(const QString& parameter, const QString& action = "searchMedia") {
        return seller.requests(action).last().parameter(parameter);
    }
};

TEST_F(SearchPage, FromTheShelfToABooksPage) {
    launch();
    tap("书架");
    tap("搜索");
    see("搜索热词");
    type("文");
    tap("现代文学");
    EXPECT_EQ(field()->text(), "现代文学");
    see("呐喊");

    tap("价格排序");
    const QList<double> falling = prices();
    EXPECT_TRUE(std::ranges::is_sorted(falling, std::greater()));
    // Equal prices would pass as sorted both ways, so the list must really fall. Below, the rising
    // list has to end with the price that led the falling one.
    EXPECT_GT(falling.first(), falling.last());
    tap("价格排序");
    EXPECT_TRUE(std::ranges::is_sorted(prices()));
    EXPECT_EQ(prices().last(), falling.first());

    search("文");
    EXPECT_EQ(asked("ascOrDesc"), "1"); // the order stays
    EXPECT_EQ(prices().size(), 20);
    scrollToEnd();
    // A page has 20 rows and start counts from 0, so the second page begins at 20.
    EXPECT_EQ(asked("start"), "20");
    EXPECT_GT(prices().size(), 20);

    swipe(leftwards);
    EXPECT_EQ(asked("cat_path"), "GDXS");
    EXPECT_EQ(first<SearchBookCategoryView>().selectedSegmentIndex(), 1);
    tap("现代文学");
    EXPECT_EQ(list().categoryCode, "XDWX");
    tap("彷徨");
    EXPECT_EQ(given("orderSource"), "search");
    // The word that was searched for is recorded, although the book was reached through a
    // category.
    EXPECT_EQ(BuryPoint::modelWrap().showTypeID, "文");
    EXPECT_FALSE(navigation()->isNavigationBarHidden());

    goBack();
    tap("取消");
    see("书架");
    EXPECT_FALSE(navigation()->isNavigationBarHidden());
}

TEST_F(SearchPage, ACategoryStaysWhenTheListOfAllGoesOn) {
    openSearch();
    search("文");
    // Keeps the next page of the list of all on its way while the swipe changes the category. When
    // that answer arrives it must not bring the first category back.
    seller.server.delay = 0.5;
    withoutWaiting([&] {
        scrollToEnd();
        swipe(leftwards);
    });
    settle();
    EXPECT_FALSE(seller.requests("searchMedia").isEmpty());
    EXPECT_EQ(first<SearchBookCategoryView>().selectedSegmentIndex(), 1);
    EXPECT_EQ(list().categoryCode, "GDXS");
}

TEST_F(SearchPage, ATapBesideTheKindsClosesThem) {
    openSearch();
    tap("搜索类型");
    see("纸书");
    tap({180, 600});
    dontSee("纸书");
}

TEST_F(SearchPage, OwnBooksComeFirstAndOpenTheReader) {
    signInAs(standin::People::lin);
    openSearch();
    search("朝花夕拾");
    EXPECT_EQ(rows().first()->sectionIdentifier, "我的");
    EXPECT_EQ(rows().last()->sectionIdentifier, "书城");
    EXPECT_FALSE(first<SearchBookCell>().downLoadButton->isHidden());

    tap(&first<SearchBookCell>());
    EXPECT_EQ(hud(), "《朝花夕拾》下载中...");
    // The first tap downloads and does not open. The button vanishes when the book is there, and
    // the next tap opens it without asking the server for the file again.
    EXPECT_TRUE(waitUntil([] { return first<SearchBookCell>().downLoadButton->isHidden(); }));
    EXPECT_EQ(all<SearchBookCell>().size(), 2);
    pass(4);
    tap(&first<SearchBookCell>());
    top<ZQBaseReaderViewController>();
    EXPECT_EQ(seller.requests("downloadMediaWhole").size(), 1);
    tap({187, 333}); // brings the reader's menu
    goBack();
    see("综合排序");
    EXPECT_TRUE(navigation()->isNavigationBarHidden());
}

TEST_F(SearchPage, AVipBookOpensOnlyForAMember) {
    signInAs(standin::People::zhou); // who is none
    const auto book = ZQEBook::buildEbook();
    book->bookId = QString::number(standin::bookTitled(seller.world(), "金银岛"));
    book->name = "金银岛";
    book->type = ZQEBook::Monthly;
    book->monthlyPaymentType = 1;
    book->downloadState = ZQEBook::Downloaded;
    // The record goes straight into the app's database as downloaded, under the user who has just
    // signed in. Nothing but the membership then stands between the tap and the reader.
    book->userId = UserInfo::sharedInstance().userPubId;
    ASSERT_TRUE(ZQDatabaseManager::insertModelWithObject(*book));
    openSearch();
    search("金银岛");
    tap(&first<SearchBookCell>());
    see("您购买的频道包月已到期");
}

TEST_F(SearchPage, ManyOwnBooksHaveAListOfTheirOwn) {
    signInAs(standin::People::lin);
    openSearch(); // must not answer too
    openSearchAbove(0);
    // OR IGNORE leaves alone the books that she already owns. The numbered parameters let two
    // values fill several places: ?1 is the user, ?2 serves as both times.
    seller.world().run("INSERT OR IGNORE INTO ownedBooks (userId, bookId, relationType, created, changed) "
                       "SELECT ?1, id, 1001, ?2, ?2 FROM books WHERE author = '鲁迅' AND mediaType = 2",
                       {standin::People::lin, seller.world().now()});
    // The rows were added on the server alone, so the app has to fetch the list of owned books
    // before the search can find them.
    ended(ZQCloudBooksManager::sharedManager().updateCloudBooks());
    search("鲁迅");
    const qsizetype depth = navigation()->viewControllers().size();
    tap("更多我的");
    EXPECT_EQ(navigation()->viewControllers().size(), depth + 1);
    EXPECT_EQ(all<SearchBookCell>().size(), 4);

    // The list of own books narrows while typing, so no Return is pressed here.
    type(field(), "野草");
    EXPECT_EQ(all<SearchBookCell>().size(), 1);
    tap(&first<SearchBookCell>());
    EXPECT_TRUE(waitUntil([] { return first<SearchBookCell>().downLoadButton->isHidden(); }));
    pass(4);
    tap(&first<SearchBookCell>());
    top<ZQBaseReaderViewController>();
    tap({187, 333});
    goBack();
    type(field(), "没有这本");
    see("哎呦，没找到你想要的");
    tap("取消");
    see("更多我的");
    EXPECT_TRUE(navigation()->isNavigationBarHidden());
}

TEST_F(SearchPage, TheHistorySurvivesARestartUntilItIsCleared) {
    life([&] {
        openSearch();
        tap("福尔摩斯");
        search("西游");
        tap("西游记");
        goBack();
        search("水浒");
        // Cuts the first run short. The words must have been stored when they were searched for,
        // since no later moment is left for it.
        kill();
    });
    life([&] {
        openSearch();
        tap("西游"); // keeps its place
        // The newest word comes first. A hot word that was tapped is remembered like a typed one,
        // and choosing a word from the history does not move it to the front.
        EXPECT_EQ(SaveSearchRecord::getSavedSearchRecord(), QStringList({"水浒", "西游", "福尔摩斯"}));
        // A blank counts as no word, so the history with its button for clearing appears in place
        // of results.
        type(field(), " ");
        tap("清除历史记录");
        dontSee("搜索历史");
        tap("取消");
    });
    life([&] {
        openSearch();
        see("搜索热词");
        dontSee("搜索历史");
    });
}

TEST_F(SearchPage, RefreshRecoversFromAServerThatIsDown) {
    launch();
    // The app starts with the server running, so it is the search page that meets the failure.
    stopServer();
    openSearch();
    see("网络质量太差，请稍后重试");
    startServer();
    tap("刷新");
    see("搜索热词");

    stopServer();
    search("水浒");
    see("连接失败，请检查你的网络");
    EXPECT_FALSE(hasHUD());
    startServer();
    tap("刷新");
    see("水浒传");
}

TEST_F(SearchPage, AFailedPageIsAskedForAgainAndKeepsTheCategories) {
    openSearchAbove(1);
    search("文");
    // Only the second page fails, as the first is already shown. Its 20 rows and the categories
    // must survive the error.
    seller.setReply("searchMedia", {{}, 200, "服务器忙"});
    scrollToEnd();
    EXPECT_EQ(hud(), "服务器忙");
    EXPECT_EQ(rows().size(), 20);
    see("古典小说");

    seller.clearReply("searchMedia");
    pass(4);
    scrollToEnd();
    // The failed attempt has not moved the start: the same page is asked for again, not the one
    // from 40.
    EXPECT_EQ(asked("start"), "20");
    EXPECT_GT(rows().size(), 20);
}

TEST_F(SearchPage, ADeletedResultHidesNoOther) {
    QVariantMap article = seller.world().get("articles", 880001).json().toVariantMap();
    // Makes 25 articles from one that exists, changing the id and the title. That is one full page
    // of 20 and a rest of 5.
    for (int id = 1; id <= 25; ++id) {
        article.insert({{"id", 990000 + id}, {"title", QString("灯下闲话%1").arg(id)}});
        seller.world().insert("articles", article);
    }
    openSearch();
    search("灯下闲话");
    chooseKind("文章");
    EXPECT_EQ(rows().size(), 20);
    const QString id = refIn<SearchDigestList>(rows().first()->model)->digestId;
    seller.world().remove("articles", id.toLongLong());
    Deeds::of(StoreUpType::article, id)->announceDeletion();
    scrollToEnd();
    // All 25 but the deleted one. The server's list is now one shorter, so asking from 20 would
    // skip an article: 19 kept and 4 fetched make 23.
    EXPECT_EQ(rows().size(), 24);
}

TEST_F(SearchPage, OddWordsAndAnswersHarmNothing) {
    signInAs(standin::People::lin);
    openSearch();
    type(field(), "红");
    // One sign is already in the field, so 50 more make 51, which is over the limit. The addition
    // is refused and the suggestions for the old word stay.
    compose({}, QString(50, u'长'));
    EXPECT_EQ(hud(), "超出搜索字数限制");
    see("红楼梦");
    pass(4);
    for (const QString& word :
         {QString(51, u'长'), QString("' OR \"1\"='1' --"), QString("%"), QString(" ")}) {
        search(word);
        pass(4); // the notice of the limit goes
        see("哎呦，没找到你想要的");
        EXPECT_FALSE(hasHUD());
    }
    // The answer brings an empty list of categories and no books at all. The page must take that
    // as nothing found.
    seller.setReply("searchMedia", {{{"categories", QJsonArray()}}, 0, {}, {{"keyword", "水浒"}}});
    search("水浒");
    see("哎呦，没找到你想要的");
}

TEST_F(SearchPage, EachKindLeadsToItsPages) {
    launch();
    tap("发现");
    tap("频道");
    tap("搜索");
    search("红楼");
    dontSee("综合排序");
    tap("红楼夜话");
    see("频道主：沈书瑶");
    goBack();

    chooseKind("文章");
    tap("红楼梦里的一场雪");
    see("文章详情");
    goBack();

    seller.world().run("DELETE FROM articles WHERE title = ?",
                       {"红楼梦里的一场雪"}); // as one sees on its page
    // The list still has the row, because the app was not told of the deletion. Opening the page
    // finds out, and the row is gone on return.
    tap("红楼梦里的一场雪");
    goBack();
    dontSee("红楼梦里的一场雪");

    chooseKind("书吧");
    tap("沈书瑶");
    EXPECT_EQ(given("barID"), "5001");
    goBack();

    chooseKind("纸书");
    tap(&first<SearchBookCell>());
    EXPECT_EQ(given("bookType").toInt(), 3);
    EXPECT_EQ(given("mediaID").toLongLong(), standin::Books::paperRedChamber);

    tap("曹雪芹");
    EXPECT_EQ(field()->text(), "曹雪芹");
    // The search was started by tapping a name on the book's page, so the field shows the word
    // without taking the focus.
    EXPECT_FALSE(field()->isFirstResponder());
    see("红楼梦");
}

TEST_F(SearchPage, VipBooksComeBeforeTheOthers) {
    signInAs(standin::People::lin);
    // Counts the guide as already shown, so that it does not come between the following taps.
    ZQGlobal::setHasShowUserCenterGuide(true);
    tap("我的");
    tap("VIP");
    tap("逛逛VIP专区");
    inPage::see("会员都在读");
    tap("搜索");
    search("鲁迅");
    see("全部");
    dontSee("综合排序");
    EXPECT_EQ(rows().first()->sectionIdentifier, "VIP");
    EXPECT_EQ(valueAtPath(rows().first()->model, "title"), "彷徨");
    EXPECT_EQ(rows().last()->sectionIdentifier, "电子书");
}
