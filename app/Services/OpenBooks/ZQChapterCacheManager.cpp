/*
 * Keeps each book's list of chapters as a CBOR file named by the book's id. A list is stored
 * beside a stamp of the file it was read from, and reading it back compares that stamp with the
 * file as it is now. A missing, damaged or outdated entry gives an empty list, which tells the
 * caller to build the chapters again.
 */
#include "app/Services/OpenBooks/ZQChapterCacheManager.h"

#include "app/ZQFramework/Category/NSString/Path.h"
#include "platform/core/Files.h"
#include "platform/core/Sandbox.h"

#include <QCborArray>
#include <QCborMap>
#include <QDateTime>
#include <QDir>

namespace {
const QString sourceKey = "source";
const QString chaptersKey = "chapters";

// Not the path: the folders of the application may move.
QCborArray stampOf(const QString& sourceFile) {
    // A list without a source gets an empty stamp, so it is found again only by a lookup that
    // names no source either.
    if (sourceFile.isEmpty()) return {};
    const QFileInfo file(sourceFile);
    return {file.size(), file.lastModified().toMSecsSinceEpoch()};
}
}

QString ZQChapterCacheManager::cachesFolder() {
    const QString folder = Sandbox::library() + "/ChapterListCache";
    QDir().mkpath(folder);
    return folder;
}

QString ZQChapterCacheManager::cachePathForBook(const QString& bookId) {
    // The id becomes part of a path, so one that is no plain file name must not lead out of the
    // folder.
    return isPlainFileName(bookId) ? cachesFolder() + '/' + bookId : "";
}

bool ZQChapterCacheManager::cacheChapterList(const QList<Ref<ZQOutline>>& chapters, const QString& bookId,
                                             const QString& sourceFile) {
    const QString path = cachePathForBook(bookId);
    // An empty list would read back just like a missing one, so it isn't stored.
    if (chapters.isEmpty() || path.isEmpty()) return false;
    QCborArray archives;
    for (const auto& chapter : chapters)
        archives.append(QCborMap::fromVariantMap(chapter->archive()));
    const QCborMap content{{sourceKey, stampOf(sourceFile)}, {chaptersKey, archives}};
    return Files::writeWithoutWaiting(path, content.toCborValue().toCbor());
}

QList<Ref<ZQOutline>> ZQChapterCacheManager::cachedChapterListForBook(const QString& bookId,
                                                                      const QString& sourceFile) {
    if (!hasCachedChapterListForBook(bookId)) return {};
    QCborParserError parsing;
    const QCborMap content =
        QCborValue::fromCbor(Files::read(cachePathForBook(bookId)).value_or(""), &parsing).toMap();
    if (parsing.error != QCborError::NoError || content[sourceKey].toArray() != stampOf(sourceFile))
        return {};
    QList<Ref<ZQOutline>> chapters;
    for (const QCborValue archive : content[chaptersKey].toArray())
        chapters << ZQOutline::outlineWithArchive(archive.toMap().toVariantMap());
    return chapters;
}

bool ZQChapterCacheManager::hasCachedChapterListForBook(const QString& bookId) {
    // An empty path is no file, so an unfit id counts as not cached, and reading and removing stop
    // here too.
    return QFileInfo(cachePathForBook(bookId)).isFile();
}

void ZQChapterCacheManager::removeCachedChapterListForBook(const QString& bookId) {
    if (hasCachedChapterListForBook(bookId)) QFile::remove(cachePathForBook(bookId));
}
