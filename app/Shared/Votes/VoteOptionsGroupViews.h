#pragma once

#include "app/Shared/Votes/VoteOptionViews.h"

// The first three options of a vote, as the rows of lists show them. No vote changes nothing.

class WordVoteOptionsGroupView : public ZQXibView {
    Q_OBJECT
    FIELD(QList<Ref<WordVoteOptionView>>, wordVoteOptionGroup)
public:
    WordVoteOptionsGroupView() { loadView(); }
    void setWordOptionListInfo(const Ref<VoteItemListInfo>& vote);
};

// Side by side.
class ImageVoteOptionsGroupView : public ZQXibView {
    Q_OBJECT
    FIELD(QList<Ref<ImageVoteOptionView>>, imageOptionViewList)
public:
    ImageVoteOptionsGroupView() { loadView(); }
    void setImageOptionListInfo(const Ref<VoteItemListInfo>& vote);
};

// One below the other.
class LeftImageVoteOptionsGroupView : public ZQXibView {
    Q_OBJECT
    FIELD(QList<Ref<LeftImageVoteOptionView>>, imageOptionViewList)
public:
    LeftImageVoteOptionsGroupView() { loadView(); }
    void setImageOptionListInfo(const Ref<VoteItemListInfo>& vote);
};
