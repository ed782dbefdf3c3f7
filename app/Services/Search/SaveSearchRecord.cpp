/*
 * Keeps the search words as one list in the user defaults; each change reads the list, alters it
 * and writes it back whole.
 */
#include "app/Services/Search/SaveSearchRecord.h"

#include "app/Common/Owner.h"
#include "platform/core/UserDefaults.h"

namespace {
QString recordKey() { return Owner::key("searchRecordKey"); }
constexpr int rememberedWords = 6;
}

QStringList SaveSearchRecord::getSavedSearchRecord() {
    // The limit is applied on reading: with six words saved, a new one stores seven, and the
    // oldest is no longer returned.
    return UserDefaults::standard().object(recordKey()).toStringList().mid(0, rememberedWords);
}

void SaveSearchRecord::saveSearchHistory(const QString& word) {
    if (word.trimmed().isEmpty()) return;
    QStringList words = getSavedSearchRecord();
    // Searching c again turns a, b, c into c, a, b, with no duplicate.
    words.removeAll(word);
    words.prepend(word);
    updateRecord(words);
}

void SaveSearchRecord::updateRecord(const QStringList& words) {
    if (words.isEmpty()) return;
    UserDefaults::standard().set(recordKey(), words);
    UserDefaults::standard().synchronize();
}

void SaveSearchRecord::clearAllRecord() {
    UserDefaults::standard().remove(recordKey());
    UserDefaults::standard().synchronize();
}
