#pragma once

#include <QString>

inline const QString BookShelfDidAppearNotification = "BookShelfDidAppearNotification"; // with the tab's page
inline const QString BookShelfRefresh = "BookShelfRefresh"; // the shelf reads its rows again
// With the record of a store book that is removed.
inline const QString kDeleteEbookToshelfNotification = "kDeleteEbookToshelfNotification";

// With the book's record. A failed transfer has "code" and "message", a refusal also "status" and "buyInfo".
inline const QString DownloadBookFileCompletedNotification = "DownloadBookFileCompletedNotification";
inline const QString DownloadBookFileFailedNotification = "DownloadBookFileFailedNotification";
inline const QString DownloadBookFilePausedNotification = "DownloadBookFilePausedNotification";
