#pragma once

#include "platform/ui/UIAlertView.h"

class ZQCircleProgressView;
class ZQReaderViewController;
class ZQTrainingInfo;

// What the reading screen adds for a book of a reading plan: today's ring, the column that shares and stops,
// and the questions about today's start and the training's end.
class ReaderTraining : public Object {
public:
    explicit ReaderTraining(ZQReaderViewController& reader);
    ~ReaderTraining() override;

    bool hasFullAuthority() const; // false for a book that is the user's only within a plan
    void initReadPlanProgressView();
    void setTodayTrainingRage(float share);
    void moreOptionsBtnClicked();

    void jumpTodayTraining();
    bool offerJump();                      // whether the reading began outside today's range
    bool allowsCloudProgressAlert() const; // not before the training has started, nor after its own question
    bool offerJumpFromCloudPage(int page); // whether that lies outside today's range

    bool trainingEndTerminateAlert(); // whether it asks; the answer then closes the reader
    void leaveQuietly();              // closing brings no celebration and no question
    void withdrawAlert();

private:
    ZQTrainingInfo* tracker() const;
    void addRing();
    void addMoreOptions();
    bool beganOutsidePlan() const;
    void showTrainingJumpAlert(int page);
    void stopTrainingBtnClicked();
    void ask(const QString& title, const QString& message, const Block& declined, const Block& agreed);
    void answerJumpAlert(bool jumps);
    void stopTraining(); // and the reading

    ZQReaderViewController& reader;
    Ref<ZQCircleProgressView> readPlanProgressView;
    Ref<UIView> topMoreOptionsView;
    QPointer<UIAlertView> shownAlert;
    bool hasOfferedJump = false;
};
