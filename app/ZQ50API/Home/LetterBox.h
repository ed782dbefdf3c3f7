#pragma once

#include "app/ZQFramework/Network/ZQRequest.h"
#include "platform/core/AsyncTask.h"

// A message that the seller has pushed.
class ZQAPNSModel : public ZQModel {
    Q_OBJECT
    // One message that lacks something must not cost the others.
    JSON_FIELD(QString, title, "?")
    JSON_FIELD(QString, descriptionCustom, "description?")
    JSON_FIELD(QString, isBroadcast, "?")
    JSON_FIELD(QString, customContent, "?") // JSON with its target's "type", "id", "img" and "subId"
    JSON_FIELD(quint64, time, "?")
    JSON_FIELD(qint64, planId, "?")
};

class ZQAPNSRequest : public ZQ50Request {
    Q_OBJECT
    JSON_FIELD(QList<Ref<ZQAPNSModel>>, pushModels, "data.messageList?") // newest first
};

namespace ZQ50API {
// Those that came after a time, which may be null.
AsyncTask<Ref<ZQAPNSRequest>> fetchAPNSNotifications(const QVariant& time, int pageSize);
AsyncTask<Ref<ZQ50Request>> getOpenNotification(const QString& planId);
}
