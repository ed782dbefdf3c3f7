#pragma once

#include "app/Services/OpenBooks/Kernel/ZQOutline.h"

// Lists of chapters that are costly to get again, one file a book. A list that was read from a file, as that
// of a plain text, names it as `sourceFile`, and holds only while that file keeps its size and time. From any
// thread.
namespace ZQChapterCacheManager {
QString cachesFolder();
QString cachePathForBook(const QString& bookId); // empty for an id that is no plain file name

// False when nothing was written, as for an empty list.
bool cacheChapterList(const QList<Ref<ZQOutline>>& chapters, const QString& bookId,
                      const QString& sourceFile = {});
// Empty when there is none that holds.
QList<Ref<ZQOutline>> cachedChapterListForBook(const QString& bookId, const QString& sourceFile = {});
bool hasCachedChapterListForBook(const QString& bookId);
void removeCachedChapterListForBook(const QString& bookId);
}
