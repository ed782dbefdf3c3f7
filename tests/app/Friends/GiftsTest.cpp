#include "app/IM/Gifts/ZQMediaPacketDetailViewController.h"
#include "app/IM/Gifts/ZQSendBookConfirmViewController.h"
#include "app/IM/Gifts/ZQSendBookViewController.h"
#include "app/IM/Notifications.h"
#include "app/Services/Library/ZQShelfInterface.h"
#include "app/Services/Reading/ZQBaseReaderViewController.h"
#include "app/Shared/Gifts/ZQMediaPacketHandler.h"
#include "app/Shared/Sharing/ShareInfo.h"
#include "app/ZQFramework/Store/ZQDatabaseManager.h"
#include "platform/core/NotificationCenter.h"
#include "platform/core/Now.h"
#include "platform/ui/UIKeyboard.h"
#include "platform/ui/UINavigationController.h"
#include "platform/ui/UIWindow.h"
#include "standin/books/Books.h"
#include "standin/books/Ownership.h"
#include "standin/plans/Plans.h"
#include "tests/app/Friends/FriendsTest.h"

namespace {
class Gifts : public FriendsTest {
public:
    qint64 idOf(const QString& title) { return standin::bookTitled(seller.world(), title); }
    int relation(qint64 user, const QString& title) {
        return standin::relationTo(seller.world(), user, idOf(title));
    }
    // Needs a packet that still has books to take: one with nothing left opens the detail page,
    // without the 拆开 button.
    static void unpack(const QString& packet) {
        ZQMediaPacketHandler::handleMediaPackt(packet);
        tap("拆开");
        see("选择赠书");
    }
};
}

TEST_F(Gifts, ThreeBooksAreGivenAndTwoOfThemTaken) {
    life([&] {
        signInAs(lin);
        Ref<ShareInfo> gift;
        // Started from a chat, the gift comes back as a notification instead of the share page, so
        // the observer has to be in place before the books are sent.
        NotificationCenter::shared().addObserver(window(), SendBookInIMNotification, [&](const auto& note) {
            gift = Ref(qobject_cast<ShareInfo*>(note.object));
        });
        open("sb://SendBook/ZQSendBookViewController", {{"fromIM", true}});
        dontSee("瓦尔登湖"); // a gift itself
        // The second tap on 呐喊 takes it out again, so five taps leave 3 books.
        for (const char* title : {"红楼梦", "呐喊", "朝花夕拾", "唐诗三百首", "呐喊"})
            tap(title);
        see("已选择3本");
        tap("确定");
        see("赠送3本电子书给书友");
        // The blanks around the message are trimmed before it is sent.
        type("好书送给你，愿你喜欢", " 慢慢读 ");
        tap("赠送");
        ASSERT_TRUE(waitUntil([&] { return bool(gift); }));
        EXPECT_EQ(navigation()->viewControllers().size(), 1);
        EXPECT_EQ(gift->shareReson, "慢慢读");
        EXPECT_EQ(gift->routeInfo->sendBookSyncInfo.count("《"), 3);
        remember("packet", gift->routeInfo->mediaPacketId);
    });
    lifeOnSecondPhone([&] {
        signInAs(zhou);
        unpack(remembered("packet").toString());
        tap("红楼梦");
        tap("朝花夕拾");
        tap("领取赠书");
        see("恭喜！成功领取2本书~");
        see("继续抢书");
        // Only what was taken changes hands: 红楼梦 goes to 1004 for the receiver and 0 for the
        // giver, while 唐诗三百首, left in the packet, stays at 1001 with the giver.
        EXPECT_EQ(relation(zhou, "红楼梦"), 1004);
        EXPECT_EQ(relation(lin, "红楼梦"), 0);
        EXPECT_EQ(relation(lin, "唐诗三百首"), 1001);
        tap("去书架");
        // The title also stands on the claim page, so that page must be gone before the tap can
        // mean the book on the shelf.
        seeGo("继续抢书");
        seeGo("领取赠书");
        // The first tap fetches the book; only once its holding is here does the second open the
        // reader.
        tap("朝花夕拾");
        const QString id = QString::number(idOf("朝花夕拾"));
        ASSERT_TRUE(waitUntil([&] { return ZQShelfInterface::eBookFromShelf(id)->holding().isHere; }));
        tap("朝花夕拾");
        top<ZQBaseReaderViewController>();
        open("sb://SendBook/ZQMySendBooksViewController");
        see("共2本");
    });
    life([&] {
        launch();
        ZQMediaPacketHandler::handleMyOwnMediaPackt(remembered("packet").toString());
        for (const char* text : {"来自林晚晴的赠书", "慢慢读", "周远山", "领取2本", "唐诗三百首"})
            see(text);
        tap("我的赠书");
        see("共1本");
        tap("送出的书");
        see("林晚晴赠送的书");
        see("共4本");
        // The book nobody took can be given again, the claimed one cannot.
        open("sb://SendBook/ZQSendBookViewController");
        see("唐诗三百首");
        for (const auto& book : ZQCloudBooksManager::booksCanSendToOthers())
            EXPECT_NE(book->title, "红楼梦");
    });
}

TEST_F(Gifts, TheShelfLeadsToGivingAndTheShareFollows) {
    launch();
    const auto giveBooks = [] {
        tap("书架");
        tap("添加图书");
        tap("赠送图书");
    };
    // A guest is led to the login page, and the same path works after signing in.
    giveBooks();
    see("登录");
    goBack();
    signInAs(zhou);
    giveBooks();
    tap("史记");
    tap("确定");
    // The failure must leave the confirm page usable, so that the second tap on 赠送 succeeds
    // without picking the book again.
    stopServer();
    tap("赠送");
    EXPECT_FALSE(hud().isEmpty());
    startServer();
    tap("赠送");
    see("赠送给");
    // No message was typed, so the suggested one is sent.
    EXPECT_EQ(sent("giveMediaGive", "advice"), "好书送给你，愿你喜欢");
}

TEST_F(Gifts, AGiftHoldsAHundredBooksAtMost) {
    standin::World& world = seller.world();
    // One book serves as the pattern for 101 copies, with ids 1990000001 to 1990000101, all owned
    // by the giver.
    QVariantMap book = world.get("books", standin::Books::callToArms).json().toVariantMap();
    for (int copy = 1; copy <= 101; ++copy) {
        book["id"] = 1990000000 + copy;
        standin::giveBook(world, zhou, world.insert("books", book));
    }
    signInAs(zhou);
    open("sb://SendBook/ZQSendBookViewController");
    auto& page = top<ZQSendBookViewController>();
    // Calls the handler directly, so no cell has to be scrolled into view. Items 0 to 100 are 101
    // picks: the last is refused and the title stays at 100. Picking item 0 again then deselects
    // it, which gives 99.
    for (int item = 0; item <= 100; ++item)
        page.didSelectItem(nullptr, {0, item});
    see("最多只可以赠送100本书哦！");
    EXPECT_EQ(page.title(), "已选择100本");
    page.didSelectItem(nullptr, {0, 0});
    EXPECT_EQ(page.title(), "已选择99本");
}

TEST_F(Gifts, WhoHasNoBooksIsSentToTheStore) {
    signInAs(standin::People::xu);
    open("sb://SendBook/ZQSendBookViewController");
    see("没有可赠出的图书，这不科学嘿！");
    see("去书城逛逛");
}

TEST_F(Gifts, TheMessageIsCutWholeAndStaysAboveTheKeyboard) {
    signInAs(lin);
    UIKeyboard::shared().setHeight(250);
    open("sb://SendBook/ZQSendBookConfirmViewController");
    // The emoji takes two UTF-16 units, so the text has 31. A cut after 30 would leave half a
    // character; the whole emoji is dropped and 29 remain.
    type("好书送给你，愿你喜欢", QString(29, u'书') + "😀");
    const auto& input = top<ZQSendBookConfirmViewController>().textView;
    EXPECT_EQ(input->text(), QString(29, u'书'));
    // The input ends 11 points above the keyboard: 667 - 250 - 11 = 406, give or take 1.
    EXPECT_NEAR(onScreen(input.get()).bottom(), 667 - 250 - 11, 1);
}

TEST_F(Gifts, AFailedClaimSaysWhyAndABookTakenFirstIsRefused) {
    signInAs(zhou);
    unpack(hansPacket);
    tap("金银岛");
    // A refusal by the server shows its own message and no result panel. The chosen book stays
    // chosen, so the next claim needs no new tap on it.
    seller.setReply("getMediaGive", {.code = 1, .message = "服务繁忙"});
    tap("领取赠书");
    EXPECT_EQ(hud(), "服务繁忙");
    dontSee("继续抢书");
    seller.clearReply("getMediaGive");

    // Another reader takes the book after it was selected here, so the page still offers it when
    // the claim is sent.
    seller.ask("getMediaGive", {{"mediaPacketId", hansPacket}, {"mediaIds", idOf("金银岛")}}, lin);
    tap("领取赠书");
    see("手慢了，书被别人抢走啦");
    EXPECT_EQ(relation(zhou, "金银岛"), 0);
    tap("继续抢书");
    tap("金银岛");
    tap("知道了");

    tap("白鲸");
    tap("徐霞客游记");
    tap("领取赠书");
    // near() picks the button beside 去书架, in case the caption appears elsewhere too.
    tap(the("查看结果").near("去书架"));
    top<ZQMediaPacketDetailViewController>();
    goBack();
    goBack();
    ZQMediaPacketHandler::handleMediaPackt(hansPacket); // nothing is left in it
    top<ZQMediaPacketDetailViewController>();
    see("可在“书架-赠送图书-我的赠书”查看记录");
}

TEST_F(Gifts, WhatIsReadByTheChapterAsAMemberOrInAPlanCanBeTaken) {
    const QString serial = "儒林外史", ebook = "白鲸", planned = "金银岛";
    constexpr qint64 plan = 7015;
    standin::beginRun(seller.world(), standin::joinPlan(seller.world(), zhou, plan),
                      seller.world().daysAgo(1));
    // The serial is put straight into the packet's table, after being given to the packet's
    // sender.
    standin::giveBook(seller.world(), standin::People::han, idOf(serial));
    seller.world().insert("packetBooks", {{"packetId", 7001}, {"bookId", idOf(serial)}});
    signInAs(zhou);
    // These rows stand for books the reader can already open without owning them: by the chapter,
    // as a member, or in the plan. They must not count as owned, so all three can be claimed, and
    // the claim has to turn the rows into owned ones.
    for (const auto& [title, type] : {std::pair{serial, ZQEBook::SerialByChapter},
                                      {ebook, ZQEBook::Monthly},
                                      {planned, ZQEBook::Bought}}) {
        const auto row = ZQEBook::buildEbook();
        row->bookId = QString::number(idOf(title));
        row->type = type;
        row->monthlyPaymentType = type == ZQEBook::Monthly;
        ASSERT_TRUE(ZQDatabaseManager::insertModelWithObject(*row));
    }
    unpack(hansPacket);
    tap(serial);
    tap(ebook);
    tap(planned);
    tap("领取赠书");
    see("恭喜！成功领取3本书~");
    EXPECT_EQ(ZQShelfInterface::eBookFromShelf(QString::number(idOf(serial)))->type, ZQEBook::WholeSerial);
    const auto owned = ZQShelfInterface::eBookFromShelf(QString::number(idOf(ebook)));
    EXPECT_EQ(owned->type, ZQEBook::Bought);
    EXPECT_EQ(owned->monthlyPaymentType, 0);
}

TEST_F(Gifts, APacketWhoseAnswerWasLostIsTheSameOneWithOtherWordsTheNextDay) {
    signInAs(lin);
    // Counts in the server's own table, since the app does not learn whether its request took
    // effect.
    const auto packets = [&] { return seller.world().number("SELECT count(*) FROM packets"); };
    const qint64 before = packets();
    open("sb://SendBook/ZQSendBookViewController");
    tap("呐喊");
    tap("确定");
    seller.server.breakAfter = 3;
    tap("赠送");
    seeGo("连接失败，请检查你的网络");
    seller.server.breakAfter = -1;
    // Neither the day nor the message may decide whether this is the same gift: the retry adds no
    // second packet, and the new words replace the old.
    setNow(currentDateTime().addDays(1));
    type("好书送给你，愿你喜欢", "慢慢读");
    tap("赠送");
    see("赠送给");
    EXPECT_EQ(packets(), before + 1);
    EXPECT_EQ(seller.world().text("SELECT advice FROM packets ORDER BY id DESC"), "慢慢读");
}

TEST_F(Gifts, OnlyItsButtonsAndEscapeCloseThePacket) {
    signInAs(zhou);
    ZQMediaPacketHandler::handleMediaPackt(hansPacket);
    see("共4本");
    // A tap beside the panel must not close it.
    tap({10, 60});
    see("来自韩牧野的赠书");
    tap("关闭");
    dontSee("拆开");
    ZQMediaPacketHandler::handleMediaPackt(hansPacket);
    see("拆开");
    press(Qt::Key_Escape);
    dontSee("拆开");
    ZQMediaPacketHandler::handleMediaPackt("404");
    see("这份赠书不存在");
}

TEST_F(Gifts, AClaimWhoseAnswerWasLostIsNotCalledTooLate) {
    signInAs(zhou);
    unpack(hansPacket);
    tap("金银岛");
    // The claim takes effect but its answer is broken off. Repeated a day later, it must be
    // answered as a success, not as if someone else had been faster.
    seller.server.breakAfter = 3;
    tap("领取赠书");
    EXPECT_EQ(hud(), "连接失败，请检查你的网络");
    seller.server.breakAfter = -1;
    setNow(currentDateTime().addDays(1));
    tap("领取赠书");
    see("恭喜！成功领取1本书~");
}

TEST_F(Gifts, TheListGoesOnAfterAFailedPage) {
    // 44 claimed entries and the one already there make 45 books, which is three pages of 20.
    for (int count = 0; count < 44; ++count)
        seller.world().insert(
            "packetBooks",
            {{"packetId", 7001}, {"bookId", idOf("白鲸")}, {"receiverId", lin}, {"claimed", 1}});
    signInAs(lin);
    open("sb://SendBook/ZQMySendBooksViewController");
    see("共45本");
    stopServer();
    // This page fails while the server is down. It must be asked for again from 21 rather than
    // skipped, and the third scroll, past the end, must send nothing more.
    scrollToEnd();
    startServer();
    dontSee("刷新"); // the books that are there stay
    for (int pull = 0; pull < 3; ++pull)
        scrollToEnd();
    QStringList starts;
    for (const auto& request : seller.requests("getMyReceiveList"))
        starts << request.parameter("start");
    EXPECT_EQ(starts, QStringList({"1", "21", "41"}));
}

// Asks the server directly, past the app's own choice of books, so the refusal has to come from
// the server.
TEST_F(Gifts, TheSellerPacksOnlyWhatWasBought) {
    for (const char* title : {"瓦尔登湖", "西游记"})
        EXPECT_NE(seller.ask("giveMediaGive", {{"mediaIds", idOf(title)}, {"advice", "给你"}}, lin).code, 0);
}
