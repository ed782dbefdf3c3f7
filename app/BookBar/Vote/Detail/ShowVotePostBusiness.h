#pragma once

#include "app/ZQ50API/Post/PostRecords.h"
#include "app/ZQ50UI/Table/ZQ50TableViewCellViewModel.h"

// A vote as its page shows it: its rows, and the options that are chosen and not yet sent.
class ShowVotePostBusiness : public Object {
    Q_OBJECT
public:
    using Options = QList<Ref<VoteItemInfo>>;

    const Ref<BarPostListModel>& postDetailModel() const { return post; }
    void setPostDetailModel(const Ref<BarPostListModel>& post); // nothing is chosen in it
    void renew(const Ref<BarPostListModel>& newPost); // what is chosen stays so as long as one can vote
    void takeCounts(const VoteItemListInfo& now);     // and the voters; the rows stay

    CellViewModels showWordPostUserInterface() const;
    CellViewModels showImagePostUserInterface() const;

    // In the order of their choosing. One too many pushes the earliest out.
    const Options& selectedOption() const { return chosen; }
    void toggleOption(const Ref<VoteItemInfo>& option);

private:
    CellViewModels rowsBelowOptions() const;
    bool showsVoters() const;

    Ref<BarPostListModel> post;
    Options chosen;
};
