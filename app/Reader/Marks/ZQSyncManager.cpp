/*
 * Decides whether a book may sync and keeps its start time and sync version in ZQGlobal, under
 * keys made of a prefix and the book id. Saving a start time first reads the stored one.
 */
#include "app/Reader/Marks/ZQSyncManager.h"

#include "app/Common/UserInfo.h"
#include "app/Common/ZQGlobal.h"
#include "app/ZQFramework/Store/Records/ZQEBook.h"

namespace {
QString startTimeKey(const QString& bookId) { return "SartReadTime:" + bookId; }
}

ZQSyncManager& ZQSyncManager::sharedManager() {
    static ZQSyncManager manager;
    return manager;
}

bool ZQSyncManager::canSyncForBook(const ZQEBook& book) const {
    if (book.imported || book.importType != ZQEBook::Epub) return false;
    if (book.type != ZQEBook::Bought && book.type != ZQEBook::Borrowed && book.type != ZQEBook::Monthly)
        return false;
    const UserInfo& user = UserInfo::sharedInstance();
    // The empty checks keep a user without an id or name from matching a book whose own field is
    // empty. One match is enough.
    return (!user.userPubId.isEmpty() && book.userId == user.userPubId) ||
           (!user.userName.isEmpty() && book.user == user.userName);
}

void ZQSyncManager::saveStartReadTime(qint64 time, const QString& bookId) {
    // With 500 stored, 300 replaces it, while 700 and 0 are ignored. With nothing stored, whatever
    // time comes is written.
    const qint64 known = startReadTimeForBook(bookId);
    if (known == 0 || (time > 0 && time < known))
        ZQGlobal::store(startTimeKey(bookId), time, ZQGlobal::AtOnce);
}

qint64 ZQSyncManager::startReadTimeForBook(const QString& bookId) const {
    return ZQGlobal::stored<qint64>(startTimeKey(bookId));
}

void ZQSyncManager::resetSyncVersionTimeForBook(const QString& bookId) {
    ZQGlobal::store("Sync:" + bookId, {}, ZQGlobal::AtOnce);
}
