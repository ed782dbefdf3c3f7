#pragma once

#include "app/Common/ZQGlobal.h"
#include "app/Services/Plans/ZQReaderPlanManager.h"
#include "platform/ui/UICollectionView.h"
#include "platform/ui/UITextField.h"
#include "standin/StandIn.h"
#include "standin/books/Books.h"
#include "standin/plans/Plans.h"
#include "standin/users/Users.h"
#include "tests/app/support/ShelfCarousel.h"

namespace PlanSteps {
inline void openInterests(AppTest& test) { ShelfCarousel::tapOn(test, "加入读书计划", "加入读书计划"); }

inline void pickInterest(const QString& name) {
    AppTest::tap(name);
    AppTest::tap("下一步");
}

inline void openCreation(AppTest& test, const QString& interest = "诗词歌赋") {
    openInterests(test);
    pickInterest(interest);
    AppTest::tap("自定义计划");
}

// No button starts the search; the time that passes after typing does, so a caller finds the
// results on return.
inline void searchFor(const QString& keyword) {
    AppTest::type(&AppTest::first<UITextField>(), keyword);
    AppTest::pass(1.1);
}

// From the user's own list.
inline void openPlan(AppTest& test, qint64 plan) {
    // Counts the user centre's guide as already shown, which has to be set before the page opens.
    ZQGlobal::setHasShowUserCenterGuide(true);
    test.open("sb://UserCenter");
    AppTest::tap("读书计划");
    AppTest::tap(test.seller.world().get("plans", plan).text("name"));
}

// In the server's world: the user is in the plan, which began days ago unless that is below 0.
inline qint64 join(standin::World& world, qint64 user, qint64 plan, int beganDaysAgo = -1) {
    const qint64 run = standin::joinPlan(world, user, plan);
    // Zero means begun today, so the comparison includes it; a negative number leaves the run
    // without a start.
    if (beganDaysAgo >= 0) standin::beginRun(world, run, world.daysAgo(beganDaysAgo));
    return run;
}

// Writes the day's rate and the total as given, without adding one to the other, so the caller has
// to pass numbers that agree. The user must already have a run of the book's training.
inline void readToday(standin::World& world, qint64 user, qint64 book, double today, double total) {
    const qint64 run = standin::trainingRunOf(world, user, standin::trainingOfBook(book)).number("id");
    world.update("trainingDays", standin::todayOf(world, run), {{"rate", today}});
    world.update("trainingRuns", run, {{"totalRate", total}});
}

inline QJsonObject someActivity(standin::World& world) {
    return {{"digestId", 100001},
            {"name", "一起读诗"},
            {"planName", "每天读一点古诗词"},
            {"descs", "三十天，每天十首"},
            {"joinPeople", 18},
            {"remainDays", 12},
            {"completion", 40},
            {"browseCount", 7},
            {"createTime", world.daysAgo(3)},
            {"userBaseInfo", standin::userJson(world, standin::People::ye)}};
}
}
