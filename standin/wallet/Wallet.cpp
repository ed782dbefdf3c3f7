/*
 * Keeps bells, points and experience as signed rows and works out the balances of bells and points
 * by adding them up. Gifts and rewards write positive amounts; a taking checks the balance first
 * and then writes a negative one, and all of them go through record. Experience has a second copy
 * in `users`, which reward raises together with its record.
 */
#include "standin/wallet/Wallet.h"

#include "standin/Topic.h"

namespace standin {
STANDIN_TABLE(bellRecords, "id INTEGER PRIMARY KEY, userId INTEGER, kind INTEGER, amount INTEGER, "
                           "reason TEXT, created INTEGER")
STANDIN_TABLE(pointRecords,
              "id INTEGER PRIMARY KEY, userId INTEGER, amount INTEGER, isReturned INTEGER DEFAULT 0, "
              "reason TEXT, created INTEGER")
STANDIN_TABLE(experienceRecords, "id INTEGER PRIMARY KEY, userId INTEGER, amount INTEGER, reason TEXT, "
                                 "packetId INTEGER, created INTEGER")
STANDIN_POSSESSION(bellRecords)

namespace {
// A negative amount would turn a taking into a gift: taking -5 would pass the check of the balance
// and record +5. Zero is allowed.
void requireAmount(qint64 amount) {
    if (amount < 0) refuse(Status::BadParameter, "数量不正确");
}

void record(World& world, const QString& table, qint64 user, qint64 amount, const QString& reason,
            QVariantMap more = {}) {
    more.insert({{"userId", user}, {"amount", amount}, {"reason", reason}});
    // Zero leaves no row, so callers needn't test for it, and the lists show no empty entries.
    if (amount) world.insert(table, more);
}

qint64 balance(World& world, qint64 user, Bell kind) {
    return world.number("SELECT sum(amount) FROM bellRecords WHERE userId = ? AND kind = ?",
                        {user, int(kind)});
}
}

Bells bellsOf(World& world, qint64 user) {
    return {balance(world, user, Bell::Gold), balance(world, user, Bell::Silver)};
}

QJsonObject accountJson(World& world, qint64 user) {
    const Bells bells = bellsOf(world, user);
    return {{"masterAccountMoney", bells.gold}, {"attachAccountMoney", bells.silver}};
}

void giveBells(World& world, qint64 user, Bell kind, qint64 amount, const QString& reason) {
    requireAmount(amount);
    record(world, "bellRecords", user, amount, reason, {{"kind", int(kind)}});
}

void takeBells(World& world, qint64 user, Bell kind, qint64 amount, const QString& reason) {
    requireAmount(amount);
    if (balance(world, user, kind) < amount) refuse(Status::TooFewBells, "铃铛余额不足");
    record(world, "bellRecords", user, -amount, reason, {{"kind", int(kind)}});
}

Bells takeBells(World& world, qint64 user, qint64 amount, const QString& reason) {
    // With 30 silver bells and an amount of 100, silver pays 30 and gold 70.
    const qint64 silver = std::min(amount, balance(world, user, Bell::Silver));
    // Gold has to go first. Silver is already capped by its balance, so only gold can fall short,
    // and the refusal then comes before anything is recorded.
    takeBells(world, user, Bell::Gold, amount - silver, reason);
    takeBells(world, user, Bell::Silver, silver, reason);
    return {amount - silver, silver};
}

void refuseOtherPrice(qint64 agreed, qint64 now) {
    // Any difference refuses, even when the price has fallen.
    if (agreed != now) refuse(Status::PriceChanged, "价格已变化，请重新购买");
}

qint64 pointsOf(World& world, qint64 user) {
    return world.number("SELECT sum(amount) FROM pointRecords WHERE userId = ?", {user});
}

void takePoints(World& world, qint64 user, qint64 amount, const QString& reason) {
    requireAmount(amount);
    if (pointsOf(world, user) < amount) refuse(Status::TooFewPoints, "积分不足");
    record(world, "pointRecords", user, -amount, reason);
}

QJsonObject reward(World& world, qint64 user, qint64 experience, qint64 points, const QString& reason,
                   const QVariant& packet) {
    record(world, "experienceRecords", user, experience, reason, {{"packetId", packet}});
    record(world, "pointRecords", user, points, reason);
    // Levels are read from this column, so it has to grow along with the records. Points have no
    // such copy; pointsOf sums them each time.
    world.run("UPDATE users SET experience = experience + ? WHERE id = ?", {experience, user});
    return {{"experience", experience}, {"integral", points}};
}

QJsonObject rewardOnce(Call& call, qint64 experience, qint64 points, const QString& reason) {
    // A revision gets the same numbers in its answer, but nothing is written.
    if (call.isRevision()) return {{"experience", experience}, {"integral", points}};
    return reward(call.world, call.member(), experience, points, reason);
}

STANDIN_ACTION(getAccount) { return {{"account", accountJson(world, call.user())}}; }

STANDIN_ACTION(getIntegralItemList) {
    const qint64 user = call.user();
    const Page page = call.pageBefore("SELECT id AS integralItemsId, amount AS integral, 0 AS actionType, "
                                      "reason AS actionTypeDesc, created AS creationDate "
                                      "FROM pointRecords WHERE userId = ?",
                                      {user}, {.key = "lastIntegralItemsId", .column = "integralItemsId"});
    // Returned rows don't count as earned: +30, a returned +10 and -20 make 30.
    const qint64 earned = // whatever has been spent since
        world.number(
            "SELECT sum(amount) FROM pointRecords WHERE userId = ? AND amount > 0 AND NOT isReturned",
            {user});
    return {{"accountIntegralList", call.list(page.rows)}, {"accountIntegralTotal", earned}};
}
}
