#include "standin/purchases/Purchases.h"

#include "standin/Topic.h"
#include "standin/books/Books.h"
#include "standin/books/Contents.h"
#include "standin/books/Ownership.h"
#include "standin/wallet/Wallet.h"

namespace standin {
STANDIN_TABLE(bookPromotions, "bookId INTEGER PRIMARY KEY, price INTEGER")
STANDIN_TABLE(ownedChapters, "userId INTEGER, bookId INTEGER, chapterId INTEGER, created INTEGER, "
                             "PRIMARY KEY (userId, bookId, chapterId)")
STANDIN_POSSESSION(ownedChapters)

STANDIN_SEED(bookPromotions, books) {
    world.run("INSERT INTO bookPromotions SELECT id, price * 6 / 10 FROM books "
              "WHERE id IN (1900000016, 1900000024, 1900000032, 1900000040) AND price > 0");
}

namespace {
qint64 reductionFor(const Rows& books) {
    qint64 spent = 0, reached = 0;
    for (const Row& book : books)
        if (SpendThreshold::takesPart(book)) spent += book.number("price");
    for (const auto& [least, reduction] : SpendThreshold::tiers)
        if (spent >= least) reached = reduction;
    return reached;
}

Rows booksAskedFor(Call& call) {
    Rows books;
    const QList<qint64> ids = call.numbers("productIds");
    for (const qint64 id : QSet(ids.begin(), ids.end()))
        books << bookOnSale(call.world, call.user(), id);
    return books;
}
}

Prices pricesOf(World& world, const Rows& books) {
    Prices prices;
    for (const Row& book : books) {
        const Row promotion =
            world.row("SELECT price FROM bookPromotions WHERE bookId = ?", {book.number("id")});
        prices.total += book.number("price");
        (promotion ? prices.promoted : prices.general) += (promotion ? promotion : book).number("price");
    }
    const qint64 reduction = reductionFor(books);
    prices.total -= reduction;
    prices.general -= reduction;
    return prices;
}

QJsonObject pricesJson(const Prices& prices) {
    return {{"totalPrice", prices.total},
            {"payable", prices.payable()},
            {"promotionSwitch", 1},
            {"isExistPromotion", int(prices.total != prices.payable())},
            {"promotionPrices", QJsonObject{{"promotionProductPrice", prices.promoted},
                                            {"generalProductPrice", prices.general}}}};
}

Row bookOnSale(World& world, qint64 user, qint64 id) {
    const Row book = world.find("books", id);
    if (book && ownsBook(world, user, id)) refuse(PurchaseStatus::Owned, "您已经拥有此书");
    if (!book || !book.flag("shelfStatus") || book.number("mediaType") == MediaType::Paper)
        refuse(PurchaseStatus::OffSale, "该图书已经下架");
    if (book.flag("priceUnit") && !book.flag("isSoldWhole")) refuse(Status::BadParameter, "本书只能按章购买");
    return book;
}

// `priceUnit` is the price of a thousand words; a comic has none, and it is that of a chapter.
qint64 chapterPrice(const Row& book) {
    const qint64 thousands = book.number("wordCnt") / std::max<qint64>(1, book.number("chapterCnt")) / 1000;
    return book.number("priceUnit") * std::max<qint64>(1, thousands);
}

bool ownsChapter(World& world, qint64 user, qint64 book, qint64 chapter) {
    return ownsBook(world, user, book) ||
           world.has("SELECT 1 FROM ownedChapters WHERE userId = ? AND bookId = ? AND chapterId = ?",
                     {user, book, chapter});
}

void buyChapters(World& world, qint64 user, const Row& book, const QList<qint64>& chapters) {
    for (const qint64 chapter : chapters) {
        if (isFreeChapter(book, chapter) || ownsChapter(world, user, book.number("id"), chapter)) continue;
        takeBells(world, user, chapterPrice(book), "购买章节");
        world.insert("ownedChapters",
                     {{"userId", user}, {"bookId", book.number("id")}, {"chapterId", chapter}});
    }
}

STANDIN_ACTION(getEbookOrderFlowV2) { return pricesJson(pricesOf(world, booksAskedFor(call))); }

STANDIN_ACTION(payForEbooks) {
    const qint64 user = call.user();
    const Rows books = booksAskedFor(call);
    const Prices prices = pricesOf(world, books);
    const bool isPromotion = call.number("isPromotion", 0);
    const qint64 price = isPromotion ? prices.payable() : prices.total,
                 gold = isPromotion ? prices.promoted : 0;
    if (call.number("price") != price) refuse(PurchaseStatus::PriceChanged, "价格已变化，请重新购买");
    takeBells(world, user, Bell::Gold, gold, "购买电子书");
    takeBells(world, user, price - gold, "购买电子书");
    QJsonArray ids;
    for (const Row& book : books) {
        giveBook(world, user, book.number("id"));
        ids << book.text("id");
    }
    return {{"totalPrice", price}, {"productIds", ids}};
}

STANDIN_ACTION(buyMedia) {
    const qint64 user = call.user();
    if (call.has("chapterIds") || call.has("cId")) {
        buyChapters(world, user, call.row("books", "mediaId"),
                    call.numbers(call.has("chapterIds") ? "chapterIds" : "cId"));
        return {};
    }
    const Row book = bookOnSale(world, user, call.number("mediaId"));
    takeBells(world, user, book.number("price"), "购买全本");
    giveBook(world, user, book.number("id"));
    return {};
}
}
