#pragma once

#include "app/ZQFramework/Network/ZQRequest.h"
#include "platform/core/AsyncTask.h"

// A campaign's banner and web page.
class ZQActivityInfo : public ZQModel {
    Q_OBJECT
    FIELD(qint64, auditionStage)
    FIELD(quint64, beginTime)
    FIELD(QString, configId)
    FIELD(qint64, configType) // where it is shown
    FIELD(QString, descs)
    FIELD(quint64, endTime)
    FIELD(QString, imgUrl)
    FIELD(QString, name)
    FIELD(QString, url)
};

class ZQGetActivityListRequest : public ZQ50Request {
    Q_OBJECT
    JSON_FIELD(QList<Ref<ZQActivityInfo>>, activity, "data.activity")
};

namespace ZQ50API {
AsyncTask<Ref<ZQGetActivityListRequest>> loadGetActivityListWithConfigType(int configType);
AsyncTask<Ref<ZQ50Request>> channelBatchSubscribe(const QString& channelIds); // parted by commas
}
