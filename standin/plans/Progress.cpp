/*
 * Takes in what phones report of their reading in trainings and answers with the progress as it
 * then stands. The sync actions find the member's training run, and takeProgress merges a report
 * into it so that place, total rate and coverage never fall, while synReadProgressStart overwrites
 * them. What is stored lives in trainingRuns, with one row a day in trainingDays and the ids of
 * counted stretches in readStretches. The start of the day has to be moved on before a run is read
 * or changed, so both progressJson and takeProgress begin with withTodaysStart.
 */
#include "standin/Topic.h"
#include "standin/books/BookFiles.h"
#include "standin/books/Books.h"
#include "standin/books/Ownership.h"
#include "standin/plans/Plans.h"
#include "standin/shelf/Vip.h"
#include "standin/users/Users.h"

#include <QJsonDocument>

namespace standin {
// The ids stand alone, without run or user, so a stretch counts once over all trainings.
STANDIN_TABLE(readStretches, "id TEXT PRIMARY KEY")

namespace {
using Report = std::function<QString(const char* name)>; // what a phone tells of one training

// Pairs compare by chapter first and by offset only within the same chapter, so (3, 10) lies
// beyond (2, 500). Text that is no number counts as 0.
std::pair<qint64, qint64> placeIn(const Report& report, const char* chapter, const char* offset) {
    return {report(chapter).toLongLong(), report(offset).toLongLong()};
}

// A new day starts where the last one has ended.
Row withTodaysStart(World& world, qint64 trainingRun) {
    // The condition on the day lets this take effect once a day at most; a second call would
    // otherwise move the start up to the present place and lose what was read today.
    world.run("UPDATE trainingRuns SET chapterStart = chapter, chapterOffsetStart = chapterOffset, day = ?1, "
              "changed = ?2 WHERE id = ?3 AND day < ?1 AND status < 2",
              {world.today(), world.now(), trainingRun});
    // Read after the update, so that the caller sees the moved start.
    return world.get("trainingRuns", trainingRun);
}

QJsonObject progressJson(World& world, qint64 trainingRun) {
    // Even a mere question may write here, when it is the first of a new day.
    const Row run = withTodaysStart(world, trainingRun);
    const Row training = world.get("trainings", run.number("trainingId"));
    const Row book = world.get("books", training.number("bookId"));
    // The words per day are divided as integers, the daily target as a real number: 100000 words
    // in 7 days give 14285 and about 0.143. The days of a training must therefore not be 0.
    const qint64 user = run.number("userId"), words = weightedCountOf(book);
    return {{"custId", pubId(user)},
            {"planId", world.get("planRuns", run.number("runId"))["planId"]},
            {"trainingId", training["id"]},
            {"mediaId", book["id"]},
            {"title", book["title"]},
            {"coverPic", coverOf(book)},
            {"chapter", run["chapter"]},
            {"chapterOffset", run["chapterOffset"]},
            {"chapterStart", run["chapterStart"]},
            {"chapterOffsetStart", run["chapterOffsetStart"]},
            {"dailyTargetFinishRate", 1 / training.real("days")},
            {"hasFullAuthority",
             int(mayReadWithoutPlan(world, user, book) || mayTakeVipBook(world, user, book.number("id")))},
            {"isTrainingEnd", run.number("status") == RunStatus::Ended},
            {"trainingStatus", run["status"]},
            {"lastSynTime", run.number("changed") / 1000},
            {"readCoverage", run["coverage"]},
            {"readTime", run["readTime"]},
            {"todayFinishRate", todayRateOf(world, trainingRun)},
            {"totalFinishRate", run["totalRate"]},
            {"totalFinishTime", training["days"]},
            {"wordcnt", words},
            {"wordCntAvg", words / training.number("days")}};
}

QJsonObject planProgressJson(Call& call, const Row& run) {
    World& world = call.world;
    const Row plan = world.get("plans", run.number("planId"));
    const Rows trainings =
        world.rows("SELECT id FROM trainingRuns WHERE runId = ? ORDER BY id", {run.number("id")});
    return {{"custId", pubId(run.number("userId"))},
            {"planId", plan["id"]},
            {"name", plan["name"]},
            {"desc", plan["introduction"]},
            {"imgUrl", plan["picture"]},
            {"status", run["status"]},
            {"beginTime", run["beginTime"]},
            {"expectBeginTime", run["expectBeginTime"]},
            {"finishReadRate", finishRateOf(world, run.number("id"))},
            {"planRemainDay", daysLeftOf(world, run.number("id"))},
            {"trainingReadProgress",
             call.list(trainings, [&](const Row& each) { return progressJson(world, each.number("id")); })}};
}

// Coverage is a bitmap in base64, and joining is a bitwise OR: a known byte 0x05 and a reported
// 0x0A give 0x0F. What was once covered stays covered.
QString joinedCoverage(const QString& known, const QString& reported) {
    // This text stands for no coverage at all; decoding it as base64 would set bits at random.
    if (reported == "(null)") return known;
    // Pads or cuts to 125 bytes, so even an empty known coverage has room for the reported bits.
    QByteArray bits = QByteArray::fromBase64(known.toLatin1()).leftJustified(125, '\0', true);
    // Cut to the same size, since the loop writes into bits at each index of more. A shorter
    // report leaves the rest as it was.
    const QByteArray more = QByteArray::fromBase64(reported.toLatin1()).left(bits.size());
    for (qsizetype i = 0; i < more.size(); ++i)
        bits[i] = char(bits[i] | more[i]);
    return bits.toBase64();
}

// Keeps the best rate of a day: after 0.4, a report of 0.3 changes neither rate nor time, and one
// of 0.5 replaces both. A rate of 0 makes no row.
void noteDay(World& world, qint64 run, qint64 day, double rate, qint64 time) {
    if (rate <= 0) return;
    if (!world.has("SELECT 1 FROM trainingDays WHERE trainingRunId = ? AND day = ?", {run, day}))
        world.insert("trainingDays", {{"trainingRunId", run}, {"day", day}});
    world.run(
        "UPDATE trainingDays SET rate = ?1, changed = ?2 WHERE trainingRunId = ?3 AND day = ?4 AND rate < ?1",
        {rate, time, run, day});
}

// Without the stretches that a phone tells again, since it got no answer.
qint64 newTime(World& world, const Report& report, const QJsonObject& stretches) {
    // With 300 reported in stretches of 120 and 180, of which the first is known, 180 remain. The
    // unknown ids are stored on the way, so call this once for each report.
    qint64 time = report("daliyReadTime").toLongLong();
    for (const QString& id : stretches.keys()) {
        if (world.has("SELECT 1 FROM readStretches WHERE id = ?", {id}))
            time -= stretches[id].toInteger();
        else
            world.insert("readStretches", {{"id", id}});
    }
    return time;
}

// What a phone has read without hearing of the new day belongs to the day of its stamp.
void takeProgress(World& world, qint64 id, const Report& report, const QJsonObject& stretches) {
    const Row run = withTodaysStart(world, id);
    // Comes before the return below, so reading time still adds up after the training has ended,
    // while place and rates stay.
    world.run("UPDATE trainingRuns SET readTime = readTime + ? WHERE id = ?",
              {newTime(world, report, stretches), id});
    if (run.number("status") == RunStatus::Ended) return;

    const qint64 stamp = report("lastSynDate").toLongLong() * 1000;
    // A stamp ahead of today counts as today too, so a phone whose clock runs fast makes no day in
    // the future.
    const bool isOfToday = World::dayOf(stamp) >= world.today();
    // A report of (4, 200) against a stored (5, 10) keeps (5, 10).
    const auto furthest = std::max(placeIn(report, "chapter", "chapterOffSet"),
                                   std::pair(run.number("chapter"), run.number("chapterOffset")));
    // A late report tells nothing of today, so today starts at the furthest place, unless
    // something was already read today; then the stored start stays.
    auto start = isOfToday ? placeIn(report, "chapterStart", "chapterOffSetStart") : furthest;
    if (!isOfToday && todayRateOf(world, id) > 0)
        start = {run.number("chapterStart"), run.number("chapterOffsetStart")};
    // With 0.6 stored, a reported 0.5 gives 0.6 and 1.2 gives 1. The stored rate is the lower
    // bound and must not exceed 1 itself.
    const double total = std::clamp(report("totalFinishRate").toDouble(), run.real("totalRate"), 1.0);
    world.update("trainingRuns", id,
                 {{"chapter", furthest.first},
                  {"chapterOffset", furthest.second},
                  {"chapterStart", start.first},
                  {"chapterOffsetStart", start.second},
                  {"totalRate", total},
                  {"coverage", joinedCoverage(run.text("coverage"), report("readCoverage"))},
                  {"changed", world.now()}});
    // A late report is noted under its own day and time, one of today under the server's time.
    noteDay(world, id, isOfToday ? world.today() : World::dayOf(stamp),
            std::min(report("todayFinishRate").toDouble(), 1.0), isOfToday ? world.now() : stamp);
    beginRun(world, run.number("runId"), world.now());
    // Comes last, when the final place, rate and day are already stored.
    if (report("trainingStatus").toInt() == RunStatus::Ended) endTrainingRun(world, id);
}

// The parameter is JSON with training ids as keys, each holding stretch ids with their times. Text
// that can't be parsed gives an empty object, and then the whole reported time counts as new.
QJsonObject stretchesOf(Call& call, const QString& training) {
    return QJsonDocument::fromJson(call.text("readTimes", "").toUtf8())[training].toObject();
}

qint64 reportedRun(Call& call) {
    const Row run = trainingRunOf(call.world, call.member(), call.number("trainingId"));
    if (!run) refuse(Status::Gone, "你没有参加这个训练");
    return run.number("id");
}
}

STANDIN_ACTION(getUserMultiReadProgress) {
    // Before the query, so that runs due by now are filtered by their new status.
    beginDueRuns(world);
    const QList<qint64> wanted = call.numbers("planStatus");
    Rows runs = world.rows("SELECT * FROM planRuns WHERE userId = ? ORDER BY id DESC", {call.member()});
    // If no status is asked for, no run remains.
    runs.removeIf([&](const Row& run) { return !wanted.contains(run.number("status")); });
    return {{"planCount", runs.size()}, {"multiReadProgressInfos", call.list(runs, planProgressJson)}};
}

STANDIN_ACTION(synReadProgress) {
    const qint64 run = reportedRun(call);
    takeProgress(
        world, run, [&](const char* name) { return call.text(name); },
        stretchesOf(call, call.text("trainingId")));
    return {{"readProgressInfo", progressJson(world, run)}};
}

// Unlike takeProgress this sets the place and total rate as told, even backwards. Reading time and
// coverage stay. The day is set as well, or withTodaysStart could replace the start just given.
STANDIN_ACTION(synReadProgressStart) {
    const qint64 run = reportedRun(call);
    world.run(
        "UPDATE trainingRuns SET chapter = ?, chapterOffset = ?, chapterStart = ?, chapterOffsetStart = ?, "
        "totalRate = ?, day = ?, changed = ? WHERE id = ? AND status < 2",
        {call.number("chapter"), call.number("chapterOffSet"), call.number("chapterStart"),
         call.number("chapterOffSetStart"), std::clamp(call.text("totalFinishRate").toDouble(), 0.0, 1.0),
         world.today(), world.now(), run});
    // noteDay only ever raises a rate, so without this reset the old rate of today would outlast
    // the new start.
    world.run("UPDATE trainingDays SET rate = 0 WHERE trainingRunId = ? AND day = ?", {run, world.today()});
    return {{"readProgressInfo", progressJson(world, run)}};
}

STANDIN_ACTION(synReadProgressMulti) {
    const qint64 user = call.member();
    QJsonObject taken;
    for (const QJsonValue& element : call.json("readProgressJson").toArray())
        for (const auto& [training, values] : element.toObject().toVariantMap().toStdMap()) {
            const Row run = trainingRunOf(world, user, training.toLongLong());
            // A training in which the user has no run is left out of synResult and doesn't stop
            // the others.
            if (!run) continue;
            const QVariantMap report = values.toMap();
            takeProgress(
                world, run.number("id"), [&](const char* name) { return report[name].toString(); },
                stretchesOf(call, training));
            taken[training] = 1;
        }
    return {{"synResult", taken}};
}
}
