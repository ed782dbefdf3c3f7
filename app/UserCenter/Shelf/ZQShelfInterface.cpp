/*
 * Answers questions about the shelf straight from the database and keeps no state of its own
 * between calls.
 */
#include "app/UserCenter/Shelf/ZQShelfInterface.h"

#include "app/Common/UserInfo.h"
#include "app/Reader/ZQReaderBookHandler.h"
#include "app/ZQFramework/Store/BookShelf.h"

#include <QFileInfo>

Ref<ZQEBook> ZQShelfInterface::lastReadBook() {
    Ref<ZQEBook> last;
    for (const auto& book : ZQDatabaseManager::getAllEBooks()) {
        const bool isCandidate = book->lastReadTime > 0 && book->downloadState == ZQEBook::Downloaded;
        // Of two books with the same reading time the earlier one in the list stays.
        if (isCandidate && (!last || book->lastReadTime > last->lastReadTime)) last = book;
    }
    return last;
}

bool ZQShelfInterface::openBookFromThirdApps(const QUrl& file) {
    const auto book = make<ZQEBook>();
    book->name = QFileInfo(file.toLocalFile()).completeBaseName();
    return ZQReaderBookHandler::openBookWithEBook(*book);
}

void ZQShelfInterface::updateGroupOperationTimeWithGroupId(qint64 groupId) {
    // The id -1 means no group, and an id without a stored group is ignored as well.
    if (groupId == -1) return;
    const auto group = ZQDatabaseManager::getModelWithModelId<ZQEBookGroup>(groupId);
    if (!group) return;
    // The time is kept in seconds with the fraction: 1500 ms become 1.5.
    group->lastOperaTime = double(QDateTime::currentMSecsSinceEpoch()) / 1000;
    ZQDatabaseManager::updateModelWithModelObject(*group);
}

void ZQShelfInterface::uploadReadDuration() {
    if (UserInfo::isUserLogin()) comesLater("Uploading reading times");
}
