#pragma once

#include "app/Services/Plans/ZQTrainingInfo.h"
#include "platform/ui/UIAlertView.h"

// Keeps the reader of a training within today's pages, and offers the whole book at their ends.
class TrainingLimit : public Object {
public:
    QPointer<ZQTrainingInfo> trainingInfo;
    bool isOn = false;

    // When they say no, the reader is told. In a book that is open since yesterday the new day begins first,
    // and then they call tryAgain.
    bool allows(int chapterIndex, int pageIndex, int elementIndex, const Block& tryAgain = {});
    bool allows(const UIView* pageView, const Block& tryAgain = {});
    bool recalculatesAndAllows(const UIView* pageView, const Block& tryAgain = {});
    void withdrawQuestion();

private:
    void refuse(const Block& tryAgain);
    void showBuyBookAlert();

    QPointer<UIAlertView> alert;
    bool isDayBeginning = false;
};
