/*
 * Handlers that make a member's own plan, join him to a plan, set its beginning, edit it and quit
 * it. Joining for free and buying both go through joinPlan, which makes the run of the plan and
 * those of its trainings; such a run waits as not started until beginRun is called for it.
 * Quitting keeps the run and marks it, since joinPlan reads that mark to forbid a return. Making a
 * plan does not join its creator to it.
 */
#include "standin/Topic.h"
#include "standin/activities/Activities.h"
#include "standin/pictures/Pictures.h"
#include "standin/plans/Plans.h"
#include "standin/purchases/Purchases.h"

namespace standin {
namespace {
constexpr int booksInOtherPlans = 700021; // its message is their ids
constexpr int mostBooksOfAPlan = 5;

Rows chosenTrainings(Call& call) {
    const QList<qint64> ids = call.numbers("mtIds");
    // A training's id follows from its book's, so distinct ids here mean distinct books.
    if (ids.size() > mostBooksOfAPlan || QSet(ids.begin(), ids.end()).size() != ids.size())
        refuse(Status::BadParameter, "自定义计划最多只能选择5本不同的书");
    Rows trainings;
    QStringList taken;
    for (const qint64 id : ids) {
        trainings << call.world.get("trainings", id);
        // Collected rather than refused at once, so that the message can name all taken books, as
        // in "12,34".
        if (isInTraining(call.world, call.member(), trainings.last().number("bookId")))
            taken << trainings.last().text("bookId");
    }
    if (!taken.isEmpty()) refuse(booksInOtherPlans, taken.join(','));
    return trainings;
}
}

STANDIN_ACTION(createPlan) {
    const Rows trainings = chosenTrainings(call);
    // Inserted without its price, because the rows of planTrainings need the plan's id; the sum is
    // stored after the loop.
    const qint64 id = world.insert("plans", {{"userId", call.member()},
                                             {"name", call.text("name", "我的读书计划")},
                                             {"introduction", call.text("desc", "").trimmed()},
                                             {"picture", pictureAddress("shelf")}});
    qint64 position = 0, price = 0;
    for (const Row& training : trainings) {
        world.insert("planTrainings",
                     {{"planId", id}, {"trainingId", training.number("id")}, {"position", ++position}});
        // User 0, not the creator: books that he owns must not lower the price stored for others.
        price += priceOfTraining(world, 0, training);
    }
    world.update("plans", id, {{"price", price}});
    return {{"plan", planJson(world, call.member(), world.get("plans", id))}};
}

STANDIN_ACTION(joinFreeReadPlan) {
    const Row plan = call.row("plans", "planId");
    // The price is the member's own, so a priced plan passes too if he owns all its books.
    if (priceOfPlan(world, call.member(), plan) > 0) refuse(Status::Forbidden, "这个计划需要购买");
    joinPlan(world, call.member(), plan.number("id"));
    return {};
}

STANDIN_ACTION(buyReadPlan) {
    const qint64 user = call.member();
    const Row plan = call.row("plans", "planId");
    // Must be read before joinPlan, which makes the run; afterwards each buyer would seem to have
    // paid.
    const bool isPaid = bool(runOf(world, user, plan.number("id")));
    // Joining comes before the payment, so a plan that joinPlan refuses costs nothing.
    joinPlan(world, user, plan.number("id"));
    if (isPaid) return {};
    const qint64 whole = priceOfPlan(world, user, plan);
    // Without a price in the call, the whole is compared with itself.
    refuseOtherPrice(call.number("price", whole), whole);
    Bells paid = takeBells(world, user, whole, "购买读书计划");
    // A book that the user owns has the price 0 and gets no lease.
    for (const Row& training : trainingsOf(world, plan.number("id")))
        if (const qint64 price = priceOfTraining(world, user, training))
            noteLease(world, user, world.get("books", training.number("bookId")),
                      "（读书计划：" + plan.text("name") + "）", shareOf(paid, price));
    return {};
}

STANDIN_ACTION(quitReadPlan) {
    const Row run = runOf(world, call.member(), call.number("planId"));
    if (!run || run.number("status") == RunStatus::Ended) refuse(Status::Gone, "你不在这个计划中");
    if (ownsOpenActivity(world, call.member(), run.number("planId")))
        refuse(Status::Forbidden, "您创建了活动，无法退出读书计划哦");
    leaveOpenActivities(world, call.member(), run.number("planId"));
    // The plan's run must end before its trainings do: isFinished counts a training out if its
    // endTime is not earlier than that of the quit plan, and keeps one that was finished before.
    world.update("planRuns", run.number("id"),
                 {{"status", int(RunStatus::Ended)},
                  {"isQuit", 1},
                  {"endTime", world.now()},
                  {"quitReasons", call.text("reasonIds", "")},
                  {"quitWords", call.text("reasonOther", "")}});
    world.run("UPDATE trainingRuns SET status = 2, endTime = ? WHERE runId = ? AND status < 2",
              {world.now(), run.number("id")});
    return {};
}

// A day that has come begins the plan; the phone's clock may be a little ahead.
STANDIN_ACTION(updateProcessBeginTime) {
    const Row run = call.ownRow("planRuns", "ppId");
    if (run.number("status") != RunStatus::NotStarted) return {};
    // Text that is not a number becomes 0 and is refused below.
    const qint64 time = call.has("beginTime") ? qRound64(call.text("beginTime").toDouble()) : world.now();
    if (time <= 0) refuse(Status::BadParameter, "开始时间不正确");
    world.update("planRuns", run.number("id"), {{"expectBeginTime", time}});
    // Up to five minutes ahead counts as now. A later time just stays in expectBeginTime, where
    // beginDueRuns finds it.
    if (time <= world.minutesAgo(-5)) beginRun(world, run.number("id"), time);
    return {};
}

STANDIN_ACTION(updatePlan) {
    const qint64 plan = call.ownRow("plans", "planId").number("id");
    // Column names come from this fixed list, and a parameter that is absent leaves its column as
    // it was.
    for (const auto& [parameter, column] :
         {std::pair{"name", "name"}, {"desc", "introduction"}, {"imgUrl", "picture"}})
        if (call.has(parameter)) world.update("plans", plan, {{column, call.text(parameter)}});
    return {};
}
}
