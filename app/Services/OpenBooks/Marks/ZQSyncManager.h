#pragma once

#include "platform/core/AsyncTask.h"

#include <QHash>
#include <QVariantMap>

#include <mutex>
#include <optional>

class ZQBookMark;
class ZQEBook;
class ZQKernel;
class ZQReadBook;

// Keeps reading positions and marks in step with the cloud, one book at a time and on request. Tasks end on
// the main thread; one that fails has stored nothing.
class ZQSyncManager {
public:
    enum Permission { Allowed = 0, NoAccount = -1, SwitchedOffOrOffline = -2, OnlyInWifi = -3 };

    // The titles of a book's chapters by their outlineIndex; nothing once the book is no longer open.
    using ChapterNames = std::function<std::optional<QHash<qint64, QString>>()>;

    static ZQSyncManager& sharedManager();

    Permission canAutoSync() const;
    static bool isOfCloud(const ZQEBook& book);     // a whole book of the store
    bool canSyncForBook(const ZQEBook& book) const; // one that is the user's, though maybe also another's

    AsyncTask<QVariantMap> downloadReadProgress(const QString& bookId); // empty when the cloud has none
    // The position at which the book opens here, unless it is given. One that couldn't be sent stays unsent,
    // also over restarts. It is cancelled where another device has left a further one that this device hasn't
    // seen.
    AsyncTask<> uploadReadProgress(const Ref<ZQReadBook>& book, const Ref<ZQBookMark>& position = {});
    bool isUnseen(const QVariantMap& progressInCloud, const ZQReadBook& book) const;
    bool isReadProgressUnsent(const QString& bookId) const;
    void setReadProgressUnsent(const QString& bookId, bool isUnsent);
    // Drops marks in chapters that the book doesn't have. Is cancelled when the book has been closed.
    AsyncTask<> downloadBookMarks(const QString& bookId, const ChapterNames& chapterNames);
    AsyncTask<> uploadBookMarks(const QString& bookId); // fails with cloudHasNewerMarks before a download
    AsyncTask<> sendBookMarks(const QString& bookId, const ChapterNames& chapterNames); // after that, too
    static QHash<qint64, QString> chapterNamesIn(ZQKernel& kernel);

    // Positions and marks, of all books on the shelf.
    void sendWhatIsUnsent(QString (*fileOf)(const ZQEBook&));

    // In seconds since 1970; the earliest one is kept. 0: not known.
    void saveStartReadTime(qint64 time, const QString& bookId);
    qint64 startReadTimeForBook(const QString& bookId) const;

    qint64 syncVersionTimeForBook(const QString& bookId) const;
    // For a book whose marks have been removed: answers that are under way then store nothing.
    void resetSyncVersionTimeForBook(const QString& bookId);
    void resetSyncVersionTimes(); // of all books: marks were lost here, and the cloud still has them

private:
    AsyncTask<> sendReadProgress(const Ref<ZQReadBook>& book, const Ref<ZQBookMark>& position,
                                 qint64 endTimeInCloud);
    int resetCount(const QString& bookId);
    AsyncTask<> store(const QString& bookId, int resets, qint64 versionTime, std::function<bool()> write);

    std::mutex mutex; // guards the next one
    QHash<QString, int> resetCounts;
};
