#pragma once

#include "standin/core/Call.h"

// The tables `bars`, `barMembers`, `tags`, `barTags`, `barModules` and `barModuleBars`; their columns stand
// in Bars.cpp. A bar's name is stored without "吧".
namespace standin {
// Bars of the seed by which tests and other seeds go; the ids run on to 5120.
namespace Bars {
constexpr qint64 redChamber = 5001;    // 红楼梦: shen is its master
constexpr qint64 threeKingdoms = 5002; // 三国演义: chen is its master
constexpr qint64 journeyWest = 5003;   // 西游记: without a master; zhou is no member
constexpr qint64 waterMargin = 5004;   // 水浒传
constexpr qint64 luXun = 5005;         // 鲁迅: of the book 呐喊
constexpr qint64 poetry = 5006;        // 唐诗宋词: of the book 唐诗三百首
constexpr qint64 mystery = 5007;       // 推理小说: gu is its master
constexpr qint64 dailyReading = 5008;  // 每日共读: shen is its master; runs activities
constexpr qint64 science = 5009;       // 科幻世界
constexpr qint64 family = 5010;        // 亲子阅读
constexpr qint64 foreign = 5011;       // 外国文学
constexpr qint64 serials = 5012;       // 连载追更

constexpr qint64 popularModule = 6001; // 热门书吧: lists them all
}

namespace Standing {
enum { Member = 1, Applicant = 2, Master = 3, Stranger = 4 };
}

int standingIn(World& world, qint64 bar, qint64 user);
qint64 masterOf(World& world, qint64 bar); // 0 without one
Row barOfBook(World& world, qint64 book);  // which its editions share

// A row of `bars` for lists and for its own page, with the standing of the one who asks.
QJsonObject barJson(Call& call, const Row& bar);
}
