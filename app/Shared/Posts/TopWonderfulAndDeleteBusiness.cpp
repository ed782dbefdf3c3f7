#include "app/Shared/Posts/TopWonderfulAndDeleteBusiness.h"

#include "app/ZQ50API/Post/PostActions.h"
#include "app/ZQFramework/Business/Sending.h"
#include "app/ZQFramework/Network/RawAnswer.h"

AsyncTask<> TopWonderfulAndDeleteBusiness::setTopOrWonderfulWithMediaDigestId(qint64 postId,
                                                                              const QString& actionType) {
    const QString id = QString::number(postId);
    return sendOnce(*this, "mark " + id,
                    [&] { return RawAnswer::accepted(ZQ50API::topOrWonderful(id, actionType)); })
        .then(this, [=, this](const RawAnswer&) { setResultString(actionType); });
}

AsyncTask<> TopWonderfulAndDeleteBusiness::deletePostWithMediaDigestId(qint64 postId) {
    const QString id = QString::number(postId);
    return sendOnce(*this, "delete " + id, [&] { return RawAnswer::accepted(ZQ50API::deletePost(id)); })
        .then(this, [=, this](const RawAnswer& answer) {
            const qint64 deleted = answer.data["mediaDigestId"].toLongLong();
            setMediaDigestId(deleted ? deleted : postId);
        });
}

#include "moc_TopWonderfulAndDeleteBusiness.cpp"
