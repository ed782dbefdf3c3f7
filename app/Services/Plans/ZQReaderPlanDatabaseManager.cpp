/*
 * Stores plans and trainings in two tables and reconciles them with what the server lists. A
 * synchronisation calls updateReadPlanDatas first and hands the trainings it answers to
 * updateTrainingDatas, which pairs them with the active rows. The merge happens inside the
 * server's record, which is then written to the row, so the caller is left holding the merged
 * values.
 */
#include "app/Services/Plans/ZQReaderPlanDatabaseManager.h"

#include "app/Common/UserInfo.h"
#include "app/ZQFramework/Store/ZQDatabaseManager.h"

namespace ZQReaderPlanDatabaseManager {
namespace {
Database& planTables() { return ZQDatabaseManager::getUsingDBHelper(); }

QList<Training> trainingsWhere(const Where& where) {
    return planTables().search<ZQTrainingReadProgress>(where, "rowid");
}

void mergeTraining(ZQTrainingReadProgress& server, const ZQTrainingReadProgress& local) {
    server.lastOperationTime = local.lastOperationTime;
    server.dailyReadTime = local.dailyReadTime;
    server.todayReadTime = local.todayReadTime;
    server.todayCelebrateShowTime = local.todayCelebrateShowTime;
    server.todayShowFinishRate = local.todayShowFinishRate;
    server.synReadProgressStartTime = local.synReadProgressStartTime;
    // A further place that was read here and not sent yet outweighs a later lastSynTime. With
    // equal starts, a row at 40 and a server at 30 keep the 40; without this test a newer
    // lastSynTime alone would put the reader back to 30.
    const bool hasUnsentPlace =
        local.isNeedUpload && local.start() == server.start() && local.furthest() > server.furthest();
    if (!hasUnsentPlace && isUpdateTrainingProgress(server, local)) {
        if (server.start() > local.start()) server.beginNewDay();
        // The server's place needs no report, but reading time that is still waiting does: 60
        // keeps the row among searchUploadTrainings, 0 takes it out.
        server.isNeedUpload = server.dailyReadTime > 0;
        return;
    }
    // A book that was bought or finished elsewhere is so, however little was read there.
    const qint64 authority = std::max(server.hasFullAuthority, local.hasFullAuthority),
                 status = std::max(server.trainingStatus, local.trainingStatus);
    server.isNeedUpload = local.isNeedUpload;
    server.copyTrainingReadProgress(local);
    server.hasFullAuthority = authority;
    server.trainingStatus = status;
}

// Or for the first time. What was read here before a list left it out is still to be sent.
void takeUpAgain(ZQTrainingReadProgress& server) {
    const auto local = searchTrainingReadProgress(server.custId, server.planId, server.trainingId);
    if (local && local->isNeedUpload && !local->isUnlisted())
        return; // ended here, of which the server doesn't know yet
    if (local) {
        // mergeTraining can keep the higher status, which here would be the row's ended one, and
        // the training would not run again. So the server's status is set aside and put back.
        const qint64 status = server.trainingStatus;
        mergeTraining(server, *local);
        server.trainingStatus = status;
        // Unlisting cleared isNeedUpload but left dailyReadTime alone, so time that was waiting
        // then raises the flag again.
        server.isNeedUpload = server.isNeedUpload || server.dailyReadTime > 0;
    }
    planTables().save(server);
}
}

bool createReadPlanTable() {
    return planTables().createTable<ZQReadPlanProgress>() &&
           planTables().createTable<ZQTrainingReadProgress>();
}

// The rows are read into memory before the tables are dropped, as dropping takes them along. The
// lambda answers false at the first table that can't be made or row that can't be inserted, and
// tries no further rows.
void excuteUpdateForOldDatabase() {
    Database& tables = planTables();
    tables.transaction([&] {
        const auto plans = tables.search<ZQReadPlanProgress>();
        const auto trainings = searchAllTrainings();
        tables.dropTable(Database::tableName(ZQReadPlanProgress::staticMetaObject));
        tables.dropTable(Database::tableName(ZQTrainingReadProgress::staticMetaObject));
        const auto insert = [&](const auto& record) { return tables.insert(*record); };
        return createReadPlanTable() && std::ranges::all_of(plans, insert) &&
               std::ranges::all_of(trainings, insert);
    });
}

// The map is the function's own copy: take() removes each plan that has an active row, which
// leaves the new and the formerly ended ones for the second loop. An empty map ends all active
// plans of the user.
QList<Training> updateReadPlanDatas(QMap<qint64, Plan> plans, const QString& custId) {
    QList<Training> trainings;
    if (custId.isEmpty()) return trainings;
    for (const Plan& local : searchDBReadPlanProgress(custId)) {
        const Plan server = plans.take(local->planId);
        if (server) {
            server->lastOperationTime = local->lastOperationTime;
            trainings << server->trainingReadProgress;
        } else
            local->status = ZQReadPlanProgress::Ended;
        updateReadPlanProgress(server ? *server : *local);
    }
    for (const Plan& server : plans) {
        // A plan that the server calls ended is not saved here, yet its trainings are passed on,
        // so that updateTrainingDatas does not take them for unlisted.
        if (server->status != ZQReadPlanProgress::Ended) planTables().save(*server);
        trainings << server->trainingReadProgress;
    }
    return trainings;
}

bool updateTrainingDatas(QList<Training> trainings, const QString& custId) {
    if (custId.isEmpty()) return false;
    for (const Training& local :
         trainingsWhere(Where("custId = ? AND trainingStatus < ?", custId, ZQTrainingReadProgress::ended))) {
        const auto server = std::ranges::find_if(
            trainings, [&](const Training& each) { return each->isSameTraining(*local); });
        if (server != trainings.end()) {
            mergeTraining(**server, *local);
            updateTrainingReadProgress(**server);
            // What is left after the loop has no active row and goes to takeUpAgain, so a record
            // that is merged already must not stay in the list.
            trainings.erase(server);
        } else {
            local->trainingStatus = ZQTrainingReadProgress::unlisted;
            local->isNeedUpload = false;
            updateTrainingReadProgress(*local);
        }
    }
    for (const Training& server : std::as_const(trainings))
        if (!server->hasEnded()) takeUpAgain(*server);
    return true;
}

// A later start wins even with a lower place: start 50 with furthest 55 beats start 40 with
// furthest 70. With equal starts the server is newer if it is further or has a later lastSynTime;
// a complete tie answers false, and the local record stands.
bool isUpdateTrainingProgress(const ZQTrainingReadProgress& server, const ZQTrainingReadProgress& local) {
    if (server.start() != local.start()) return server.start() > local.start();
    return server.furthest() > local.furthest() || server.lastSynTime > local.lastSynTime;
}

// Changes local itself, so whoever holds that record sees the result. If the server is not newer
// and its status is not higher, nothing is written and the answer is still true.
bool updateTrainingReadProgress(const ZQTrainingReadProgress& server, ZQTrainingReadProgress& local) {
    if (!isUpdateTrainingProgress(server, local)) {
        if (server.trainingStatus <= local.trainingStatus) return true;
        local.trainingStatus = server.trainingStatus; // what was read here has begun it
        return updateTrainingReadProgress(local);
    }
    if (server.start() > local.start()) local.beginNewDay();
    local.copyPlaceAndRates(server);
    local.dailyTargetFinishRate = server.dailyTargetFinishRate;
    local.isTrainingEnd = server.isTrainingEnd;
    local.lastSynTime = server.lastSynTime;
    local.wordcnt = server.wordcnt;
    local.wordCntAvg = server.wordCntAvg;
    return updateTrainingReadProgress(local);
}

bool updateTrainingReadProgress(const ZQTrainingReadProgress& training) {
    return planTables().update(training);
}

bool updateReadPlanProgress(const ZQReadPlanProgress& plan) { return planTables().update(plan); }

bool insertDBReadPlanProgress(const Plan& plan) { return plan && planTables().insert(*plan); }

// Removes the rows of just those trainings that the plan carries, so its list has to be filled
// first, as searchReadPlanProgress does.
bool removeReadPlanProgress(const ZQReadPlanProgress& plan) {
    for (const Training& training : plan.trainingReadProgress)
        planTables().remove(*training);
    return planTables().remove(plan);
}

QList<Plan> searchDBReadPlanProgress(const QString& custId) {
    if (custId.isEmpty()) return {};
    return planTables().search<ZQReadPlanProgress>(
        Where("custId = ? AND status < ?", custId, int(ZQReadPlanProgress::Ended)),
        "lastOperationTime DESC, rowid");
}

QList<Plan> searchReadPlanProgress(const QString& custId) {
    const QList<Plan> plans = searchDBReadPlanProgress(custId);
    for (const Plan& plan : plans)
        plan->trainingReadProgress = trainingsWhere(Where("custId = ? AND planId = ?", custId, plan->planId));
    return plans;
}

Plan searchReadProgress(const QString& custId, qint64 planId) {
    return planTables().searchSingle<ZQReadPlanProgress>(Where("custId = ? AND planId = ?", custId, planId));
}

// There is no condition on the status, because a training that ended here still has its end to
// report.
QList<Training> searchUploadTrainings() {
    return trainingsWhere(Where("custId = ? AND isNeedUpload = 1", UserInfo::sharedInstance().userPubId));
}

QList<Training> searchAllTrainings() { return trainingsWhere({}); }

Training searchTrainingReadProgress(const QString& custId, qint64 planId, qint64 trainingId) {
    return trainingsWhere(Where("custId = ? AND planId = ? AND trainingId = ?", custId, planId, trainingId))
        .value(0);
}

Training searchTrainingReadProgress(const QString& custId, qint64 mediaId) {
    return trainingsWhere(Where("custId = ? AND mediaId = ? AND trainingStatus < ?", custId, mediaId,
                                ZQTrainingReadProgress::ended))
        .value(0);
}

// Prefers a running training of the signed-in user, then a row of his own in whatever state, then
// the first row of anybody. A caller that needs the user's own has to check custId.
Training searchTrainingReadProgress(qint64 mediaId) {
    if (const Training running = searchTrainingReadProgress(UserInfo::sharedInstance().userPubId, mediaId))
        return running;
    const QList<Training> found = trainingsWhere(Where("mediaId = ?", mediaId));
    const auto own = std::ranges::find_if(found, &UserInfo::isMe, &ZQTrainingReadProgress::custId);
    return own == found.end() ? found.value(0) : *own;
}
}
