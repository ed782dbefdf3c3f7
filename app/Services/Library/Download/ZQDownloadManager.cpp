/*
 * Runs the downloads of whole books and of chapters, each kind with its own queue and its own
 * table of what is under way. A whole book is entered in handlerDict, transferred, and handed back
 * to its handler by transferEnded. Being in that table is what counts as running, so pausing takes
 * the handler out and late results are recognised by its absence. The chapter functions differ in
 * their parameters and file names and share downloadChapters, which keys its table by the ids of
 * the book and its chapters.
 */
#include "app/Services/Library/Download/ZQDownloadManager.h"

#include "app/Services/Library/Download/ZQHTTPResponseSerialization.h"
#include "app/Services/Library/Files/ZQBookFileManager.h"
#include "app/ZQFramework/Category/NSString/PlainName.h"
#include "app/ZQFramework/Network/FormData.h"
#include "app/ZQFramework/Network/ZQNetworkConfigure.h"
#include "app/ZQFramework/Network/ZQNetworkParam.h"
#include "app/ZQFramework/Store/BookShelf.h"
#include "app/ZQFramework/Store/ZQSandbox.h"
#include "app/ZQFramework/Store/ZQSandboxHelper.h"
#include "platform/core/PropertyList.h"
#include "platform/core/Sandbox.h"

#include <QFile>
#include <QRegularExpression>

namespace {
Error undownloadable() {
    return ZQHTTPResponseSerialization::explained({URLError::domain, URLError::BadAddress, "这本书无法下载"});
}

QVariantMap payment(ZQDownloadManager::Price price) {
    // This asks whether there is a price, not whether it is above zero: an agreed price of 0 still
    // sends autoBuy 1.
    return price ? QVariantMap{{"autoBuy", "1"}, {"price", *price}} : QVariantMap{{"autoBuy", "0"}};
}

QString receiptOf(const QString& bookId) {
    const QString path = Sandbox::library() + "/IAP.plist";
    // Without the file there are no receipts, and the result is an empty string.
    const QVariantMap receipts = QFile::exists(path) ? PropertyList::readFile(path).toMap() : QVariantMap();
    // The id must not be part of a longer number: "12" is found in "book.12" but not in "book.123"
    // or "book.312".
    const QRegularExpression wholeId(R"((?<![0-9]))" + QRegularExpression::escape(bookId) + R"((?![0-9]))");
    for (const auto& [key, receipt] : receipts.asKeyValueRange())
        if (key.contains(wholeId)) return receipt.toString();
    return "";
}

QVariantMap wholeBookParameters(const ZQEBook& book) {
    // Such a book is asked for by its receipt alone, without its id.
    if (book.appStore == 1) return {{"action", "downloadIapMedia"}, {"receiptData", receiptOf(book.bookId)}};
    const bool isTrial = book.isTrial();
    return {{"action", "downloadMediaWhole"}, {"mediaId", book.bookId}, {"isFull", isTrial ? "0" : "1"}};
}

QString wholeBookPath(const QString& folder, const ZQEBook& book) {
    // The archive of a serial is unpacked by the handler afterwards, while an EPUB stays as it
    // arrives.
    return folder + '/' + book.bookId + (book.isSerial() ? ".zip" : ".epub");
}

Ref<DownloadOperation> downloadOf(const QString& address, const QVariantMap& parameters, const QString& path,
                                  const ZQDownloadManager::Progress& progress) {
    QVariantMap all = ZQNetworkParam::commonParameters();
    // Where a name occurs in both, the request's own value replaces the common one.
    all.insert(parameters);
    HTTPRequest request = HTTPRequest::form(address, FormData::texts(all));
    request.check = ZQHTTPResponseSerialization::validateResponse;
    return make<DownloadOperation>(request, path, [progress](qint64 received, qint64 expected) {
        // Nothing is reported while the full length is unknown, which also avoids a division by
        // zero. 50 of 200 bytes give 0.25.
        if (progress && expected > 0) progress(float(double(received) / double(expected)));
    });
}

void removeDownload(const QString& path) {
    QFile::remove(path);
    HTTPTransfer::removePartialDownload(path);
}

// Works on a copy of the description and turns it into a failure. Both maps are empty when the
// error brings no such details.
ChapterDownload failed(ChapterDownload chapters, const Error& error) {
    chapters.success = false;
    chapters.error = ZQHTTPResponseSerialization::explained(error);
    chapters.buyInfo = chapters.error.info.value("buyInfo").toMap();
    chapters.status = chapters.error.info.value("status").toMap();
    return chapters;
}
}

ZQDownloadManager& ZQDownloadManager::defaultManager() {
    static auto* manager = new ZQDownloadManager; // outlives the program
    return *manager;
}

// Whole books

void ZQDownloadManager::startDownloadBookWithBook(const Ref<ZQEBook>& book,
                                                  const Ref<ZQDownloadHandler>& handler) {
    // The id becomes a file name, so it must be a plain one. A refused book never enters the
    // table, and the handler gets its record here because failedDownload needs it.
    if (!isPlainName(book->bookId) || book->type > ZQEBook::Monthly) {
        handler->downloadBook = book;
        return handler->failedDownload(undownloadable());
    }
    // Entered before anything else happens, since the handler's later steps go ahead only while it
    // is found here.
    handlerDict[book->bookId] = handler;
    handler->insertEBookWhenStartedDownload(book);
    if (book->holding().right == Holding::Chapters)
        return handler->finishedDownload(); // the reader fetches those
    downloadEBookWithEBook(*book, handler);
}

void ZQDownloadManager::downloadEBookWithEBook(const ZQEBook& book, const Ref<ZQDownloadHandler>& handler) {
    // Held weakly, because the handler keeps the operation and the operation keeps this function:
    // a strong reference would close a circle.
    const auto progress = [this, watched = QPointer(handler.get())](float part) {
        if (watched && isRunning(*watched)) watched->updateProgress(part);
    };
    const auto operation = downloadOf(handler->urlStr, wholeBookParameters(book),
                                      wholeBookPath(handler->filePath, book), progress);
    // This one holds the handler until the transfer has ended, even after a pause, because
    // transferEnded still needs its book and path.
    operation->task().continueWith(nullptr, [this, handler](const AsyncTask<HTTPResponse>& transfer) {
        transferEnded(*handler, transfer.takeError());
    });
    // Set before the operation is queued, as the path is read from it when the transfer ends.
    handler->downloadBookFileOperation = operation;
    queue.add(operation);
    handler->startDownload();
}

void ZQDownloadManager::transferEnded(ZQDownloadHandler& handler, const Error& error) {
    // A paused handler has already told its end, so nothing more is reported for it and only
    // leftovers are dealt with.
    if (isRunning(handler))
        return error ? handler.failedDownload(ZQHTTPResponseSerialization::explained(error))
                     : handler.finishedDownload();
    // A transfer may still write after its book has been removed.
    if (!ZQDatabaseManager::getModelWithProductId<ZQEBook>(handler.downloadBook->bookId))
        removeDownload(handler.downloadBookFileOperation->path());
}

Ref<ZQDownloadHandler> ZQDownloadManager::getDownloadHandlerWithEBookId(const QString& bookId) const {
    return handlerDict.value(bookId);
}

Ref<ZQDownloadHandler> ZQDownloadManager::getDownloadHandlerWithEBook(const ZQEBook& book) const {
    return handlerDict.value(book.bookId);
}

bool ZQDownloadManager::isRunning(const ZQDownloadHandler& handler) const {
    // It must be this very handler, not just one for the same book: after a pause and a new start,
    // the old handler finds its successor under the id and no longer counts as running.
    return handler.downloadBook && handlerDict.value(handler.downloadBook->bookId).get() == &handler;
}

void ZQDownloadManager::pauseDownloadWithBookId(const QString& bookId) {
    // Taken out before the cancellation, so that the transfer ends with a handler that no longer
    // runs.
    const Ref<ZQDownloadHandler> handler = handlerDict.take(bookId);
    if (handler && handler->downloadBookFileOperation) handler->downloadBookFileOperation->cancel();
}

void ZQDownloadManager::pauseAllDownloadTask() {
    // The loop goes over a copy of the values, because each pause removes an entry from the table.
    for (const auto& handler : handlerDict.values())
        handler->pauseDownloadWithEBook(*handler->downloadBook);
}

void ZQDownloadManager::discardDownloadsOfBook(ZQEBook& book) {
    if (book.imported || !isPlainName(book.bookId)) return;
    if (const auto handler = getDownloadHandlerWithEBook(book)) handler->pauseDownloadWithEBook(book);
    // Chapters being bought are cancelled too, unlike in pauseDownloadWithCartoonBookId.
    cancelChapters(book.bookId, [](const RunningChapter&) { return true; });
    const QString file = ZQSandbox::zqCorporationBooksDirectory() + '/' + book.bookId;
    // A finished EPUB is the book itself and stays; only its partial file goes. The archive of a
    // serial is just a step on the way, so it is removed even when whole.
    HTTPTransfer::removePartialDownload(file + ".epub");
    removeDownload(file + ".zip");
}

// Chapters

bool ZQDownloadManager::downloadNovelChapterWithBook(const Ref<ZQEBook>& book, const QString& chapterId,
                                                     Price price, const Completion& completion,
                                                     const Progress& progress, const QString& suffix) {
    QVariantMap parameters{{"action", "downloadMedia"},
                           {"mediaId", book->bookId},
                           {"chapterId", chapterId},
                           {"fromPaltform", "rd_ios"}};
    parameters.insert(payment(price));
    return downloadChapters({book, chapterId}, parameters, suffix, completion, progress);
}

bool ZQDownloadManager::downloadCartoonChapterWithBook(const Ref<ZQEBook>& book, const QString& chapterId,
                                                       Price price, const Completion& completion,
                                                       const Progress& progress) {
    // Must match the path that downloadChapters builds from the same ids: book 7 and chapter 12
    // give "7_12.tmp", which becomes "7_12.zip".
    const QString name =
        ZQBookFileManager::chapterFolderOfBook(book->bookId) + '/' + book->bookId + '_' + chapterId;
    const auto arrived = [completion, name](ChapterDownload chapter) {
        // An older archive stays usable until the new one is here. It has to go before the
        // renaming, since QFile::rename doesn't overwrite.
        if (chapter.success) QFile::remove(name + ".zip");
        // A file that can't get its final name counts as a failed download, even though the
        // transfer went well.
        if (chapter.success && !QFile::rename(name + ".tmp", name + ".zip"))
            chapter = failed(chapter, URLError::make(URLError::CannotWriteFile));
        if (completion) completion(chapter);
    };
    return downloadNovelChapterWithBook(book, chapterId, price, arrived, progress, "tmp");
}

bool ZQDownloadManager::downloadBatchNovelChapterWithBook(const Ref<ZQEBook>& book,
                                                          const QString& startChapterId,
                                                          const QString& endChapterId, Price price,
                                                          const Completion& completion) {
    QVariantMap parameters{{"action", "downloadMediaBatch"}, {"saleId", book->saleId},
                           {"mediaId", book->bookId},        {"startChapterId", startChapterId},
                           {"endChapterId", endChapterId},   {"fromPaltform", "rd_ios"},
                           {"platformSource", "ZQRD-P"}};
    parameters.insert(payment(price));
    return downloadChapters({book, startChapterId, endChapterId}, parameters, "zip", completion, {});
}

bool ZQDownloadManager::downloadChapters(ChapterDownload chapters, const QVariantMap& parameters,
                                         const QString& suffix, const Completion& completion,
                                         const Progress& progress) {
    QStringList ids{chapters.book->bookId, chapters.chapterId};
    if (!chapters.endChapterId.isEmpty()) ids << chapters.endChapterId;
    // Chapter 1 of book 7 has the key "7_1", and the range from 1 to 20 has "7_1_20", so the two
    // can run side by side.
    const QString key = ids.join('_'), folder = ZQBookFileManager::chapterFolderOfBook(chapters.book->bookId);
    // The price isn't part of the key: a chapter being fetched without buying also holds off a
    // request to buy it.
    if (chapterDownloadDict.contains(key)) return false;
    if (!std::ranges::all_of(ids, isPlainName)) {
        // Posted instead of called, so that the caller has its return value before the completion
        // runs.
        if (completion) mainQueue(nullptr, [=] { completion(failed(chapters, undownloadable())); });
        return true;
    }

    ZQSandboxHelper::createDirectoryAtPath(folder);
    const QString path = folder + '/' + key + '.' + suffix;
    const auto operation =
        downloadOf(ZQNetworkConfigure::sharedConfigure().apiHost(), parameters, path, progress);
    // Whether this is a purchase is read back from what payment() has put in, and decides whether
    // pausing a cartoon spares it.
    chapterDownloadDict[key] = {chapters.book->bookId, operation, parameters["autoBuy"] == "1"};
    // Assumed for now; failed() takes it back if the transfer ends with an error.
    chapters.success = true;
    operation->task().continueWith(nullptr, [=, this](const AsyncTask<HTTPResponse>& transfer) {
        // After a cancellation the key may already stand for a newer download, whose entry must
        // stay.
        if (chapterDownloadDict.value(key).operation == operation) chapterDownloadDict.remove(key);
        // After a cancellation the file may belong to a newer download.
        if (transfer.error() && !chapterDownloadDict.contains(key)) removeDownload(path);
        if (completion) completion(transfer.error() ? failed(chapters, transfer.takeError()) : chapters);
    });
    chapterDownloadQueue.add(operation);
    return true;
}

void ZQDownloadManager::cancelAllNovelChapterDownloadTasks() {
    // Purchases are not spared here. The completions still come, with the cancellation as their
    // error.
    chapterDownloadQueue.cancelAll();
    chapterDownloadDict.clear();
}

void ZQDownloadManager::pauseDownloadWithCartoonBookId(const QString& bookId) {
    cancelChapters(bookId, [](const RunningChapter& chapter) { return !chapter.isPurchase; });
}

void ZQDownloadManager::cancelChapters(const QString& bookId,
                                       const std::function<bool(const RunningChapter&)>& isMeant) {
    // keys() returns a copy, so entries can be taken out during the loop. Each leaves the table
    // before its cancellation, which frees the key for a new start.
    for (const QString& key : chapterDownloadDict.keys())
        if (chapterDownloadDict[key].bookId == bookId && isMeant(chapterDownloadDict[key]))
            chapterDownloadDict.take(key).operation->cancel();
}
