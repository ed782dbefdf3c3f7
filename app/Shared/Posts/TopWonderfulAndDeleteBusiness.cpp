#include "app/Shared/Posts/TopWonderfulAndDeleteBusiness.h"

#include "app/ZQ50API/Post/PostActions.h"
#include "app/ZQ50UI/Widgets/ZQHUD.h"
#include "app/ZQFramework/Network/RawAnswer.h"
#include "platform/core/Log.h"

void TopWonderfulAndDeleteBusiness::setTopOrWonderfulWithMediaDigestId(qint64 postId,
                                                                       const QString& actionType) {
    whenAccepted(ZQ50API::topOrWonderful(QString::number(postId), actionType),
                 [=, this](const QVariantMap&) { setResultString(actionType); });
}

void TopWonderfulAndDeleteBusiness::deletePostWithMediaDigestId(qint64 postId) {
    whenAccepted(ZQ50API::deletePost(QString::number(postId)), [=, this](const QVariantMap& data) {
        const qint64 deleted = data["mediaDigestId"].toLongLong();
        setMediaDigestId(deleted ? deleted : postId);
    });
}

void TopWonderfulAndDeleteBusiness::whenAccepted(const AsyncTask<Ref<ZQNetworkingResult>>& request,
                                                 const std::function<void(const QVariantMap&)>& accepted) {
    request.continueWith(this, [accepted](const AsyncTask<Ref<ZQNetworkingResult>>& ended) {
        if (!ended.succeeded()) {
            LogInfo("贴子操作失败 -- > %1", ended.error());
            return;
        }
        const RawAnswer answer(ended.result());
        if (answer.isAccepted())
            accepted(answer.data);
        else if (!answer.whole.isEmpty())
            ZQHUD::alertWithMessage(answer.refusal("操作失败").message);
    });
}

#include "moc_TopWonderfulAndDeleteBusiness.cpp"
