#pragma once

#include "app/Shared/Votes/VoteOptionViews.h"

// The first three options of a vote, as the rows of lists show them. It follows what the user votes. No vote
// changes nothing.
class VoteOptionsGroupView : public ZQXibView {
protected:
    void follow(const Ref<VoteItemListInfo>& vote);
    virtual void show(const VoteItemListInfo& vote) = 0;

private:
    Subscription following;
};

class WordVoteOptionsGroupView : public VoteOptionsGroupView {
    Q_OBJECT
    FIELD(QList<Ref<WordVoteOptionView>>, wordVoteOptionGroup)
public:
    WordVoteOptionsGroupView() { loadView(); }
    void setWordOptionListInfo(const Ref<VoteItemListInfo>& vote) { follow(vote); }

protected:
    void show(const VoteItemListInfo& vote) override;
};

// Side by side.
class ImageVoteOptionsGroupView : public VoteOptionsGroupView {
    Q_OBJECT
    FIELD(QList<Ref<ImageVoteOptionView>>, imageOptionViewList)
public:
    ImageVoteOptionsGroupView() { loadView(); }
    void setImageOptionListInfo(const Ref<VoteItemListInfo>& vote) { follow(vote); }

protected:
    void show(const VoteItemListInfo& vote) override;
};

// One below the other.
class LeftImageVoteOptionsGroupView : public VoteOptionsGroupView {
    Q_OBJECT
    FIELD(QList<Ref<LeftImageVoteOptionView>>, imageOptionViewList)
public:
    LeftImageVoteOptionsGroupView() { loadView(); }
    void setImageOptionListInfo(const Ref<VoteItemListInfo>& vote) { follow(vote); }

protected:
    void show(const VoteItemListInfo& vote) override;
};
