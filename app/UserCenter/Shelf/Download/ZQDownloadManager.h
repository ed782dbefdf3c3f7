#pragma once

#include "app/ZQFramework/ComesLater.h"
#include "app/ZQFramework/Store/Records/ZQEBook.h"

// Follows the download of one book.
class ZQDownloadHandler : public Object {
public:
    void pauseDownloadWithEBook(const ZQEBook&) { comesLater("Pausing downloads"); }
};

// Downloads the books of the store.
namespace ZQDownloadManager {
inline Ref<ZQDownloadHandler> getDownloadHandlerWithEBookId(const QString&) { return nullptr; }
inline void removeDownloadHandlerWithEBookId(const QString&) {}
inline void startDownloadBookWithBook(const Ref<ZQEBook>& book, const Ref<ZQDownloadHandler>&) {
    comesLater("Downloading " + book->name);
}
}
