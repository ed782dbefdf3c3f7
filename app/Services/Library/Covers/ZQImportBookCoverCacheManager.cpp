/*
 * Works out where the cover of an imported book is cached and removes those files again. The type
 * of the book picks the folder, and the book's name together with the size gives the file name.
 * Addresses for the image cache are built by one helper both for asking and for removing, so a
 * removed file is also forgotten under the address by which it was known.
 */
#include "app/Services/Library/Covers/ZQImportBookCoverCacheManager.h"

#include "app/ZQFramework/Store/ZQSandbox.h"
#include "app/ZQFramework/Store/ZQSandboxHelper.h"
#include "platform/core/network/ImageCache.h"

#include <QDir>
#include <QUrl>

namespace {
QString cacheFolder(const QString& bookName) {
    const auto kind = ZQSandboxHelper::importedBookTypeWithBookName(bookName);
    if (kind == ZQSandboxHelper::Pdf) return ZQSandbox::pdfCoverCachePath();
    // Other types get an empty folder, which the callers take to mean that there is no cached
    // cover.
    return kind == ZQSandboxHelper::Epub ? ZQSandbox::epubCoverCachePath() : "";
}

QString addressOf(const QString& path) { return QUrl::fromLocalFile(path).toString(QUrl::FullyEncoded); }
}

QString ZQImportBookCoverCacheManager::cacheImageNameForImportedBookName(const QString& bookName,
                                                                         const QSizeF& size) {
    if (bookName.isEmpty()) return "";
    // The numbers are filled in before the name is joined on, so a "%1" in a book's name stays as
    // it is.
    return bookName + QStringLiteral("-{%1, %2}.png").arg(size.width()).arg(size.height());
}

QString ZQImportBookCoverCacheManager::cacheImagePath(const QString& bookName, const QSizeF& size) {
    const QString folder = cacheFolder(bookName);
    return folder.isEmpty() ? "" : folder + '/' + cacheImageNameForImportedBookName(bookName, size);
}

QString ZQImportBookCoverCacheManager::cacheImageAddress(const QString& bookName, const QSizeF& size) {
    return addressOf(cacheImagePath(bookName, size));
}

void ZQImportBookCoverCacheManager::removeCachedImagesForBookName(const QString& bookName) {
    const QString folder = cacheFolder(bookName);
    if (folder.isEmpty()) return;
    for (const QString& name : QDir(folder).entryList(QDir::Files | QDir::Hidden)) {
        // The sizes aren't known here, but each cached name begins with the book's name.
        if (!name.startsWith(bookName)) continue;
        QFile::remove(folder + '/' + name);
        ImageCache::shared().remove(addressOf(folder + '/' + name)); // another book may take the name
    }
}
