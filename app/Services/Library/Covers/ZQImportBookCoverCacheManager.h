#pragma once

#include <QSizeF>
#include <QString>

// The covers of imported PDF and EPUB books as files, one for each size in which a book is shown.
namespace ZQImportBookCoverCacheManager {
QString cacheImageNameForImportedBookName(const QString& bookName,
                                          const QSizeF& size); // "a.pdf-{84, 120}.png"
QString cacheImagePath(const QString& bookName, const QSizeF& size);
QString cacheImageAddress(const QString& bookName, const QSizeF& size); // by which the image cache knows it

void removeCachedImagesForBookName(const QString& bookName);
}
