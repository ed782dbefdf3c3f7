/*
 * Answers the phone's questions for plans and trainings: by interest, by keyword, one in detail,
 * and those a user has joined. Each handler picks rows by a query and leaves their description to
 * planJson or trainingJson. The lists of trainings pass no run, so they show prices for the viewer
 * but no progress.
 */
#include "standin/Topic.h"
#include "standin/plans/Plans.h"
#include "standin/web/Markup.h"

namespace standin {
namespace {
// The user is a parameter because myPlanList may show somebody else's plans, with that person's
// runs and prices.
QJsonArray planList(Call& call, const Rows& plans, qint64 user) {
    return call.list(plans, [&](const Row& plan) { return planJson(call.world, user, plan); });
}

QJsonArray trainingList(Call& call, const Rows& trainings) {
    return call.list(trainings,
                     [&](const Row& training) { return trainingJson(call.world, call.viewer(), training); });
}

// The join lets callers filter and sort by columns of books, while the rows remain those of
// trainings. They append to the text, so it must end with a space.
const QString trainingsWithBooks = "SELECT trainings.* FROM trainings JOIN books ON books.id = bookId ";
}

STANDIN_PATH(planInstructions, "/media/h5/fenxiang/dushujihua/plan_instruction.html") {
    return markup::page("读书计划说明", markup::hero("topic", "读书计划", "每天读一点，把想读的书读完") +
                                            topicFile("plans/instructions.html"));
}

STANDIN_ACTION(interestTag) {
    return {{"tags", call.list(world.rows("SELECT id AS tagId, name AS tagName, 1 AS isPlanTag, "
                                          "created AS createTime FROM planTags ORDER BY id"))}};
}

// The tag 0 asks for those of the shelf.
STANDIN_ACTION(recommendPlan) {
    const qint64 tag = call.number("tagId");
    // ?1 stands twice in the query but is bound once.
    const Rows plans = world.rows(
        "SELECT * FROM plans WHERE CASE ?1 WHEN 0 THEN isRecommended ELSE tagId = ?1 END ORDER BY id DESC",
        {tag});
    return {{"plans", planList(call, plans, call.viewer())},
            {"imgUrl", world.text("SELECT picture FROM planTags WHERE id = ?", {tag})}};
}

// The books of the interest, and then all others.
STANDIN_ACTION(recommendTraining) {
    const Row tag = call.row("planTags", "tagId");
    // The comparison yields 1 or 0, so descending order puts the matching category first. bookId
    // settles equal sales, which keeps books from moving between pages.
    const Page page = call.pageByNumber(trainingsWithBooks + "ORDER BY category = ? DESC, sales DESC, bookId",
                                        {tag.text("name")}, {.key = "pageNo", .first = 0});
    return {{"trainings", trainingList(call, page.rows)}, {"imgUrl", tag["picture"]}};
}

// "start" and "end" count from 1, and both are included; 0 is the beginning as well.
STANDIN_ACTION(searchTraining) {
    // The spaces keep a keyword without one from matching across the end of one field and the
    // start of the next.
    const Rows found =
        world.rows(trainingsWithBooks + "WHERE instr(title || ' ' || author || ' ' || category, ?) "
                                        "ORDER BY sales DESC, bookId",
                   {call.text("keyword").trimmed()});
    // A start of 21 and an end of 40 skip 20 rows and take 20. An end before the start gives a
    // count of 0, not a negative one, which mid would take as "all the rest".
    const qint64 skipped = std::max<qint64>(call.number("start") - 1, 0);
    const qint64 count = std::max<qint64>(call.number("end") - skipped, 0);
    return {{"searchTrainingList", trainingList(call, found.mid(skipped, count))},
            {"totalCount", found.size()}};
}

STANDIN_ACTION(readPlanDetail) {
    return {{"planDetail", planJson(world, call.viewer(), call.row("plans", "planId"))}};
}

// The last one joined comes first.
STANDIN_ACTION(myPlanList) {
    const qint64 user = call.has("pubCustId") ? call.number("pubCustId") : call.member();
    // Needed before the query, which filters by the stored status.
    beginDueRuns(world);
    // The alias joined is needed since plans has a created column of its own. instr finds the
    // status in a text such as "0,1", which works because each status is a single digit.
    const Page page = call.pageBefore(
        "SELECT plans.*, planRuns.created AS joined FROM plans JOIN planRuns ON planId = plans.id "
        "WHERE planRuns.userId = ? AND NOT isQuit AND instr(?, status)",
        {user, call.text("statusType", "0,1,2")}, {.key = "pageDate", .size = 20, .column = "joined"});
    return {{"myPlanList", planList(call, page.rows, user)}};
}

// Counts joinings, not plans: runs that have ended or were quit are included.
STANDIN_ACTION(getPlanCount) { return {{"planCount", world.number("SELECT count(*) FROM planRuns")}}; }
}
