#pragma once

#include "app/ZQFramework/Network/ZQRequest.h"
#include "platform/core/AsyncTask.h"

namespace ZQ50API {
// How long each book was read, and the single sittings; all in milliseconds. The server adds them up, so what
// is sent again keeps its id.
AsyncTask<Ref<ZQ50Request>> uploadReadDuration(const QVariantList& readingTimes,
                                               const QVariantList& readPeriods, const QString& requestId);
}
