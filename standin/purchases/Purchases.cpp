/*
 * Prices e-books and chapters, takes the bells for them, and records what was paid and what is now
 * owned. A purchase goes through the same steps each time: leave out or refuse what can't be
 * bought, work out the price, compare it with the one the request names, take the bells, then note
 * the purchase and hand over the goods. Orders of several books are priced by sharesOf both for
 * the quote and for the payment, so the amounts noted per book add up to what was charged.
 */
#include "standin/purchases/Purchases.h"

#include "standin/Topic.h"
#include "standin/books/Books.h"
#include "standin/books/Contents.h"
#include "standin/books/Ownership.h"

namespace standin {
// The book is the key, so it has one promotion at most.
STANDIN_TABLE(bookPromotions, "bookId INTEGER PRIMARY KEY, price INTEGER")
STANDIN_TABLE(ownedChapters, "userId INTEGER, bookId INTEGER, chapterId INTEGER, created INTEGER, "
                             "PRIMARY KEY (userId, bookId, chapterId)")
STANDIN_TABLE(ebookPurchases, "id INTEGER PRIMARY KEY, userId INTEGER, bookId INTEGER, chapters INTEGER, "
                              "lease TEXT DEFAULT '', gold INTEGER, silver INTEGER, created INTEGER")
STANDIN_POSSESSION(ownedChapters)
STANDIN_POSSESSION(ebookPurchases)

STANDIN_SEED(bookPromotions, books) {
    // Six tenths, rounded down: 1999 becomes 1199. Free books are left out, as there is nothing to
    // reduce.
    world.run("INSERT INTO bookPromotions SELECT id, price * 6 / 10 FROM books "
              "WHERE id IN (1900000016, 1900000024, 1900000032, 1900000040) AND price > 0");
}

// Gives the books and chapters that are owned from the start a matching purchase, as if paid in
// gold bells. The chapters must be there already, since the second half reads them.
STANDIN_SEED(ebookPurchases, serialsAndComics) {
    world.run(
        "INSERT INTO ebookPurchases (userId, bookId, chapters, gold, silver, created) "
        "SELECT userId, bookId, 0, price, 0, ownedBooks.created FROM ownedBooks JOIN books ON books.id = "
        "bookId WHERE relationType = ?",
        {int(Relation::Bought)});
    for (const Row& chapter : world.rows("SELECT * FROM ownedChapters"))
        world.insert("ebookPurchases", {{"userId", chapter["userId"]},
                                        {"bookId", chapter["bookId"]},
                                        {"chapters", 1},
                                        {"gold", chapterPrice(world.get("books", chapter.number("bookId")))},
                                        {"silver", 0},
                                        {"created", chapter["created"]}});
}

namespace {
void notePurchase(World& world, qint64 user, const Row& book, qint64 chapters, const Bells& paid,
                  const QString& lease = "") {
    world.insert("ebookPurchases", {{"userId", user},
                                    {"bookId", book["id"]},
                                    {"chapters", chapters},
                                    {"lease", lease},
                                    {"gold", paid.gold},
                                    {"silver", paid.silver}});
}

// What one of the books that are bought at once costs.
struct Share {
    // The price is what is left after the promotion and this book's part of the reduction.
    Row book;
    qint64 price = 0;
    bool isPromoted = false; // only gold bells pay it
};

// The tiers have to stay in ascending order, because the last one reached wins: 2999 gives 300,
// and 3000 gives 800, not both.
qint64 reductionFor(qint64 spent) {
    qint64 reached = 0;
    for (const auto& [least, reduction] : SpendThreshold::tiers)
        if (spent >= least) reached = reduction;
    return reached;
}

// Finds the reduction for the whole order and spreads it over the books that take part, in
// proportion to their prices. The threshold is measured with the prices in use, so promotions can
// bring an order below it.
QList<Share> sharesOf(World& world, const Rows& books, bool withPromotions) {
    QList<Share> shares;
    qint64 spent = 0;
    for (const Row& book : books) {
        const qint64 common = book.number("price"), price = withPromotions ? priceNow(world, book) : common;
        // A promotion at the common price counts as none, and then silver bells may pay too.
        shares << Share{book, price, price != common};
        if (SpendThreshold::takesPart(book)) spent += price;
    }
    qint64 reduction = reductionFor(spent);
    for (Share& share : shares) {
        if (!reduction || !SpendThreshold::takesPart(share.book)) continue;
        // Dividing what remains by what remains leaves no rounding loss. For 1200 and 1000 the
        // reduction is 300: the first gets 300 * 1200 / 2200 = 163, the last 137 * 1000 / 1000 =
        // 137. `spent` can't be 0 here, since a reduction is left only while a price is.
        const qint64 part = reduction * share.price / spent;
        spent -= share.price;
        reduction -= part;
        share.price -= part;
    }
    return shares;
}

Rows booksAskedFor(Call& call) {
    Rows books;
    const QList<qint64> ids = call.numbers("productIds");
    // The set drops repeated ids, so no book is charged twice in an order.
    for (const qint64 id : QSet(ids.begin(), ids.end()))
        books << bookOnSale(call.world, call.user(), id);
    return books;
}
}

// Splits one payment over several books. From 400 gold and 500 silver, a price of 700 takes 500
// silver and 200 gold, and leaves 200 gold for the next. If the rest is too small, it returns what
// there is.
Bells shareOf(Bells& paid, qint64 price) {
    const qint64 silver = std::min(paid.silver, price), gold = std::min(paid.gold, price - silver);
    paid = {paid.gold - gold, paid.silver - silver};
    return {gold, silver};
}

void noteLease(World& world, qint64 user, const Row& book, const QString& lease, const Bells& paid) {
    notePurchase(world, user, book, 0, paid, lease);
}

qint64 priceNow(World& world, const Row& book) {
    const Row promotion = world.row("SELECT price FROM bookPromotions WHERE bookId = ?", {book.number("id")});
    // Both rows have a column `price`, so the book stands in where there is no promotion.
    return (promotion ? promotion : book).number("price");
}

// With 1100 gold bells, a book of 2000 promoted to 1200 costs 2000, because silver can't fill the
// gap.
qint64 priceFor(World& world, qint64 user, const Row& book) {
    const qint64 promoted = priceNow(world, book);
    return bellsOf(world, user).gold >= promoted ? promoted : book.number("price");
}

// Prices the order twice, since the reduction can differ once promotions apply. `promoted` and
// `general` belong to the second reckoning, `total` to the first.
Prices pricesOf(World& world, const Rows& books) {
    Prices prices;
    for (const Share& share : sharesOf(world, books, false))
        prices.total += share.price;
    for (const Share& share : sharesOf(world, books, true))
        (share.isPromoted ? prices.promoted : prices.general) += share.price;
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
    // Ownership comes before the state of the shelf, so the owner of a book that was withdrawn
    // learns that he has it.
    if (book && ownsBook(world, user, id)) refuse(PurchaseStatus::Owned, "您已经拥有此书");
    if (!book || !book.flag("shelfStatus") || book.number("mediaType") == MediaType::Paper)
        refuse(PurchaseStatus::OffSale, "该图书已经下架");
    // A price per unit means sale by chapter, unless the book is also sold whole.
    if (book.flag("priceUnit") && !book.flag("isSoldWhole")) refuse(Status::BadParameter, "本书只能按章购买");
    return book;
}

// `priceUnit` is the price of a thousand words; a comic has none, and it is that of a chapter.
qint64 chapterPrice(const Row& book) {
    // The average length counts, not that of the chapter: 350000 words in 100 chapters are 3
    // thousands, so a unit price of 5 makes 15. At least one thousand is charged, which also
    // covers comics and a chapter count of 0.
    const qint64 thousands = book.number("wordCnt") / std::max<qint64>(1, book.number("chapterCnt")) / 1000;
    return book.number("priceUnit") * std::max<qint64>(1, thousands);
}

// Owning the book includes its chapters, even those without a row here.
bool ownsChapter(World& world, qint64 user, qint64 book, qint64 chapter) {
    return ownsBook(world, user, book) ||
           world.has("SELECT 1 FROM ownedChapters WHERE userId = ? AND bookId = ? AND chapterId = ?",
                     {user, book, chapter});
}

void buyChapters(Call& call, const Row& book, QList<qint64> chapters) {
    World& world = call.world;
    const qint64 user = call.user(), id = book.number("id");
    QSet<qint64> settled;
    // `settled` drops repeated chapters, which would otherwise be charged twice and break the key
    // of `ownedChapters`.
    chapters.removeIf([&](qint64 chapter) {
        if (settled.contains(chapter)) return true;
        settled << chapter;
        return isFreeChapter(book, chapter) || ownsChapter(world, user, id, chapter);
    });
    // With nothing left to buy, no price is compared and no purchase noted.
    if (chapters.isEmpty()) return;
    const qint64 price = chapters.size() * chapterPrice(book);
    // A request without a price is compared with the price itself and so passes.
    refuseOtherPrice(call.number("price", price), price);
    notePurchase(world, user, book, chapters.size(), takeBells(world, user, price, "购买章节"));
    for (const qint64 chapter : std::as_const(chapters))
        world.insert("ownedChapters", {{"userId", user}, {"bookId", id}, {"chapterId", chapter}});
}

STANDIN_ACTION(getEbookOrderFlowV2) { return pricesJson(pricesOf(world, booksAskedFor(call))); }

STANDIN_ACTION(payForEbooks) {
    const qint64 user = call.user();
    // Fetched once and used for the price and for the shares, so both see the same books in the
    // same order.
    const Rows books = booksAskedFor(call);
    const Prices prices = pricesOf(world, books);
    const bool isPromotion = call.number("isPromotion", 0);
    const qint64 price = isPromotion ? prices.payable() : prices.total,
                 gold = isPromotion ? prices.promoted : 0;
    refuseOtherPrice(call.number("price"), price);
    // The gold for promotions is taken first, because the second payment can use gold as well and
    // might leave too little.
    takeBells(world, user, Bell::Gold, gold, "购买电子书");
    Bells common = takeBells(world, user, price - gold, "购买电子书");
    QJsonArray ids;
    // Shares outside a promotion add up to price - gold, so `common` is used up exactly by the
    // last of them.
    for (const Share& share : sharesOf(world, books, isPromotion)) {
        // Must come before shareOf is asked for a promoted book: that one was paid from the gold
        // above and takes nothing from `common`.
        notePurchase(world, user, share.book, 0,
                     share.isPromoted ? Bells{share.price} : shareOf(common, share.price));
        giveBook(world, user, share.book.number("id"));
        ids << share.book.text("id");
    }
    return {{"totalPrice", price}, {"productIds", ids}};
}

STANDIN_ACTION(buyMedia) {
    const qint64 user = call.user();
    // Chapters are bought if the request names any, under either key; otherwise it is the whole
    // book.
    if (call.has("chapterIds") || call.has("cId")) {
        buyChapters(call, call.row("books", "mediaId"),
                    call.numbers(call.has("chapterIds") ? "chapterIds" : "cId"));
        return {};
    }
    const Row book = bookOnSale(world, user, call.number("mediaId"));
    // A price that differs from the common one is a promotion and is owed wholly in gold.
    // Otherwise `gold` is 0 and the second payment covers everything.
    const qint64 price = priceFor(world, user, book), gold = price == book.number("price") ? 0 : price;
    refuseOtherPrice(call.number("price", price), price);
    takeBells(world, user, Bell::Gold, gold, "购买全本");
    const Bells common = takeBells(world, user, price - gold, "购买全本");
    // Both payments are noted as one purchase, so the gold of the first has to be added.
    notePurchase(world, user, book, 0, {common.gold + gold, common.silver});
    giveBook(world, user, book.number("id"));
    return {};
}
}
