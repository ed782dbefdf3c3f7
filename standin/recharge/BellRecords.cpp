/*
 * Shows the gold or silver bells a user has, with the grants they came from. The balance comes
 * from bellsOf and the grants from `bellRecords`; how much of each silver grant is left isn't
 * stored but worked out from the two.
 */
#include "standin/Topic.h"
#include "standin/wallet/Wallet.h"

#include <QDateTime>

namespace standin {
namespace {
Rows bellsGiven(World& world, qint64 user, Bell kind) {
    return world.rows("SELECT * FROM bellRecords WHERE userId = ? AND kind = ? AND amount > 0 "
                      "ORDER BY created DESC, id DESC",
                      {user, int(kind)});
}

// The oldest are spent first, so what is left lies in the newest.
QJsonArray silverGrants(Call& call, qint64 left) {
    // The balance is dealt out from the newest grant down: with 120 left and grants of 100, 50 and
    // 30, newest first, the surpluses are 100, 20 and 0. `left` carries over from row to row, so
    // this depends on the order that bellsGiven gives.
    return call.list(bellsGiven(call.world, call.user(), Bell::Silver), [&](const Row& grant) {
        const qint64 surplus = std::min(left, grant.number("amount"));
        const QDateTime given = QDateTime::fromMSecsSinceEpoch(grant.number("created"));
        left -= surplus;
        return QJsonObject{{"activityName", grant["reason"]},
                           {"faceValue", grant.text("amount")},
                           {"surplusMoney", QString::number(surplus)},
                           {"status", "1"},
                           {"creationDateString", given.toString("yyyy-MM-dd HH:mm:ss")},
                           {"effectiveDate", QString::number(given.addYears(1).toMSecsSinceEpoch())}};
    });
}
}

STANDIN_ACTION(getAccountInfo) {
    const Bells bells = bellsOf(world, call.user());
    if (call.text("accountType") == "attach")
        return {{"accountTotal", QString::number(bells.silver)},
                {"result", silverGrants(call, bells.silver)}};
    return {{"accountTotal", QString::number(bells.gold)},
            {"result", call.list(bellsGiven(world, call.user(), Bell::Gold), [](const Row& record) {
                 return QJsonObject{{"consumeMoney", record.text("amount")},
                                    {"creationDate", record.text("created")}};
             })}};
}
}
