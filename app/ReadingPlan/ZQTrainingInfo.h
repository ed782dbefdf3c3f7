#pragma once

#include "platform/core/Object.h"

// Follows a book that is read for a training of a reading plan. There are no trainings yet; this is what the
// pages ask of one.
class ZQTrainingInfo : public Object {
public:
    // Whether the place lies in today's range. With judgmentAuthority, whoever owns the book may read all.
    virtual bool isInPlan(int chapterIndex, int pageIndex, int elementIndex, bool judgmentAuthority) = 0;
    virtual void calcStartAndEndPageIndex(int chapterIndex) = 0;
    virtual bool isOutEndLimited() const = 0;      // the place asked about last lies past today's end
    virtual bool showTodayTrainingCelebrate() = 0; // whether it does
    virtual void stopTTS() = 0;
    virtual void buyTrainingBook() = 0;
};
