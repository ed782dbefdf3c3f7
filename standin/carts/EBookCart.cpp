/*
 * Shows a user's e-book cart and takes books out of it. Each item is joined with its book when the
 * cart is listed, so price and shelf state are those of the moment. The spending offer is built by
 * one function and appears both for the whole cart and on each item that takes part in it.
 */
#include "standin/Topic.h"
#include "standin/books/Books.h"
#include "standin/books/Ownership.h"
#include "standin/carts/Carts.h"
#include "standin/purchases/Purchases.h"

namespace standin {
namespace {
QJsonObject spendThresholdJson(World& world) {
    QJsonArray tips;
    // The tiers are in fen, and dividing by 100 gives the yuan of the tip: a tier of 10000 and
    // 2000 would read "满100减20".
    for (const auto& [least, reduction] : SpendThreshold::tiers)
        tips << QJsonObject{{"minPrice", least},
                            {"minRMBPrice", least / 100},
                            {"discountedPrice", reduction},
                            {"discountedRMBPrice", reduction / 100},
                            {"tip", QString("满%1减%2").arg(least / 100).arg(reduction / 100)}};
    // Start and end are reckoned from the time of the call, so the offer shows as running whenever
    // it is asked for.
    return {{"code", "10000"},
            {"name", SpendThreshold::category + "满额减"},
            {"shortName", "名著满减"},
            {"columnCode",
             world.text("SELECT code FROM bookCategories WHERE name = ?", {SpendThreshold::category})},
            {"sort", "1"},
            {"promotionDesc", "多买多减"},
            {"iconUrl", ""},
            {"productIds", ""},
            {"startTime", world.daysAgo(7)},
            {"endTime", world.inDays(7)},
            {"tips", tips}};
}

QJsonObject ebookItemJson(Call& call, const Row& item) {
    const Row book = call.world.get("books", item.number("bookId"));
    // A book that has left the shelf stays in the list, marked by isOffSale, but loses its part in
    // the offer.
    const bool isOnSale = book.flag("shelfStatus"), takesPart = isOnSale && SpendThreshold::takesPart(book);
    return {{"mediaId", book.text("id")},
            {"saleId", book.text("id")},
            {"cartId", cartIdOf(Cart::ebooks, item.number("userId"))},
            {"title", book["title"]},
            {"authorPenname", book["author"]},
            {"coverPic", coverOf(book)},
            {"price", QString::number(priceNow(call.world, book))},
            {"qutity", 1},
            {"creationDate", item["created"]},
            {"categoryIds", book["categoryId"]},
            {"categorys", book["category"]},
            {"promotionList", takesPart ? QJsonArray{spendThresholdJson(call.world)} : QJsonArray()},
            {"isPromotion", takesPart},
            {"isOffSale", !isOnSale}};
}
}

STANDIN_ACTION(listShoppingCart) {
    const qint64 user = call.user();
    Rows items = itemsInCart(world, Cart::ebooks, user);
    // This drops owned books from the answer alone; their rows stay in `cartItems`.
    items.removeIf([&](const Row& item) { return ownsBook(world, user, item.number("bookId")); });
    return {{"cartId", cartIdOf(Cart::ebooks, user)},
            {"products", call.list(items, ebookItemJson)},
            {"promotion", QJsonArray{spendThresholdJson(world)}}};
}

STANDIN_ACTION(deleteShoppingCart) {
    // The ids are those of books, not of items. One that is not in the cart matches no row and is
    // passed over without a refusal.
    for (const qint64 book : call.numbers("productIds"))
        world.run("DELETE FROM cartItems WHERE userId = ? AND cart = ? AND bookId = ?",
                  {call.user(), Cart::ebooks, book});
    return {};
}
}
