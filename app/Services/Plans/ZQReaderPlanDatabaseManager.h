#pragma once

#include "app/Services/Plans/PlanProgress.h"

// The tables of plans and trainings. Only ZQReaderPlanManager uses them. A custId is a user's public id.
namespace ZQReaderPlanDatabaseManager {
using Plan = Ref<ZQReadPlanProgress>;
using Training = Ref<ZQTrainingReadProgress>;

bool createReadPlanTable();
void excuteUpdateForOldDatabase(); // makes both tables anew, with their rows

// Merge what the server says into the rows, and what the device knows better into the server's records.
// Active rows that the server does not list are ended, and run again when it lists them later. A plan names
// each of its trainings once, but several plans may have the same one.
QList<Training> updateReadPlanDatas(QMap<qint64, Plan> plans,
                                    const QString& custId); // answers their trainings
bool updateTrainingDatas(QList<Training> trainings, const QString& custId);
bool isUpdateTrainingProgress(const ZQTrainingReadProgress& server, const ZQTrainingReadProgress& local);
// Takes the server's progress when that is further, and then writes the row.
bool updateTrainingReadProgress(const ZQTrainingReadProgress& server, ZQTrainingReadProgress& local);

bool updateTrainingReadProgress(const ZQTrainingReadProgress& training);
bool updateReadPlanProgress(const ZQReadPlanProgress& plan);
bool insertDBReadPlanProgress(const Plan& plan);             // false when it has a row
bool removeReadPlanProgress(const ZQReadPlanProgress& plan); // with its trainings

QList<Plan> searchDBReadPlanProgress(const QString& custId); // the active ones, the last used first
QList<Plan> searchReadPlanProgress(const QString& custId);   // the same with their trainings
Plan searchReadProgress(const QString& custId, qint64 planId);

QList<Training> searchUploadTrainings(); // of whoever is signed in
QList<Training> searchAllTrainings();
Training searchTrainingReadProgress(const QString& custId, qint64 planId, qint64 trainingId);
Training searchTrainingReadProgress(const QString& custId, qint64 mediaId); // an active one
Training searchTrainingReadProgress(qint64 mediaId); // of any user; the own one that runs, if there is one
}
