#pragma once

#include "platform/core/AsyncTask.h"

#include <QVariantMap>

// A book's reading position and its marks in the cloud. All answer the "data" of the server's answer, on the
// main thread, or fail with its status; without an answer the code is 0.
namespace ZQ50API {
inline constexpr int cloudHasNewerMarks = 30003;

AsyncTask<QVariantMap> getBookCloudSyncReadProgressInfo(const QString& productId);
AsyncTask<QVariantMap> updateBookCloudSyncReadProgressInfo(const QString& productId,
                                                           const QVariantMap& progress);
// What has changed since that version.
AsyncTask<QVariantMap> getBookCloudSyncReadInfo(const QString& productId, qint64 versionTime);
AsyncTask<QVariantMap> updateBookCloudSyncReadInfo(const QString& productId, const QVariantList& markInfo,
                                                   const QVariantList& noteInfo, qint64 versionTime);
}
