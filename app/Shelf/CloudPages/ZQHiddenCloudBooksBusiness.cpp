/*
 * Takes the hidden books from the manager, and takes them again once an unhide has gone through.
 */
#include "app/Shelf/CloudPages/ZQHiddenCloudBooksBusiness.h"

void ZQHiddenCloudBooksBusiness::reloadData() { setHiddenBooks(ZQCloudBooksManager::hiddenBooks()); }

AsyncTask<> ZQHiddenCloudBooksBusiness::setBooksUnHidden(const QStringList& bookIds) {
    return ZQCloudBooksManager::sharedManager().setBooksUnHidden(bookIds).then(
        this, [this](Nothing) { reloadData(); });
}

#include "moc_ZQHiddenCloudBooksBusiness.cpp"
