#pragma once

#include "app/ZQFramework/Network/ZQAPI.h"

// How many items of the discover tab's two columns the user has not seen.
class DiscoverListRequest : public ZQ50Request {
    Q_OBJECT
    JSON_FIELD(qint64, fpHasNew, "data.fpHasNew")
    JSON_FIELD(qint64, qxdHasNew, "data.qxdHasNew")
};

namespace ZQ50API {
// The times, in milliseconds since 1970, are those when the columns were last read.
AsyncTask<Ref<DiscoverListRequest>> getDiscoveryHomePageInfo(const QString& qxdTime, const QString& fpTime);
}
