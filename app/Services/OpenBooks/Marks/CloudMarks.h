#pragma once

#include "app/Services/OpenBooks/Marks/ZQBookMarkDatabaseManager.h"

// What an exchange with the cloud does to the rows of marks. Usable from any thread; all or nothing.
namespace CloudMarks {
using ZQBookMarkDatabaseManager::Marks;

// Those of the marks that the cloud has yet to hear of, with the status under which they are sent.
Marks unsynced(const Marks& marks);
// A newer change that has not been sent yet stays as it is.
bool merge(const Marks& fromCloud);
// What has changed again since it was sent stays out of step.
bool noteAsSent(const Marks& sent, qint64 versionTime);
}
