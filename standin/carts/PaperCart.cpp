/*
 * Shows and changes the cart of paper books, including the exchange offer, in which certain books
 * let the buyer add another at a lower price. The actions that change an item find it through
 * ownPaperItem, which refuses ids that are not the user's. A chosen gift is kept as `giftId` on
 * the item of its book and has no item of its own, so the listing and the totals each have to look
 * it up. Amounts stay in whole fen until they are written as JSON.
 */
#include "standin/Topic.h"
#include "standin/books/Books.h"
#include "standin/books/Presales.h"
#include "standin/carts/Carts.h"

#include <QDateTime>

namespace standin {
// Both tables use the book's own id as their key. That is why a `giftId` can be looked up in
// `books` and in `exchangeGifts` alike.
STANDIN_TABLE(exchangeGifts, "id INTEGER PRIMARY KEY, price INTEGER")
STANDIN_TABLE(booksWithGifts, "id INTEGER PRIMARY KEY")

STANDIN_SEED(exchangeGifts, books) {
    // The whole-number division takes half the price, cut to full yuan, and adds 90 fen: 3980 /
    // 200 is 19, so the gift costs 1990. Both statements read `books`, which must be filled by
    // then.
    world.run("INSERT INTO exchangeGifts SELECT id, price / 200 * 100 + 90 FROM books "
              "WHERE mediaType = 3 AND title IN ('朝花夕拾', '呐喊', '茶经')");
    world.run("INSERT INTO booksWithGifts SELECT id FROM books "
              "WHERE mediaType = 3 AND title IN ('史记', '福尔摩斯探案集', '天工开物')");
}

namespace {
// For output only: sums are made in fen before this, as doubles would gather rounding errors.
double inYuan(qint64 fen) { return fen / 100.0; }

QString cartTime(qint64 time) {
    return QDateTime::fromMSecsSinceEpoch(time).toString("yyyy-MM-dd HH:mm:ss.zzz");
}

// `gift` has to come from the join in promotionsOf, since `giftPrice` is not a column of `books`.
QJsonObject giftJson(const Row& item, const Row& gift) {
    // When chosen, itemGiftid carries the id of the cart item, which is what removeGiftCart looks
    // up from its `itemGiftId`.
    const bool isChosen = item.number("giftId") == gift.number("id");
    return {{"giftId", gift.text("id")},
            {"itemGiftid", isChosen ? item.text("id") : ""},
            {"giftName", gift["title"]},
            {"giftProductMedium", 0},
            {"imgUrl", coverOf(gift)},
            {"originalPrice", inYuan(gift.number("listPrice"))},
            {"salePrice", inYuan(gift.number("giftPrice"))},
            {"exchangePrice", inYuan(gift.number("giftPrice"))},
            {"canBeSelected", gift.flag("stock")},
            {"selected", isChosen},
            {"count", 1},
            {"stock", gift["stock"]},
            {"step", 1},
            {"isPaperBook", true}};
}

QJsonArray promotionsOf(Call& call, const Row& item) {
    World& world = call.world;
    // A book outside the offer gets an empty list. For the others the gifts are listed from the
    // cheapest up, including sold-out ones, which canBeSelected marks.
    if (!world.find("booksWithGifts", item.number("bookId"))) return {};
    const Rows gifts = world.rows("SELECT books.*, exchangeGifts.price AS giftPrice FROM exchangeGifts JOIN "
                                  "books USING (id) ORDER BY giftPrice");
    return {
        QJsonObject{{"promotionId", "2801"},
                    {"promotionName", "加价换购"},
                    {"promotionType", 28},
                    {"startTime", cartTime(world.daysAgo(7))},
                    {"endTime", cartTime(world.inDays(7))},
                    {"is_checked", item.flag("giftId")},
                    {"giftList", call.list(gifts, [&](const Row& gift) { return giftJson(item, gift); })}}};
}

// The prices are read from the book at each listing, so an item follows a price change.
// itemTotalMoney covers the copies of the book without its gift. isStockAlarm turns true when
// fewer copies can be ordered than the item asks for, as happens when stock falls after the book
// was put in.
QJsonObject paperItemJson(Call& call, const Row& item) {
    const Row book = call.world.get("books", item.number("bookId"));
    const double price = inYuan(book.number("price"));
    return {{"batchId", 0},
            {"creationDate", cartTime(item.number("created"))},
            {"imgUrl", coverOf(book)},
            {"has_subsidy", false},
            {"isChecked", item.flag("isChecked")},
            {"isEbookGift", false},
            {"isPreSale", presaleArrival(call.world, book) > 0},
            {"isStockAlarm", copiesToOrder(call.world, book) < item.number("count")},
            {"isVip", false},
            {"itemCount", item["count"]},
            {"itemId", item.text("id")},
            {"itemTotalMoney", inYuan(book.number("price") * item.number("count"))},
            {"maxLimitBuy", 0},
            {"originalPrice", inYuan(book.number("listPrice"))},
            {"productId", book.text("id")},
            {"productName", book["title"]},
            {"productType", 0},
            {"promotionList", promotionsOf(call, item)},
            {"shopId", 0},
            {"shopName", "自营"},
            {"shopUrl", ""},
            {"stock", book["stock"]},
            {"promoPrice", 0},
            {"vipPrice", price},
            {"salePrice", price},
            {"disPrice", 0}};
}

// What is sold out counts for nothing.
QJsonObject paperTotalsJson(World& world, const Rows& items) {
    // Say a checked item has 2 copies at 4000 fen, listed at 5000, and a gift at 1590, listed at
    // 3000. Then checked is 3, listed 13000 and payable 9590. The answer shows 95.9 to pay of 130,
    // and totalFavor is 3410 / 100, cut to 34.
    qint64 copies = 0, checked = 0, listed = 0, payable = 0;
    for (const Row& item : items) {
        const Row book = world.get("books", item.number("bookId")),
                  gift = world.find("books", item.number("giftId"));
        const qint64 count = item.number("count");
        // Counted before the check below, so paperBooksAllCount includes unchecked and sold-out
        // items too, with one more for each gift.
        copies += count + bool(gift);
        if (!item.flag("isChecked") || !copiesToOrder(world, book)) continue;
        checked += count;
        listed += book.number("listPrice") * count;
        payable += book.number("price") * count;
        // A sold-out gift leaves its book in the sums. The reverse does not hold: a book that is
        // unchecked or sold out takes its gift out with it.
        if (!gift || !gift.flag("stock")) continue;
        ++checked;
        listed += gift.number("listPrice");
        payable += giftPrice(world, gift.number("id"));
    }
    return {{"cartProdCount", items.size()}, {"paperBooksAllCount", copies},
            {"productCount", checked},       {"payAmount", inYuan(payable)},
            {"totalMoney", inYuan(listed)},  {"totalFavor", (listed - payable) / 100}};
}

// Matching the user as well as the id keeps one user from changing another's items. The cart is
// compared with `!=`, so items of the one-key cart are found as well as those of the paper cart.
Row ownPaperItem(Call& call, qint64 id) {
    const Row item = call.world.row("SELECT * FROM cartItems WHERE id = ? AND userId = ? AND cart != ?",
                                    {id, call.user(), Cart::ebooks});
    if (!item) refuse(Status::Gone, "购物车里已经没有这件商品");
    return item;
}

QJsonObject checkItems(Call& call, bool checked) {
    for (const qint64 id : call.numbers("itemIds"))
        call.world.update("cartItems", ownPaperItem(call, id).number("id"), {{"isChecked", int(checked)}});
    return {};
}
}

qint64 giftPrice(World& world, qint64 gift) {
    return world.number("SELECT price FROM exchangeGifts WHERE id = ?", {gift});
}

STANDIN_ACTION(getCartV2) {
    // The same rows serve the list and the totals, so both speak of the same items.
    const Rows items = itemsInCart(world, Cart::paper, call.user());
    return {{"cartId", cartIdOf(Cart::paper, call.user())},
            {"products", call.list(items, paperItemJson)},
            {"collections", QJsonArray()},
            {"globalInfo", paperTotalsJson(world, items)}};
}

STANDIN_ACTION(checkItemCart) { return checkItems(call, true); }
STANDIN_ACTION(uncheckItemCart) { return checkItems(call, false); }

STANDIN_ACTION(updateCart) {
    // Each entry is "item id.count", where appendCart takes book ids. The count is set, not added.
    for (const QString& entry : call.text("itemIds").split(',')) {
        const Row item = ownPaperItem(call, entry.section('.', 0, 0).toLongLong());
        const int count = entry.section('.', 1).toInt();
        if (count < 1) refuse(Status::BadParameter, "购买数量有误");
        // With 5 in the item and 3 to be had, going down to 4 is accepted, while going up to 6 is
        // refused.
        if (count > item.number("count") && // fewer may still be too many
            count > copiesToOrder(world, world.get("books", item.number("bookId"))))
            refuse(Status::BadParameter, "库存不足");
        world.update("cartItems", item.number("id"), {{"count", count}});
    }
    return {};
}

STANDIN_ACTION(deleteCart) {
    for (const qint64 id : call.numbers("itemIds"))
        world.remove("cartItems", ownPaperItem(call, id).number("id"));
    return {};
}

STANDIN_ACTION(exchangeGiftCart) {
    const Row item = ownPaperItem(call, call.number("itemId"));
    if (!world.find("booksWithGifts", item.number("bookId")))
        refuse(Status::BadParameter, "这本书不参加换购");
    // A gift is not swapped in place: the old one has to be removed with removeGiftCart before
    // another can be chosen.
    if (item.flag("giftId")) refuse(Status::BadParameter, "每本书只能换购一件商品");
    const qint64 gift = call.row("exchangeGifts", "exchangeId").number("id");
    // The gift's id is also its book's id, so the stock is read straight from `books`.
    if (!world.get("books", gift).flag("stock")) refuse(Status::BadParameter, "这本换购书已经售完");
    world.update("cartItems", item.number("id"), {{"giftId", gift}});
    return {};
}

STANDIN_ACTION(removeGiftCart) {
    world.update("cartItems", ownPaperItem(call, call.number("itemGiftId")).number("id"), {{"giftId", 0}});
    return {};
}

// Changes nothing: it lets the buyer go on when at least one item of the paper cart is checked.
STANDIN_ACTION(balanceCart) {
    if (!world.has("SELECT 1 FROM cartItems WHERE userId = ? AND cart = ? AND isChecked",
                   {call.member(), Cart::paper}))
        refuse(Status::BadParameter, "没有选择商品");
    return {};
}
}
