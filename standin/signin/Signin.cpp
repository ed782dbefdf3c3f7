/*
 * Keeps a row for each user and day that holds the length of the run up to that day, so
 * yesterday's row is enough to carry it on. getSigninState only looks and quotes the points, while
 * signin writes the row and pays them. Both go through pointsForDay, so that offer and payment
 * agree.
 */
#include "standin/Topic.h"
#include "standin/users/People.h"
#include "standin/wallet/Wallet.h"

// The daily sign-in: each day in a row earns more points, and every seventh some bells.
namespace standin {
STANDIN_TABLE(signins, "userId INTEGER, day INTEGER, daysInARow INTEGER, PRIMARY KEY (userId, day)")

namespace {
constexpr int week = 7, bellsForAWeek = 20, experienceForADay = 5;

// No row reads as 0, which the callers take as not signed in and as a run of no days.
qint64 daysInARow(World& world, qint64 user, qint64 day) {
    return world.number("SELECT daysInARow FROM signins WHERE userId = ? AND day = ?", {user, day});
}

// Day 1 earns 5, day 7 earns 11, and longer runs stay at 11.
qint64 pointsForDay(qint64 daysInARow) { return 4 + std::min<qint64>(daysInARow, week); }

QString tomorrowsOffer(qint64 days) { return QString("已签到，明天可得%1积分").arg(pointsForDay(days + 1)); }
}

STANDIN_SEED(signins, users) {
    world.insert("signins", {{"userId", People::lin}, {"day", world.today() - 1}, {"daysInARow", 3}});
}

STANDIN_ACTION(getSigninState) {
    const qint64 user = call.member();
    if (const qint64 days = daysInARow(world, user, world.today()))
        return {{"isSign", 1}, {"continueDays", days}, {"nextTips", tomorrowsOffer(days)}};
    const qint64 days = daysInARow(world, user, world.today() - 1);
    return {{"isSign", 0},
            {"continueDays", days},
            {"nextTips", QString("签到领%1积分").arg(pointsForDay(days + 1))}};
}

STANDIN_ACTION(signin) {
    const qint64 user = call.member();
    if (daysInARow(world, user, world.today())) refuse(1, "今天已经签到过了");
    // After a missed day this is 0 + 1, and the run starts anew.
    const qint64 days = daysInARow(world, user, world.today() - 1) + 1;
    world.insert("signins", {{"userId", user}, {"day", world.today()}, {"daysInARow", days}});
    reward(world, user, experienceForADay, pointsForDay(days), "每日签到");
    QString tips = QString("签到成功，积分+%1").arg(pointsForDay(days));
    // The run is not reset after a week, so the bells come on days 7, 14, 21 and so on.
    if (days % week == 0) {
        giveBells(world, user, Bell::Silver, bellsForAWeek, "连续签到");
        tips += QString("，银铃铛+%1").arg(bellsForAWeek);
    }
    return {{"continueDays", days}, {"tips", tips}, {"nextTips", tomorrowsOffer(days)}};
}
}
