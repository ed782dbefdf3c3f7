/*
 * Sends a vote for the chosen options and loads the list of voters page by page. Both return a
 * task for the caller to wait on; a loaded page is also kept as votedPeopleRequest.
 */
#include "app/BookBar/Vote/Detail/DoVotePostBusiness.h"

#include "app/ZQ50UI/Table/ZQ50TableViewCellViewModel.h"
#include "app/ZQFramework/Business/Sending.h"

AsyncTask<Ref<VoteResultRequest>>
DoVotePostBusiness::doVotePostWithMediaId(const QString& postId,
                                          const QList<Ref<VoteItemInfo>>& selectedItems) {
    if (selectedItems.isEmpty()) return AsyncTask<Ref<VoteResultRequest>>::cancelled();
    QStringList ids;
    // Options without an ID are left out; the others go as one text, such as "12,15".
    for (const Ref<VoteItemInfo>& option : selectedItems)
        if (!option->articleItemsId.isEmpty()) ids << option->articleItemsId;
    return sendOnce(*this, "vote", [&] { return ZQ50API::votePostWithMediaId(postId, ids.join(',')); });
}

AsyncTask<> DoVotePostBusiness::loadVotedPeopleListWithMediaDigestId(const QString& postId,
                                                                     const QVariant& pageIndex) {
    constexpr int pageSize = 10;
    // Pages count from 0, and an empty index means the first.
    const int index = pageIndex.toInt();
    return loadPage(pageIndex, ZQ50API::loadVotedPeopleListWithMediaId(postId, index),
                    [=, this](const auto& answer) {
                        setVotedPeopleRequest(answer);
                        CellViewModels rows;
                        for (const Ref<VotedUsers>& voter : answer->users)
                            rows << ZQ50TableViewCellViewModel::modelWithNib("VotedPeopleCell", voter);
                        // Rows so far against the total: 10 rows at index 2 make 30, so with 35
                        // voters there is more; the next 5 make 35, and the list ends.
                        return ListPart::byNumber(rows, rows.size() + index * pageSize < answer->userCount);
                    });
}

#include "moc_DoVotePostBusiness.cpp"
