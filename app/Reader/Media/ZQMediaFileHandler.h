#pragma once

#include "platform/core/Context.h"

#include <functional>

class ZQEpubKernel;

// Makes the source of a book's medium playable: a file of the book is copied once into the caches.
namespace ZQMediaFileHandler {
QString cachesFolderForBook(const QString& bookId, const QString& mediaFolder);
QString cacheFilePathForFile(const QString& source, const QString& bookId);

// The completion runs later on the main thread. Where the copy has failed, no file is at its path.
void handleMediaFileAsynchronously(const QString& source, bool httpUrl, const QString& bookId,
                                   ZQEpubKernel* kernel, const Context& owner,
                                   const std::function<void(const QString& path)>& completion);
}
