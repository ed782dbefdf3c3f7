#pragma once

#include "standin/core/Call.h"

// The table `books`; its columns stand in Books.cpp. A book's id is its "mediaId", "saleId" and "productId"
// alike. Prices are stored in fen, which is also in bells.
namespace standin {
namespace MediaType {
enum { Serial = 1, EBook = 2, Paper = 3, Comic = 4 };
}

// Books of the seed by which tests and other seeds go. The ids of a media type follow each other.
namespace Books {
constexpr qint64 redChamber = 1900000001;    // 红楼梦: lin has it
constexpr qint64 threeKingdoms = 1900000002; // 三国演义: zhou has it
constexpr qint64 journeyWest = 1900000003;   // 西游记: neither has it; 499 bells
constexpr qint64 waterMargin = 1900000004;   // 水浒传: neither has it; can be borrowed
constexpr qint64 analects = 1900000005;      // 论语: free
constexpr qint64 callToArms = 1900000006;    // 呐喊: both have it
constexpr qint64 dawnBlossoms = 1900000007;  // 朝花夕拾: lin has it
constexpr qint64 tangPoems = 1900000008;     // 唐诗三百首: lin has it
constexpr qint64 scholars = 1960000001;      // 儒林外史: a finished serial that is also sold whole
constexpr qint64 mirrorFlowers = 1960000002; // 镜花缘: a running serial, sold by the chapter only
constexpr qint64 havocInHeaven = 1970000001; // 大闹天宫: a comic
constexpr qint64 paperRedChamber = 2000000001;
constexpr qint64 paperThreeKingdoms = 2000000002;
constexpr qint64 paperJourneyWest = 2000000003; // sold out
}

// The one of that title in the seed: the e-book, serial or comic, or else the paper book.
qint64 bookTitled(World& world, const QString& title);

// A row of `books` for lists and for its own page, with what it is to the one who asks. A paper book's
// prices are yuan, all others' fen.
QJsonObject bookJson(Call& call, const Row& book);
QJsonObject saleJson(Call& call, const Row& book); // the sale around it, with its "mediaList"
QString coverOf(const Row& book);
}
