/*
 * Reads and writes a book's reading position and marks in the cloud. Each call starts a request
 * for an untyped answer and hands it to syncData, which turns it into the plain data map or an
 * error. Lists go out as JSON text inside an ordinary parameter.
 */
#include "app/ZQ50API/Reading/CloudSync.h"

#include "app/ZQFramework/Network/RawAnswer.h"
#include "app/ZQFramework/Network/ZQAPI.h"

#include <QJsonDocument>

namespace {
// An empty list still gives a JSON array, not an empty text.
QString indentedJson(const QVariantList& list) {
    return QString::fromUtf8(QJsonDocument::fromVariant(list).toJson());
}

AsyncTask<QVariantMap> syncData(const AsyncTask<QVariant>& request) {
    // onMainThread stands before continueWith, so that the check below runs there too.
    return request.onMainThread().continueWith(nullptr, [](const AsyncTask<QVariant>& ended) {
        const RawAnswer answer(ended.result());
        if (answer.isAccepted()) return AsyncTask<QVariantMap>::withValue(answer.data);
        // The server's code is passed on unchanged, so a refusal with 30003 can be compared with
        // cloudHasNewerMarks. An answer without a code gives 0.
        return AsyncTask<QVariantMap>::withError({"com.velmora", answer.code.value_or(0), answer.message});
    });
}
}

AsyncTask<QVariantMap> ZQ50API::getBookCloudSyncReadProgressInfo(const QString& productId) {
    return syncData(ZQAPI::get<QVariant>("getBookCloudSyncReadProgressInfo", {{"productId", productId}}));
}

AsyncTask<QVariantMap> ZQ50API::updateBookCloudSyncReadProgressInfo(const QString& productId,
                                                                    const QVariantMap& progress) {
    // The position is a single map, but it is sent as a list of one: {"a": 1} goes out as [{"a":
    // 1}].
    return syncData(ZQAPI::post<QVariant>(
        "updateBookCloudSyncReadProgressInfo",
        {{"productId", productId}, {"progressInfo", indentedJson(QVariantList{QVariant(progress)})}}));
}

AsyncTask<QVariantMap> ZQ50API::getBookCloudSyncReadInfo(const QString& productId, qint64 versionTime) {
    return syncData(ZQAPI::get<QVariant>("getBookCloudSyncReadInfo",
                                         {{"productId", productId}, {"versionTime", versionTime}}));
}

AsyncTask<QVariantMap> ZQ50API::updateBookCloudSyncReadInfo(const QString& productId,
                                                            const QVariantList& markInfo,
                                                            const QVariantList& noteInfo,
                                                            qint64 versionTime) {
    return syncData(
        ZQAPI::post<QVariant>("updateBookCloudSyncReadInfo", {{"productId", productId},
                                                              {"markInfo", indentedJson(markInfo)},
                                                              {"noteInfo", indentedJson(noteInfo)},
                                                              {"versionTime", versionTime}}));
}
