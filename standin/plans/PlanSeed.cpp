/*
 * Fills the plan tables from plans.json and invents a reading history for the seeded people. Tags
 * come first because plans look up their tagId by name, then a training for each e-book because
 * plans add up the trainings' prices, and then the plans that readers join. SeededReader joins and
 * begins plans through the same functions as the handlers, but then moves the times into the past
 * and writes the reading days itself. Values are derived from ids, not drawn at random.
 */
#include "standin/Topic.h"
#include "standin/books/BookFiles.h"
#include "standin/books/Books.h"
#include "standin/pictures/Pictures.h"
#include "standin/plans/Plans.h"
#include "standin/users/People.h"

namespace standin {
namespace {
qint64 daysFor(const Row& book) {
    constexpr qint64 share = 700, leastShare = 152; // a smaller rest belongs to the last day
    // A further day needs at least 152 beyond the full shares: 851 gives 1399 / 700 = 1 day, 852
    // gives 1400 / 700 = 2. From 6452 on it is the full 10.
    return std::clamp<qint64>((weightedCountOf(book) + share - leastShare) / share, 1, 10);
}

void addTrainings(World& world) {
    for (const Row& book : world.rows("SELECT * FROM books WHERE mediaType = ?", {int(MediaType::EBook)})) {
        const qint64 id = book.number("id");
        // The id decides the variety: 15, 20, 25 or 30 minutes a day, and 0.5, 0.6 or 0.7 of the
        // price.
        world.insert("trainings", {{"id", trainingOfBook(id)},
                                   {"bookId", id},
                                   {"days", daysFor(book)},
                                   {"dayMinute", 15 + id % 4 * 5},
                                   {"discount", 0.5 + double(id % 3) / 10}});
    }
}

void addPlan(World& world, const QJsonObject& plan) {
    const qint64 id = plan["id"].toInteger();
    qint64 position = 0, price = 0;
    for (const QJsonValue title : plan["books"].toArray()) {
        const qint64 training = trainingOfBook(bookTitled(world, title.toString()));
        world.insert("planTrainings", {{"planId", id}, {"trainingId", training}, {"position", ++position}});
        price += priceOfTraining(world, 0, world.get("trainings", training));
    }
    // A price of 0 makes priceOfPlan treat the plan as free for everyone. Its 90 days of age
    // exceed those of the oldest seeded run, which begins at most 74 days ago.
    world.insert("plans",
                 {{"id", id},
                  {"name", plan["name"].toString()},
                  {"introduction", plan["introduction"].toString()},
                  {"picture", pictureAddress(plan["scene"].toString())},
                  {"tagId", world.number("SELECT id FROM planTags WHERE name = ?", {plan["tag"].toString()})},
                  {"price", plan["isFree"].toBool() ? 0 : price},
                  {"isRecommended", plan["isRecommended"].toBool()},
                  {"created", world.daysAgo(90)}});
}

// Somebody who began a plan days ago and has read a part of each day's target since.
struct SeededReader {
    World& world;
    qint64 user;
    QJsonArray words;

    qint64 begin(qint64 plan, int daysAgo) const {
        const qint64 run = joinPlan(world, user, plan);
        // Subtracting the plan's id sets plans joined on the same day apart, which gives
        // myPlanList an order to page by.
        world.update("planRuns", run, {{"created", world.daysAgo(daysAgo) - plan}});
        beginRun(world, run, world.daysAgo(daysAgo));
        return run;
    }

    Rows trainingRuns(qint64 run) const {
        return world.rows("SELECT trainingRuns.id, days FROM trainingRuns "
                          "JOIN trainings ON trainings.id = trainingId WHERE runId = ?",
                          {run});
    }

    void read(qint64 trainingRun, double daysAgo, double rate) const {
        // Shifted by the run's id, so that the trainings of one plan are not all read at the same
        // moment.
        const qint64 time = world.daysAgo(daysAgo) - trainingRun % 1000;
        // Those who stand next to each other in the news say different things.
        const qint64 turn = user * 4 + qint64(daysAgo) * 5 + trainingRun;
        // Two of the possible remainders lie beyond the end of the array, where at gives an
        // undefined value and toString the empty default: on those days the reader says nothing.
        const QString said = words.at(turn % (words.size() + 2)).toString("");
        world.insert("trainingDays", {{"trainingRunId", trainingRun},
                                      {"day", World::dayOf(time)},
                                      {"rate", rate},
                                      {"words", said},
                                      {"changed", time}});
        // The run repeats the sum of its days. As changed is overwritten, days must be read from
        // the oldest to the newest.
        world.run("UPDATE trainingRuns SET totalRate = totalRate + ?, readTime = readTime + ?, changed = ? "
                  "WHERE id = ?",
                  {rate, 600'000 + user % 7 * 130'000, time, trainingRun});
    }

    // Leaves the plan unfinished, begun one to three days ago and read on each day up to today. A
    // day brings 0.6 to 1.0 of its target. The divisor is at least days + 1, so even a one-day
    // training read for 3 days reaches at most 3 / 4.
    void readOn(qint64 plan) const {
        const int days = 1 + int((user + plan) % 3);
        for (const Row& training : trainingRuns(begin(plan, days)))
            for (int day = days - 1; day >= 0; --day)
                read(training.number("id"), day + double(user % 13) / 70,
                     (0.6 + double((user * 3 + day) % 5) / 10) / std::max(training.real("days"), days + 1.0));
    }

    // Reads the trainings one after another, each up to two days faster than planned but in no
    // less than one day. The counter daysAgo runs on from book to book.
    void finish(qint64 plan, int daysAgo) const {
        const qint64 run = begin(plan, daysAgo);
        for (const Row& training : trainingRuns(run)) {
            const qint64 days = std::max<qint64>(training.number("days") - user % 3, 1);
            for (int day = 0; day < days; ++day)
                read(training.number("id"), daysAgo--, 1.0 / double(days));
            // daysAgo has already moved past the last reading, hence the + 1: three days from 50
            // are read at 50, 49 and 48, and the end is 48. The rate is set to 1 because the added
            // fractions may miss it slightly.
            world.update("trainingRuns", training.number("id"),
                         {{"status", 2}, {"totalRate", 1}, {"endTime", world.daysAgo(daysAgo + 1)}});
        }
        // Written directly, not through endTrainingRun, so no reward is given here.
        world.update("planRuns", run, {{"status", 2}, {"endTime", world.daysAgo(daysAgo + 1)}});
    }
};
}

STANDIN_SEED(plans, books, users) {
    const QJsonObject seed = topicJson("plans/plans.json").toObject();
    for (const QJsonValue tag : seed["tags"].toArray())
        world.insert("planTags", {{"id", tag["id"].toInteger()},
                                  {"name", tag["name"].toString()},
                                  {"picture", pictureAddress(tag["scene"].toString())}});
    addTrainings(world);
    for (const QJsonValue plan : seed["plans"].toArray())
        addPlan(world, plan.toObject());

    const QJsonArray words = seed["words"].toArray();
    SeededReader{world, People::lin, words}.finish(Plans::oldHomes, 50);
    for (const qint64 user : People::all) {
        if (user == People::lin || user == People::zhou) continue;
        const SeededReader reader{world, user, words};
        for (const Row& plan : world.rows("SELECT * FROM plans")) {
            // On turn 0 the user is still reading the plan. A recommended one is also being read
            // on turns 2 and 3, and finished on turn 1. Of the others, just oldHomes is finished,
            // on turns 2 and 3. joinPlan refuses a book of another unfinished plan, so plans added
            // to the seed must not share books where one reader would meet both.
            const qint64 id = plan.number("id"), turn = (id + user) % 4;
            const bool isPopular = plan.flag("isRecommended");
            if (turn == 0 || (isPopular && turn > 1))
                reader.readOn(id);
            else if (isPopular || (id == Plans::oldHomes && turn > 1))
                reader.finish(id, 55 + int(user % 20));
        }
    }
}
}
