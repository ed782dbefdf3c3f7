#pragma once

#include "app/Shared/Votes/VoteOptionViews.h"
#include "app/ZQ50UI/Table/ZQ50TableViewCell.h"
#include "platform/ui/UIButton.h"

// The rows of a vote's page that show its options.

// One word option; its model is a VoteItemInfo. A layout has the check mark, the count, or both.
class WordVoteDetailOptionCell : public ZQ50TableViewCell {
    Q_OBJECT
    FIELD(Ref<WordVoteOptionView>, wordVoteOptionView)
    FIELD(Ref<UIButton>, btnCheck)
    FIELD(Ref<UILabel>, lblVotedCount)
public:
    void setModel(const QVariant& model) override;

private:
    void showChoice(bool isChosen);

    Subscription choiceObservation;
};

class WordVoteDetailSelectOptionCell : public WordVoteDetailOptionCell {
    Q_OBJECT
};

// In the vote of an activity the standings show while one chooses.
class WordVoteDetailActiveSelectOptionCell : public WordVoteDetailOptionCell {
    Q_OBJECT
};

class WordVoteDetailVotedOptionCell : public WordVoteDetailOptionCell {
    Q_OBJECT
};

// One or two image options; its model is a list of VoteItemInfo. A tap on one sends its index and the option.
class ImageVoteDetailOptionCell : public ZQ50TableViewCell {
    Q_OBJECT
    FIELD(Ref<ImageVoteOptionView>, firstImageOptionView)
    FIELD(Ref<ImageVoteOptionView>, secondImageOptionView)
public:
    void awakeFromNib() override;
    void setModel(const QVariant& model) override;

protected:
    virtual ImageVoteOptionView::Status status() const = 0;
};

class ImageVoteDetailSelectOptionCell : public ImageVoteDetailOptionCell {
    Q_OBJECT
    ImageVoteOptionView::Status status() const override { return ImageVoteOptionView::Choosing; }
};

class ImageVoteDetailVotedOptionCell : public ImageVoteDetailOptionCell {
    Q_OBJECT
    ImageVoteOptionView::Status status() const override { return ImageVoteOptionView::Result; }
};
