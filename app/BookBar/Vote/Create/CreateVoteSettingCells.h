/*
 * Declares the rows that edit the settings of a vote being composed. They share one model: a
 * control writes its value straight into the vote, then notifyEvent tells the listener that
 * something changed. In the other direction setModel calls showVote, which brings the controls in
 * line with the vote.
 */
#pragma once

#include "app/ZQ50API/Post/VotePostModel.h"
#include "app/ZQ50UI/Table/ZQ50TableViewCell.h"
#include "platform/ui/UIButton.h"
#include "platform/ui/UISwitch.h"

// The rows that set how the new vote works. Their model is the VotePostModel.
class CreateVoteSettingCell : public ZQ50TableViewCell {
    Q_OBJECT
public:
    void setModel(const QVariant& model) override;

protected:
    // Null when the model holds no VotePostModel. setModel checks this before showVote; the slots
    // don't, so they need a model in place.
    Ref<VotePostModel> vote() const { return refIn<VotePostModel>(model()); }
    // Stays empty for a row that has nothing of the vote to show, such as the one that adds an
    // option.
    virtual void showVote() {}
};

class CreateVoteTypeSelectCell : public CreateVoteSettingCell {
    Q_OBJECT
    FIELD(Ref<UIButton>, btnSelectImage)
    FIELD(Ref<UIButton>, btnSelectWord)
public:
    enum Event { ImageVote, WordVote }; // the vote has its new type by then

    Q_SLOT void selectImage() { select(ImageVote); }
    Q_SLOT void selectWord() { select(WordVote); }

private:
    void showVote() override;
    void select(Event kind);
};

class CreateVoteAddOptionCell : public CreateVoteSettingCell {
    Q_OBJECT
public:
    Q_SLOT void addOption() { notifyEvent(0); }
};

class CreateVoteIsMutipleSelectionCell : public CreateVoteSettingCell {
    Q_OBJECT
    FIELD(Ref<UISwitch>, swichMutable)
public:
    Q_SLOT void switched() {
        // Written before the event, so that whoever handles it already reads the new value.
        vote()->isMutableSelection = swichMutable->isOn();
        notifyEvent(0);
    }

private:
    void showVote() override { swichMutable->setOn(vote()->isMutableSelection); }
};

class CreateVoteValidateDaysCell : public CreateVoteSettingCell {
    Q_OBJECT
    FIELD(Ref<UIButton>, btnValidateDays)
public:
    Q_SLOT void chooseDays() { notifyEvent(0); }

private:
    void showVote() override;

    Subscription daysObservation;
};

class CreateVoteIsAnonymousCell : public CreateVoteSettingCell {
    Q_OBJECT
    FIELD(Ref<UISwitch>, switchAnonymous)
public:
    Q_SLOT void switched() {
        vote()->isAnonymous = switchAnonymous->isOn();
        notifyEvent(0);
    }

private:
    // The vote keeps this as a number, and anything but 0 turns the switch on.
    void showVote() override { switchAnonymous->setOn(vote()->isAnonymous != 0); }
};
