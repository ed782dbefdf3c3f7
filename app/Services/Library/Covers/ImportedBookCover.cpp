/*
 * Shows the cover of an imported file in a view, from the quickest source that has it: the image
 * cache in memory, then a readable file on disk, then a fetch that makes the file. While a fetch
 * runs, the view carries the address it waits for, and an answer for another address is dropped.
 */
#include "app/Services/Library/Covers/ImportedBookCover.h"

#include "app/Services/Library/Covers/ZQImportBookCoverCacheManager.h"
#include "app/Services/Library/Covers/ZQImportBookCoverFetchManager.h"

#include <QImageReader>

namespace {
// Holds the awaited address; empty when the view waits for none.
constexpr char pendingKey[] = "pendingCover";
constexpr double fadeDuration = 0.1;

using Fetch = AsyncTask<bool> (*)(const QString& bookName, const QSizeF& size);

void fadeIn(UIImageView* view, const QImage& cover) {
    view->setImage(UIImage(cover));
    view->setAlpha(0);
    UIView::animate(fadeDuration, [view] { view->setAlpha(1); });
}

void showCover(UIImageView* view, const QString& bookName, const QSizeF& size, const UIImage& placeholder,
               Fetch fetch) {
    using namespace ZQImportBookCoverCacheManager;
    cancelImportedBookCover(view);
    if (bookName.isEmpty()) return view->setImage(placeholder);
    const QString address = cacheImageAddress(bookName, size);
    if (const QImage cover = ImageCache::shared().imageInMemory(address); !cover.isNull())
        return fadeIn(view, cover);
    // A damaged one is made anew.
    if (QImageReader(cacheImagePath(bookName, size)).canRead()) return view->setImageWithURL(address);

    view->attach(pendingKey, address);
    view->setImage(placeholder);
    fetch(bookName, size).then(view, [view, address, placeholder](bool isThere) {
        // If the view was asked for A and then for B, it now carries B's address and A's answer
        // ends here. After a failed fetch the placeholder simply stays.
        if (!isThere || view->attached(pendingKey) != address) return;
        view->attach(pendingKey, {});
        view->setImageWithURL(address, placeholder);
    });
}
}

void setImageWithPDFBookName(UIImageView* view, const QString& bookName, const QSizeF& size,
                             const UIImage& placeholder) {
    showCover(view, bookName, size, placeholder, ZQImportBookCoverFetchManager::fetchPDFCoverImage);
}

void setImageWithEpubBookName(UIImageView* view, const QString& bookName, const QSizeF& size,
                              const UIImage& placeholder) {
    showCover(view, bookName, size, placeholder, ZQImportBookCoverFetchManager::fetchEpubCoverImage);
}

void cancelImportedBookCover(UIImageView* view) {
    // The fetch itself runs on; without the address its answer no longer reaches the view.
    view->attach(pendingKey, {});
    view->cancelCurrentImageLoad();
}
