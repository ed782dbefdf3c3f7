#include "app/BookStore/Detail/Page/BookDetailController.h"
#include "app/Common/UserInfo.h"
#include "app/Services/Library/Notifications.h"
#include "app/Services/Library/ZQShelfInterface.h"
#include "app/Services/Plans/ZQReaderPlanDatabaseManager.h"
#include "app/Services/Reading/ZQBaseReaderViewController.h"
#include "app/ZQ50API/Deeds.h"
#include "app/ZQFramework/Store/BookShelf.h"
#include "platform/core/NotificationCenter.h"
#include "platform/ui/UINavigationController.h"
#include "platform/ui/UITextView.h"
#include "platform/ui/photos/PhotoBrowser.h"
#include "standin/books/Contents.h"
#include "standin/books/Ownership.h"
#include "standin/wallet/Wallet.h"
#include "tests/app/BookDetail/BookPage.h"

namespace {
class EbookPage : public AppTest {
public:
    // Signing in comes first, so that the page's first request is already made for lin and shows
    // what he owns.
    void openAsLin(qint64 id) {
        signInAs(lin);
        openBook(*this, id);
    }
    // Sums up the person's balance as the seller has it at this moment, so a test must keep the
    // value from before a purchase to compare with.
    qint64 bells(qint64 person = lin) { return standin::bellsOf(seller.world(), person).total(); }
    // Gives -1 both for a book that is not on the shelf and for one whose download has not ended.
    // A wait for a certain type therefore ends only when the file is there as well as the record.
    static qint64 typeOnShelf(qint64 id) {
        const auto book = ZQShelfInterface::eBookFromShelf(QString::number(id));
        return book && book->downloadState == ZQEBook::Downloaded ? book->type : -1;
    }
    // Walks a serial or comic from its search to reading, paid for as a whole. The title must
    // belong to a book that shen does not own and has the means to buy, since the buttons and the
    // balance are checked against the book's price in the seller's world.
    void buyWithAllChapters(const QString& title) {
        constexpr qint64 shen = standin::People::shen;
        signInAs(shen);
        // The balance is read before the page is touched; read after the payment, the difference
        // below would be zero.
        const qint64 id = standin::bookTitled(seller.world(), title), before = bells(shen);
        findBook(title);
        EXPECT_EQ(buttons(), (QStringList{"试读", "全本下载"}));
        tap("全本下载");
        press(Qt::Key_Return); // pays
        EXPECT_TRUE(waitUntil([&] { return typeOnShelf(id) == ZQEBook::WholeSerial; }));
        EXPECT_EQ(buttons(), QStringList{"阅读"});
        EXPECT_EQ(bells(shen), before - seller.world().get("books", id).number("price"));
        // The reader is opened from the shelf rather than by the page's button, which shows that
        // the purchase left a usable copy there.
        open("sb://BookShelf");
        tap(title);
        top<ZQBaseReaderViewController>();
        // The whole book comes by another request, and reading it from the shelf must not fetch it
        // again by this one.
        EXPECT_TRUE(seller.requests("downloadMedia").isEmpty());
    }
    // Lists the titles in the order of the row's subviews and skips the hidden ones, since buttons
    // that are not offered may stay in the row. The cast relies on the row holding nothing but
    // UIButtons.
    static QStringList buttons() {
        QStringList titles;
        for (const auto& view : first<BookDetailHeaderCell>().buttonRow->subviews())
            if (!view->isHidden()) titles << static_cast<UIButton&>(*view).title();
        return titles;
    }
};
}

TEST_F(EbookPage, ABookWhosePageIsOpenedTwiceShowsOnBoth) {
    signInAs(lin);
    // With the slow answer both pages are open while their requests are still under way. Each must
    // get its own content: first the upper page is looked at, then, after going back, the lower
    // one.
    seller.server.delay = 1;
    withoutWaiting([&] {
        openBook(*this, Books::journeyWest);
        pass(1); // by the clock of movements; the answer takes longer
        openBook(*this, Books::journeyWest);
    });
    see("试读");
    goBack();
    top<BookDetailController>();
    see("试读");
}

TEST_F(EbookPage, ATrialIsDownloadedAndOpened) {
    openAsLin(Books::journeyWest);
    EXPECT_EQ(buttons(), (QStringList{"试读", "全本下载"}));
    tap("试读");
    // The reader comes up by itself once the trial is there, without a second tap.
    top<ZQBaseReaderViewController>();
    EXPECT_EQ(typeOnShelf(Books::journeyWest), ZQEBook::Trial);
}

TEST_F(EbookPage, BuyingWalksToReadingAndOutlastsARestart) {
    // Two lives of the app in one test. The second one does not sign in, so the person, the copy
    // and the single button must all come from what the first one kept.
    life([&] {
        signInAs(lin);
        findBook("西游记");
        const qint64 before = bells();
        tap("全本下载");
        see("确认支付");
        // The first tap merely asks for confirmation and must not cost anything; the 499 bells go
        // with the second.
        EXPECT_EQ(bells(), before);
        tap("确认支付");
        EXPECT_TRUE(waitUntil([&] { return typeOnShelf(Books::journeyWest) == ZQEBook::Bought; }));
        EXPECT_EQ(buttons(), QStringList{"阅读"});
        EXPECT_EQ(bells(), before - 499);
        dontSee("加入购物车");
    });
    life([&] {
        openBook(*this, Books::journeyWest);
        EXPECT_EQ(buttons(), QStringList{"阅读"});
        tap("阅读");
        top<ZQBaseReaderViewController>();
    });
}

TEST_F(EbookPage, ASerialIsBoughtWithAllItsChapters) { buyWithAllChapters("儒林外史"); }
TEST_F(EbookPage, ASerialOfAPlanThatWasLeftIsReadByTheChapterAndBought) {
    signInAs(standin::People::shen);
    const QString title = "儒林外史";
    const qint64 id = standin::bookTitled(seller.world(), title);
    // A whole serial is put on the shelf by hand, as a reading plan would have left it, without a
    // purchase. Its type alone must not give the right to read on after the plan.
    const auto book = ZQEBook::buildEbook();
    book->bookId = QString::number(id);
    book->name = title;
    book->type = ZQEBook::WholeSerial;
    book->downloadState = ZQEBook::Downloaded;
    ZQShelfInterface::addNovelBookToBookShelf(*book);
    const auto training = make<ZQTrainingReadProgress>();
    training->custId = UserInfo::sharedInstance().userPubId;
    training->planId = training->trainingId = 1;
    training->mediaId = id;
    // The plan is stored and then replaced by an empty list for the same person, which leaves the
    // book on the shelf but outside its plan.
    ZQReaderPlanDatabaseManager::updateTrainingDatas({training}, training->custId);
    ZQReaderPlanDatabaseManager::updateTrainingDatas({}, training->custId); // he leaves it
    // The book was written behind the shelf's back, so the shelf has to be told before its title
    // can be tapped.
    NotificationCenter::shared().post(BookShelfRefresh);
    tap(title);
    see("计划已结束");
    tap("取消");
    openBook(*this, id);
    tap("试读");
    // The reader must open it by the chapter although the shelf's record said WholeSerial. Only
    // the purchase further down makes it a whole serial again.
    EXPECT_EQ(top<ZQBaseReaderViewController>().book->type, ZQEBook::SerialByChapter);
    press(Qt::Key_Escape);
    tap("全本下载");
    tap("确认支付");
    EXPECT_TRUE(waitUntil([&] { return typeOnShelf(id) == ZQEBook::WholeSerial; }));
    pass(4);
    tap("阅读");
    top<ZQBaseReaderViewController>();
}

TEST_F(EbookPage, AComicIsBoughtWithAllItsChapters) { buyWithAllChapters("大闹天宫"); }

TEST_F(EbookPage, AfterSigningOutTheBookIsForSaleAgain) {
    openAsLin(Books::redChamber);
    dontSee("全本下载");
    // The page stays open during the sign-out and has to change its buttons by itself. Lin owns
    // this book, so the offer to buy appears only once he is gone.
    UserInfo::userLogout();
    see("全本下载");
}

TEST_F(EbookPage, AFreeBookIsObtained) {
    openAsLin(Books::analects);
    tap("免费获取");
    EXPECT_TRUE(waitUntil([&] { return typeOnShelf(Books::analects) == ZQEBook::Bought; }));
    EXPECT_EQ(buttons(), QStringList{"阅读"});
    // The shelf files a free book as Bought, while the seller keeps the relation apart as Free;
    // both sides are checked.
    EXPECT_EQ(standin::relationTo(seller.world(), lin, Books::analects), standin::Relation::Free);
}

TEST_F(EbookPage, ABrokenDownloadStepsTheButtonBack) {
    openAsLin(Books::journeyWest);
    // The trial is fetched by this request as well, so the failure meets the first button and
    // leaves the purchase beside it untouched.
    seller.setReply("downloadMediaWhole", {.code = 500, .message = "服务器开小差了"});
    BookDetailHeaderCell& header = first<BookDetailHeaderCell>();
    header.readButton->sendActions(UIControl::TouchUpInside); // no answer can come before the next step
    EXPECT_EQ(header.readButton->title(), "下载中");
    // Setting the same model anew rebuilds the row. The title must follow the state of the running
    // download and not start again at 试读.
    header.setModel(header.model()); // as when the row comes into sight again
    EXPECT_EQ(header.readButton->title(), "下载中");
    see("服务器开小差了");
    EXPECT_EQ(buttons(), (QStringList{"试读", "全本下载"}));
    // Without this the second try would fail like the first; it shows that the button works again
    // after stepping back.
    seller.clearReply("downloadMediaWhole");
    tap("试读");
    top<ZQBaseReaderViewController>();
}

TEST_F(EbookPage, ALoanRunsOutAndIsRenewed) {
    signInAs(lin);
    findBook("水浒传");
    // The request may well have reached the seller, so the loan can exist though the app knows of
    // none. The second tap must end in a borrowed copy all the same.
    seller.server.breakAfter = 10; // the answer is lost
    tap("免费借阅(7天)");
    seller.server.breakAfter = -1;
    tap("免费借阅(7天)");
    EXPECT_TRUE(waitUntil([&] { return typeOnShelf(Books::waterMargin) == ZQEBook::Borrowed; }));
    EXPECT_EQ(buttons(), (QStringList{"阅读(剩7天)", "全本下载"}));

    goBack();
    // Begun 8 days ago and ended 1 day ago, this is a loan of 7 days that has run out. The page is
    // left before and opened again after, so that it reads the new dates.
    seller.world().run("UPDATE loans SET created = ?, deadline = ? WHERE bookId = ?",
                       {seller.world().daysAgo(8), seller.world().daysAgo(1), Books::waterMargin});
    openBook(*this, Books::waterMargin);
    EXPECT_EQ(buttons(), (QStringList{"试读", "续借", "全本下载"}));
    const qint64 before = bells();
    tap("续借");
    tap("续借7天");
    see("阅读(剩7天)");
    // The first loan was free, but the renewal has to cost something, and one request must be
    // enough for it.
    EXPECT_LT(bells(), before);
    EXPECT_EQ(seller.requests("renewLoan").size(), 1);
    tap("阅读(剩7天)");
    top<ZQBaseReaderViewController>();
}

TEST_F(EbookPage, ARenewalThatFailedIsRepeatedWithItsKey) {
    // The loan is asked for directly, without the page, so the seller knows it before the page is
    // first opened.
    seller.ask("addAuthorizeEbook", {{"mediaId", Books::waterMargin}}, lin);
    seller.world().run("UPDATE loans SET created = ?, deadline = ? WHERE bookId = ?",
                       {seller.world().daysAgo(8), seller.world().daysAgo(1), Books::waterMargin});
    seller.setReply("renewLoan", {{}, 500, "服务繁忙"});
    openAsLin(Books::waterMargin);
    // Both rounds fail, and the message has to be confirmed before the renewal can be tapped
    // again.
    for (int attempt = 0; attempt < 2; ++attempt) {
        tap("续借");
        tap("续借7天");
        pass(5);
        tap("确定");
    }
    const auto sent = seller.requests("renewLoan");
    ASSERT_EQ(sent.size(), 2);
    // Two empty keys would be equal too, so the first is checked to be there before they are
    // compared. The same key lets the seller recognise the repetition as one renewal.
    EXPECT_NE(sent[0].parameter("key"), "");
    EXPECT_EQ(sent[1].parameter("key"), sent[0].parameter("key"));
}

TEST_F(EbookPage, ARenewalWhoseAnswerIsLostIsPaidOnce) {
    seller.ask("addAuthorizeEbook", {{"mediaId", Books::waterMargin}}, lin);
    seller.world().run("UPDATE loans SET created = ?, deadline = ? WHERE bookId = ?",
                       {seller.world().daysAgo(8), seller.world().daysAgo(1), Books::waterMargin});
    openAsLin(Books::waterMargin);
    tap("续借");
    // The list of offers must be in sight before answers begin to break; otherwise its own answer
    // would be lost and there would be nothing to tap.
    see("续借7天");
    seller.server.breakAfter = 10;
    tap("续借7天");
    EXPECT_EQ(hud(), "网络连接失败，请检查您的网络。");
    seller.server.breakAfter = -1;
    // Read after the lost answer, so the payment already made is included. Had the renewal been
    // paid again, the balance would be lower at the end.
    const qint64 afterwards = bells();
    // No number of days is tapped this time: the page must find out that the loan runs again and
    // show it.
    tap("续借"); // maybe for other days
    see("阅读(剩7天)");
    EXPECT_EQ(bells(), afterwards);
    EXPECT_EQ(seller.world().rows("SELECT * FROM renewals").size(), 1);
}

TEST_F(EbookPage, ScrollingNineRenewalsBuysNothing) {
    seller.ask("addAuthorizeEbook", {{"mediaId", Books::waterMargin}}, lin);
    seller.world().run("UPDATE loans SET deadline = ? WHERE bookId = ?",
                       {seller.world().daysAgo(1), Books::waterMargin});
    // A real offer serves as the pattern. Its first rule is copied nine times with dayNum 1 to 9,
    // so the other fields stay as the seller gives them.
    StandIn::Reply offer = seller.ask("getEbookAppendBorrowRule", {{"productId", Books::waterMargin}}, lin);
    QJsonObject rule = offer.data["rules"].toArray().first().toObject();
    QJsonArray rules;
    for (int days = 1; days <= 9; ++days) {
        rule["dayNum"] = days;
        rules << rule;
    }
    offer.data["rules"] = rules;
    seller.setReply("getEbookAppendBorrowRule", offer);
    openAsLin(Books::waterMargin);
    const qint64 before = bells();
    tap("续借");
    // The drag begins on an offer, so a list that took its end for a tap would buy seven days. The
    // ninth offer in sight proves that it scrolled.
    drag("续借7天", {0, -120});
    EXPECT_TRUE(isInSight("续借9天"));
    EXPECT_TRUE(seller.requests("renewLoan").isEmpty());
    EXPECT_EQ(bells(), before);
}

TEST_F(EbookPage, AMemberReadsABookOfTheMonthlyChannel) {
    const qint64 id = standin::bookTitled(seller.world(), "鲁滨逊漂流记"); // not taken yet
    openAsLin(id);
    see("查看VIP频道");
    tap("阅读");
    top<ZQBaseReaderViewController>();
    // The copy is filed as Monthly and not as Bought, because it rests on the membership.
    EXPECT_EQ(typeOnShelf(id), ZQEBook::Monthly);
}

TEST_F(EbookPage, ASerialThatWasReadAsAMemberIsThenReadByTheChapter) {
    signInAs(lin);
    const auto read = ZQEBook::buildEbook();
    read->bookId = QString::number(Books::mirrorFlowers);
    read->type = ZQEBook::SerialByChapter;
    read->downloadState = ZQEBook::Downloaded;
    read->monthlyPaymentType = 1; // until long ago
    // The record belongs to whoever is signed in, so signInAs has to come before this.
    read->userId = UserInfo::sharedInstance().userPubId;
    // Nothing below would mean anything without the record, hence the assertion that ends the
    // test.
    ASSERT_TRUE(ZQDatabaseManager::insertModelWithObject(*read));
    openBook(*this, Books::mirrorFlowers);
    tap("阅读");
    top<ZQBaseReaderViewController>();
}

TEST_F(EbookPage, ALongEditorsTextScrolls) {
    open("sb://BookStore/EditorRecommendController",
         {{"recommendText", QString("值得一读。\n").repeated(80)}});
    swipe(up);
    EXPECT_GT(first<UITextView>().contentOffset().y(), 100);
}

TEST_F(EbookPage, ALongIntroductionUnfolds) {
    // Twenty times twelve characters make an introduction of 240, too long to be shown whole. Only
    // this book is changed, and the next one keeps its short text, for which nothing may be
    // offered to unfold.
    seller.world().run("UPDATE books SET descs = ? WHERE id = ?",
                       {QString("说来话长，且听下回分解。").repeated(20), Books::journeyWest});
    openBook(*this, Books::journeyWest);
    tap("展开");
    tap("收起");
    see("展开");
    goBack();
    openBook(*this, Books::waterMargin);
    dontSee("展开");
}

TEST_F(EbookPage, ItsStarDoesNotWaitForTheServer) {
    openAsLin(Books::journeyWest);
    seller.server.delay = 1;
    // Inside this block the answer is still on its way. The star must have changed already, while
    // the message of success has to wait until the seller has agreed.
    withoutWaiting([] {
        tap("收藏");
        see("已收藏");
        pass(1);
        EXPECT_FALSE(hasHUD());
    });
    EXPECT_EQ(hud(), "收藏成功");
}

TEST_F(EbookPage, WhatCameOfATapIsToldAlsoWhenThePageHasBeenLeft) {
    for (const auto& [book, button, outcome] :
         {std::tuple(Books::journeyWest, "加入购物车", "商品已加入购物车"),
          {Books::analects, "免费获取", "《论语》获取成功"}}) {
        openAsLin(book);
        seller.server.delay = 1;
        withoutWaiting([button = button] {
            tap(button);
            // The page goes away before the answer arrives, so the message must not depend on the
            // page being there.
            navigation()->popViewController(false);
        });
        EXPECT_EQ(hud(), outcome);
        // The next round opens a page and waits for it, which the delay would otherwise slow down.
        seller.server.delay = 0;
    }
}

TEST_F(EbookPage, CollectsAndAddsToTheCart) {
    openAsLin(Books::journeyWest);
    tap("收藏");
    see("已收藏");
    tap("加入购物车");
    EXPECT_EQ(hud(), "商品已加入购物车");
    see("已在购物车");
    goBack();
    // A new page is opened for the same book: the star and the cart must come from what was stored
    // and not from the state of the old buttons.
    openBook(*this, Books::journeyWest);
    see("已收藏");
    see("已在购物车");
    tap("分享");
    see("分享到微信好友");
}

TEST_F(EbookPage, LeadsToWhatStandsAroundTheBook) {
    openAsLin(Books::journeyWest);
    tap("封面");
    // A tap on the picture closes the browser that covers the page; the buttons below are out of
    // reach until then.
    tap(&first<PhotoBrowser>());
    tap("购买纸书");
    // 3 is the kind that openBook gives to paper books.
    EXPECT_EQ(top<BookDetailController>().bookType, 3);
    tap("查看电子书");
    EXPECT_EQ(top<BookDetailController>().mediaID, QString::number(Books::journeyWest));
    tap("主编推荐");
    see(seller.world().get("books", Books::journeyWest).text("recommandWords"));
    goBack();
    see("看了这本书的人还看了");
    tap("红楼梦");
    EXPECT_EQ(top<BookDetailController>().mediaID, QString::number(Books::redChamber));
}

TEST_F(EbookPage, ItsOwnerKeepsABookThatIsNoLongerSold) {
    // Both books leave the shop, but lin owns only redChamber. The other loses its whole row of
    // buttons, while his own can still be downloaded and read.
    seller.world().run("UPDATE books SET shelfStatus = 0 WHERE id IN (?, ?)",
                       {Books::redChamber, Books::journeyWest});
    openAsLin(Books::journeyWest);
    EXPECT_TRUE(first<BookDetailHeaderCell>().buttonRow->isHidden());
    goBack();
    openBook(*this, Books::redChamber);
    tap("阅读");
    EXPECT_TRUE(waitUntil([&] { return typeOnShelf(Books::redChamber) == ZQEBook::Bought; }));
}

TEST_F(EbookPage, ARecommendationLeadsToItsArticle) {
    openAsLin(Books::journeyWest);
    tap("每晚给孩子读一回，结果舍不得合上书的是我自己。");
    see("攻略详情");
    see("给孩子的中国神话入门");
}

TEST_F(EbookPage, TheAuthorIsSearchedFor) {
    openAsLin(Books::callToArms);
    tap("鲁迅");
    dontSee("图书详情");
    see("朝花夕拾");
}

TEST_F(EbookPage, TheBarFollowsItsPosts) {
    openAsLin(Books::journeyWest);
    // Barid 5003 has to be the bar of this book, or the count would not fall to (0). The rows go
    // before the announcement, since the page asks again as soon as it hears of it.
    seller.world().run("DELETE FROM posts WHERE barId = 5003");
    make<Deeds>(StoreUpType::post)->announceDeletion();
    see("(0)");
    see("发第一帖");
}

TEST_F(EbookPage, AFailedSideRequestCostsOnlyItsRow) {
    // These four feed rows around the book. Their failure must not bring up the page's own 刷新,
    // which is for a book that could not be loaded.
    for (const char* action : {"getMediaExpand", "getMediaRecmdWords", "queryArticleListV2", "recommendBase"})
        seller.setReply(action, {.code = 500, .message = "出错了"});
    openAsLin(Books::journeyWest);
    see("全本下载");
    see("更多信息");
    dontSee("看了这本书的人还看了");
    dontSee("刷新");
}

TEST_F(EbookPage, RecoversFromADeadServerAndFromNoBook) {
    // The app starts while the server still runs, so only the page's request meets the dead one.
    // Then 刷新 is tried against an empty answer and at last against the real one.
    launch();
    stopServer();
    openBook(*this, Books::journeyWest);
    dontSee("收藏");
    startServer();
    seller.setReply("getMedia", {});
    tap("刷新");
    see("没有找到这本书");
    seller.clearReply("getMedia");
    tap("刷新");
    see("全本下载");
}

TEST_F(EbookPage, ASerialOf250ChaptersHasThreeRanges) {
    signInAs(lin);
    findBook("三侠五义");
    EXPECT_EQ(buttons(), QStringList{"阅读"});
    tap("目录（250章）");
    see("共250章");
    tap("选择章节");
    see("1-100章");
    see("101-200章");
    // Set only after the first ranges are listed, so that the failure hits the third range alone
    // and 刷新 has to load that one.
    seller.setReply("getAllChapterByMediaId", {.code = 500, .message = "出错了"});
    tap("201-250章");
    seller.clearReply("getAllChapterByMediaId");
    tap("刷新");
    see("第201回");
    dontSee("刷新");
    // 250 chapters make ranges of 100, 100 and 50. The third begins at 201, so chapter 200 must
    // not slip in while 250 must be there.
    dontSee("第200回");
    see("第250回");
}

TEST_F(EbookPage, OnlyWhatTheUserHasNotBoughtOfASerialIsLocked) {
    const qint64 havoc = Books::havocInHeaven;
    openBook(*this, havoc);
    tap("目录（");
    see("付费");
    // Chen gets three single chapters and not the book, while lin further down owns the book as a
    // whole. Both ways must remove the mark that a visitor sees.
    for (int place = 1; place <= 3; ++place) // one by one
        seller.world().insert("ownedChapters", {{"userId", standin::People::chen},
                                                {"bookId", havoc},
                                                {"chapterId", standin::chapterIdOf(havoc, place)}});
    signInAs(standin::People::chen);
    openBook(*this, havoc);
    tap("目录（");
    // A chapter has to be in sight first; on a list that is still empty the mark would be absent
    // for the wrong reason.
    see("第3话");
    dontSee("付费");
    openAsLin(havoc); // has bought it
    tap("目录（");
    see("第3话");
    dontSee("付费");
}

TEST_F(EbookPage, AnEmptyCatalogueSaysSo) {
    seller.setReply("getPublishedContents", {});
    openAsLin(Books::journeyWest);
    tap("目录（");
    see("此书没有目录，精彩内容尽在阅读中");
    EXPECT_FALSE(hasHUD()) << "says it twice";
}
