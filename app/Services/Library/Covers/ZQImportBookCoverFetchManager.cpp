/*
 * Draws the covers of imported books and stores them as PNG files in the cache. Both fetch
 * functions choose a source file and a fallback picture, then hand writeCover a function that
 * makes the image on the shared queue. The state of the source is taken before the drawing and
 * compared after it, so that a book replaced meanwhile doesn't get its predecessor's cover.
 */
#include "app/Services/Library/Covers/ZQImportBookCoverFetchManager.h"

#include "app/Services/Library/Covers/ZQImportBookCoverCacheManager.h"
#include "app/Services/Library/Import/BookImport.h"
#include "app/Services/Library/ZQBSImageNameManager.h"
#include "app/Services/OpenBooks/Kernel/ZQPdfKernel.h"
#include "app/ZQFramework/Store/ZQSandbox.h"
#include "platform/core/Files.h"
#include "platform/ui/UIImage.h"

#include <QDateTime>
#include <QFileInfo>
#include <QHash>

namespace {
// Tells a file from another one that takes its name.
QString stateOf(const QString& file) {
    const QFileInfo info(file);
    return QString("%1 %2").arg(info.size()).arg(info.lastModified().toMSecsSinceEpoch());
}

// A cover is asked for each time that its book is shown without it, and some take long: one drawing serves
// all who ask meanwhile.
AsyncTask<bool> writeCover(const QString& bookName, const QSizeF& size, const QString& source,
                           std::function<QImage()> makeCover) {
    static Queue& queue = *new Queue("covers"); // these outlive the program
    // There is no lock, and entries are removed on the main thread, so covers must be asked for
    // there too.
    static auto& underWay = *new QHash<QString, AsyncTask<bool>>;
    const QString path = ZQImportBookCoverCacheManager::cacheImagePath(bookName, size);
    // The state is part of the key: a new file under an old name gets its own drawing even while
    // the old one is under way. A missing file counts with size 0, so an EPUB without a saved
    // picture still passes the check and gets the fallback.
    const QString state = stateOf(source), wish = path + '\n' + state;
    if (const auto known = underWay.constFind(wish); known != underWay.constEnd()) return *known;
    const auto write = [=, makeCover = std::move(makeCover)] {
        const QImage cover = makeCover();
        if (cover.isNull() || stateOf(source) != state) return false; // the next book has another one
        return Files::writeAtomically(path, UIImage(cover).pngData());
    };
    const auto cover = AsyncTask<bool>::on(queue, write).onMainThread();
    underWay[wish] = cover;
    // Once the task has ended, a later request draws afresh, for example after a failure.
    cover.continueWith(nullptr, [wish](const auto&) { underWay.remove(wish); });
    return cover;
}
}

AsyncTask<bool> ZQImportBookCoverFetchManager::fetchPDFCoverImage(const QString& bookName,
                                                                  const QSizeF& size) {
    const QString book = ZQSandbox::importedPDFBooksDirectory() + '/' + bookName;
    const QImage fallback =
        UIImage::imageNamed(ZQBSImageNameManager::bookShelfPDFCoverDefaultImageName).pixels();
    return writeCover(bookName, size, book, [book, size, fallback] {
        const auto kernel =
            make<ZQPdfKernel>(std::min(PDFDocument::usualSeconds, 4)); // others wait behind it
        kernel->loadDocumentWithFilePath(book);
        // Points become pixels: 84 x 120 points at a scale of 2 are drawn as 168 x 240.
        const QImage cover = kernel->imageOfPageNumber(0, size * UIImage::screenScale, 1);
        // A locked or vanished book gets no file at all, so it is tried again when next asked for.
        if (kernel->isNeedPassword() || !QFileInfo::exists(book)) return QImage();
        return cover.isNull() ? fallback : cover; // it isn't drawn again at each start
    });
}

AsyncTask<bool> ZQImportBookCoverFetchManager::fetchEpubCoverImage(const QString& bookName,
                                                                   const QSizeF& size) {
    // The source is the picture saved from the book, not the book itself. The size only names the
    // cached file; nothing is scaled here.
    const QString saved =
        ZQSandboxHelper::coverPathOfEpub(ZQSandbox::importedEpubBooksDirectory() + '/' + bookName);
    const QImage fallback =
        UIImage::imageNamed(ZQBSImageNameManager::bookShelfImportedEpubCoverDefaultImageName).pixels();
    return writeCover(bookName, size, saved, [saved, fallback] {
        const QImage cover(saved);
        return cover.isNull() ? fallback : cover;
    });
}
