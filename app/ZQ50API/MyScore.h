#pragma once

#include "app/ZQFramework/Network/ZQAPI.h"

// One change of the user's points.
class ZQScoreItem : public ZQModel {
    Q_OBJECT
    FIELD(quint64, integralItemsId) // the cursor
    FIELD(qint64, integral)
    FIELD(QString, actionTypeDesc) // the reason
    FIELD(double, creationDate)    // in milliseconds since 1970
    FIELD(quint64, actionType)
    JSON_FIELD(QString, custId, "?")
    JSON_FIELD(QString, platformNo, "?")
    JSON_FIELD(QString, deviceType, "?")
};

class ZQMyScoreRequest : public ZQ50Request {
    Q_OBJECT
    JSON_FIELD(QList<Ref<ZQScoreItem>>, scoreList, "data.accountIntegralList")
    JSON_FIELD(quint64, totalScore, "data.accountIntegralTotal")
};

namespace ZQ50API {
AsyncTask<Ref<ZQMyScoreRequest>> loadUserScore(quint64 lastId, quint64 pageSize); // 0: from the newest
}
