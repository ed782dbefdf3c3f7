#pragma once

#include "app/Reader/Shell/ReaderControls.h"
#include "app/Reader/Shell/ZQReaderViewController.h"
#include "app/Services/Plans/ZQReaderPlanManager.h"
#include "app/Services/Plans/ZQTrainingInfo.h"
#include "standin/StandIn.h"
#include "standin/core/World.h"
#include "standin/plans/Plans.h"
#include "standin/users/People.h"
#include "tests/app/support/AppTest.h"

// zhou in the free plan of poems, whose first book he does not own.
struct Training : AppTest {
    static constexpr QPointF backSide{50, 330}, pageMiddle{187, 330}, forwardSide{330, 330};
    static constexpr qint64 person = standin::People::zhou, plan = standin::Plans::poems;
    QString title = "唐诗三百首";

    qint64 book() const;
    standin::Row run() const; // the server's row of the training
    void join(qint64 planId = plan);
    void setNoon(); // far from midnight; before a launch, as no clock runs back
    void joinAndSignIn();
    void passDays(int days); // for the server and the phone

    static ZQReaderPlanManager& manager() { return ZQReaderPlanManager::sharedReaderPlanManager(); }
    Ref<ZQTrainingReadProgress> record() const {
        return manager().getTrainingProgress(QString::number(book()));
    }

    void openPlan();
    void tapRead();
    static void tapNews() { tap(the("训练动态").at(0)); }
    void readBook(); // from the plan's page, which fetches it first; until its pages are counted
    static void waitForPages();
    static void spend(int seconds);
    static void turn(int secondsBefore = 7);
    static void readToTodaysEnd(int secondsAPage = 7);
    static void tapOnBars(const Target& button);

    static ZQReaderViewController& reader() { return top<ZQReaderViewController>(); }
    static ZQEpubContentViewController& content() { return *reader().contentViewController; }
    static ZQTrainingInfo& tracker() { return *content().training.trainingInfo(); }
    static int pageNumber() { return content().pageNumForPageView(content().currentPageView()); }
};
