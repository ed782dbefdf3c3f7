/*
 * Posts something into a bar as a new post. One set of parameters serves every kind of share, and
 * the sale and the book type join it only for the kinds that use them.
 */
#include "app/ZQ50API/Post/ShareToBar.h"

#include "app/ZQ50API/Post/PostRecords.h"
#include "app/ZQFramework/Network/RequestIds.h"
#include "app/ZQFramework/Network/ZQAPI.h"

AsyncTask<Ref<ShareToBarModel>> ZQ50API::shareToBarWithInfo(const ShareToBarInfo& info) {
    QVariantMap parameters{
        {"barId", info.barID},
        {"title", info.title},
        {"content", info.content},
        {"imgUrls", info.imgUrls},
        {"articleType", info.postType},
        {"cardType", info.cardType},
        {"shareSourceId", info.shareSourceId},
        {"sourceChannelId", info.sourceChannelId},
        {"targetSource", info.targetSource ? QString::number(*info.targetSource) : QString()},
        {"specialTopicName", info.specialTopicName},
        {"specialTopicUrl", info.specialTopicUrl},
    };
    // Kind 41 sends both saleID and bookType, 42 only the sale and 50 only the book type; for
    // other kinds neither key exists.
    const bool hasBoth = info.postType == BarPostListModel::SharedBook;
    if (hasBoth || info.postType == BarPostListModel::SharedSale) parameters["saleID"] = info.saleID;
    if (hasBoth || info.postType == BarPostListModel::SharedTypedBook) parameters["bookType"] = info.bookType;
    // Describes this share by its target and its content, for withRequestId. The same thing shared
    // into another bar gives another text; a changed title alone does not.
    const QStringList deed{"share",      info.barID,           info.shareSourceId, info.saleID,
                           info.imgUrls, info.specialTopicUrl, info.content};
    return ZQAPI::post<ShareToBarModel>("shareToBar", withRequestId(parameters, deed.join(' ')));
}

#include "moc_ShareToBar.cpp"
