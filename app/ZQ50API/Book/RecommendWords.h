#pragma once

#include "app/ZQFramework/Category/ShownName.h"
#include "app/ZQFramework/Network/ZQRequest.h"
#include "platform/core/AsyncTask.h"

// What somebody has written in a book's favour.
class Result : public ZQModel {
    Q_OBJECT
    FIELD(QString, channelId)
    FIELD(QString, content)
    FIELD(QString, digestIcon)
    FIELD(QString, digestId)
    FIELD(qint64, digestType)
    FIELD(Ref<UserBaseInfo>, userBaseInfo)
    Q_PROPERTY(QString writer READ writer)
public:
    QString writer() const { return shownName(userBaseInfo ? userBaseInfo->nickName : QString()); }
};

class GetMediaRecmdWordsRequest : public ZQ50Request {
    Q_OBJECT
    JSON_FIELD(QList<Ref<Result>>, result, "data.result")
    JSON_FIELD(qint64, total, "data.total")
    FIELD(QString, editorRecommend)
};

namespace ZQ50API {
AsyncTask<Ref<GetMediaRecmdWordsRequest>>
loadGetMediaRecmdWordsWithStart(qint64 start, qint64 end, const QString& mediaId, const QString& productId);
}
