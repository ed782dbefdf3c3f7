/*
 * Brings the app to its reading plan pages and draws them, under the names given to draw. The
 * stops on Training sign in first, because that also makes the training's run, and three of them
 * then write a rate into the server's rows. The last stop needs no fixture: it signs in as another
 * person and opens the page by its address with the ids of an existing run.
 */
#include "tests/app/support/Tour.h"

#include "tests/app/Trainings/Training.h"

TOUR_STOP_F(Training, ShelfPlans) {
    joinAndSignIn();
    // The row exists only after joinAndSignIn; leaving and coming back lets the app meet the new
    // rate.
    seller.world().update("trainingRuns", run().number("id"), {{"totalRate", 0.8}});
    leaveAndComeBack();
    open("sb://BookShelf");
    pass(5);
    draw();
    swipe(QPointF(60, 200), rightwards);
    draw("join");
    swipe(QPointF(60, 200), rightwards);
    draw("joined");
}

TOUR_STOP_F(Training, ReadPlanEveryDayCelebrateController) {
    joinAndSignIn();
    readBook();
    turn(50);
    turn(50);
    pass(4);
    tapOnBars("更多");
    draw("reader");
    tap(pageMiddle);
    readToTodaysEnd(50);
    turn();
    draw();
    tap("写下今日感想");
    draw("words");
}

TOUR_STOP_F(Training, ReadPlanStatusContentController) {
    joinAndSignIn();
    // Here today's row is changed, not the run's, and before the plan's page is opened.
    seller.world().update("trainingDays", standin::todayOf(seller.world(), run().number("id")),
                          {{"rate", 0.12}});
    openPlan();
    tapNews();
    draw();
    tap("排名");
    draw("ranks");
}

TOUR_STOP_F(Training, ReadPlanTrainFinishCelebrateViewController) {
    joinAndSignIn();
    seller.world().update("trainingRuns", run().number("id"), {{"totalRate", 0.87}});
    // The run ends on the server alone, so the page is opened by its address and not reached by
    // reading.
    standin::endTrainingRun(seller.world(), run().number("id"));
    open("sb://ReadingPlan/ReadPlanTrainFinishCelebrateViewController",
         {{"trainId", standin::trainingOfBook(book())}, {"mediaId", book()}, {"lastSynDate", 0}});
    draw();
}

TOUR_STOP(ReadPlanPlanFinishCelebrateController) {
    signInAs(standin::People::lin);
    const qint64 plan = standin::Plans::oldHomes;
    open("sb://ReadingPlan/ReadPlanPlanFinishCelebrateController",
         {{"planId", plan},
          {"processId", standin::runOf(seller.world(), standin::People::lin, plan).number("id")}});
    draw();
    scrollToEnd();
    draw("ranks");
}
