/*
 * Fills a user's carts and counts what lies in them. Paper books, e-books and the books of a
 * one-key purchase share one table and differ by its `cart` column. Both appending actions pass
 * each book through bookForCart and write it with putIntoCart. appendCart also weighs the stock
 * and may turn a listed book into the gift of one that stands before it in the list.
 */
#include "standin/carts/Carts.h"

#include "standin/Topic.h"
#include "standin/books/Books.h"
#include "standin/books/Ownership.h"
#include "standin/books/Presales.h"

namespace standin {
// The UNIQUE key allows one item per user, cart and book, so more copies mean a higher `count`,
// not another row.
STANDIN_TABLE(cartItems, "id INTEGER PRIMARY KEY, userId INTEGER, cart TEXT, bookId INTEGER, count INTEGER, "
                         "isChecked INTEGER DEFAULT 1, giftId INTEGER DEFAULT 0, "
                         "created INTEGER, UNIQUE (userId, cart, bookId)")
STANDIN_POSSESSION(cartItems)

namespace {
qint64 copiesIn(World& world, const QString& cart, qint64 user, const Row& book) {
    return world.number("SELECT count FROM cartItems WHERE userId = ? AND cart = ? AND bookId = ?",
                        {user, cart, book.number("id")});
}

// Both books must be lines of the same order, and the gift's line must carry the exchange price. A
// copy that was bought at another price does not count as a gift.
bool wasGiftWith(World& world, qint64 user, qint64 gift, qint64 book) {
    return world.has("SELECT 1 FROM orders JOIN orderItems bought ON bought.orderId = orders.id "
                     "JOIN orderItems given ON given.orderId = orders.id "
                     "WHERE userId = ? AND bought.bookId = ? AND given.bookId = ? AND given.price = ?",
                     {user, book, gift, giftPrice(world, gift)});
}

// In a list of products, each written "id.count".
qint64 copiesOf(const Row& book, const QString& products) {
    // For book 15, "12.2,15.1" gives 1. The first entry of a book wins, and a count that is no
    // number reads as 0.
    for (const QString& product : products.split(','))
        if (product.section('.', 0, 0) == book.text("id")) return product.section('.', 1).toInt();
    return 0;
}

// An order that is placed again comes with its exchanges.
bool putAsGift(World& world, const QString& cart, qint64 user, qint64 gift, const QList<qint64>& books) {
    // any_of stops at the first book that takes the gift, so one copy goes to one item. With
    // `giftId = 0` an item that already has a gift keeps it.
    return std::ranges::any_of(books, [&](qint64 book) {
        return world.find("booksWithGifts", book) && wasGiftWith(world, user, gift, book) &&
               world.run("UPDATE cartItems SET giftId = ? WHERE userId = ? AND cart = ? AND bookId = ? "
                         "AND giftId = 0",
                         {gift, user, cart, book});
    });
}

Row bookForCart(World& world, qint64 id, bool isPaper) {
    const Row book = world.get("books", id);
    // The inequality refuses both mix-ups: a paper book for the e-book cart and any other medium
    // for a paper one.
    if ((book.number("mediaType") == MediaType::Paper) != isPaper)
        refuse(Status::BadParameter, "这本书不能放入这个购物车");
    if (!book.flag("shelfStatus")) refuse(Status::BadParameter, "这本书已经下架");
    return book;
}
}

QString cartIdOf(const QString& cart, qint64 user) { return QString("%1-%2").arg(cart).arg(user); }

qint64 putIntoCart(World& world, const QString& cart, qint64 user, qint64 book, qint64 count) {
    const Row item =
        world.row("SELECT * FROM cartItems WHERE userId = ? AND cart = ? AND bookId = ?", {user, cart, book});
    // `count` takes the place of the old count, so callers add up beforehand. An item that exists
    // keeps its id and its gift.
    return world.replace("cartItems", {{"id", item ? item.number("id") : world.newId()},
                                       {"userId", user},
                                       {"cart", cart},
                                       {"bookId", book},
                                       {"count", count},
                                       {"giftId", item ? item.number("giftId") : 0}});
}

Rows itemsInCart(World& world, const QString& cart, qint64 user) {
    return world.rows("SELECT * FROM cartItems WHERE userId = ? AND cart = ? ORDER BY created, id",
                      {user, cart});
}

STANDIN_ACTION(appendCart) {
    const qint64 user = call.user();
    const QString cart = call.text("isOneKeyBuy", "") == "true" ? Cart::oneKey : Cart::paper;
    // Runs for both kinds of call, so what an earlier one-key purchase left behind is not bought
    // along with the next one.
    world.run("DELETE FROM cartItems WHERE userId = ? AND cart = ?", {user, Cart::oneKey});
    QList<qint64> added;
    for (const QString& product : call.text("productIds").split(',')) {
        const Row book = bookForCart(world, product.section('.', 0, 0).toLongLong(), true);
        const qint64 more = product.section('.', 1).toInt();
        // Copies that `call.earlier` lists are taken off first. With 3 in the cart, 2 of them
        // listed there, and 2 asked for now, the count becomes 1 + 2 = 3, not 5.
        const qint64 others =
            copiesIn(world, cart, user, book) - copiesOf(book, call.earlier.value("productIds").toString());
        // The difference falls below zero when the cart was emptied in between: 0 - 2 must count
        // as 0, or it would eat up the new copies.
        const qint64 count = std::max<qint64>(others, 0) + more;
        // An entry without ".count" reads as 0 copies and ends here.
        if (more < 1) refuse(Status::BadParameter, "购买数量有误");
        if (count > copiesToOrder(world, book)) refuse(Status::BadParameter, "库存不足");
        // `added` holds the books this call has put in so far, so a gift has to follow its book in
        // the list. A book taken as a gift gets no item of its own.
        if (more == 1 && putAsGift(world, cart, user, book.number("id"), added)) continue;
        call.made = {"cartItems", putIntoCart(world, cart, user, book.number("id"), count)};
        added << book.number("id");
    }
    return {{"cartId", cartIdOf(cart, user)}};
}

STANDIN_ACTION(appendShoppingCart) {
    const qint64 user = call.user();
    for (const QJsonValue id : call.json("productArray").toArray()) {
        const Row book = bookForCart(world, id.toInteger(), false);
        if (ownsBook(world, user, book.number("id"))) refuse(Status::BadParameter, "您已经拥有此书");
        // The count is left at its default of 1, so adding an e-book twice does not make two
        // copies.
        call.made = {"cartItems", putIntoCart(world, Cart::ebooks, user, book.number("id"))};
    }
    return {{"cartId", cartIdOf(Cart::ebooks, user)}};
}

STANDIN_ACTION(getProductTotalCount) {
    const qint64 user = call.viewer();
    QStringList ebooks;
    // An item can outlast the purchase of its book, so owned books are left out of the count.
    for (const Row& item : itemsInCart(world, Cart::ebooks, user))
        if (!ownsBook(world, user, item.number("bookId"))) ebooks << item.text("bookId");
    // total() gives 0 for an empty cart, where sum() would give NULL. A gift adds one copy but
    // nothing to the checked ones: a checked item of 2 with a gift makes 3 and 2.
    const Row paper =
        world.row("SELECT total(count + (giftId != 0)) AS copies, total(count * isChecked) AS checked "
                  "FROM cartItems WHERE userId = ? AND cart = ?",
                  {user, Cart::paper});
    return {{"eBooksCount", ebooks.size()},
            {"mediaIds", ebooks.join(',')},
            {"ebookcartId", cartIdOf(Cart::ebooks, user)},
            {"paperBooksAllCount", paper.number("copies")},
            {"paperBooksCheckedCount", paper.number("checked")},
            {"paperbookCartId", cartIdOf(Cart::paper, user)},
            {"allBooksCount", ebooks.size() + paper.number("copies")}};
}
}
