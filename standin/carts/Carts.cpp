#include "standin/Topic.h"
#include "standin/books/Books.h"
#include "standin/books/Ownership.h"

namespace standin {
// `cart` is one of the kinds below.
STANDIN_TABLE(cartItems, "id INTEGER PRIMARY KEY, userId INTEGER, cart TEXT, bookId INTEGER, count INTEGER, "
                         "isChecked INTEGER DEFAULT 1, created INTEGER, UNIQUE (userId, cart, bookId)")
STANDIN_POSSESSION(cartItems)

namespace {
const QString paperCart = "paper", ebookCart = "ebook", oneKeyCart = "oneKey"; // the last for buying at once

QString cartIdOf(const QString& cart, qint64 user) { return QString("%1-%2").arg(cart).arg(user); }

qint64 copiesIn(World& world, const QString& cart, qint64 user, const Row& book) {
    return world.number("SELECT count FROM cartItems WHERE userId = ? AND cart = ? AND bookId = ?",
                        {user, cart, book.number("id")});
}

void putInto(World& world, const QString& cart, qint64 user, const Row& book, qint64 count) {
    world.replace("cartItems",
                  {{"userId", user}, {"cart", cart}, {"bookId", book.number("id")}, {"count", count}});
}

Row bookForCart(World& world, qint64 id, bool isPaper) {
    const Row book = world.get("books", id);
    if ((book.number("mediaType") == MediaType::Paper) != isPaper)
        refuse(Status::BadParameter, "这本书不能放入这个购物车");
    if (!book.flag("shelfStatus")) refuse(Status::BadParameter, "这本书已经下架");
    return book;
}
}

STANDIN_ACTION(appendCart) {
    const qint64 user = call.user();
    const QString cart = call.text("isOneKeyBuy", "") == "true" ? oneKeyCart : paperCart;
    world.run("DELETE FROM cartItems WHERE userId = ? AND cart = ?", {user, oneKeyCart});
    for (const QString& product : call.text("productIds").split(',')) {
        const Row book = bookForCart(world, product.section('.', 0, 0).toLongLong(), true);
        const qint64 more = product.section('.', 1).toInt(), count = copiesIn(world, cart, user, book) + more;
        if (more < 1) refuse(Status::BadParameter, "购买数量有误");
        if (count > book.number("stock")) refuse(Status::BadParameter, "库存不足");
        putInto(world, cart, user, book, count);
    }
    return {{"cartId", cartIdOf(cart, user)}};
}

STANDIN_ACTION(appendShoppingCart) {
    const qint64 user = call.user();
    for (const QJsonValue id : call.json("productArray").toArray()) {
        const Row book = bookForCart(world, id.toInteger(), false);
        if (ownsBook(world, user, book.number("id"))) refuse(Status::BadParameter, "您已经拥有此书");
        putInto(world, ebookCart, user, book, 1);
    }
    return {{"cartId", cartIdOf(ebookCart, user)}};
}

STANDIN_ACTION(getProductTotalCount) {
    const qint64 user = call.viewer();
    QStringList ebooks;
    for (const Row& item :
         world.rows("SELECT * FROM cartItems WHERE userId = ? AND cart = ?", {user, ebookCart}))
        if (!ownsBook(world, user, item.number("bookId"))) ebooks << item.text("bookId");
    const Row paper = world.row("SELECT total(count) AS copies, total(count * isChecked) AS checked "
                                "FROM cartItems WHERE userId = ? AND cart = ?",
                                {user, paperCart});
    return {{"eBooksCount", ebooks.size()},
            {"mediaIds", ebooks.join(',')},
            {"ebookcartId", cartIdOf(ebookCart, user)},
            {"paperBooksAllCount", paper.number("copies")},
            {"paperBooksCheckedCount", paper.number("checked")},
            {"paperbookCartId", cartIdOf(paperCart, user)},
            {"allBooksCount", ebooks.size() + paper.number("copies")}};
}
}
