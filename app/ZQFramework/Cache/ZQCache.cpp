/*
 * Keeps each answer as two files, the content and beside it a metadata file with the moment until
 * which it counts. saveCache() writes both, and removes both if either fails; cacheForKey() looks
 * at the moment first and reads the content only while that lies ahead. The file work is done
 * within the call, so the returned task is already complete.
 */
#include "app/ZQFramework/Cache/ZQCache.h"

#include "platform/core/Files.h"
#include "platform/core/Log.h"
#include "platform/core/Now.h"
#include "platform/core/PropertyList.h"
#include "platform/core/Sandbox.h"

#include <QCryptographicHash>
#include <QFile>
#include <QUrl>

namespace {
// A key is any text; a file's name may be neither a path nor too long.
QByteArray fileName(const QString& key) {
    // Counts encoded characters: a Chinese one takes nine, so 23 of them make 207 and the name
    // becomes a hash of 64 digits.
    constexpr int longest = 200;
    // The dot is encoded too, so the key ".." names no folder and a key ending in ".metadata"
    // can't meet another key's metadata file.
    const QByteArray name = QUrl::toPercentEncoding(key, {}, ".");
    return name.size() <= longest
               ? name
               : QCryptographicHash::hash(key.toUtf8(), QCryptographicHash::Sha256).toHex();
}

std::optional<QByteArray> fileForm(const QVariant& content) {
    switch (content.typeId()) {
    case QMetaType::QString:
        return content.toString().toUtf8();
    case QMetaType::QByteArray:
        return content.toByteArray();
    case QMetaType::QVariantMap:
    case QMetaType::QVariantList:
        return PropertyList::write(content);
    default:
        return {};
    }
}
}

AsyncTask<QByteArray> ZQCache::cacheForKey(const QString& key) const {
    const double now = secondsSince1970();
    // An entry without a readable moment has 0 here and so counts as expired.
    if (expireValueForKey(key) <= now) return AsyncTask<QByteArray>::withValue({});
    return AsyncTask<QByteArray>::withValue(Files::read(cacheFileForKey(key)).value_or(QByteArray()));
}

void ZQCache::saveCache(const QVariant& content, const QString& key, const QDateTime& expireDate) {
    if (key.isEmpty() || !expireDate.isValid()) return;
    const auto data = fileForm(content);
    if (!data) {
        LogError("do not know how to save content :%1 for key:%2", content.typeName(), key);
        return;
    }
    const QByteArray moment = QByteArray::number(expireDate.toMSecsSinceEpoch() / 1000.0, 'f', 6);
    // The two writes are not one step. Were the second to fail, older content would count until
    // the new moment, hence the removal below.
    if (Files::writeAtomically(cacheMetedataFileForKey(key), moment) &&
        Files::writeAtomically(cacheFileForKey(key), *data))
        return;
    removeCacheForKey(key);
    LogWarning("save cache failed %1", key);
}

void ZQCache::removeCacheForKey(const QString& key) {
    if (key.isEmpty()) return;
    QFile::remove(cacheMetedataFileForKey(key));
    QFile::remove(cacheFileForKey(key));
}

QString ZQCache::cacheFileForKey(const QString& key) {
    if (key.isEmpty()) return {};
    return Sandbox::library() + "/api-caches/" + QString::fromLatin1(fileName(key));
}

QString ZQCache::cacheMetedataFileForKey(const QString& key) {
    return key.isEmpty() ? QString() : cacheFileForKey(key) + ".metadata";
}

double ZQCache::expireValueForKey(const QString& key) {
    const QString file = cacheMetedataFileForKey(key);
    return QFile::exists(file) ? Files::read(file).value_or(QByteArray()).toDouble() : 0;
}
