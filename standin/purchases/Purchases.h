#pragma once

#include "standin/core/Call.h"
#include "standin/wallet/Wallet.h"

// What is bought with bells. `bookPromotions` (bookId, price) has prices that only gold bells pay,
// `ownedChapters` (userId, bookId, chapterId) the chapters of serials and comics, `ebookPurchases` (userId,
// bookId, chapters, lease, gold, silver, created) the bells that were paid; `chapters` is 0 for a whole book,
// and `lease` says for what somebody has it only for a time, such as a plan.
namespace standin {
namespace PurchaseStatus {
enum { Owned = 4, OffSale = 6 };
}

// Who buys enough of one category at once, pays less.
namespace SpendThreshold {
inline const QString category = "外国名著";
inline constexpr std::pair<qint64, qint64> tiers[] = {{2000, 300}, {3000, 800}}; // from so much, so much less
inline bool takesPart(const Row& book) { return book.text("category") == category; }
}

qint64 priceNow(World& world, const Row& book); // with its promotion
// Where nobody is asked which price he pays: the promotion's, if his gold bells suffice.
qint64 priceFor(World& world, qint64 user, const Row& book);

struct Prices {
    qint64 total = 0; // without the promotions for gold bells
    qint64 promoted = 0;
    qint64 general = 0;
    qint64 payable() const { return promoted + general; }
};

Prices pricesOf(World& world, const Rows& books);
QJsonObject pricesJson(const Prices& prices);
Row bookOnSale(World& world, qint64 user, qint64 id); // refuses one that the user can't buy

Bells shareOf(Bells& paid, qint64 price); // takes it out, silver ones first
void noteLease(World& world, qint64 user, const Row& book, const QString& lease, const Bells& paid);

qint64 chapterPrice(const Row& book);
bool ownsChapter(World& world, qint64 user, qint64 book, qint64 chapter);
// Those neither free nor owned, for the price in the request, if it has one.
void buyChapters(Call& call, const Row& book, QList<qint64> chapters);
}
