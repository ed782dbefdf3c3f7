#include "app/Shared/Posts/TopWonderfulAndDeleteBusiness.h"

#include "app/ZQ50API/Post/PostActions.h"
#include "app/ZQFramework/Network/RawAnswer.h"

void TopWonderfulAndDeleteBusiness::setTopOrWonderfulWithMediaDigestId(qint64 postId,
                                                                       const QString& actionType) {
    RawAnswer::accepted(ZQ50API::topOrWonderful(QString::number(postId), actionType))
        .then(this, [=, this](const RawAnswer&) { setResultString(actionType); });
}

void TopWonderfulAndDeleteBusiness::deletePostWithMediaDigestId(qint64 postId) {
    RawAnswer::accepted(ZQ50API::deletePost(QString::number(postId)))
        .then(this, [=, this](const RawAnswer& answer) {
            const qint64 deleted = answer.data["mediaDigestId"].toLongLong();
            setMediaDigestId(deleted ? deleted : postId);
        });
}

#include "moc_TopWonderfulAndDeleteBusiness.cpp"
