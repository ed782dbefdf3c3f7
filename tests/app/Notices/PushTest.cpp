/*
 * Drives pushes, stored messages and reward offers through the running app, and compares the
 * navigation stack, the message store, the HUD and the server's world with what should have come
 * of them. A push goes in through tapPush or entryPushWithUserInfo, a fetched message through
 * store, and a reward appears as a ReceiveBellView that can be claimed or closed. Tests about the
 * start of the app are cut into life blocks: defaults and world data set in one block are what the
 * next start finds, so the order of the blocks matters.
 */
#include "app/Common/UserInfo.h"
#include "app/Common/Welcome.h"
#include "app/Home/HomeBusiness.h"
#include "app/Home/Push/PushEntry.h"
#include "app/Home/Rewards/ReceiveBellView.h"
#include "app/Home/Rewards/RewardClaim.h"
#include "app/Home/Tab/CoverFlags.h"
#include "app/Services/Messages/ZQAPNSBusiness.h"
#include "app/UserCenter/Tab/CardCells.h"
#include "app/ZQFramework/Route/Scheme.h"
#include "app/ZQFramework/Route/ZQRoute.h"
#include "platform/core/UserDefaults.h"
#include "standin/books/Books.h"
#include "standin/books/Ownership.h"
#include "standin/notices/Campaigns.h"
#include "standin/notices/LetterBox.h"
#include "standin/plans/Plans.h"
#include "standin/wallet/Wallet.h"
#include "tests/app/Notices/Notified.h"

using Pushes = Notified;

// Each case sends its own push, compares the class and one parameter of the top controller, and
// then returns to the shelf. Where the parameter's name is empty, the lookup gives an empty
// string, so that only the class is really tested.
TEST_F(Pushes, EachTypeOpensItsScreen) {
    signInAs(lin);
    const QString book = QString::number(standin::Books::journeyWest),
                  page = seller.address("/html/store/featured.html");
    const QString web = "ZQ50InteractiveWebViewController", post = QString::number(linPosts("葬花吟"));
    // The type and its id; the page, and a parameter with its value.
    const QList<QStringList> cases{
        {"book", book, "BookDetailController", "orderSource", "push"},
        {"bookbar", "5001", "ZQBookBarViewController", "barID", "5001"},
        {"bar_host_pass", "5001", "ZQBookBarViewController", "barID", "5001"},
        {"bar_host_refuse", "5001", "ZQBookBarViewController", "barID", "5001"},
        {"channel", "601", "ChannelDetailController", "channelID", "601"},
        {"channelbook", "6501", "BookListController", "bookListID", "6501"},
        {"subject", page, web, "pageTitle", "正文"},
        {"system_push", page, web, "pageTitle", "标题"},
        {"get_big_channel", "", web, "pageTitle", "VIP"},
        {"notice", "", "ZQHomeNotificationDetailViewController", "content", "正文"},
        {"pushcolumn", "all_pd_tj", "ChannelListController", "channelCode", "all_pd_tj"},
        {"leafturn", "", "DiscoverChapterListController", "targetSource", "2000"},
        {"firstbite", "", "DiscoverChapterListController", "targetSource", "3000"},
        {"fanpian", "", "DiscoverChapterListController", "targetSource", "2000"},
        {"got_silver_bell", "", "MyReadingListController", "", ""},
        {"zq_mlmmsg", "", "PullNewUserController", "", ""},
        {"zq_readplan", QString::number(standin::Plans::oldHomes), "ReadPlanDetailController", "", ""},
        {"zq_readactivity", post, "PostContentController", "mediaDigestID", post}};
    for (const QStringList& each : cases) {
        // Title and alert differ on purpose: "subject" must take its page title from the alert,
        // "system_push" from the title.
        tapPush({{"type", each[0]},
                 {"id", each[1]},
                 {"subId", each[1]},
                 {"title", "标题"},
                 {"aps", QVariantMap{{"alert", "正文"}}}});
        EXPECT_EQ(topClass(), each[2]);
        EXPECT_EQ(params(*navigation()->topViewController())[each[3]].toString(), each[4])
            << qPrintable(each[0]);
        // Takes the stack back to its root, so that the next case can't pass on a screen left by
        // this one.
        tapPush({{"type", "zq_bookshelf"}});
        EXPECT_EQ(navigation()->viewControllers().size(), 1);
    }
    // Two pushes per case are reported, its own and the one for the shelf: 18 cases make 36
    // requests.
    EXPECT_EQ(seller.requests("getOpenNotification").size(), cases.size() * 2);
}

TEST_F(Pushes, WhatNamesNoScreenOpensNothing) {
    launch();
    // Without a type the push isn't even reported as opened. This is checked before the loop,
    // whose pushes do have types.
    tapPush({{"id", "5001"}});
    EXPECT_TRUE(seller.requests("getOpenNotification").isEmpty());
    // The last three types open screens when they are complete; here they lack id, title and
    // alert.
    for (const char* type : {"other", "send_bell", "system_push", "book", "notice"})
        tapPush({{"type", type}});
    EXPECT_EQ(navigation()->viewControllers().size(), 1);
}

// Of three letters one is whole, one has no content and one has JSON that breaks off. The broken
// ones must neither be stored nor keep the whole one from being stored.
TEST_F(Pushes, TheLetterBoxSkipsOnlyWhatIsBroken) {
    standin::World& world = seller.world();
    // Clears the letters the world comes with, so that the counts 1 and 2 below are exact.
    world.run("DELETE FROM pushes");
    standin::push(world, {"notice", "", "旧的", "…"}, world.hoursAgo(3));
    world.insert("pushes", {{"userId", 0}, {"created", world.hoursAgo(2)}});
    world.insert("pushes", {{"userId", 0}, {"content", "{broken"}, {"created", world.hoursAgo(1)}});
    open("sb://BookShelf");
    ASSERT_TRUE(waitUntil([] { return stored("notice").size() == 1; }));
    // The first fetch asks for 5 letters; the one set off by a push further down asks for 50.
    EXPECT_EQ(seller.requests("getLetterBoxMsg").first().parameter("reqNum"), "5");
    EXPECT_TRUE(shelfHasDot());

    standin::push(world, {"notice", "", "新的", "…"});
    // A push that arrives in front makes the app fetch the letter and keep the push, but the stack
    // stays at one controller.
    entryPushWithUserInfo({{"type", "notice"}, {"title", "新的"}}); // while it is in front
    ASSERT_TRUE(waitUntil([] { return stored("notice").size() == 2; }));
    EXPECT_EQ(seller.requests("getLetterBoxMsg").last().parameter("reqNum"), "50");
    EXPECT_EQ(ZQAPNSBusiness::shareInstance().pushMsgs().size(), 1);
    EXPECT_EQ(navigation()->viewControllers().size(), 1);
    EXPECT_TRUE(world.has("SELECT 1 FROM pushChannels WHERE channelId = ?",
                          {UserDefaults::standard().object("APNSChannel_id")}));
}

// Messages belong to whoever is signed in when they are stored: the first goes to lin, the second
// to the guest. The list stays open while lin signs in again and must change its rows by itself.
TEST_F(Pushes, AnOpenListShowsTheMessagesOfWhoeverSignsIn) {
    signInAs(lin);
    store("notice", {{"title", "晚晴的"}});
    UserInfo::userLogout();
    settle();
    store("notice", {{"title", "客人的"}});
    open("sb://Home/ZQHomeBellViewController");
    see("客人的");
    signInAs(lin);
    dontSee("客人的");
    // Finding the row to swipe also proves that lin's message has come back to the list.
    swipeAway("晚晴的");
    for (const auto& row : stored("notice"))
        EXPECT_NE(row->title, "晚晴的");
}

// The stored activity with the old time of 1000 waits behind the pushed one and is offered after
// that has been claimed.
TEST_F(Pushes, ATappedRewardIsOfferedOnceAndTheNextFollows) {
    signInAs(lin);
    store("activity", {{"msgId", standin::Rewards::readersDay}, {"title", "早先的"}, {"time", 1000}});
    tapPush({{"type", "activity"}, {"id", standin::Rewards::bookGift}, {"title", "礼物"}});
    tap("立即领取");
    EXPECT_EQ(hud(), "领取成功");
    EXPECT_TRUE(all<ReceiveBellView>().isEmpty());
    EXPECT_TRUE(standin::ownsBook(seller.world(), lin, standin::Books::waterMargin));
    see("早先的");
    tap("关闭");
    // Asks the store for offers once more: neither the claimed reward nor the closed one may come
    // back.
    HomeBusiness::receiveActivityBell();
    settle();
    EXPECT_TRUE(all<ReceiveBellView>().isEmpty());
}

// Return works as the claim button, and the open page must show the 100 new silver bells without
// being opened again.
TEST_F(Pushes, ReturnTakesARewardWhichTheUsersTabCountsAtOnce) {
    signInAs(lin);
    open("sb://UserCenter");
    const auto silver = [] { return first<MainPageHeadCell>().lblSilverBell->text().toInt(); };
    const int before = silver();
    // A count above zero shows that the cell has its data; otherwise the sum at the end could
    // start from an empty label.
    EXPECT_GT(before, 0);
    // The model can stay empty, since the closure itself names the reward to claim.
    ReceiveBellView::offer(make<ZQPushModel>(), [] {
        return RewardClaim::send(QString::number(standin::Rewards::readersDay)).withoutValue();
    });
    settle();
    press(Qt::Key_Return);
    EXPECT_TRUE(waitUntil([&] { return silver() == before + 100; }));
}

// The push and the stored message carry the same id, by which the closed offer is known again.
// Closing it doesn't use it up: the message still leads to the claim.
TEST_F(Pushes, AClosedRewardIsNotOfferedByTheLetterBoxButClaimedFromItsMessage) {
    signInAs(lin);
    const QString id = QString::number(standin::Rewards::bookGift);
    tapPush({{"type", "activity"}, {"id", id}, {"title", "礼物"}, {"planId", 5}});
    tap("关闭");
    store("activity", {{"msgId", id}, {"title", "礼物"}, {"planId", 5}, {"type", "activity"}});
    HomeBusiness::receiveActivityBell();
    settle();
    EXPECT_TRUE(all<ReceiveBellView>().isEmpty());

    openCentre();
    tap("小铃铛");
    tap("礼物");
    // The delay holds the claim's answer back, and withoutWaiting lets the test look at the HUD
    // before it arrives.
    seller.server.delay = 0.3;
    withoutWaiting([] {
        tap("立即领取");
        EXPECT_TRUE(hasHUD());
    });
    see("领取成功");
    see("翻钱包");
    tap("去书架");
    see("水浒传");
}

// After a failed claim the offer stays on the screen, so the same button can be tapped again.
TEST_F(Pushes, ARewardThatCannotBeClaimedIsOfferedAgain) {
    signInAs(lin);
    tapPush({{"type", "activity"}, {"id", standin::Rewards::bookGift}, {"title", "礼物"}});
    stopServer();
    tap("立即领取");
    EXPECT_FALSE(hud().isEmpty());
    startServer();
    // Gives the failure's HUD time to go, so that hud() below reads the text of the second claim.
    pass(4);
    tap("立即领取");
    EXPECT_EQ(hud(), "领取成功");
}

// The first life prepares the account, the second closes the offer made at the start, and the
// third finds no offer but one message to claim from.
TEST_F(Pushes, AnActivityClosedAtStartIsClaimedFromItsMessageOnce) {
    const auto silver = [&] { return standin::bellsOf(seller.world(), lin).silver; };
    const auto start = [&] {
        // Has to be set before launch(), and anew in each life.
        Welcome::isWanted = true;
        launch();
    };
    life([&] {
        signInAs(lin);
        UserDefaults::standard().set("AppGuideKey", true);
        UserDefaults::standard().set("codeStartKey", true);
        seller.world().run("DELETE FROM adverts");
        // Hands the count over to the last life, which compares its own with it.
        remember("silver", silver());
    });
    life([&] {
        start();
        see("读书节送铃铛");
        tap("关闭");
    });
    life([&] {
        start();
        EXPECT_TRUE(all<ReceiveBellView>().isEmpty());
        EXPECT_EQ(stored("activity").size(), 1);
        openCentre();
        tap("小铃铛");
        // The first round claims. The second is told at once that the reward was taken, so it has
        // no button to tap; both lead on to the wallet.
        for (const bool isTaken : {false, true}) {
            tap("读书节送铃铛");
            if (!isTaken) tap("立即领取");
            see(isTaken ? "您已经领取过了" : "领取成功");
            tap("翻钱包");
            see("我的铃铛");
            goBack();
            goBack();
        }
        // Two rounds add 100 bells, not 200.
        EXPECT_EQ(silver(), remembered("silver").toLongLong() + 100);
    });
}

// A reward of bells leaves the user at the root of the stack, while a book takes him to the cloud
// shelf. The second activity is opened between the starts, so that the later start has something
// new to offer.
TEST_F(Pushes, ActivitiesClaimedAtStartAreGrantedAndNotOfferedAgain) {
    life([&] {
        signInAs(lin);
        UserDefaults::standard().set("AppGuideKey", true);
        UserDefaults::standard().set("codeStartKey", true);
        seller.world().run("DELETE FROM adverts");
    });
    life([&] {
        const qint64 before = standin::bellsOf(seller.world(), lin).silver;
        Welcome::isWanted = true;
        launch();
        tap("立即领取");
        // The claim at the start ends its text with "！", unlike that of a pushed reward.
        EXPECT_EQ(hud(), "领取成功！");
        EXPECT_EQ(standin::bellsOf(seller.world(), lin).silver, before + 100);
        EXPECT_EQ(navigation()->viewControllers().size(), 1);
        seller.world().run("UPDATE rewardActivities SET isOffered = 1");
    });
    life([&] {
        Welcome::isWanted = true;
        launch();
        see("老朋友的礼物");
        // One view means that the reward claimed in the life before isn't offered beside the new
        // one.
        EXPECT_EQ(all<ReceiveBellView>().size(), 1);
        tap("立即领取");
        EXPECT_EQ(topClass(), "ZQCloudShelfViewController");
        see("水浒传");
    });
}

// A guest is offered nothing at the start; signing in brings the offer without another start.
TEST_F(Pushes, WhoSignsInAfterTheStartIsOfferedWhatIsOpenToHim) {
    life([&] {
        launch();
        UserDefaults::standard().set("AppGuideKey", true);
        UserDefaults::standard().set("codeStartKey", true);
        seller.world().run("DELETE FROM adverts");
    });
    life([&] {
        Welcome::isWanted = true;
        launch();
        EXPECT_TRUE(all<ReceiveBellView>().isEmpty());
        signInAs(lin);
        see("读书节送铃铛");
        EXPECT_EQ(all<ReceiveBellView>().size(), 1);
    });
}

// Both activities are open at once, yet one view is shown at a time. Return claims the first and
// Escape closes the second, and a further start offers neither.
TEST_F(Pushes, WhatTheStartAsksComesOneAfterTheOther) {
    life([&] {
        signInAs(lin);
        UserDefaults::standard().set("AppGuideKey", true);
        UserDefaults::standard().set("codeStartKey", true);
        seller.world().run("DELETE FROM adverts");
        seller.world().run("UPDATE rewardActivities SET isOffered = 1");
    });
    life([&] {
        Welcome::isWanted = true;
        launch();
        for (const auto& [reward, key] :
             {std::pair("读书节送铃铛", Qt::Key_Return), {"老朋友的礼物", Qt::Key_Escape}}) {
            see(reward);
            EXPECT_EQ(all<ReceiveBellView>().size(), 1);
            press(key);
            settle();
        }
        EXPECT_TRUE(all<ReceiveBellView>().isEmpty());
    });
    life([&] {
        Welcome::isWanted = true;
        launch();
        EXPECT_TRUE(all<ReceiveBellView>().isEmpty()) << "whoever closed them has their letters";
    });
}

// A date with slashes gets dashes and loses its time, while a bare number of milliseconds gives a
// null string.
TEST(HomeRules, TimesAndFlags) {
    EXPECT_EQ(HomeBusiness::homeTimeProcess("2015/03/05 09:00"), "2015-03-05");
    EXPECT_TRUE(HomeBusiness::homeTimeProcess("1425517200000").isNull());
    const auto book = make<ZQEBook>();
    book->type = ZQEBook::Borrowed;
    EXPECT_EQ(imageNameOfStatus(*book), "iphone_bookshelf_renew");
    // The type is still Borrowed here, so this also shows that a received preset book goes before
    // the renewal mark.
    book->imported = book->isReceived = 1;
    book->importType = ZQEBook::Preset;
    EXPECT_EQ(imageNameOfStatus(*book), "iphone_bookshelf_received");
    EXPECT_EQ(imageNameOfStatusBottom(*book), "");
}
