#pragma once

#include <QStringList>

// The words that were searched for on this device, newest first. It is the only list: pages keep no copies.
namespace SaveSearchRecord {
QStringList getSavedSearchRecord();          // six at most
void saveSearchHistory(const QString& word); // to the front; a blank one is ignored
void updateRecord(const QStringList& words); // an empty list is ignored
void clearAllRecord();
}
