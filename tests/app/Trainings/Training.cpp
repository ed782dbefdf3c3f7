/*
 * Steps for tests that read a book of a plan: join, sign in, open the plan's page, start the book
 * and turn pages. The phone's clock is set by hand and the server's is copied from it, so that
 * both agree on which day it is. The book is found by title, which a test may change between steps
 * to go on with another one.
 */
#include "tests/app/Trainings/Training.h"

#include "app/Reader/Notifications.h"
#include "app/ReadingPlan/Detail/PlanDetailCells.h"
#include "platform/core/NotificationCenter.h"
#include "platform/core/Now.h"
#include "standin/books/Books.h"
#include "tests/app/support/ShelfCarousel.h"

qint64 Training::book() const { return standin::bookTitled(seller.world(), title); }

standin::Row Training::run() const {
    return standin::trainingRunOf(seller.world(), person, standin::trainingOfBook(book()));
}

void Training::join(qint64 planId) { standin::joinPlan(seller.world(), person, planId); }

void Training::setNoon() {
    setNow(QDate::currentDate().startOfDay().addSecs(12 * 3600));
    seller.world().setNow(millisecondsSince1970());
}

void Training::joinAndSignIn() {
    // The clocks come first, since the join and the run's beginning, three days back, are reckoned
    // from them. Signing in comes last and finds the run already there.
    setNoon();
    join();
    standin::beginRun(seller.world(), run().number("runId"), seller.world().daysAgo(3));
    signInAs(person);
}

void Training::passDays(int days) {
    setNow(currentDateTime().addDays(days));
    seller.world().setNow(millisecondsSince1970());
}

void Training::openPlan() {
    const QString name = seller.world().get("plans", plan).text("name");
    ShelfCarousel::tapOn(*this, name, name);
}

void Training::tapRead() {
    // Looks at three screens at most, swiping up after each without the title, and gives up after
    // the third.
    for (int screens = 0; screens < 3; ++screens, swipe(up))
        for (ReadPlanDetailCell* row : all<ReadPlanDetailCell>())
            if (refIn<Trainings>(row->model())->title == title) return tap(row->readButton.get());
    giveUp("The plan's page has no row for " + title);
}

void Training::readBook() {
    openPlan();
    tapRead();
    waitForPages();
}

void Training::waitForPages() {
    if (!waitUntil([] { return content().training.isStartTraning(); })) giveUp("The training does not start");
    settle();
}

void Training::spend(int seconds) {
    constexpr int longestStep = 30; // a longer one would be the machine's sleep
    // Fifty seconds pass as 30 and then 20, with the notification after each step so that its
    // observers see both. Zero passes no time and posts nothing.
    for (int left = seconds; left != 0;) {
        const int step = std::min(left, longestStep);
        setNow(currentDateTime().addSecs(step));
        NotificationCenter::shared().post(ZQClockTimeChangedNotification);
        left -= step;
    }
}

void Training::turn(int secondsBefore) {
    spend(secondsBefore);
    tap(forwardSide);
}

void Training::readToTodaysEnd(int secondsAPage) {
    // The rate is asked before each turn, so a finished day turns no page. The limit stops a rate
    // that never reaches 1: it gives up after 61 turns.
    for (int turns = 0; tracker().todayShowFinishRate < 1; ++turns) {
        if (turns > 60) giveUp("Today's task has no end");
        turn(secondsAPage);
    }
}

void Training::tapOnBars(const Target& button) {
    // The middle is tapped only while the bars are hidden, so bars that already show are left
    // alone.
    if (reader().controls->isHidden()) tap(pageMiddle);
    tap(button);
}
