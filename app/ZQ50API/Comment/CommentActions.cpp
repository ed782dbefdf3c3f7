#include "app/ZQ50API/Comment/CommentActions.h"

#include "app/ZQFramework/Network/RawAnswer.h"
#include "app/ZQFramework/Network/RequestIds.h"
#include "app/ZQFramework/Network/ZQAPI.h"

namespace {
// Requests that run side by side, however alike they are.
template <typename Answer>
AsyncTask<Ref<Answer>> loadBesideOthers(const QString& action, const QVariantMap& parameters) {
    const auto param = ZQNetworkParam::paramForAPI(action, ZQNetworkParam::onlyGiven(parameters));
    param->cacheKey = action + '-' + QVariant(parameters.values()).toStringList().join('-');
    param->setRandomIdentifier();
    return ZQAPI::loadWithParam<Answer>(param);
}
}

AsyncTask<Ref<CommentListRequest>> ZQ50API::loadGetCommentListWithCommentId(const QString& commentId,
                                                                            TargetSource::Kind targetSource,
                                                                            const QString& targetId,
                                                                            int pageNum) {
    if (commentId.isNull() || targetId.isNull()) return AsyncTask<Ref<CommentListRequest>>::cancelled();
    const QVariantMap parameters{{"commentId", commentId},
                                 {"targetSource", targetSource},
                                 {"targetId", targetId},
                                 {"pageNum", pageNum}};
    const QString key =
        QString("getCommentList-%1-%2-%3-%4").arg(commentId).arg(targetSource).arg(targetId).arg(pageNum);
    return ZQAPI::get<CommentListRequest>("getCommentListV2", parameters, key);
}

AsyncTask<Ref<GetCommentReplyListRequest>>
ZQ50API::loadGetCommentReplyListWithCommentId(const QString& commentId, TargetSource::Kind targetSource,
                                              const QString& targetId) {
    return loadBesideOthers<GetCommentReplyListRequest>(
        "getCommentReplyList",
        {{"commentId", commentId}, {"targetSource", targetSource}, {"targetId", targetId}});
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
    };
    if (!comment.replyId.isNull()) parameters["replyId"] = comment.replyId;
    return ZQAPI::get<QVariant>("addComment", withRequestId(parameters))
        .then(nullptr, [](const QVariant& json) {
            const RawAnswer answer(json);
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
    return loadBesideOthers<DelCommentRequest>("delComment", parameters);
}

AsyncTask<Ref<PraiseCommentRequest>> ZQ50API::praiseCommentWithTargetId(const QString& targetId,
                                                                        int commentType,
                                                                        TargetSource::Kind targetSource,
                                                                        bool isAnonymous) {
    if (targetId.isNull()) return AsyncTask<Ref<PraiseCommentRequest>>::cancelled();
    const QVariantMap parameters{{"targetId", targetId},
                                 {"commentType", commentType},
                                 {"targetSource", targetSource},
                                 {"isAnonymous", isAnonymous}};
    return ZQAPI::get<PraiseCommentRequest>("praiseComment", parameters);
}

AsyncTask<Ref<MakeTopWonderfulRequest>>
ZQ50API::makeCommentTopOrWonderfulWithCommentId(const QString& commentId, const QString& actionType) {
    return ZQAPI::get<MakeTopWonderfulRequest>("topAndWonderfulComment",
                                               {{"commentId", commentId}, {"actionType", actionType}});
}

#include "moc_CommentActions.cpp"
