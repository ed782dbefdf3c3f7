/*
 * Publishes votes, casts them and lists who has voted. Casting and listing are plain typed
 * requests. Publishing takes the raw answer first, because a refusal over words must still reach
 * the caller as a decoded model.
 */
#include "app/ZQ50API/Post/Votes.h"

#include "app/ZQFramework/Network/RawAnswer.h"
#include "app/ZQFramework/Network/Refusals.h"
#include "app/ZQFramework/Network/RequestIds.h"
#include "app/ZQFramework/Network/ZQAPI.h"

AsyncTask<Ref<CreateVotePostRequest>>
ZQ50API::publishVoteArticleWithParameter(const QVariantMap& parameters) {
    return ZQAPI::post<QVariant>("publishVoteArticle", withRequestId(parameters))
        .then(nullptr, [](const QVariant& json) {
            const RawAnswer answer(json);
            // Both parts are needed: the code for refused words with "a;b" in isIllegalWords is
            // decoded without an error, while the same code with no words named is an ordinary
            // failure.
            const bool namesWords =
                answer.code == Refusal::IllegalWords && !answer.data["isIllegalWords"].toString().isEmpty();
            const Error refusal = answer.refusal("服务器错误");
            // Keeps the refusal's code and message but puts them under a fixed domain, with the
            // message filling both text fields.
            const Error failure{"domain:-1", refusal.code, refusal.message, refusal.message};
            return answer.decoded<CreateVotePostRequest>(answer.isAccepted() || namesWords ? Error()
                                                                                           : failure);
        });
}

AsyncTask<Ref<VoteResultRequest>> ZQ50API::votePostWithMediaId(const QString& postId,
                                                               const QString& itemsIds) {
    return ZQAPI::get<VoteResultRequest>("vote",
                                         withRequestId({{"mediaDigestId", postId}, {"itemsIds", itemsIds}}));
}

// Callers count pages from 0 and the server is asked from 1, so pageIndex 0 sends pageNo 1.
AsyncTask<Ref<VotedPeopleRequest>> ZQ50API::loadVotedPeopleListWithMediaId(const QString& postId,
                                                                           int pageIndex) {
    return ZQAPI::get<VotedPeopleRequest>("queryVoteUsers",
                                          {{"mediaDigestId", postId}, {"pageNo", pageIndex + 1}});
}

#include "moc_Votes.cpp"
