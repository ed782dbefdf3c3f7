#pragma once

#include "app/ZQ50API/Post/PostRecords.h"
#include "app/ZQ50API/Post/Votes.h"
#include "app/ZQFramework/Business/ZQBusiness.h"

// Votes, and lists those who have.
class DoVotePostBusiness : public ZQSupportPagingAndHeaderBusiness {
    Q_OBJECT
    OBSERVED(Ref<VotedPeopleRequest>, votedPeopleRequest, setVotedPeopleRequest) // of the last page

public:
    // Cancelled without options, and while an earlier vote is under way.
    AsyncTask<Ref<VoteResultRequest>> doVotePostWithMediaId(const QString& postId,
                                                            const QList<Ref<VoteItemInfo>>& selectedItems);
    // The model becomes the rows of that page.
    AsyncTask<> loadVotedPeopleListWithMediaDigestId(const QString& postId, const QVariant& pageIndex);
};
