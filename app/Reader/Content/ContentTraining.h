#pragma once

#include "app/ZQFramework/ComesLater.h"

// Reading a book as a training of a reading plan.
class ContentTraining {
public:
    void startTraining() { comesLater("Reading as a training"); }
    // Nothing is left unfinished without a training.
    void showTrainingUnfinishedPage(int /*chapterIndex*/, int /*startElementIndex*/) {}
    bool gotoTrainingPageNum(int /*number*/) {
        comesLater("Pages of a training");
        return false;
    }
};
