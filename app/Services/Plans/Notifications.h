#pragma once

#include <QString>

// From the plan pages: a plan was joined, bought or made; a plan was quit, with its PlanDetail.
inline const QString CreateOrJoinReadPlanNotiification = "CreateOrJoinReadPlanNotiification";
inline const QString ExitReadPlanSuccessNotification = "ExitReadPlanSuccessNotification";

// From the manager, on the main thread: the user's plans have changed; the upload of a training has ended,
// with "planId", "trainigId", and whether it "hasArrived".
inline const QString ReaderReadPlanUpdateNotification = "ReaderReadPlanUpdateNotification";
inline const QString ReaderTrainingUpdateNotification = "ReaderTrainingUpdateNotification";

// The user has joined or left a reading activity.
inline const QString JoinedActivitiesChangedNotification = "JoinedActivitiesChangedNotification";
