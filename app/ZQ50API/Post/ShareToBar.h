#pragma once

#include "app/ZQ50API/Discover/ArticleRecords.h"
#include "platform/core/AsyncTask.h"

// Something that is about to be shared into a bar.
struct ShareToBarInfo {
    QString barID;
    QString title;
    QString content;
    QString imgUrls;      // one address, or none
    quint64 postType = 0; // a BarPostListModel::Kind
    quint64 cardType = 0;
    QString shareSourceId;
    QString saleID;
    quint64 bookType = 0;
    QString sourceChannelId;
    std::optional<ArticleKind::Kind> targetSource; // an article's column
    QString specialTopicName;
    QString specialTopicUrl;
};

class ShareToBarModel : public ZQ50Request {
    Q_OBJECT
    JSON_FIELD(QString, mediaDigestId, "data.mediaDigestId") // of the new post
};

namespace ZQ50API {
AsyncTask<Ref<ShareToBarModel>> shareToBarWithInfo(const ShareToBarInfo& info);
}
