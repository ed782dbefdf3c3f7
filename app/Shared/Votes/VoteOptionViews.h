#pragma once

#include "app/ZQ50API/Post/PostRecords.h"
#include "app/ZQ50UI/Widgets/ShareBarView.h"
#include "app/ZQ50UI/Widgets/ZQXibView.h"
#include "platform/core/Subscription.h"
#include "platform/ui/UIImageView.h"
#include "platform/ui/UILabel.h"

inline const QColor voteGreen{121, 198, 32}; // of what the user has chosen

QString voteCountText(const VoteItemInfo& option); // "12 票"

// One option of a vote. It follows whether the option that it shows is chosen.
class VoteOptionView : public ZQXibView {
    Q_OBJECT
public:
    const Ref<VoteItemInfo>& voteInfo() const { return option; }
    void setVoteInfo(const Ref<VoteItemInfo>& option); // nothing changes nothing

protected:
    virtual void showOption() = 0;
    virtual void showChoice() = 0;

private:
    Ref<VoteItemInfo> option;
    Subscription choiceObservation;
};

// The option's text over a bar of its share of the votes.
class WordVoteOptionView : public VoteOptionView {
    Q_OBJECT
    FIELD(Ref<UILabel>, lblWordOption)
    FIELD(Ref<ShareBarView>, barView)
    FIELD(qint64, totalVoteCount) // for an option that doesn't know it; set before the option
public:
    WordVoteOptionView() { loadView(); }
    UIView* forgroundView() const { return barView->fillView.get(); }

protected:
    void showOption() override { lblWordOption->setText(voteInfo()->itemDesc); }
    void showChoice() override;
};

// The same beside a small picture.
class LeftImageVoteOptionView : public WordVoteOptionView {
    Q_OBJECT
    FIELD(Ref<UIImageView>, leftVoteImage)
public:
    LeftImageVoteOptionView() { loadView(); }

protected:
    void showOption() override;
};

// The option's picture over its text.
class ImageVoteOptionView : public VoteOptionView {
    Q_OBJECT
    FIELD(Ref<UIImageView>, voteItemImage)
    FIELD(Ref<UIImageView>, imgCheck)
    FIELD(Ref<UILabel>, lblVoteDesc)
    FIELD(Ref<UILabel>, lblTotalVoteCount)
    FIELD(Ref<UIView>, voteCountView)
public:
    enum Status { Choosing, Result, Preview };

    ImageVoteOptionView() { loadView(); }
    void configVoteStatus(Status status);

protected:
    void showOption() override;
    void showChoice() override;
};
