/*
 * Turns files into shelf rows. The watcher reports a finished file in the documents, which is
 * moved to its import folder, given a row and announced to the delegate; files handed in directly
 * take the same path. The file's name serves as the book's id, so a row is looked up by name and
 * data left from another file of that name is cleared before a new row is stored. An EPUB's title
 * arrives later and replaces the file name.
 */
#include "app/Services/Library/Import/ZQImportBookManager.h"

#include "app/Common/ReadingStates.h"
#include "app/Services/Library/Covers/ZQImportBookCoverCacheManager.h"
#include "app/Services/Library/Files/ZQBookFileManager.h"
#include "app/Services/Library/Import/BookImport.h"
#include "app/Services/Library/Notifications.h"
#include "app/Services/OpenBooks/CrashNote.h"
#include "app/Services/OpenBooks/Marks/ZQBookMarkDatabaseManager.h"
#include "app/ZQFramework/Category/NSString/Path.h"
#include "app/ZQFramework/Store/BookShelf.h"
#include "app/ZQFramework/Store/YCFileManager.h"
#include "app/ZQFramework/Store/ZQSandbox.h"
#include "engine/epub/CEpubBook.h"
#include "platform/core/AsyncTask.h"
#include "platform/core/NotificationCenter.h"
#include "platform/core/Queue.h"
#include "platform/core/Sandbox.h"
#include "platform/core/UserDefaults.h"

#include <QCryptographicHash>
#include <QDir>
#include <QFile>

namespace {
ZQEBook::ImportMode importModeOf(ZQSandboxHelper::ImportWay way) {
    if (way == ZQSandboxHelper::FromDocuments) return ZQEBook::FromDocuments;
    return way == ZQSandboxHelper::OverWiFi ? ZQEBook::OverWiFi : ZQEBook::FromOtherApplication;
}

QString titleOfEpub(const QString& path) {
    // A note left for this file means an earlier attempt didn't end properly, so it isn't opened
    // again for its title. The check must precede the new note below, which stands for as long as
    // the reading takes.
    if (CrashNote::isLeftFor(path)) return "";
    const CrashNote note(path);
    return QString::fromStdU16String(engine::CEpubBook::readTitle(path.toStdString())).simplified();
}

// An EPUB goes by its own title. Until that has been read, beside the main thread, its row has the file's
// name.
void nameByTitle(const ZQEBook& book, const QString& path) {
    if (book.importType != ZQEBook::Epub) return;
    const auto title = AsyncTask<QString>::on(Queue::background(), [path] { return titleOfEpub(path); });
    // Takes the id and the old name rather than the record, since the row may change while the
    // title is read.
    title.onMainThread().then(nullptr, [id = book.bookId, fileName = book.name](const QString& title) {
        const auto row = ZQDatabaseManager::getModelWithProductId<ZQEBook>(id);
        // Without a title the file's name stays. A row that was removed is not brought back, and a
        // name that has changed meanwhile is not overwritten.
        if (title.isEmpty() || !row || row->name != fileName) return;
        row->name = title;
        ZQDatabaseManager::updateModelWithModelObject(*row);
        ZQSandboxHelper::announceImport();
    });
}

QString fingerprintOf(const QString& path) {
    constexpr qint64 sample = 1 << 20; // with the size enough to tell books apart, and quick for a large one
    QFile file(path);
    if (!file.open(QFile::ReadOnly)) return "";
    const QByteArray hash = QCryptographicHash::hash(file.read(sample), QCryptographicHash::Sha1);
    // A file of 3 MiB gives "3145728-" and the hash of its first MiB. Files that agree in both
    // count as the same book.
    return QString::number(file.size()) + '-' + hash.toHex();
}

// An imported book is known by its file's name, and its place is kept when it is removed. That place is only
// good for the same file.
void forgetOtherFileOfThatName(ZQEBook& book, const QString& path) {
    const QString key = "ImportedFile:" + book.bookId, fingerprint = fingerprintOf(path);
    // The same file imported again keeps its marks and reading place. With nothing stored yet the
    // texts differ, and the clean-up runs as for another file.
    if (UserDefaults::standard().string(key) == fingerprint) return;
    UserDefaults::standard().set(key, fingerprint);
    ZQBookMarkDatabaseManager::deleteEverybodysMarksOfBook(book.bookId);
    ZQImportBookCoverCacheManager::removeCachedImagesForBookName(book.importPath);
    YCFileManager::remove(ZQBookFileManager::mediaFolderOfBook(book.bookId));
    ReadingStates::forget(book.bookId);
    // Changes the record in memory only, which is why this runs before the row is inserted.
    if (book.readingFinished()) book.setReadingFinished(false);
}
}

ZQImportBookManager& ZQImportBookManager::defaultManager() {
    static auto* manager = ::new ZQImportBookManager; // outlives the program
    return *manager;
}

ZQImportBookManager::ZQImportBookManager() {
    // Null when the documents can't be watched; imports by hand still work then.
    directoryWatcher = ZQDirectoryWatcher::watchFolderWithPath(Sandbox::documents(), this);
    // The watcher reports changes only, so books that lay there before need this first scan.
    startMonitoring();
}

void ZQImportBookManager::startMonitoring() {
    if (directoryWatcher) directoryWatcher->startScanDirectory();
}

// One in each turn: there may be hundreds.
void ZQImportBookManager::direcoryWatcherDidFoundNewFileAtPath(const QString& path) {
    // The move and the database work happen after the watcher's loop has returned, which lets
    // other events in between two books.
    mainQueue(this, [this, path] { importFile(path, ZQSandboxHelper::FromDocuments); });
}

// Can be repeated without harm: files with a row are left as they are, and files that are no books
// are passed over.
void ZQImportBookManager::finishInterruptedImports() {
    for (const QString& folder :
         {ZQSandbox::importedEpubBooksDirectory(), ZQSandbox::importedTxtBooksDirectory(),
          ZQSandbox::importedPDFBooksDirectory()}) {
        for (const QFileInfo& file : QDir(folder).entryInfoList(QDir::Files))
            importBookSaveToDatabaseWithFilePath(file.filePath(), ZQSandboxHelper::FromDocuments);
    }
}

Ref<ZQEBook> ZQImportBookManager::importFile(const QString& path, ImportWay way) {
    return shelveFile(ZQSandboxHelper::moveImportFileToDestinationPath(path), way);
}

// An empty path is how a failed move arrives here. The delegate is told after the row has been
// tried, so it can look the book up, and is told even if no row came of it.
Ref<ZQEBook> ZQImportBookManager::shelveFile(const QString& destination, ImportWay way) {
    if (destination.isEmpty()) return nullptr;
    const auto book = importBookSaveToDatabaseWithFilePath(destination, way);
    ZQSandboxHelper::setFileImportTypeAttribute(destination, way);
    if (delegate) delegate->importBookManagerDidHandleNewImportedFile(destination);
    return book;
}

// Returns the existing row unchanged if the name is known, without comparing the files or reading
// the title again.
Ref<ZQEBook> ZQImportBookManager::importBookSaveToDatabaseWithFilePath(const QString& path, ImportWay way) {
    if (fileTypeWithPath(path) == NoBook) return nullptr;
    // A row that has lost its file gets this one.
    if (const auto known = ZQDatabaseManager::getModelWithProductId<ZQEBook>(fullFileName(path)))
        return known;
    const auto book = ebookWithImportPath(path, way);
    forgetOtherFileOfThatName(*book, path);
    if (!ZQDatabaseManager::insertModelWithObject(*book)) return nullptr;
    // After the insert, because the title is written to the row found by id and is dropped when
    // there is none.
    nameByTitle(*book, path);
    return book;
}

Ref<ZQEBook> ZQImportBookManager::ebookWithImportPath(const QString& path, ImportWay way) {
    const int kind = fileTypeWithPath(path);
    if (kind == NoBook) return nullptr;
    const auto book = ZQEBook::buildEbook();
    // The full file name with its extension, so "a.txt" and "a.epub" are two books. Names are
    // looked up again in this form on the next import.
    book->bookId = book->saleId = book->importPath = fullFileName(path);
    book->name = fileName(path);
    book->imported = 1;
    book->importType = kind;
    book->importMode = importModeOf(way);
    book->type = ZQEBook::Bought;
    book->downloadState = ZQEBook::Downloaded;
    book->downloadProgress = 1;
    book->categoryId = -1;
    return book;
}

int ZQImportBookManager::fileTypeWithPath(const QString& path) {
    switch (ZQSandboxHelper::importedBookTypeWithBookName(path)) {
    case ZQSandboxHelper::Epub:
        return ZQEBook::Epub;
    case ZQSandboxHelper::Txt:
        return ZQEBook::Txt;
    case ZQSandboxHelper::Pdf:
        return ZQEBook::Pdf;
    default:
        return NoBook;
    }
}

#include "moc_ZQImportBookManager.cpp"
