/*
 * Shared steps for tests of reading activities: opening an activity, its results, the user's own
 * list or the publishing page, and filling in the latter. Most steps act on whatever page is
 * shown, so they must follow the one that opens it; pickPlan() and write() need the publishing
 * page.
 */
#pragma once

#include "app/Common/ZQGlobal.h"
#include "app/ReadingActivity/Detail/ReadingActivityDetailController.h"
#include "platform/ui/UIWindow.h"
#include "platform/ui/web/UIWebView.h"
#include "standin/StandIn.h"
#include "standin/activities/Activities.h"
#include "standin/bars/Bars.h"
#include "standin/plans/Plans.h"
#include "standin/users/People.h"
#include "tests/app/PostPage/PickPhotos.h"

namespace ActivitySteps {
// Finds the controller through the input bar, so it works only while an activity page with that
// bar is shown.
inline ReadingActivityDetailController& page() {
    return *qobject_cast<ReadingActivityDetailController*>(
        AppTest::first<ZQInputBarView>().superview()->controller());
}

// The introduction is row 1, and its height is known only after its content has loaded. Positions
// measured earlier would still shift.
inline void waitForIntroduction() {
    ASSERT_TRUE(AppTest::waitUntil([] {
        const auto row = page().proxy->cellViewModels.value(1);
        return row && row->height > 60;
    }));
    AppTest::settle();
}

inline void openActivity(AppTest& test, qint64 post) {
    test.open("code://PostContentController", {{"mediaDigestID", post}, {"votePostType", 60}});
    waitForIntroduction();
}

inline void openResults(AppTest& test, const QString& page, qint64 post) {
    const standin::Row activity = standin::activityOfPost(test.seller.world(), post);
    test.open("xib://" + page,
              {{"planId", activity.number("planId")}, {"activityId", activity.number("id")}});
}

// The user's own list, from the last tab.
inline void openOwnActivities() {
    ZQGlobal::setHasShowUserCenterGuide(true);
    AppTest::tap("我的");
    AppTest::tap("读书活动");
}

inline void openPublishing(AppTest& test) {
    test.open("sb://ReadingActivity/PublishReadingActivityController",
              {{"barID", QString::number(standin::Bars::dailyReading)}});
}

inline void pickPlan() {
    AppTest::tap("选择读书计划");
    AppTest::tap("每天读一点古诗词");
}

inline void write(const QString& title, const QString& description) {
    AppTest::type("活动标题", title);
    AppTest::type("介绍一下你的活动", description);
    // Ends editing so that the typed text is taken over before the next step.
    AppTest::window()->endEditing();
    AppTest::settle();
}
}
