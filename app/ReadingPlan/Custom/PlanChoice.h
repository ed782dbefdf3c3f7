#pragma once

#include "app/ZQ50API/Plan/PlanRecords.h"

using TrainingList = QList<Ref<Trainings>>;

// Trainings of different lists are the same when their book is.
bool hasBookOf(const TrainingList& list, const Trainings& training);
void removeBookOf(TrainingList& list, const Trainings& training);

// The books of a plan that is being made. The creation page and its search share one.
class PlanChoice : public Object {
    Q_OBJECT
public:
    static constexpr int mostBooks = 5;

    TrainingList selectedTrians; // in the order chosen
    QSet<QString> errorMediaIds; // books that are in another plan

    bool isInvalid(const Trainings& training) const {
        return errorMediaIds.contains(QString::number(training.mediaId));
    }

    // Both tell the user why they refuse.
    bool refuseWhenInOtherPlan(const Trainings& training);
    static bool refuseWhenFull(qsizetype chosen);
};
