/*
 * Uploads reading times and single sittings together in one posted batch, under an id that the
 * caller chooses.
 */
#include "app/ZQ50API/ReadDuration.h"

#include "app/ZQFramework/Category/ZQUtilities.h"
#include "app/ZQFramework/Network/ZQAPI.h"

AsyncTask<Ref<ZQ50Request>> ZQ50API::uploadReadDuration(const QVariantList& readingTimes,
                                                        const QVariantList& readPeriods,
                                                        const QString& requestId) {
    // The id goes in the second argument, apart from the lists, which become JSON text in the
    // third.
    const auto param =
        ZQNetworkParam::paramForAPI("batchUpdateBookCloudSyncReadingTime", {{"requestId", requestId}},
                                    {{"readingTimes", ZQJSONStringFromObject(readingTimes)},
                                     {"timeIntervals", ZQJSONStringFromObject(readPeriods)}});
    return ZQAPI::postWithParam<ZQ50Request>(param);
}
