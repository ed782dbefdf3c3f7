/*
 * Answers calls about gifts, the home banner and subscribing to several channels at once. A gift
 * is a row in rewardActivities: getActivitys lists those that are offered and not yet taken, and
 * userAttendActivityReward notes the taking in takenRewards before it gives anything. The banner
 * is not stored but built at each call.
 */
#include "standin/notices/Campaigns.h"

#include "standin/Topic.h"
#include "standin/books/Books.h"
#include "standin/books/Ownership.h"
#include "standin/channels/Channels.h"
#include "standin/pictures/Pictures.h"
#include "standin/users/Sessions.h"
#include "standin/wallet/Wallet.h"

namespace standin {
// A 0 in bells or bookId means that the gift has no such part. isOffered decides only about the
// listing. The primary key of takenRewards lets each user take a gift once.
STANDIN_TABLE(rewardActivities, "id INTEGER PRIMARY KEY, name TEXT, description TEXT, bells INTEGER, "
                                "bookId INTEGER, isOffered INTEGER")
STANDIN_TABLE(takenRewards, "activityId INTEGER, userId INTEGER, PRIMARY KEY (activityId, userId)")

STANDIN_SEED(rewardActivities, books) {
    world.insert("rewardActivities", {{"id", Rewards::readersDay},
                                      {"name", "读书节送铃铛"},
                                      {"description", "100 个银铃铛已经备好，买书时可以直接抵用。"},
                                      {"bells", 100},
                                      {"bookId", 0},
                                      {"isOffered", 1}});
    // With isOffered at 0 this gift stays out of getActivitys, yet whoever sends its id can take
    // it.
    world.insert("rewardActivities", {{"id", Rewards::bookGift},
                                      {"name", "老朋友的礼物"},
                                      {"description", "一本《水浒传》，另加 50 个银铃铛。"},
                                      {"bells", 50},
                                      {"bookId", Books::waterMargin},
                                      {"isOffered", 0}});
}

namespace {
// The grant type follows from what the gift holds: readersDay has bells and no book, so "bell";
// bookGift has 50 bells and a book, so "all"; a book with 0 bells would be "book". A book that is
// not found leaves the list empty, which also gives "bell".
QJsonObject rewardActivityJson(Call& call, const Row& activity) {
    QJsonArray books;
    if (const Row book = call.world.find("books", activity.number("bookId")))
        books << QJsonObject{{"authorName", book["author"]},
                             {"coverPic", coverOf(book)},
                             {"mediaId", book.text("id")},
                             {"title", book["title"]},
                             {"price", book["price"]}};
    return {{"activityId", activity.text("id")},
            {"activityCode", "REWARD" + activity.text("id")},
            {"activityName", activity["name"]},
            {"activityDesc", activity["description"]},
            {"grantType", books.isEmpty()          ? "bell"
                          : activity.flag("bells") ? "all"
                                                   : "book"},
            {"itemType", 0},
            {"mediasVo", books}};
}
}

STANDIN_ACTION(getActivitys) {
    const qint64 user = call.viewer();
    // Guests and callers without an account get an empty list, not a refusal.
    if (!user || isGuest(world, user)) return {{"activitys", QJsonArray()}};
    const Rows open = world.rows("SELECT * FROM rewardActivities WHERE isOffered AND id NOT IN "
                                 "(SELECT activityId FROM takenRewards WHERE userId = ?) ORDER BY id",
                                 {user});
    return {{"activitys", call.list(open, rewardActivityJson)}};
}

STANDIN_ACTION(userAttendActivityReward) {
    constexpr int takenBefore = 100034;
    const qint64 user = call.user();
    const Row activity = call.row("rewardActivities", "attachAccountActivityId");
    // The insertion itself is the test: when the pair is already there it is ignored, no row
    // changes, and the call is refused before anything is given. Looking first and inserting later
    // would leave a gap between the two.
    if (!world.run("INSERT OR IGNORE INTO takenRewards VALUES (?, ?)", {activity.number("id"), user}))
        refuse(takenBefore, "您已经领取过了");
    if (activity.flag("bells"))
        giveBells(world, user, Bell::Silver, activity.number("bells"), activity.text("name"));
    // A book that the user already owns is not given again, but the bells are: its owner gets just
    // the 50 bells from bookGift.
    if (const qint64 book = activity.number("bookId"); book && !ownsBook(world, user, book))
        giveBook(world, user, book, Relation::Free);
    return {};
}

STANDIN_ACTION(getActivityList) {
    constexpr int homeBanner = 2;
    // Any other place for a banner gets an empty list.
    if (call.number("configType") != homeBanner) return {{"activity", QJsonArray()}};
    // Both dates are counted from the world's present time, 7 days back and 23 ahead, so the
    // banner is within its 30 days whenever it is asked for.
    const QJsonObject banner{{"configId", "1"},
                             {"configType", homeBanner},
                             {"name", "古典小说月"},
                             {"descs", "重读那些讲了几百年的故事"},
                             {"imgUrl", served("/notices/banner.svg")},
                             {"url", served("/media/h5/zqreader50/special-page.html") + "?stId=GDXS"},
                             {"beginTime", world.daysAgo(7)},
                             {"endTime", world.inDays(23)},
                             {"auditionStage", 1}};
    return {{"activity", QJsonArray{banner}}};
}

STANDIN_ACTION(channelBatchSub) {
    const qint64 user = call.member();
    // Unknown channels and those already subscribed to are skipped, so the same batch can be sent
    // again. As the test comes right before each insertion, an id that stands twice in the list
    // adds one row.
    for (const qint64 channel : call.numbers("cIds"))
        if (world.find("channels", channel) && !isSubscriber(world, channel, user))
            world.insert("channelSubscribers", {{"channelId", channel}, {"userId", user}});
    return {};
}
}
