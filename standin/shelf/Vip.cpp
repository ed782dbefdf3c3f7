/*
 * Works out how long a membership lasts and keeps the list of channel books a member has taken.
 * The end of a membership is not stored but computed by vipEnd from the gift and the receipts, and
 * isForMember compares it with the present time. takeVipBook adds a row to takenVipBooks if
 * membership and limit allow it; returnChannelBook deletes the row and so frees a place.
 */
#include "standin/shelf/Vip.h"

#include "standin/Topic.h"
#include "standin/books/Books.h"
#include "standin/users/People.h"

namespace standin {
STANDIN_TABLE(vipBooks, "id INTEGER PRIMARY KEY")
STANDIN_TABLE(vipGifts, "userId INTEGER PRIMARY KEY, ends INTEGER")
STANDIN_TABLE(takenVipBooks, "userId INTEGER, bookId INTEGER, created INTEGER, PRIMARY KEY (userId, bookId)")
STANDIN_POSSESSION(takenVipBooks)

namespace {
const QString vipChannel = "612";
constexpr int mostVipBooks = 10, tooManyVipBooks = 27010;

QJsonObject takenVipBookJson(Call& call, const Row& taken) {
    return joined(bookJson(call, call.world.get("books", taken.number("bookId"))),
                  {{"id", taken.text("bookId")},
                   {"authStatus", 1},
                   {"channelId", vipChannel},
                   {"channelName", "VIP"},
                   {"downloadTime", taken["created"]},
                   {"monthlyEndTime", vipEnd(call.world, taken.number("userId"))}});
}
}

STANDIN_SEED(vipBooks, books, users) {
    for (const char* title : {"海底两万里", "鲁滨逊漂流记", "金银岛", "飞鸟集", "伊索寓言", "物种起源",
                              "徐霞客游记", "战国策", "楚辞", "孟子", "故都的秋", "彷徨"})
        world.insert("vipBooks", {{"id", bookTitled(world, title)}});
    world.insert("vipGifts", {{"userId", People::lin}, {"ends", world.inDays(45)}});
    double age = 0;
    // The age grows before it is used, so the four were taken 2, 4, 6 and 8 days ago and are
    // listed in this order.
    for (const char* title : {"海底两万里", "金银岛", "飞鸟集", "伊索寓言"})
        world.insert("takenVipBooks", {{"userId", People::lin},
                                       {"bookId", bookTitled(world, title)},
                                       {"created", world.daysAgo(age += 2)}});
}

bool isVipBook(World& world, qint64 book) { return bool(world.find("vipBooks", book)); }

// Purchases are laid end to end, oldest first. With a gift up to day 45, 30 days bought on day 10
// reach to day 75; 30 more bought on day 100, after a gap, count from then and reach to day 130.
// Without the order by created, a gap could be filled or counted wrongly.
qint64 vipEnd(World& world, qint64 user) {
    // In milliseconds, like the stored times it is added to.
    constexpr qint64 day = 24 * 3600 * 1000;
    qint64 end = world.number("SELECT ends FROM vipGifts WHERE userId = ?", {user});
    for (const Row& bought :
         world.rows("SELECT * FROM storeReceipts WHERE userId = ? AND vipDays > 0 ORDER BY created", {user}))
        end = std::max(end, bought.number("created")) + bought.number("vipDays") * day;
    return end;
}

namespace {
bool isForMember(World& world, qint64 user, qint64 book) {
    return isVipBook(world, book) && vipEnd(world, user) > world.now();
}

bool hasTaken(World& world, qint64 user, qint64 book) {
    return world.has("SELECT 1 FROM takenVipBooks WHERE userId = ? AND bookId = ?", {user, book});
}
}

// A book already taken passes even when ten are held, since it needs no new place.
bool mayTakeVipBook(World& world, qint64 user, qint64 book) {
    return isForMember(world, user, book) &&
           (hasTaken(world, user, book) ||
            world.number("SELECT count(*) FROM takenVipBooks WHERE userId = ?", {user}) < mostVipBooks);
}

bool takeVipBook(World& world, qint64 user, qint64 book) {
    if (!isForMember(world, user, book)) return false;
    // Membership has been settled above, so what is left to fail here is the limit. Hence a
    // refusal with its own code, where a user who is no member just gets false.
    if (!mayTakeVipBook(world, user, book)) refuse(tooManyVipBooks, "VIP图书已达10本上限");
    // Taking a book again keeps the first row and its date, and does not run into the primary key.
    if (!hasTaken(world, user, book)) world.insert("takenVipBooks", {{"userId", user}, {"bookId", book}});
    return true;
}

STANDIN_ACTION(getChannelHallId) { return {{"channelHallId", vipChannel}}; }

STANDIN_ACTION(getVipMembership) {
    const qint64 end = vipEnd(world, call.viewer());
    return {{"isMember", end > world.now()}, {"monthlyEndTime", end}};
}

STANDIN_ACTION(getUserChannelBookList) {
    Rows taken =
        world.rows("SELECT * FROM takenVipBooks WHERE userId = ? ORDER BY created DESC", {call.user()});
    // Without productIds the whole list is sent; with them, just those of the named books that
    // have been taken.
    if (call.has("productIds"))
        taken.removeIf(
            [&](const Row& each) { return !call.numbers("productIds").contains(each.number("bookId")); });
    // The query has no LIMIT, so there is no further page to announce.
    return {{"mediaList", call.list(taken, takenVipBookJson)}, {"hasNextPage", 0}};
}

STANDIN_ACTION(returnChannelBook) {
    // Membership is not asked for, so a book can be given back after it has ended. One that is not
    // on the list ends in Gone.
    if (!world.run("DELETE FROM takenVipBooks WHERE userId = ? AND bookId = ?",
                   {call.user(), call.number("productId")}))
        refuse(Status::Gone, "这本书不在您的VIP书单里");
    return {};
}
}
