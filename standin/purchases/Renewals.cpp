/*
 * Lends e-books for a week without taking bells, and sells further days at a share of the book's
 * price. getEbookAppendBorrowRule offers the periods with their prices and a key for the loan as
 * it stands. renewLoan receives a key, works out the price again with the same renewalPrice, and
 * charges and extends in one branch. The key is stored in `renewals` along with the payment, which
 * is how a second answer to the same offer is recognised.
 */
#include "standin/Topic.h"
#include "standin/books/Ownership.h"
#include "standin/purchases/Purchases.h"

namespace standin {
STANDIN_TABLE(renewals,
              "key TEXT PRIMARY KEY, userId INTEGER, bookId INTEGER, price INTEGER, created INTEGER")

namespace {
constexpr qint64 oneDay = 24 * 3600 * 1000;
const QMap<qint64, double> shareOfPriceByDays{{3, 0.1}, {7, 0.2}, {15, 0.35}};

// The product is cut to a whole number, and nothing costs less than 1: a price of 25 for 3 days
// gives 2.5 and so 2, a price of 5 gives 0.5 and so 1. A period that isn't in the map has a share
// of 0 and would cost 1 too, so renewLoan checks `days` before it asks.
qint64 renewalPrice(const Row& book, qint64 days) {
    return std::max<qint64>(1, book.number("price") * shareOfPriceByDays[days]);
}

Row latestLoan(World& world, qint64 user, const Row& book) {
    return world.row("SELECT * FROM loans WHERE userId = ? AND bookId = ? ORDER BY deadline DESC",
                     {user, book.number("id")});
}

// It names the loan as it is when it is offered: whoever answers an offer that has been paid meanwhile, here
// or on another phone, pays nothing.
QString renewalKey(const Row& loan) { return loan.text("id") + '-' + loan.text("deadline"); }
}

STANDIN_ACTION(addAuthorizeEbook) {
    const Row book = bookOnSale(world, call.user(), call.number("mediaId"));
    if (!book.flag("canBorrow")) refuse(Status::BadParameter, "本书不支持借阅");
    // A loan counts even when its deadline has passed, so this way is open once per user and book;
    // after that the loan has to be renewed.
    if (latestLoan(world, call.user(), book)) refuse(Status::Forbidden, "您已经借阅过此书");
    const qint64 start = world.now();
    world.insert("loans", {{"userId", call.user()},
                           {"bookId", book.number("id")},
                           {"created", start},
                           {"deadline", start + 7 * oneDay}});
    return {{"createDate", start}};
}

STANDIN_ACTION(getEbookAppendBorrowRule) {
    const Row book = bookOnSale(world, call.user(), call.number("productId"));
    const Row loan = latestLoan(world, call.user(), book);
    if (!loan) refuse(Status::BadParameter, "本书不能续借");
    QJsonArray rules;
    for (const auto& [days, share] : shareOfPriceByDays.asKeyValueRange())
        rules << QJsonObject{{"ruleId", QString::number(days)},
                             {"dayNum", days},
                             {"price", renewalPrice(book, days)},
                             {"priceFactor", 1},
                             {"priceRatio", share},
                             {"status", 1},
                             {"operator", "admin"},
                             {"creationDate", "2016-01-01 00:00:00"}};
    return joined(pricesJson(pricesOf(world, {book})), {{"account", accountJson(world, call.user())},
                                                        {"iosPrice", book["price"]},
                                                        {"key", renewalKey(loan)},
                                                        {"rules", rules}});
}

STANDIN_ACTION(renewLoan) {
    const qint64 user = call.user(), days = call.number("dayNum");
    const Row book = bookOnSale(world, user, call.number("productId"));
    const Row loan = latestLoan(world, user, book);
    if (!loan || !shareOfPriceByDays.contains(days)) refuse(Status::BadParameter, "本书不能续借");
    const qint64 price = renewalPrice(book, days);
    qint64 deadline = loan.number("deadline"), paid = 0;
    if (!world.has("SELECT 1 FROM renewals WHERE key = ?", {call.text("key")})) {
        // A request without a price is compared with the right price itself and passes. The check
        // stands before takeBells, so a refusal costs nothing.
        refuseOtherPrice(call.number("price", price), price);
        noteLease(world, user, book, QString("续借%1天").arg(days), takeBells(world, user, price, "续借"));
        paid = price;
        // A running loan keeps its remaining days and an overdue one counts from now: 7 days
        // bought 2 days before the deadline end in 9 days, bought after it they end in 7. The
        // later deadline also changes renewalKey, so the next offer gets a key of its own.
        deadline = std::max(deadline, world.now()) + days * oneDay;
        world.update("loans", loan.number("id"), {{"deadline", deadline}, {"isReturned", 0}});
        world.insert(
            "renewals",
            {{"key", call.text("key")}, {"userId", user}, {"bookId", book.number("id")}, {"price", price}});
    }
    // For a key that was paid before, `paid` is still 0 and `deadline` is the stored one.
    return {{"totalPrice", paid},
            {"productIds", QJsonArray{book.text("id")}},
            {"createDate", loan["created"]},
            {"borrowDuration", deadline - loan.number("created")}};
}
}
