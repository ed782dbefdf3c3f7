#pragma once

#include "app/ZQFramework/Store/Records/ZQEBook.h"

#include <QUrl>

// What the rest of the application asks of the shelf.
namespace ZQShelfInterface {
// The one read most recently, of the books that are here whole; null when none was read.
Ref<ZQEBook> lastReadBook();

// Takes a file that another application hands over onto the shelf and opens it. False when it can't.
bool openBookFromThirdApps(const QUrl& file);

void updateGroupOperationTimeWithGroupId(qint64 groupId);
void uploadReadDuration();
}
