#pragma once

#include <QString>

class Trainings;

// What the row of a training says, on today or on a later day.
struct TrainingRowTexts {
    explicit TrainingRowTexts(const Trainings& training);

    QString icon = "ReadPlan_Complete";
    QString main;
    QString highlight; // a part of it
    bool highlightIsRank = false;
    QString total;
    QString today;
};
