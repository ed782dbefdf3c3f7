/*
 * Keeps a table of the user's cloud books in step with the server, and the list of those not
 * hidden in memory. An update asks for the changes since the stored time, stores them in one
 * transaction in the background, then on the main thread corrects the shelf's records, moves the
 * time on and reloads the list. currentFetch is the latest attempt, while update is the task that
 * callers wait on and may outlive several attempts. A change of user cancels the attempt, empties
 * table and list and starts again from time zero.
 */
#include "app/Services/Library/Cloud/ZQCloudBooksManager.h"

#include "app/Common/Notifications.h"
#include "app/Common/UserInfo.h"
#include "app/Services/Library/Notifications.h"
#include "app/ZQFramework/Notifications.h"
#include "app/ZQFramework/Store/BookShelf.h"
#include "platform/core/NotificationCenter.h"
#include "platform/core/UserDefaults.h"

#include <QCollator>

namespace {
const QString lastRequestTimeKey = "kCloudShelfLastRequstTimeKey";
// An ebook qualifies by its kind, a serial only with authorityType 1. The inner brackets keep the
// OR from escaping the relationType test, and also the mediaId test that isBookCanSendToOthers
// puts in front.
const QString giftable =
    QString("relationType < %1 AND (mediaType = %2 OR (mediaType = %3 AND authorityType = 1))")
        .arg(BookRelation::Gift)
        .arg(MediaType::EBook)
        .arg(MediaType::Serial);
// mediaId settles the order of books with the same date.
const QString newestFirst = "creationDate DESC, mediaId";
const QString fetchTopic = "fetch";

Database& cloudRows() { return ZQDatabaseManager::getUsingDBHelper(); }

bool isReadableHere(const ZQCloudBook& book) {
    return book.isReadByChapter() || (book.mediaType == MediaType::EBook && book.isSupportDevice);
}

// Off the main thread. A fetch that has been cancelled stores nothing: the rows may be another user's by now.
bool storeChanges(const ZQCloudBooks& changes, const AsyncTask<>& fetch) {
    return cloudRows().transaction([&] {
        for (const auto& book : changes) {
            // Asked before each book, since the main thread may cancel halfway; false then gives
            // up the books already written in this transaction too.
            if (fetch.isCompleted()) return false;
            if (!isReadableHere(*book)) continue;
            if (book->relationType == BookRelation::NoLongerOwned)
                cloudRows().remove(*book);
            else if (!cloudRows().save(*book))
                return false;
        }
        return true;
    });
}

// Loans and books of nobody become the user's own when the account has them. A trial stays one: its file
// holds only the beginning.
void reconcileShelf(const ZQCloudBooks& changes) {
    QHash<QString, Ref<ZQCloudBook>> owned;
    for (const auto& book : changes)
        if (isReadableHere(*book) && book->relationType != BookRelation::NoLongerOwned)
            owned[book->mediaId] = book;
    bool hasChanged = false;
    for (const auto& local : ZQDatabaseManager::getAllEBooks()) {
        const Ref<ZQCloudBook> book = owned.value(local->bookId);
        if (!book || local->isTrial()) continue;
        // A record that has a userId and isn't a loan already belongs to someone and is left
        // alone. A loan is taken over whoever borrowed it, and so is a record with an empty
        // userId, such as eBookWithIAPBook makes.
        if (local->holding().right != Holding::Loan && !local->userId.isEmpty()) continue;
        local->user = UserInfo::sharedInstance().userName;
        local->userId = UserInfo::sharedInstance().userPubId;
        local->type = ZQEBook::typeWhenOwned(book->mediaType, book->isFull);
        local->borrowCreateTime = local->borrowDuration = 0;
        local->borrowExpired = 0;
        ZQDatabaseManager::updateModelWithModelObject(*local);
        hasChanged = true;
    }
    // Posted once after the loop, however many records changed, and not at all when none did.
    if (hasChanged) NotificationCenter::shared().post(BookShelfRefresh);
}

QString groupLabelOf(const ZQCloudBook& book) {
    // Asked first, so a gift that is also a trial is still labelled as a gift.
    if (book.relationType == BookRelation::Gift) return "书友赠书";
    return book.isTrial() ? "试读" : "已购";
}
}

QStringList idsOf(const ZQCloudBooks& books) {
    QStringList ids;
    for (const auto& book : books)
        ids << book->mediaId;
    return ids;
}

ZQCloudBooksManager& ZQCloudBooksManager::sharedManager() {
    static auto* manager = ::new ZQCloudBooksManager; // outlives the program
    return *manager;
}

ZQCloudBooksManager::ZQCloudBooksManager() {
    retain();
    for (const QString& change :
         {UserDidLoginNotification, UserDidLogoutNotification, MergeAuthorityComplete})
        NotificationCenter::shared().addObserver(this, change,
                                                 [this](const Notification&) { userLoginStateChanged(); });
}

void ZQCloudBooksManager::userLoginStateChanged() {
    // Cancelled before the table is emptied, or a running fetch could still write the former
    // user's rows into it.
    cancelUpdateCloudBooks();
    cloudRows().removeWhere<ZQCloudBook>(Where("1"));
    clearMemoryData();
    fetchAllBooks();
}

AsyncTask<> ZQCloudBooksManager::updateCloudBooks() {
    // currentFetch is replaced before the earlier fetch is cancelled. The earlier one's
    // continuation then finds that it is no longer current and leaves update alone; the other way
    // round, those who wait would be told of a cancellation.
    AsyncTask<> fetch, earlier = std::exchange(currentFetch, fetch);
    earlier.cancel();
    // An update still pending is kept, so its waiters go on to this fetch; a completed one can't
    // be used again.
    if (update.isCompleted()) update = AsyncTask<>();
    fetch.continueWith(this, [this](const AsyncTask<>& ended) {
        if (ended == currentFetch) update.follow(ended);
    });
    const auto since = qint64(UserDefaults::standard().real(lastRequestTimeKey));
    fetch.follow(ask(ZQ50API::updateCloudBooks(since), fetchTopic)
                     .then(this, [this, fetch](const Ref<ZQCloudBookRequest>& answer) {
                         return merge(answer, fetch);
                     }));
    return update;
}

AsyncTask<> ZQCloudBooksManager::merge(const Ref<ZQCloudBookRequest>& answer, const AsyncTask<>& fetch) {
    return AsyncTask<bool>::on(Queue::background(), [=] { return storeChanges(answer->mediaList, fetch); })
        .onMainThread()
        .then(this, [=, this](bool isStored) {
            // The fetch may have been cancelled after the transaction ended but before this ran,
            // so it is asked once more.
            if (fetch.isCompleted()) return AsyncTask<>::cancelled();
            if (!isStored) return AsyncTask<>::withError({ZQAPI::domain, -1, "云书架保存失败"});
            reconcileShelf(answer->mediaList);
            // The time moves only once the changes are stored: after a failure the next update
            // asks for the same ones again. An empty answer leaves the old time.
            if (!answer->mediaList.isEmpty())
                UserDefaults::standard().set(lastRequestTimeKey, answer->systemDate.toDouble());
            loadDataFormDatabase();
            return AsyncTask<>::withValue({});
        });
}

void ZQCloudBooksManager::fetchAllBooks() {
    UserDefaults::standard().set(lastRequestTimeKey, 0.0);
    UserDefaults::standard().synchronize(); // an empty table with an old time would never be filled again
    // Without a token nothing is asked, but the time stays 0, so the next update asks for
    // everything.
    if (!UserInfo::sharedInstance().token.isEmpty()) updateCloudBooks();
}

void ZQCloudBooksManager::cancelUpdateCloudBooks() {
    // The cancelled fetch is still currentFetch here, so its continuation ends update as well,
    // unlike in updateCloudBooks.
    if (currentFetch.cancel()) stopAsking(fetchTopic);
}

void ZQCloudBooksManager::loadDataFormDatabase() {
    setCloudBooks(cloudRows().search<ZQCloudBook>(Where("isHide = 0"), newestFirst));
}

void ZQCloudBooksManager::sortBooksByTime(bool byTime) {
    const QCollator chinese{QLocale("zh_CN")};
    ZQCloudBooks books = cloudBooks();
    // Only the list in memory is reordered; the next loadDataFormDatabase puts the newest first
    // again. Being stable, the sort keeps books with equal keys in their former order.
    std::ranges::stable_sort(books, [&](const Ref<ZQCloudBook>& a, const Ref<ZQCloudBook>& b) {
        return byTime ? a->creationDate > b->creationDate : chinese.compare(a->title, b->title) < 0;
    });
    setCloudBooks(books);
}

QList<ZQCloudBooksGroup> ZQCloudBooksManager::cloudBookGroups() const {
    QList<ZQCloudBooksGroup> groups;
    for (const auto& book : cloudBooks()) {
        const QString label = groupLabelOf(*book);
        // Groups stand in the order in which their labels first turn up: bought, trial, bought
        // gives two groups, the first with two books.
        const auto group = std::ranges::find(groups, label, &ZQCloudBooksGroup::categoryName);
        if (group == groups.end())
            groups << ZQCloudBooksGroup{book->category, label, {book}};
        else
            group->books << book;
    }
    return groups;
}

AsyncTask<> ZQCloudBooksManager::setHidden(const QStringList& bookIds, bool hides) {
    // The table is changed only after the server has answered. Books to hide are then taken out of
    // the list without a reload, which keeps the order chosen in sortBooksByTime; books shown
    // again come back with the next loadDataFormDatabase.
    return ask(ZQ50API::updateBookHiddenState(bookIds, hides)).then(this, [=, this](const Ref<ZQ50Request>&) {
        for (const QString& id : bookIds)
            cloudRows().updateWhere<ZQCloudBook>({{"isHide", int(hides)}}, Where("mediaId = ?", id));
        if (!hides) return;
        ZQCloudBooks rest = cloudBooks();
        rest.removeIf([&](const Ref<ZQCloudBook>& book) { return bookIds.contains(book->mediaId); });
        setCloudBooks(rest);
    });
}

bool ZQCloudBooksManager::hasHiddenBooks() {
    return cloudRows().rowCount<ZQCloudBook>(Where("isHide = 1")) > 0;
}

ZQCloudBooks ZQCloudBooksManager::hiddenBooks() {
    return cloudRows().search<ZQCloudBook>(Where("isHide = 1"));
}

ZQCloudBooks ZQCloudBooksManager::booksCanSendToOthers() {
    return cloudRows().search<ZQCloudBook>(Where(giftable), newestFirst);
}

ZQCloudBooks ZQCloudBooksManager::searchWithKeyword(const QString& keyword) {
    // instr takes % and _ in the keyword literally, which LIKE would treat as wildcards.
    return cloudRows().search<ZQCloudBook>(
        Where("instr(lower(title), lower(?)) OR instr(lower(authorPenname), lower(?))", keyword, keyword));
}

Ref<ZQCloudBook> ZQCloudBooksManager::cloudBookWithBookId(const QString& bookId) {
    return cloudRows().searchSingle<ZQCloudBook>(Where("mediaId = ?", bookId));
}

bool ZQCloudBooksManager::isBought(const QString& bookId) {
    const auto held = cloudBookWithBookId(bookId);
    return held && held->isBought();
}

bool ZQCloudBooksManager::isBookCanSendToOthers(const QString& bookId) {
    return UserInfo::isUserLogin() &&
           cloudRows().rowCount<ZQCloudBook>(Where("mediaId = ? AND " + giftable, bookId)) > 0;
}

double ZQCloudBooksManager::lastUpdateTime() {
    // The stored time is in milliseconds. It reads 0 from fetchAllBooks until an answer with books
    // has been stored.
    return UserDefaults::standard().real(lastRequestTimeKey) / 1000;
}

#include "moc_ZQCloudBooksManager.cpp"
