/*
 * Buys books, a reading plan and a loan as one user, lin, and checks what she is charged, what her
 * orders say and what comes back to her. The fixture's helpers send the actions and boil the
 * answers down to short strings, so that a failed comparison shows the purchase itself. Where an
 * action would be a detour, a test writes to the world's tables directly, and it sets the world's
 * clock forward to let an order lapse or a book come out. Later steps lean on earlier ones within
 * a test, but not on other tests.
 */
#include "standin/orders/Orders.h"

#include "standin/addresses/Addresses.h"
#include "standin/books/Books.h"
#include "standin/cards/Cards.h"
#include "standin/carts/Carts.h"
#include "standin/wallet/Wallet.h"
#include "tests/standin/Fetch.h"
#include "tests/standin/Seller.h"

#include <QJsonArray>
#include <QUrlQuery>

namespace standin {
namespace {
struct Ordering : Seller {
    static constexpr qint64 lin = People::lin;

    // Of one copy.
    QString order(qint64 book, QVariantMap choices = {}) {
        // The copies follow the book's id after a dot, so one copy of 2000000009 goes in as
        // "2000000009.1".
        const QVariantMap cart =
            data("appendCart", {{"productIds", QString("%1.1").arg(book)}, {"isOneKeyBuy", "true"}}, lin)
                .toVariantMap();
        // The cart's fields win over choices of the same name. The merged map becomes a row of
        // checkouts, because submitOrder is sent the cart alone and has to find coupon, points or
        // card money in the world.
        choices.insert(cart);
        world.insert("checkouts", choices);
        return data("submitOrder", cart, lin).value("result")["grandOrderId"].toString();
    }
    // One line for each purchase, as content, gold + silver: "《诗经》全本 0+599" was paid with 599
    // silver bells and no gold.
    QStringList purchasesOf(const QString& book) { // with the gold and silver bells
        QStringList purchases;
        const QJsonObject answer = data("getMyBoughtDetailList", {{"boughtId", book}}, lin);
        for (const QJsonValue purchase : answer["boughtDetailList"].toArray())
            purchases << QString("%1 %2+%3")
                             .arg(purchase["orderContent"].toString())
                             .arg(purchase["payMainPrice"].toInteger())
                             .arg(purchase["paySubPrice"].toInteger());
        return purchases;
    }
    QString stateOf(const QString& order) {
        return data("getOrderDetailV2", {{"orderId", order}}, lin).value("result")["orderStatus"].toString();
    }
    // The stops in the order in which the action lists them; an order without any gives an empty
    // list.
    QStringList trackOf(const QString& order) {
        QStringList track;
        for (const QJsonValue stop : data("getOrderExpress", {{"orderId", order}}, lin)["result"].toArray())
            track << stop["info"].toString();
        return track;
    }
};

// Cart, order flow and charge must name the same sum, 599 + 599 = 1198. With the promoted book at
// its common price it would be 999 + 599 = 1598.
TEST_F(Ordering, EBooksOfOneCartAreChargedWhatEachCosts) {
    const QString promoted = QString::number(bookTitled(world, "古文观止")), // 599 in gold, else 999
        common = QString::number(bookTitled(world, "诗经"));                 // 599
    const QVariantMap both{{"productIds", promoted + ',' + common}};
    data("appendShoppingCart", {{"productArray", '[' + promoted + ',' + common + ']'}}, lin);
    qint64 inCart = 0;
    // The price arrives as text. Text that is no number counts as 0 and shows up as a sum that is
    // too small.
    for (const QJsonValue book : data("listShoppingCart", {}, lin)["products"].toArray())
        inCart += book["price"].toString().toLongLong();
    const qint64 asked = data("getEbookOrderFlowV2", both, lin)["payable"].toInteger();
    EXPECT_EQ(asked, 1198);
    EXPECT_EQ(inCart, asked);

    QVariantMap payment = both;
    payment.insert({{"price", asked}, {"isPromotion", 1}});
    data("payForEbooks", payment, lin);
    // One payment leaves two purchases, each with its own split: the promotion is taken from gold,
    // the other book from silver.
    EXPECT_EQ(purchasesOf(promoted), QStringList{"《古文观止》全本 599+0"});
    EXPECT_EQ(purchasesOf(common), QStringList{"《诗经》全本 0+599"});
}

// The plan's single price is spread over the three books that she lacks. This one carries 108 +
// 451 = 559, which leaves 749 of the 1308 for the other two.
TEST_F(Ordering, APlanAndTheDaysOfALoanStandAmongTheOrders) {
    data("buyReadPlan", {{"planId", 7003}}, lin); // for 1308: she owns 红楼梦
    EXPECT_EQ(purchasesOf(QString::number(bookTitled(world, "水浒传"))),
              QStringList{"《水浒传》（读书计划：四大名著通读） 108+451"});
    // The shares must add up to the price to the last bell, so a loss in rounding would show. The
    // sum is taken before the loan is renewed, whose 59 therefore cannot slip in.
    qint64 sum = 0;
    for (const Row& purchase :
         world.rows("SELECT gold + silver AS paid FROM ebookPurchases WHERE lease != ''"))
        sum += purchase.number("paid");
    EXPECT_EQ(sum, 1308);

    const qint64 lent = bookTitled(world, "志摩的诗");
    data("renewLoan", {{"productId", lent}, {"dayNum", 7}, {"key", "1"}}, lin);
    EXPECT_EQ(purchasesOf(QString::number(lent)), QStringList{"《志摩的诗》续借7天 59+0"});
    // Both ends count here: 0 to 3 asks for four books, the three of the plan and the loan.
    const QJsonObject newest = data("getMyBoughtList", {{"start", 0}, {"end", 3}}, lin);
    QStringList titles;
    for (const QJsonValue book : newest["boughtList"].toArray())
        titles << book["mediaTitle"].toString();
    // Sorting leaves the order of the four untested; the expected list is in the order of their
    // character codes.
    titles.sort();
    EXPECT_EQ(titles, (QStringList{"三国演义", "志摩的诗", "水浒传", "西游记"}));
}

// Tried twice, with an order that she cancels herself and with one that is left unpaid until it
// lapses.
TEST_F(Ordering, WhatAnOrderHasUsedComesBackWhenItIsCancelled) {
    constexpr qint64 book = 2000000009; // 史记
    // A snapshot of whatever an order can use up. The total of earned points stands beside the
    // points at hand, since points that are given back must not count as earned a second time.
    const auto possessions = [&] {
        const QJsonValue earned = data("getIntegralItemList", {}, lin)["accountIntegralTotal"];
        return QList<qint64>{world.get("books", book).number("stock"), pointsOf(world, lin),
                             earned.toInteger(), giftCardMoneyOf(world, lin),
                             couponsFor(world, lin, 9900).size()};
    };
    const QList<qint64> before = possessions();
    // Needs a world in which she has at least one coupon for this amount, as first() may not be
    // called on an empty list.
    const qint64 coupon = couponsFor(world, lin, 9900).first().number("id");
    const QString regretted = order(book, {{"couponId", coupon}, {"points", 100}});
    const Row row = world.get("orders", regretted.toLongLong());
    // Amounts are stored in hundredths and sent as text with two decimals: 5230 becomes "52.30".
    const QString amount = QString::number(row.number("onlineAmount") / 100.0, 'f', 2);
    // The payment has to be prepared while the order still stands; its fields then serve for a
    // notice that arrives after the cancellation.
    const QJsonObject payment = data("wxPay", {{"orderId", regretted}, {"totalPrice", amount}}, lin);
    data("cancelOrder", {{"orderId", regretted}}, lin);
    EXPECT_EQ(possessions(), before);
    QUrlQuery notice;
    for (const char* key : {"prepayId", "nonceStr", "timeStamp", "sign"})
        notice.addQueryItem(key, payment[key].toString());
    EXPECT_EQ(fetch(seller, "/notices/wxpay?" + notice.toString()).body, "fail"); // too late

    // This time gift card money is used, which the first order left alone.
    const QString forgotten = order(book, {{"cardAmount", 5000}});
    // Without this, an order that took nothing at all would pass the checks below.
    EXPECT_NE(possessions(), before);
    // A day is longer than an unpaid order may wait, so it ends without any cancelOrder.
    world.setNow(world.inDays(1));
    data("getAccount", {}, People::zhou); // whoever asks first, and for whatever
    EXPECT_EQ(possessions(), before);
    EXPECT_EQ(stateOf(forgotten), "已取消");
}

// Whatever getValidCoupon offers for a cart, useCoupon must accept; data() fails the test on any
// code but 0.
TEST_F(Ordering, ACouponForPointsCanBeUsedLikeAnyOther) {
    data("integralBuyGoods", {{"goodId", world.number("SELECT id FROM pointsGoods WHERE name = '5元礼券'")}},
         lin);
    const QVariantMap cart =
        data("appendCart", {{"productIds", "2000000009.1"}, {"isOneKeyBuy", "true"}}, lin).toVariantMap();
    const QJsonArray coupons = data("getValidCoupon", cart, lin)["result"].toArray();
    EXPECT_EQ(coupons.size(), 3);
    for (const QJsonValue coupon : coupons) {
        // Each round starts from the plain cart, so no coupon code is carried over from the one
        // before.
        QVariantMap choice = cart;
        choice["couponCode"] = coupon["couponCode"].toString();
        data("useCoupon", choice, lin);
    }
}

// Two books are in the cart with the gift, and the gift must be tied to histories although dream
// comes first in the list.
TEST_F(Ordering, AnExchangeIsOrderedAgainWithTheBookThatMayHaveOne) {
    constexpr qint64 dream = 2000000001, histories = 2000000009;
    const qint64 gift = world.number("SELECT id FROM exchangeGifts");
    // Puts an order that is already cancelled into the world, its lines given as id, copies and
    // price; the cart is then filled with the same three things again.
    placeOrder(world, defaultAddressOf(world, lin),
               {{dream, 1, 3960}, {histories, 1, 9960}, {gift, 1, giftPrice(world, gift)}},
               {{"isCancelled", 1}});
    data("appendCart", {{"productIds", QString("%1.1,%2.1,%3.1").arg(dream).arg(histories).arg(gift)}}, lin);
    EXPECT_EQ(world.number("SELECT bookId FROM cartItems WHERE giftId = ?", {gift}), histories);
}

TEST_F(Ordering, AParcelWaitsForABookThatIsNotOutYet) {
    const QString waiting = order(bookTitled(world, "天工开物"));
    EXPECT_EQ(trackOf(waiting), QStringList());
    // Marks the order as paid in its row, without a payment or a notice. Until then the parcel has
    // no stops.
    world.run("UPDATE orders SET paid = ? WHERE id = ?", {world.now(), waiting});
    EXPECT_EQ(stateOf(waiting), "等待到货");
    EXPECT_EQ(trackOf(waiting), QStringList{"预订成功，图书到货后为您配货"});
    // The extra 0.01 of a day, about 14 minutes, puts the clock clearly past the twentieth day
    // instead of on its edge.
    world.setNow(world.inDays(20.01));
    EXPECT_EQ(stateOf(waiting), "正在配货");
    EXPECT_EQ(trackOf(waiting).first(), "您的订单已进入库房，正在配货");
}
}
}
