/*
 * Sends a member's changes to a plan and drops the answers' values, so that callers only learn how
 * the task ended.
 */
#pragma once

#include "app/ZQ50API/Plan/PlanActions.h"

// What a member changes about a plan.
namespace TimeSettingBusiness {
inline AsyncTask<> setReadPlanStartTimeWithPPId(qint64 processId, const QDateTime& start) {
    const QString onChosenDay = "2";
    // The time goes out as seconds with a fraction: 1500 milliseconds become 1.5.
    return ZQ50API::setStartTimeForReadPlanWithPPId(processId, onChosenDay,
                                                    double(start.toMSecsSinceEpoch()) / 1000)
        .withoutValue();
}

inline AsyncTask<> modifyReadPlanIntroduction(qint64 planId, const QString& name, const QString& description,
                                              const QString& imageURL) {
    return ZQ50API::modifyReadPlanIntroduction(QString::number(planId), name, description, imageURL)
        .withoutValue();
}
}
