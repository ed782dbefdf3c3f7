#include "standin/Topic.h"
#include "standin/wallet/Wallet.h"

namespace standin {
STANDIN_TABLE(plans, "id INTEGER PRIMARY KEY, name TEXT, price INTEGER")
STANDIN_TABLE(boughtPlans, "userId INTEGER, planId INTEGER, created INTEGER, PRIMARY KEY (userId, planId)")

STANDIN_ACTION(buyReadPlan) {
    const qint64 user = call.user();
    const Row plan = call.row("plans", "planId");
    if (world.has("SELECT 1 FROM boughtPlans WHERE userId = ? AND planId = ?", {user, plan.number("id")}))
        return {};
    takeBells(world, user, plan.number("price"), "购买读书计划");
    world.insert("boughtPlans", {{"userId", user}, {"planId", plan.number("id")}});
    return {};
}
}
