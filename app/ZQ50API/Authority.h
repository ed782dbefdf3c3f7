#pragma once

#include "app/ZQFramework/Network/ZQAPI.h"

// A loan that lasts longer after a merge.
class ZQContinueLendUserEbook : public ZQModel {
    Q_OBJECT
    FIELD(QString, productId)
    FIELD(QString, created)
    FIELD(QString, duration)
};

class ZQMergeAuthorityRequest : public ZQ50Request {
    Q_OBJECT
    JSON_FIELD(QString, mergeCustAccountErrorCode, "data.mergeCustAccountErrorCode?")
    JSON_FIELD(QString, mergeUserTradeInfoErrorCode, "data.mergeUserTradeInfoErrorCode?")
    JSON_FIELD(QString, orderFormAuthorityErrorCode, "data.orderFormAuthorityErrorCode?")
    JSON_FIELD(QList<Ref<ZQContinueLendUserEbook>>, continuousLendUserEbookList,
               "data.continuousLendUserEbookList?")
};

class ZQNeedMergeAccountRequest : public ZQ50Request {
    Q_OBJECT
    JSON_FIELD(qint64, needMerger, "data.needMerger") // 1: the old login owns something
};

namespace ZQ50API {
AsyncTask<Ref<ZQNeedMergeAccountRequest>> getNeedMergeAccount(const QString& oldToken);
// What the old login owns goes over to the new one.
AsyncTask<Ref<ZQMergeAuthorityRequest>> mergAuthority(const QString& oldToken, const QString& newToken);
}
