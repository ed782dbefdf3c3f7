#pragma once

#include "platform/core/AsyncTask.h"

#include <QDateTime>
#include <QVariant>

// Answers that count until a moment, in files.
class ZQCache {
public:
    AsyncTask<QByteArray> cacheForKey(const QString& key) const; // null when there is none that still counts
    // Takes texts, bytes, dictionaries and lists. Does nothing without a key and a date.
    void saveCache(const QVariant& content, const QString& key, const QDateTime& expireDate);
    void removeCacheForKey(const QString& key);

    static QString cacheFileForKey(const QString& key); // null without a key
    static QString cacheMetedataFileForKey(const QString& key);
    static double expireValueForKey(const QString& key); // seconds since 1970; 0 when unknown
};
