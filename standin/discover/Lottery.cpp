/*
 * Draws a prize for a user, records it, and later settles it. Both the draws left today and the
 * next prize are counted from the rows of `draws`, so each draw, even an empty one, has to leave a
 * row. `getLotteryResultWithBell` hands out a record id and a key, and `recivedOrCancelPrize`
 * takes them back to give the book or let it go.
 */
#include "standin/Topic.h"
#include "standin/books/Books.h"
#include "standin/books/Ownership.h"
#include "standin/wallet/Wallet.h"

#include <QUuid>

// Shaking. Everybody has three draws a day, and the prizes come in turn: an e-book, bells, one more try,
// nothing. Bells are booked at once; a book waits to be claimed with its key.
namespace standin {
STANDIN_TABLE(
    draws, "id INTEGER PRIMARY KEY, userId INTEGER, day INTEGER, prizeType TEXT, bookId INTEGER DEFAULT 0, "
           "claimKey TEXT, isSettled INTEGER DEFAULT 0, created INTEGER")

namespace {
qint64 drawsLeft(World& world, qint64 user) {
    // A 'oneTime' draw doesn't count, which is what makes it one more try. Book, bells, one more
    // try and nothing on the same day leave 2, 1, 1 and 0.
    return 3 -
           world.number("SELECT count(*) FROM draws WHERE userId = ? AND day = ? AND prizeType != 'oneTime'",
                        {user, world.today()});
}

// The cheapest e-book with a price that the user doesn't own yet, or an empty row when there is
// none.
Row bookToWin(World& world, qint64 user) {
    for (const Row& book :
         world.rows("SELECT * FROM books WHERE mediaType = ? AND price > 0 ORDER BY price, id",
                    {int(MediaType::EBook)}))
        if (!ownsBook(world, user, book.number("id"))) return book;
    return {};
}
}

STANDIN_ACTION(getClienInfo) { return {{"canDoNum", drawsLeft(world, call.user())}}; }

STANDIN_ACTION(getLotteryResultWithBell) {
    constexpr int bells = 20;
    const qint64 user = call.user();
    if (drawsLeft(world, user) <= 0) refuse(Status::Forbidden, "今天的摇奖机会已用完");
    // Counts the draws of all days, so the turn goes on where the user stopped: the first and the
    // fifth draw ever both give 0.
    const qint64 turn = world.number("SELECT count(*) FROM draws WHERE userId = ?", {user}) % 4;
    const Row book = turn == 0 ? bookToWin(world, user) : Row();
    // When no book is left to win, turn 0 gives an empty type as well and is recorded as nothing.
    const QString type = QStringList{book ? "ebook" : "", "silverBell", "oneTime", ""}[turn];
    const QString key = QUuid::createUuid().toString(QUuid::Id128);
    const qint64 id = world.insert("draws", {{"userId", user},
                                             {"day", world.today()},
                                             {"prizeType", type},
                                             {"bookId", book ? book.number("id") : 0},
                                             {"claimKey", key}});
    // Comes after the insert, so that the draws left already include this one.
    QJsonObject answer{
        {"recordId", id}, {"lotteryStatus", int(!type.isEmpty())}, {"canDoNum", drawsLeft(world, user)}};
    if (type.isEmpty()) return joined(answer, {{"remind", "差一点就摇到了，先去读几页书攒攒手气吧"}});

    if (book)
        answer["ebook"] = QJsonObject{{"productId", book["id"]},
                                      {"title", book["title"]},
                                      {"price", book["price"]},
                                      {"imgUrl", coverOf(book)}};
    if (type == "silverBell") {
        giveBells(world, user, Bell::Silver, bells, "摇一摇");
        answer["bellValue"] = bells;
    }
    return joined(answer, {{"prizeType", type}, {"key", key}, {"timestamp", world.now()}});
}

STANDIN_ACTION(recivedOrCancelPrize) {
    const Row draw = call.ownRow("draws", "recordId");
    if (draw.flag("isSettled") || call.text("sign") != draw.text("claimKey"))
        refuse(Status::Gone, "奖品已失效");
    // Settled whatever the code is, so declining uses up the key too. Only code 1 on a draw with a
    // book gives something; bells were booked when they were drawn.
    world.update("draws", draw.number("id"), {{"isSettled", 1}});
    if (call.number("code") == 1 && draw.flag("bookId"))
        giveBook(world, call.user(), draw.number("bookId"), Relation::Gift);
    return {};
}
}
