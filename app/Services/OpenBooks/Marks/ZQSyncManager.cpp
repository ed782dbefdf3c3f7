/*
 * Exchanges reading positions and marks with the cloud through chains of tasks, and keeps what it
 * must remember between runs in ZQGlobal under keys of the current owner. A position is sent only
 * after the cloud's has been fetched and compared. Marks are sent with the version time last
 * stored for the book; if the cloud refuses because it has newer ones, they are downloaded, merged
 * and sent once more. Each chain that writes marks notes the owner and the book's reset count at
 * its start, and gives up when either has changed by the time the answer is there. Rows are
 * written in the background, and the version time follows on the main thread.
 */
#include "app/Services/OpenBooks/Marks/ZQSyncManager.h"

#include "app/Common/Owner.h"
#include "app/Common/UserInfo.h"
#include "app/Common/ZQGlobal.h"
#include "app/Services/OpenBooks/Kernel/ZQKernel.h"
#include "app/Services/OpenBooks/Marks/CloudMarks.h"
#include "app/Services/OpenBooks/ZQReadBook.h"
#include "app/ZQ50API/Reading/CloudSync.h"
#include "app/ZQ50API/Shelf/CloudBooks.h"
#include "app/ZQFramework/Store/BookShelf.h"
#include "platform/core/Now.h"
#include "platform/core/network/Reachability.h"
#include "platform/ui/input/ByHand.h"

namespace {
// Two people may have the same book, each with a cloud of his own.
QString startTimeKey(const QString& bookId) { return Owner::key("SartReadTime:" + bookId); }
QString unsentKey(const QString& bookId) { return Owner::key("UnsentReadProgress:" + bookId); }
QString sentTimeKey(const QString& bookId) { return Owner::key("SentReadProgress:" + bookId); }
const QString everyBook;
const QString lossesKey = "MarksLosses"; // how often marks were lost here
// Earlier versions had it for the phone, under "Sync:": all is fetched anew, and marks get their owner. So it
// is after a loss.
QString versionTimeKey(const QString& bookId) {
    // Raising the count leaves all former version times behind at once, without a list of the
    // books: "MarksVersion:b1" becomes "MarksVersion1:b1" after the first loss, and nothing is
    // stored there yet.
    const auto losses = ZQGlobal::stored<qint64>(lossesKey);
    return Owner::key("MarksVersion" + (losses ? QString::number(losses) : QString()) + ':' + bookId);
}
QString unansweredKey(const QString& bookId) { return Owner::key("UnansweredMarks:" + bookId); }

// The modifyTimes of marks that were sent without the answer having been dealt with. The cloud may
// have them or not, which is why CloudMarks::merge() is told of them.
QSet<double> unansweredTimes(const QString& bookId) {
    QSet<double> times;
    for (const QVariant& time : ZQGlobal::stored<QVariantList>(unansweredKey(bookId)))
        times << time.toDouble();
    return times;
}

void setUnansweredTimes(const QString& bookId, const QSet<double>& times) {
    const QVariantList list(times.begin(), times.end());
    ZQGlobal::store(unansweredKey(bookId), list.isEmpty() ? QVariant() : list, ZQGlobal::AtOnce);
}

CloudMarks::Marks marksInAnswer(const QVariantMap& data, const QString& bookId, const QString& owner,
                                const QHash<qint64, QString>& chapterNames) {
    CloudMarks::Marks marks;
    for (const QVariant& entry : data["markInfo"].toList() + data["noteInfo"].toList()) {
        const Ref<ZQBookMark> mark = ZQBookMark::bookMarkWithCloudDictionary(entry.toMap());
        // Skips entries that can't be read as a mark, and marks in chapters that this book doesn't
        // have.
        if (!mark || !chapterNames.contains(mark->chapterIndex)) continue;
        // The book, the owner and the chapter's name are set from what is known here, not from the
        // cloud's entry.
        mark->bookId = bookId;
        mark->userId = owner;
        mark->chapterName = chapterNames[mark->chapterIndex];
        marks << mark;
    }
    return marks;
}

ZQSyncManager::NamesTask chapterNamesInFile(const QString& path) {
    const auto read = [path] {
        const auto kernel = ZQKernel::kernelByLoadingDocumentPath(path);
        if (!kernel) return ZQSyncManager::NamesTask::cancelled();
        // The names are copied out before the document is unloaded, so the result doesn't need the
        // kernel any more.
        const auto names = ZQSyncManager::chapterNamesIn(*kernel);
        kernel->unloadDocument();
        return ZQSyncManager::NamesTask::withValue(names);
    };
    return ZQSyncManager::NamesTask::on(Queue::background(), read).onMainThread();
}

bool isBehind(const QVariantMap& inCloud, const Ref<ZQBookMark>& here) {
    // A missing value counts as 0. That fits sendReadProgress(), which leaves shareAbove out
    // unless it is above 0.
    const ZQBookMark::Position there(inCloud["chaptersIndex"].toLongLong(),
                                     inCloud["characterIndex"].toLongLong(),
                                     inCloud["shareAbove"].toDouble());
    // The same place counts as behind, so sending it loses nothing. Without a position here the
    // answer is false.
    return here && there <= here->position();
}

QVariantList cloudDictionaries(const CloudMarks::Marks& marks) {
    QVariantList list;
    for (const Ref<ZQBookMark>& mark : marks)
        list.append(mark->toCloudDictionary());
    return list;
}
}

ZQSyncManager& ZQSyncManager::sharedManager() {
    static ZQSyncManager manager;
    return manager;
}

ZQSyncManager::Permission ZQSyncManager::canAutoSync() const {
    const UserInfo& user = UserInfo::sharedInstance();
    // The account is checked before the network, so a guest gets NoAccount even when offline.
    if (user.token.isEmpty() || user.isTourist) return NoAccount;
    const Reachability& network = Reachability::shared();
    if (!ZQGlobal::isAutoSyncOn() || !network.isReachable()) return SwitchedOffOrOffline;
    return ZQGlobal::isOnlySyncInWifi() && network.isMobile() ? OnlyInWifi : Allowed;
}

bool ZQSyncManager::isOfCloud(const ZQEBook& book) {
    return !book.imported && book.importType == ZQEBook::Epub && book.holding().isWholeFile();
}

// The shelf has one copy for all who own the book, and notes whose it was first.
bool ZQSyncManager::canSyncForBook(const ZQEBook& book) const {
    if (!isOfCloud(book)) return false;
    const UserInfo& user = UserInfo::sharedInstance();
    // The checks for emptiness keep a book without an owner from matching a user who has no id or
    // name yet.
    if (!user.userPubId.isEmpty() && book.userId == user.userPubId) return true;
    if (!user.userName.isEmpty() && book.user == user.userName) return true;
    const auto held =
        ZQDatabaseManager::getUsingDBHelper().searchSingle<ZQCloudBook>(Where("mediaId = ?", book.bookId));
    return held && held->isBought();
}

AsyncTask<QVariantMap> ZQSyncManager::downloadReadProgress(const QString& bookId) {
    return ZQ50API::getBookCloudSyncReadProgressInfo(bookId).then(
        nullptr, [=, this](const QVariantMap& data) {
            const QVariantMap progress = data["bookReadingProgress"].toMap();
            // The time at which reading began is kept along the way, so that sendReadProgress()
            // can send the earliest one known back.
            if (!progress.isEmpty()) saveStartReadTime(progress["startTime"].toLongLong(), bookId);
            return progress;
        });
}

AsyncTask<> ZQSyncManager::uploadReadProgress(const Ref<ZQReadBook>& book, const Ref<ZQBookMark>& position) {
    return downloadReadProgress(book->bookId)
        .then(nullptr, [=, this, user = Owner::current()](const QVariantMap& inCloud) {
            // If another user has signed in since the request, the position read below would be
            // his, and it would be compared with someone else's progress.
            if (user != Owner::current()) return AsyncTask<>::cancelled();
            // What the database gives before sending is kept apart from what is sent: a position
            // handed in by the caller needn't be stored, so only the former can be compared with
            // the database afterwards.
            const Ref<ZQBookMark> shown = ZQBookMarkDatabaseManager::curReadBookmarkForBook(book->bookId);
            const Ref<ZQBookMark> read = position ? position : shown;
            // Both must hold to give up: the cloud's progress is news to this device, and it lies
            // further on. News from an earlier place is overwritten, and so is a further place
            // that this device already knew, as the reader may have turned back.
            if (isUnseen(inCloud, *book) && !isBehind(inCloud, read)) return AsyncTask<>::cancelled();
            const double time = inCloud["clientOperateTime"].toDouble();
            // Raised to the cloud's time first, so that the time sent next is later than it.
            book->setReadProgressOpTime(std::max(time, book->readProgressOpTime()));
            return sendReadProgress(book, read, inCloud["endTime"].toLongLong())
                .then(nullptr, [=, this](Nothing) {
                    const auto latest = ZQBookMarkDatabaseManager::curReadBookmarkForBook(book->bookId);
                    // If the reader has turned pages while the request was under way, the newer
                    // position hasn't been sent, and the flag must stay.
                    const bool hasReadOn = latest && !(shown && latest->position() == shown->position());
                    if (!hasReadOn) setReadProgressUnsent(book->bookId, false);
                });
        });
}

// One that this device has sent is no news, though the answer to it was lost.
bool ZQSyncManager::isUnseen(const QVariantMap& inCloud, const ZQReadBook& book) const {
    const qint64 time = inCloud["clientOperateTime"].toLongLong();
    // The time sent last is stored before the request goes out, so it is recognised here even if
    // no answer came and readProgressOpTime was never raised.
    return time > qint64(book.readProgressOpTime()) &&
           time != ZQGlobal::stored<qint64>(sentTimeKey(book.bookId));
}

AsyncTask<> ZQSyncManager::sendReadProgress(const Ref<ZQReadBook>& book, const Ref<ZQBookMark>& position,
                                            qint64 endTimeInCloud) {
    const QString id = book->bookId;
    // Another device's clock may be ahead.
    const qint64 time = std::max(qint64(secondsSince1970()), qint64(book->readProgressOpTime()) + 1);
    // Without a position the beginning of the book is sent. The end time is this one if the book
    // is finished, and otherwise the cloud's own, handed back unchanged.
    QVariantMap progress{{"productId", id},
                         {"chaptersIndex", position ? position->chapterIndex : 0},
                         {"characterIndex", position ? position->elementStartIndex : 0},
                         {"clientOperateTime", time},
                         {"startTime", startReadTimeForBook(id)},
                         {"endTime", book->readingFinished() ? time : endTimeInCloud}};
    if (position && position->shareAbove > 0) progress["shareAbove"] = position->shareAbove;
    // Must come before the request, or progress whose answer is lost would later look like that of
    // another device.
    ZQGlobal::store(sentTimeKey(id), time, ZQGlobal::AtOnce);
    return ZQ50API::updateBookCloudSyncReadProgressInfo(id, progress)
        .withoutValue()
        .then(nullptr, [=](Nothing) { book->setReadProgressOpTime(double(time)); });
}

bool ZQSyncManager::isReadProgressUnsent(const QString& bookId) const {
    return ZQGlobal::stored<bool>(unsentKey(bookId));
}

void ZQSyncManager::setReadProgressUnsent(const QString& bookId, bool isUnsent) {
    ZQGlobal::store(unsentKey(bookId), isUnsent ? QVariant(true) : QVariant(), ZQGlobal::AtOnce);
}

void ZQSyncManager::sendWhatIsUnsent(QString (*fileOf)(const ZQEBook&)) {
    if (canAutoSync() != Allowed) return;
    const ByHand byHand(false);
    const QSet<QString> withMarks = ZQBookMarkDatabaseManager::booksWithUnsentMarks();
    for (const Ref<ZQEBook>& book : ZQDatabaseManager::getAllEBooks()) {
        if (!canSyncForBook(*book)) continue;
        // The result isn't waited for. After a failure the flag is still set, so the next call
        // tries again.
        if (isReadProgressUnsent(book->bookId)) uploadReadProgress(ZQReadBook::readBookWithEBook(*book));
        // The path is determined now, but the file is opened only if the cloud refuses the marks
        // and a download needs the chapter names.
        if (withMarks.contains(book->bookId))
            sendBookMarks(book->bookId, [path = fileOf(*book)] { return chapterNamesInFile(path); });
    }
}

AsyncTask<> ZQSyncManager::downloadBookMarks(const QString& bookId, const ChapterNames& chapterNames) {
    // The owner and the reset count are taken before the request starts, so a sign-in or a removal
    // while it is under way is noticed when the answer comes.
    const auto merge = [=, this, user = Owner::current(), resets = resetCount(bookId)](
                           const QVariantMap& data, const QHash<qint64, QString>& names) {
        if (user != Owner::current()) return AsyncTask<>::cancelled();
        const auto unanswered = unansweredTimes(bookId);
        return store(bookId, resets, data["versionTime"].toLongLong(),
                     [=] { return CloudMarks::merge(marksInAnswer(data, bookId, user, names), unanswered); });
    };
    return ZQ50API::getBookCloudSyncReadInfo(bookId, syncVersionTimeForBook(bookId))
        .then(nullptr, [=](const QVariantMap& data) {
            return chapterNames().then(
                nullptr, [=](const QHash<qint64, QString>& names) { return merge(data, names); });
        });
}

AsyncTask<> ZQSyncManager::uploadBookMarks(const QString& bookId) {
    using namespace ZQBookMarkDatabaseManager;
    // Deleted marks are included, since the cloud learns of a deletion only in this way.
    const Marks bookmarks = CloudMarks::unsynced(bookmarksForBook(bookId, NewestFirst, true));
    const Marks notes = CloudMarks::unsynced(notesForBook(bookId, NewestFirst, true));
    if (bookmarks.isEmpty() && notes.isEmpty()) return AsyncTask<>::withValue({});
    const QString user = Owner::current();
    const QSet<double> unansweredBefore = unansweredTimes(bookId);
    QSet<double> unanswered = unansweredBefore;
    for (const Ref<ZQBookMark>& mark : bookmarks + notes) {
        // Nobody's marks are sent as the current user's, and noteAsSent() gets them with that
        // owner.
        mark->userId = user;
        unanswered << mark->modifyTime;
    }
    // Stored before sending, so that the times are known to a later download even if the app ends
    // before the answer.
    setUnansweredTimes(bookId, unanswered);
    return ZQ50API::updateBookCloudSyncReadInfo(bookId, cloudDictionaries(bookmarks),
                                                cloudDictionaries(notes), syncVersionTimeForBook(bookId))
        .then(nullptr,
              [=, this, resets = resetCount(bookId)](const QVariantMap& data) {
                  if (user != Owner::current()) return AsyncTask<>::cancelled();
                  const qint64 versionTime = data["versionTime"].toLongLong();
                  return store(bookId, resets, versionTime,
                               [=] { return CloudMarks::noteAsSent(bookmarks + notes, versionTime); })
                      .then(nullptr, [=](Nothing) { setUnansweredTimes(bookId, {}); });
              })
        .continueWithError(nullptr, [=](const AsyncTask<>& failed) {
            // A refusal is an answer: the cloud has taken none of these marks, so the former times
            // return. With {10} before and a mark of time 12 sent, a refusal leads back to {10},
            // while a lost connection leaves {10, 12}, as the mark may have arrived.
            if (failed.takeError().code == ZQ50API::cloudHasNewerMarks)
                setUnansweredTimes(bookId, unansweredBefore);
            return failed;
        });
}

AsyncTask<> ZQSyncManager::sendBookMarks(const QString& bookId, const ChapterNames& chapterNames) {
    // Only this one error leads to a download. The second upload gathers the unsynced marks anew,
    // after the merge, and a second refusal goes to the caller, so there is no endless round.
    return uploadBookMarks(bookId).continueWithError(nullptr, [=, this](const AsyncTask<>& refused) {
        if (refused.error().code != ZQ50API::cloudHasNewerMarks) return refused;
        return downloadBookMarks(bookId, chapterNames).then(nullptr, [=, this](Nothing) {
            return uploadBookMarks(bookId);
        });
    });
}

QHash<qint64, QString> ZQSyncManager::chapterNamesIn(ZQKernel& kernel) {
    QHash<qint64, QString> names;
    for (const Ref<ZQOutline>& chapter : kernel.outlines())
        names[chapter->outlineIndex] = chapter->text;
    return names;
}

// Writes rows off the main thread, and then the version that they are of.
AsyncTask<> ZQSyncManager::store(const QString& bookId, int resets, qint64 versionTime,
                                 std::function<bool()> write) {
    // The caller took the count when the request began; a reset of this book or of all books since
    // then makes the two differ.
    const auto isCurrent = [=, this] { return resetCount(bookId) == resets; };
    const auto writeIfCurrent = [=] {
        // The count is checked inside the transaction. A removal raises it before deleting, so
        // this write either sees the new count and stops, or comes before the deletion, which then
        // takes its rows as well.
        return ZQDatabaseManager::getUsingDBHelper().transaction([&] { return isCurrent() && write(); });
    };
    return AsyncTask<bool>::on(Queue::background(), writeIfCurrent)
        .onMainThread()
        .then(nullptr, [=, key = versionTimeKey(bookId)](bool isWritten) {
            // Checked again, because a reset after the write would otherwise have its cleared
            // version time overwritten. Since rows come before the version, an interruption in
            // between only means fetching the same marks again.
            if (!isWritten || !isCurrent()) return AsyncTask<>::cancelled();
            ZQGlobal::store(key, versionTime, ZQGlobal::AtOnce);
            return AsyncTask<>::withValue({});
        });
}

void ZQSyncManager::saveStartReadTime(qint64 time, const QString& bookId) {
    const qint64 known = startReadTimeForBook(bookId);
    // With 500 known, 300 replaces it, while 700 and 0 don't.
    if (known == 0 || (time > 0 && time < known))
        ZQGlobal::store(startTimeKey(bookId), time, ZQGlobal::AtOnce);
}

qint64 ZQSyncManager::startReadTimeForBook(const QString& bookId) const {
    return ZQGlobal::stored<qint64>(startTimeKey(bookId));
}

qint64 ZQSyncManager::syncVersionTimeForBook(const QString& bookId) const {
    return ZQGlobal::stored<qint64>(versionTimeKey(bookId));
}

void ZQSyncManager::resetSyncVersionTimeForBook(const QString& bookId) {
    ZQGlobal::store(versionTimeKey(bookId), {}, ZQGlobal::AtOnce);
    // The lock is needed because store() reads the counts on the background queue.
    const std::lock_guard lock(mutex);
    ++resetCounts[bookId];
}

void ZQSyncManager::resetSyncVersionTimes() {
    // Changes the key of every book's version time, as versionTimeKey() has this number in it. The
    // count raised below stops the answers that are still under way.
    ZQGlobal::store(lossesKey, ZQGlobal::stored<qint64>(lossesKey) + 1, ZQGlobal::AtOnce);
    const std::lock_guard lock(mutex);
    ++resetCounts[everyBook];
}

int ZQSyncManager::resetCount(const QString& bookId) {
    const std::lock_guard lock(mutex);
    // Both counts only ever rise, so an equal sum means that neither kind of reset has happened: 2
    // for the book and 1 for all give 3, and either reset makes it 4.
    return resetCounts.value(bookId) + resetCounts.value(everyBook);
}
