#pragma once

#include "app/Shared/Posts/PostRowCell.h"
#include "app/Shared/Votes/VoteOptionsGroupViews.h"

// The row of a vote: its first three options, and a line that says how many there are and whether it is open.
class BasePostCell : public PostRowCell {
    Q_OBJECT
    FIELD(Ref<UILabel>, lblTotalOptionCount)
protected:
    QString titleOfPost() const override { return "［投票］" + post()->title; }
    void showBody() override;
    virtual void showOptions(const Ref<VoteItemListInfo>& vote) = 0; // null for a post without
};

class WordVotePostCell : public BasePostCell {
    Q_OBJECT
    FIELD(Ref<WordVoteOptionsGroupView>, wordOptionView)

protected:
    void showOptions(const Ref<VoteItemListInfo>& vote) override;
};

class ImageVotePostCell : public BasePostCell {
    Q_OBJECT
    FIELD(Ref<ImageVoteOptionsGroupView>, imageOptionsGroupView)
public:
    void awakeFromNib() override;
    UIImageView* pictureView(int index) const override;

protected:
    void showOptions(const Ref<VoteItemListInfo>& vote) override;

private:
    void tapOption(int index);
};
