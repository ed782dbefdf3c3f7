#pragma once

#include "standin/core/Call.h"

// What is bought with bells. `bookPromotions` (bookId, price) has prices that only gold bells pay,
// `ownedChapters` (userId, bookId, chapterId) the chapters of serials and comics.
namespace standin {
namespace PurchaseStatus {
enum { Owned = 4, OffSale = 6, PriceChanged = 10020 };
}

struct Prices {
    qint64 total = 0; // without promotions
    qint64 promoted = 0;
    qint64 general = 0;
    qint64 payable() const { return promoted + general; }
};

Prices pricesOf(World& world, const Rows& books);
QJsonObject pricesJson(const Prices& prices);
Row bookOnSale(World& world, qint64 user, qint64 id); // refuses one that the user can't buy

qint64 chapterPrice(const Row& book);
bool ownsChapter(World& world, qint64 user, qint64 book, qint64 chapter);
void buyChapters(World& world, qint64 user, const Row& book,
                 const QList<qint64>& chapters); // those not owned
}
