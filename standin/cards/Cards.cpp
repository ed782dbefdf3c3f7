/*
 * Keeps gift cards and coupons from activation to use. Both tables mark an unclaimed row with user
 * 0, and activation writes the member's id there. Gift card money is spent and given back across
 * several cards, in order of deadline, while coupons are picked by the amount of the order.
 * Amounts stay in fen and become yuan only in the answers.
 */
#include "standin/cards/Cards.h"

#include "standin/Topic.h"
#include "standin/users/People.h"

#include <QDateTime>

// Gift cards and coupons, with amounts in fen. One without a user waits to be activated.
namespace standin {
STANDIN_TABLE(giftCards, "id INTEGER PRIMARY KEY, userId INTEGER DEFAULT 0, number TEXT, password TEXT, "
                         "faceValue INTEGER, remainValue INTEGER, deadline INTEGER, created INTEGER")
STANDIN_TABLE(coupons,
              "id INTEGER PRIMARY KEY, userId INTEGER DEFAULT 0, number TEXT, password TEXT, name TEXT, "
              "amount INTEGER, leastOrder INTEGER, isUsed INTEGER DEFAULT 0, deadline INTEGER, "
              "created INTEGER")

STANDIN_SEED(cards, users) {
    const auto card = [&](qint64 user, const char* number, int face, int remain, double days) {
        world.insert("giftCards", {{"userId", user},
                                   {"number", number},
                                   {"password", "123456"},
                                   {"faceValue", face},
                                   {"remainValue", remain},
                                   {"deadline", world.inDays(days)}});
    };
    // Lin's cards cover the cases: one partly spent, one full, and one past its deadline, which
    // adds nothing to the money at hand. The card after them has user 0 and can be activated.
    card(People::lin, "88000001", 10000, 3650, 210);
    card(People::lin, "88000002", 5000, 5000, 480);
    card(People::lin, "88000003", 2000, 2000, -12);
    card(0, "88001234", 20000, 20000, 730);
    const auto coupon = [&](qint64 user, const char* number, const char* name, int amount, int least) {
        // A coupon runs one day for each 20 fen of its amount: 50, 100 and 25 days for the three
        // below.
        world.insert("coupons", {{"userId", user},
                                 {"number", number},
                                 {"password", "123456"},
                                 {"name", name},
                                 {"amount", amount},
                                 {"leastOrder", least},
                                 {"deadline", world.inDays(amount / 20)}});
    };
    coupon(People::lin, "66000001", "图书满减券", 1000, 5900);
    coupon(People::lin, "66000002", "读书节礼券", 2000, 9900);
    coupon(0, "66001234", "新书尝鲜券", 500, 2900);
}

namespace {
// Divides by 100.0 to keep the fen: 3650 becomes "36.50".
QString yuanText(qint64 fen) { return QString::number(fen / 100.0, 'f', 2); }

QString endDateOf(const Row& row) {
    // Digits are not format letters, so the time is fixed text behind the date of the deadline;
    // the queries compare the deadline itself, in milliseconds.
    return QDateTime::fromMSecsSinceEpoch(row.number("deadline")).date().toString("yyyy-MM-dd 23:59:59");
}

// `number` and `password` are the names of the request's fields, not their values. `table` becomes
// part of the SQL text, so it must be a fixed name from the code; the values from the request are
// bound.
void activate(Call& call, const QString& table, const QString& number, const QString& password) {
    const qint64 user = call.member();
    const Row found = call.world.row("SELECT * FROM " + table + " WHERE number = ? AND password = ?",
                                     {call.text(number), call.text(password)});
    // An unknown number and a wrong password get the same answer.
    if (!found) refuse(Status::WrongPassword, "卡号或密码错误");
    // Also refuses the member who already has the card, so a card is activated once.
    if (found.flag("userId")) refuse(Status::Forbidden, "该卡券已被激活");
    call.world.update(table, found.number("id"), {{"userId", user}});
}
}

qint64 giftCardMoneyOf(World& world, qint64 user) {
    // Lin's seeded cards give 3650 + 5000 = 8650; the third has expired.
    return world.number("SELECT sum(remainValue) FROM giftCards WHERE userId = ? AND deadline > ?",
                        {user, world.now()});
}

// Spends the cards that expire soonest first. Of lin's seeded cards, 5000 fen take all 3650 of the
// first and 1350 of the second, which keeps 3650.
void takeGiftCardMoney(World& world, qint64 user, qint64 amount) {
    for (const Row& card :
         world.rows("SELECT * FROM giftCards WHERE userId = ? AND deadline > ? ORDER BY deadline",
                    {user, world.now()})) {
        const qint64 taken = std::min(amount, card.number("remainValue"));
        world.update("giftCards", card.number("id"), {{"remainValue", card.number("remainValue") - taken}});
        amount -= taken;
    }
    if (amount > 0) refuse(Status::BadParameter, "礼品卡余额不足");
}

void returnGiftCardMoney(World& world, qint64 user, qint64 amount) {
    for (const Row& card :
         world.rows("SELECT * FROM giftCards WHERE userId = ? ORDER BY deadline DESC", {user})) {
        // No card is filled beyond its face value. Going from the latest deadline back undoes the
        // example above: the second card takes 1350 and is full, and the first gets the other
        // 3650.
        const qint64 returned = std::min(amount, card.number("faceValue") - card.number("remainValue"));
        world.update("giftCards", card.number("id"),
                     {{"remainValue", card.number("remainValue") + returned}});
        amount -= returned;
    }
}

// An order of exactly "leastOrder" qualifies. With the seeded coupons, lin's order of 9000 gets
// the one from 5900 but not the one from 9900.
Rows couponsFor(World& world, qint64 user, qint64 orderAmount) {
    return world.rows("SELECT * FROM coupons WHERE userId = ? AND NOT isUsed AND deadline > ? AND "
                      "leastOrder <= ? ORDER BY deadline",
                      {user, world.now(), orderAmount});
}

STANDIN_ACTION(getZqMoneyList) {
    const Rows cards =
        world.rows("SELECT * FROM giftCards WHERE userId = ? ORDER BY deadline", {call.member()});
    // The sum leaves out expired cards, though the list below still shows them: lin sees 86.5 and
    // three cards.
    return {{"remainingSumRMB", giftCardMoneyOf(world, call.member()) / 100.0},
            {"moneyList", call.list(cards, [](const Row& card) {
                 return QJsonObject{{"id", card.text("id")},
                                    {"endDate", endDateOf(card)},
                                    {"moneyType", "￥"},
                                    {"faceValue", yuanText(card.number("faceValue"))},
                                    {"remainValue", yuanText(card.number("remainValue"))}};
             })}};
}

STANDIN_ACTION(getValidCouponV2) {
    const Rows coupons =
        world.rows("SELECT * FROM coupons WHERE userId = ? ORDER BY deadline", {call.member()});
    return {{"result", call.list(coupons, [](const Row& coupon) {
                 return QJsonObject{{"couponName", coupon["name"]},
                                    {"endDate", endDateOf(coupon)},
                                    {"isCurrentValid", coupon.flag("isUsed") ? "false" : "true"},
                                    {"couponMoney", yuanText(coupon.number("amount"))},
                                    {"couponMinUseValue", yuanText(coupon.number("leastOrder"))}};
             })}};
}

STANDIN_ACTION(activateZqMoneyV2) {
    // Passes the names under which this request carries number and password; the coupons' request
    // uses others.
    activate(call, "giftCards", "zqMoneyName", "zqMoneyPwd");
    return {};
}

STANDIN_ACTION(bindCouponV3) {
    activate(call, "coupons", "couponCode", "couponPsw");
    return {};
}
}
