#pragma once

#include "platform/ui/UIAlertView.h"

class ReaderActions;
class ReaderControls;
class ZQBaseReaderViewController;
class ZQCircleProgressView;
class ZQEpubContentViewController;
class ZQTrainingInfo;
struct ReadingPlace;

// What the reading screen adds for a book of a reading plan: today's ring, the column that shares and stops,
// and the questions about today's start and the training's end.
class ReaderTraining : public Object {
public:
    ReaderTraining(ZQBaseReaderViewController& reader, ZQEpubContentViewController& content,
                   ReaderControls& controls, ReaderActions& actions);
    ~ReaderTraining() override;

    // False for a book that is the user's only within a plan.
    static bool hasFullAuthority(const ZQEpubContentViewController& content);
    void setTodayTrainingRage(float share);
    void moreOptionsBtnClicked();

    void jumpTodayTraining();
    bool offerJump();                      // whether the reading began outside today's range, or anew
    bool allowsCloudProgressAlert() const; // not before the training has started, nor after its own question
    bool wasReadBeforePlan(const ReadingPlace& place) const;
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

    ZQBaseReaderViewController& reader;
    ZQEpubContentViewController& content;
    ReaderControls& controls;
    ReaderActions& actions;
    Ref<ZQCircleProgressView> readPlanProgressView;
    Ref<UIView> topMoreOptionsView;
    QPointer<UIAlertView> shownAlert;
    bool hasOfferedJump = false;
    bool hasFollowedCloud = false; // to the other phone's place, by the user's own choice
};
