/*
 * Walks through the store's channels and checks how following, articles and book lists appear and
 * what the pages say when something is empty, missing or out of reach. The tests change the
 * server's data or answers, act on the page, and compare the screen with that data.
 */
#include "standin/channels/Channels.h"
#include "app/BookStore/Detail/Page/BookDetailController.h"
#include "app/Services/Following/Notifications.h"
#include "app/ZQ50API/Deeds.h"
#include "platform/core/NotificationCenter.h"
#include "standin/StandIn.h"
#include "standin/users/People.h"
#include "tests/app/support/WebHands.h"

namespace {
class Channels : public AppTest {
protected:
    static constexpr qint64 xu = standin::People::xu, classics = standin::Channels::classics;

    void openClassics() { open("sb://BookStore/ChannelDetailController", {{"channelID", "602"}}); }
    // Asks the server's data and not the page, so a button that merely changed its label does not
    // pass.
    bool isFollowed() { return standin::isSubscriber(seller.world(), classics, xu); }
};
}

TEST_F(Channels, FromTheStoreToAChannelItsListAndABook) {
    signInAs(xu);
    QVariantMap news;
    NotificationCenter::shared().addObserver(nullptr, ZQFollowedChannelSuccess,
                                             [&](const Notification& each) { news = each.userInfo; });
    tap("书城");
    inPage::tap("频");
    tap("砚秋读经典");
    tap("关注");
    see("8人关注");
    EXPECT_TRUE(isFollowed());
    EXPECT_EQ(news["msgId"], "602");
    EXPECT_EQ(news["followCount"], "8");
    tap("课本之外的鲁迅");
    tap("野草");
    top<BookDetailController>();
    see("野草");
    // Back from the book through the book list and the channel to the channel list, which must
    // show the new count of 8 without being reopened.
    for (int pages = 0; pages < 3; ++pages)
        goBack();
    see("陈砚秋 · 8人关注");
}

TEST_F(Channels, FollowingNeedsAnAccountAndTheServersConsent) {
    openClassics();
    tap("关注");
    see("登录");
    goBack();
    signInAs(xu);
    // The refused request must leave the count at 7 on the page.
    seller.setReply("channelSub", {{}, 200, "服务器开小差了"});
    tap("关注");
    seeGo("服务器开小差了");
    see("7人关注");
    seller.clearReply("channelSub");
    // Following and unfollowing again gives 7 once more, this time with the server's consent.
    tap("关注");
    tap("已关注");
    see("7人关注");
    EXPECT_FALSE(isFollowed());
}

TEST_F(Channels, ArticlesPageAndFollowWhatTheirPageTells) {
    standin::World& world = seller.world();
    // The articles are 401 to 422 days old, so 札记1 is the newest of them and 札记22 comes last.
    for (int day = 1; day <= 22; ++day)
        world.insert("articles", {{"id", 990000 + day},
                                  {"type", 3},
                                  {"channelId", classics},
                                  {"title", QString("札记%1").arg(day)},
                                  {"content", "温故而知新。"},
                                  {"created", world.daysAgo(400 + day)}});
    openClassics();
    see("札记1");
    // The counts are changed on the shared object of article 990001, not on the server. Exactly
    // one row of the open list must follow.
    const auto deeds = Deeds::of(StoreUpType::article, "990001");
    deeds->setPraiseCount(1);
    deeds->setCommentCount(41);
    EXPECT_EQ(texts().filter("1赞 · 41评论").size(), 1);
    // Scrolls page by page until the last title shows or ten requests have gone out.
    while (!isInSight("札记22") && seller.requests("getChannelDetail").size() < 10)
        scrollToEnd();
    see("札记22");
}

TEST_F(Channels, EmptyOnesAndEmptyBookListsSaySo) {
    standin::World& world = seller.world();
    world.run("DELETE FROM articles WHERE channelId = ?", {classics});
    const qint64 list = world.number("SELECT id FROM bookLists WHERE channelId = ?", {classics});
    const QString listTitle = world.text("SELECT title FROM bookLists WHERE id = ?", {list});
    world.run("DELETE FROM bookLists WHERE channelId = ? AND id != ?", {classics, list});
    seller.distort = [](QJsonObject& answer) {
        QJsonObject data = answer["data"].toObject(), books = data["bookList"].toObject();
        // An answer without a book list gives an empty object here and gets no books array. The
        // objects are copies, so each changed one has to be put back into the one around it.
        if (!books.isEmpty()) books["books"] = QJsonArray();
        data["bookList"] = books;
        answer["data"] = data;
    };
    openClassics();
    // One book list, though without books, still counts as content. The channel is empty only
    // after that list has been removed too.
    dontSee("频道里还没有内容");
    tap(listTitle);
    see("书单里还没有书");
    goBack();
    world.remove("bookLists", list);
    pullToRefresh();
    see("频道里还没有内容");
}

TEST_F(Channels, AChannelThatIsGoneOrUnreachableSaysSo) {
    stopServer();
    openClassics();
    startServer();
    tap("刷新");
    see("先秦诸子入门");
    // An unknown code is answered with an empty list, which needs other words than a lost
    // connection.
    open("sb://BookStore/ChannelListController", {{"channelCode", "nothing"}});
    see("这里还没有频道");
}
