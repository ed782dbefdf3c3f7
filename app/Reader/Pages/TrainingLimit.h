#pragma once

#include "app/Services/Plans/ZQTrainingInfo.h"
#include "platform/ui/UIAlertView.h"

// Keeps the reader of a training within today's pages, and offers the whole book at their ends.
class TrainingLimit : public Object {
public:
    QPointer<ZQTrainingInfo> trainingInfo;
    bool isOn = false;

    // When they say no, the reader is told, unless a new day allows the page: then the next try succeeds.
    bool allows(int chapterIndex, int pageIndex, int elementIndex);
    bool allows(const UIView* pageView);
    bool recalculatesAndAllows(const UIView* pageView);

private:
    void refuse(int chapterIndex, int pageIndex, int elementIndex);
    void showBuyBookAlert();

    QPointer<UIAlertView> alert;
};
