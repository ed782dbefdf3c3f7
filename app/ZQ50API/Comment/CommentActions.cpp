/*
 * Sends what users do with comments: read, write, delete, praise and mark them. Each function
 * packs its arguments into named parameters and hands back a task with the decoded answer. Most
 * leave the judging of the answer to the network layer; addComment takes the raw JSON instead,
 * because one kind of refusal must reach the caller as a result.
 */
#include "app/ZQ50API/Comment/CommentActions.h"

#include "app/ZQ50API/CacheKeys.h"
#include "app/ZQFramework/Network/RawAnswer.h"
#include "app/ZQFramework/Network/RequestIds.h"

AsyncTask<Ref<CommentListRequest>> ZQ50API::loadGetCommentListWithCommentId(const QString& commentId,
                                                                            TargetSource::Kind targetSource,
                                                                            const QString& targetId,
                                                                            int pageNum) {
    // Only null stops the request. An empty string that isn't null passes, and so does "0", which
    // asks for the first page.
    if (commentId.isNull() || targetId.isNull()) return AsyncTask<Ref<CommentListRequest>>::cancelled();
    const QVariantMap parameters{{"commentId", commentId},
                                 {"targetSource", targetSource},
                                 {"targetId", targetId},
                                 {"pageNum", pageNum}};
    // All four parameters are in the key, so that different pages or targets don't share one: the
    // first page of post 55 gives "getCommentList-0-1000-55-1". A new parameter that changes the
    // answer belongs in it too.
    const QString key =
        QString("getCommentList-%1-%2-%3-%4").arg(commentId).arg(targetSource).arg(targetId).arg(pageNum);
    return ZQAPI::get<CommentListRequest>("getCommentListV2", parameters, key);
}

AsyncTask<Ref<GetCommentReplyListRequest>>
ZQ50API::loadGetCommentReplyListWithCommentId(const QString& commentId, TargetSource::Kind targetSource,
                                              const QString& targetId) {
    return getKeyed<GetCommentReplyListRequest>(
        "getCommentReplyList",
        ZQNetworkParam::onlyGiven(
            {{"commentId", commentId}, {"targetSource", targetSource}, {"targetId", targetId}}));
}

AsyncTask<Ref<AddCommentRequest>> ZQ50API::addComment(const NewComment& comment) {
    QVariantMap parameters{
        {"targetId", comment.targetId},
        {"content", comment.content},
        {"commentParentId", comment.commentParentId},
        {"targetSource", comment.targetSource},
        {"isAnonymous", comment.isAnonymous},
        {"replyCommentId", comment.replyCommentId},
        {"images", comment.imageUrls},
        {"requestId", comment.requestId},
    };
    // Left out for a reply to the top comment itself. The test is for null, so an empty string
    // would be sent.
    if (!comment.replyId.isNull()) parameters["replyId"] = comment.replyId;
    // Asked for as a plain QVariant, so that the code of the answer can be looked at before it is
    // decoded.
    return ZQAPI::get<QVariant>("addComment", withRequestId(parameters))
        .then(nullptr, [](const QVariant& json) {
            const RawAnswer answer(json);
            // Code 40003 counts as a result: the task succeeds, isRefused is true and
            // isIllegalWords can name the words. Any other code that isn't accepted passes its
            // refusal on as the error. Callers must therefore ask isRefused before they treat the
            // comment as posted.
            const bool isResult = answer.isAccepted() || answer.code == AddCommentRequest::illegalWords;
            return answer.decoded<AddCommentRequest>(isResult ? Error() : answer.refusal());
        });
}

AsyncTask<Ref<DelCommentRequest>> ZQ50API::delCommentWithCommentId(const QString& commentId,
                                                                   const QString& commentParentId,
                                                                   TargetSource::Kind targetSource,
                                                                   const QString& targetId) {
    const QVariantMap parameters{{"commentId", commentId},
                                 {"commentParentId", commentParentId},
                                 {"targetSource", targetSource},
                                 {"targetId", targetId}};
    return getKeyed<DelCommentRequest>("delComment", ZQNetworkParam::onlyGiven(parameters));
}

AsyncTask<Ref<PraiseCommentRequest>> ZQ50API::praiseCommentWithTargetId(const QString& targetId,
                                                                        int commentType,
                                                                        TargetSource::Kind targetSource,
                                                                        bool isAnonymous) {
    // The other arguments are plain values that can't be null, so this is the only test.
    if (targetId.isNull()) return AsyncTask<Ref<PraiseCommentRequest>>::cancelled();
    const QVariantMap parameters{{"targetId", targetId},
                                 {"commentType", commentType},
                                 {"targetSource", targetSource},
                                 {"isAnonymous", isAnonymous}};
    return ZQAPI::get<PraiseCommentRequest>("praiseComment", parameters);
}

AsyncTask<Ref<MakeTopWonderfulRequest>>
ZQ50API::makeCommentTopOrWonderfulWithCommentId(const QString& commentId, const QString& actionType) {
    // Setting a mark and taking it back are the same call; actionType alone tells them apart.
    return ZQAPI::get<MakeTopWonderfulRequest>("topAndWonderfulComment",
                                               {{"commentId", commentId}, {"actionType", actionType}});
}

#include "moc_CommentActions.cpp"
