/*
 * Works out what a plan's pages show from the raw prices, rates and times of the records. The
 * dates build on each other: showMonthCount asks startDate and endDate, and endDate asks
 * actualProcessEndTime while the plan is being read. These const getters also store their result
 * in mutable members, so a value given through a setter lasts only until a getter can work out its
 * own.
 */
#include "app/ZQ50API/Plan/PlanRecords.h"

#include "app/ZQFramework/Category/RoundToThreeDecimals.h"
#include "app/ZQFramework/Category/ZQ50Formater.h"
#include "platform/core/Now.h"

namespace {
QDateTime startOfDayAt(qint64 time) { return QDateTime::fromMSecsSinceEpoch(time).date().startOfDay(); }
}

double Trainings::todayUncompletedFinishedRate() const {
    if (dailyTargetFinishRate == 0) return 0;
    // With a target of 0.05 and 0.02 read today this gives 0.03 / 0.05 = 0.6. It turns negative
    // once more than the target is read.
    return (ZQRoundToThreeDecimals(dailyTargetFinishRate) - ZQRoundToThreeDecimals(todayFinishRate)) /
           dailyTargetFinishRate;
}

QString Trainings::trainPriceStr() const {
    return "价格：" + ZQ50Formater::yuanOrFreeText(trainingPrice / 100.0);
}

QString PlanDetail::planPriceStr() const {
    return "计划价：" + ZQ50Formater::yuanOrFreeText(planPrice / 100.0);
}

double PlanDetail::actualProcessEndTime() const {
    // Counted in seconds, then turned into milliseconds: 3 days left add 259200 seconds to the
    // present time.
    return (secondsSince1970() + double(planRemainDay) * 86400) * 1000;
}

QDateTime PlanDetail::startDate() const {
    if (beginTime > 0) start = startOfDayAt(beginTime);
    return start;
}

QDateTime PlanDetail::endDate() const {
    if (beginTime > 0 && status == Reading) end = startOfDayAt(qint64(actualProcessEndTime()));
    if (status == Finished && processEndTime > 0) end = startOfDayAt(processEndTime);
    return end;
}

qint64 PlanDetail::showMonthCount() const {
    if (status == NotStarted) months = 3;
    if (status == Reading || status == Finished) {
        const int span = endDate().date().month() - startDate().date().month();
        // Both end months count: March to May is 2 + 1 = 3. Over New Year the span is negative, so
        // November to January is -10 + 13 = 3.
        months = span + (span >= 0 ? 1 : 13);
    }
    return months;
}

#include "moc_PlanRecords.cpp"
