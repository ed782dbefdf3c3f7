#pragma once

#include "app/Services/OpenBooks/Marks/ZQBookMarkDatabaseManager.h"

// What an exchange with the cloud does to the rows of marks. Usable from any thread; all or nothing.
namespace CloudMarks {
using ZQBookMarkDatabaseManager::Marks;

// Those of the marks that the cloud has yet to hear of, with the status under which they are sent.
Marks unsynced(const Marks& marks);
// A newer change that has not been sent yet stays. When two devices have marked the same words, and neither
// knew of the other's mark, or both have changed its note, one mark has the words of both. `unanswered` are
// the times of the changes that this device has sent without hearing an answer: what the cloud has of those
// is no other device's.
bool merge(const Marks& fromCloud, const QSet<double>& unanswered = {});
// What has changed again since it was sent stays out of step.
bool noteAsSent(const Marks& sent, qint64 versionTime);
// What somebody has added to a note since its known form; all of it where that isn't in it any more.
QString newWords(const QString& note, const QString& known);
}
