#pragma once

#include "app/ZQFramework/Network/ZQRequest.h"
#include "platform/core/AsyncTask.h"

class ZQActivityMedia : public ZQModel {
    Q_OBJECT
    FIELD(QString, authorName)
    FIELD(QString, coverPic)
    FIELD(QString, mediaId)
    FIELD(QString, title)
    FIELD(quint64, price)
};

// A campaign that gives bells, books or both.
class ZQActivity : public ZQModel {
    Q_OBJECT
    FIELD(QString, activityCode)
    FIELD(QString, activityDesc)
    FIELD(QString, activityId)
    FIELD(QString, activityName)
    FIELD(QString, grantType) // "book", "all", or else bells
    FIELD(quint64, itemType)
    FIELD(QList<Ref<ZQActivityMedia>>, mediasVo)
};

class ZQActivityRequest : public ZQ50Request {
    Q_OBJECT
    JSON_FIELD(QList<Ref<ZQActivity>>, activitys, "data.activitys")
};

namespace ZQ50API {
AsyncTask<Ref<ZQActivityRequest>> checkCurrentActivity();
AsyncTask<Ref<ZQ50Request>> receiveActivityReward(const QString& activityId);
AsyncTask<QVariant> receiveBellWithActivityId(const QString& activityId); // the same, for a RawAnswer
}
