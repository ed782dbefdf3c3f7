#include "app/Services/Library/Covers/ZQImportBookCoverFetchManager.h"

#include "app/Services/Library/Covers/ZQImportBookCoverCacheManager.h"
#include "app/Services/Library/Import/BookImport.h"
#include "app/Services/Library/ZQBSImageNameManager.h"
#include "app/Services/OpenBooks/CrashNote.h"
#include "app/Services/OpenBooks/Kernel/ZQPdfKernel.h"
#include "app/ZQFramework/Store/ZQSandbox.h"
#include "platform/core/Files.h"
#include "platform/ui/UIImage.h"

namespace {
AsyncTask<bool> writeCover(const QString& bookName, const QSizeF& size, std::function<QImage()> makeCover) {
    static Queue& queue = *new Queue("covers"); // outlives the program
    const QString path = ZQImportBookCoverCacheManager::cacheImagePath(bookName, size);
    const auto write = [path, makeCover = std::move(makeCover)] {
        const QImage cover = makeCover();
        return !cover.isNull() && Files::writeAtomically(path, UIImage(cover).pngData());
    };
    return AsyncTask<bool>::on(queue, write).onMainThread();
}
}

AsyncTask<bool> ZQImportBookCoverFetchManager::fetchPDFCoverImage(const QString& bookName,
                                                                  const QSizeF& size) {
    return writeCover(bookName, size, [book = ZQSandbox::importedPDFBooksDirectory() + '/' + bookName, size] {
        if (CrashNote::isLeftFor(book)) return QImage();
        const CrashNote note(book);
        const auto kernel = make<ZQPdfKernel>();
        if (!kernel->loadDocumentWithFilePath(book) || kernel->isNeedPassword()) return QImage();
        const QImage cover = kernel->imageOfPageNumber(0, size * UIImage::screenScale, 1);
        return QFile::exists(book) ? cover : QImage(); // the next book of this name has another one
    });
}

AsyncTask<bool> ZQImportBookCoverFetchManager::fetchEpubCoverImage(const QString& bookName,
                                                                   const QSizeF& size) {
    const QString saved =
        ZQSandboxHelper::coverPathOfEpub(ZQSandbox::importedEpubBooksDirectory() + '/' + bookName);
    const QImage fallback =
        UIImage::imageNamed(ZQBSImageNameManager::bookShelfImportedEpubCoverDefaultImageName).pixels();
    return writeCover(bookName, size, [saved, fallback] {
        const QImage cover(saved);
        return cover.isNull() ? fallback : cover;
    });
}
