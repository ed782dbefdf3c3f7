/*
 * Answers the "action" queries of the import pages with JSON: the list of books, deletion, the
 * checks before an upload, and its progress. Books are looked up on the shelf by name, and
 * wiFiBook limits them to those that came over Wi-Fi. The progress comes from two atomic counters
 * that ZQHTTPConnection sets while a request is being received.
 */
#include "app/Shelf/WiFi/ZQHTTPActionHandler.h"

#include "app/Services/Library/Files/ZQBookFileManager.h"
#include "app/Services/Library/Import/BookImport.h"
#include "app/Services/Library/ZQShelfInterface.h"
#include "app/Shelf/Notifications.h"
#include "app/ZQFramework/Store/BookShelf.h"
#include "platform/core/DateFormat.h"
#include "platform/core/NotificationCenter.h"

#include <QFileInfo>
#include <QJsonArray>

namespace {
// The pages read these as numbers. 1 has two meanings, told apart by the action: the book is there
// already when asked before an upload, and is not there when asked to delete it.
enum WiFiStatus { Fine = 0, BookExists = 1, NoSuchBook = 1, TooLittleSpace = 3 };

// Gate for all that a browser names: a book that is on the shelf by another way is treated as
// absent, so it can be neither deleted nor downloaded from here.
Ref<ZQEBook> wiFiBook(const QString& name) {
    const Ref<ZQEBook> book = ZQShelfInterface::eBookFromShelf(name);
    return book && book->imported && book->importMode == ZQEBook::OverWiFi ? book : nullptr;
}

bool lacksSpaceFor(qint64 size) {
    const qint64 free = ZQSandboxHelper::freeDiskSpace();
    // A negative value means that the free space is unknown, and then nothing is held back. A size
    // equal to the free space still passes.
    return free >= 0 && size > free;
}

QJsonObject wiFiBookList() {
    QJsonArray files;
    for (const auto& book : ZQDatabaseManager::getAllWiFiTransferEBooks()) {
        const QFileInfo file(ZQBookFileManager::filePathOfEBook(*book));
        const auto time = QDateTime::fromSecsSinceEpoch(qint64(book->operationTime));
        QJsonObject entry{{"url", file.filePath()},
                          {"name", book->bookId},
                          {"time", DateFormat::text(time, "yyyy-MM-dd HH:mm:ss")}};
        // A book whose file can't be read stays in the list, so that it can still be deleted, but
        // has no "size".
        if (file.isReadable()) entry["size"] = file.size();
        files << entry;
    }
    return {{"status", Fine}, {"filenum", files.size()}, {"filelist", files}};
}

WiFiStatus deleteWiFiBook(const QString& name) {
    const bool isThere = wiFiBook(name) != nullptr;
    if (isThere) ZQShelfInterface::deleteEBookFileAndDatabaseRecordWithProductId(name);
    // Posted even if there was no such book: the browser's list was out of date then, and the
    // phone's is read anew as well.
    NotificationCenter::shared().post(kWiFiTransferDeleteBookNotification, nullptr, {{"bookname", name}});
    return isThere ? Fine : NoSuchBook;
}
}

ZQHTTPActionHandler& ZQHTTPActionHandler::sharedInstance() {
    // Made at first use, which C++ guards against two threads at once. Both counters are shared
    // through this one object.
    static ZQHTTPActionHandler handler;
    return handler;
}

// The order matters for "beforeupload": it is answered with TooLittleSpace first, and if there is
// room it goes on to the same test for an existing book as "isbookexit". A "size" that is missing
// or no number reads as 0 and so passes the first test.
std::optional<QJsonObject> ZQHTTPActionHandler::answerTo(const QMap<QString, QString>& query) {
    const QString action = query["action"], name = query["bookname"];
    const auto saying = [](WiFiStatus status) { return QJsonObject{{"status", status}}; };
    if (action == "getbooklist") return wiFiBookList();
    if (action == "deletebook") return saying(deleteWiFiBook(name));
    if (action == "beforeupload" && lacksSpaceFor(query["size"].toLongLong())) return saying(TooLittleSpace);
    if (action == "beforeupload" || action == "isbookexit") {
        // An uploaded file is stored under the name that nameToKeep makes of it, which may differ
        // from the one the browser knows. Both are tried, or an existing book could be missed.
        const bool isThere = wiFiBook(name) || wiFiBook(ZQSandboxHelper::nameToKeep(name));
        return saying(isThere ? BookExists : Fine);
    }
    // Also reached when the query has no action at all; the caller then goes on to serve a page or
    // a download.
    if (action != "getProgress") return std::nullopt;
    return QJsonObject{{"status", lacksSpaceFor(fileSize) ? TooLittleSpace : Fine},
                       {"progress", transferSize.load()},
                       {"booksize", fileSize.load()}};
}

// The path is made from the shelf's record and not from the name in the request, so a name with
// folders in it leads nowhere unless a book is called that.
QString ZQHTTPActionHandler::pathOfImportedBook(const QString& name) {
    const Ref<ZQEBook> book = wiFiBook(name);
    return book ? ZQBookFileManager::filePathOfEBook(*book) : "";
}
