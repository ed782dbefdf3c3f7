/*
 * Turns files into books of the shelf, whether the directory watcher finds them in the documents
 * folder or a caller hands them over. importFile() moves the file to its destination, finds or
 * inserts its database record, marks the file with the way it came and then tells the delegate.
 * The file name serves as the book's id throughout.
 */
#include "app/UserCenter/Shelf/Import/ZQImportBookManager.h"

#include "app/ZQFramework/Category/NSString/Path.h"
#include "app/ZQFramework/Store/BookImport.h"
#include "app/ZQFramework/Store/BookShelf.h"
#include "platform/core/Sandbox.h"

namespace {
ZQEBook::ImportMode importModeOf(ZQSandboxHelper::ImportWay way) {
    if (way == ZQSandboxHelper::FromDocuments) return ZQEBook::FromDocuments;
    // Whatever is neither from the documents folder nor over Wi-Fi counts as coming from another
    // application.
    return way == ZQSandboxHelper::OverWiFi ? ZQEBook::OverWiFi : ZQEBook::FromOtherApplication;
}
}

ZQImportBookManager& ZQImportBookManager::defaultManager() {
    // The Ref is allocated and never deleted, so no destructor runs at exit while others may still
    // use the manager.
    static const auto& manager = *new Ref(new ZQImportBookManager); // outlives the program
    return *manager;
}

ZQImportBookManager::ZQImportBookManager() {
    directoryWatcher = ZQDirectoryWatcher::watchFolderWithPath(Sandbox::documents(), this);
    startMonitoring();
}

void ZQImportBookManager::startMonitoring() {
    if (directoryWatcher) directoryWatcher->startScanDirectory();
}

void ZQImportBookManager::direcoryWatcherDidFoundNewFileAtPath(const QString& path) {
    importFile(path, ZQSandboxHelper::FromDocuments);
}

Ref<ZQEBook> ZQImportBookManager::importFile(const QString& path, ImportWay way) {
    const QString destination = ZQSandboxHelper::moveImportFileToDestinationPath(path);
    // An empty destination means that nothing was moved; no record is made and the delegate hears
    // nothing.
    if (destination.isEmpty()) return nullptr;
    const auto book = importBookSaveToDatabaseWithFilePath(destination, way);
    ZQSandboxHelper::setFileImportTypeAttribute(destination, way);
    // Told of each moved file, even one whose type is no book, so the returned book can be null
    // here.
    if (delegate) delegate->importBookManagerDidHandleNewImportedFile(destination);
    return book;
}

Ref<ZQEBook> ZQImportBookManager::importBookSaveToDatabaseWithFilePath(const QString& path, ImportWay way) {
    const auto book = ebookWithImportPath(path, way);
    if (!book) return nullptr;
    // A row that has lost its file gets this one.
    if (const auto known = ZQDatabaseManager::getModelWithProductId<ZQEBook>(book->bookId)) return known;
    ZQDatabaseManager::insertModelWithObject(*book);
    return book;
}

Ref<ZQEBook> ZQImportBookManager::ebookWithImportPath(const QString& path, ImportWay way) {
    const int kind = fileTypeWithPath(path);
    // Checked before a record is built, so an unsupported type never reaches the database.
    if (kind == NoBook) return nullptr;
    const auto book = ZQEBook::buildEbook();
    // The file name is id and path in one: a second import of \"a.txt\" finds the row of the first
    // instead of adding another.
    book->bookId = book->saleId = book->importPath = fullFileName(path);
    book->name = fileName(path);
    book->imported = 1;
    book->importType = kind;
    book->importMode = importModeOf(way);
    book->type = ZQEBook::Bought;
    // The file is already on the device, so the record starts as completely downloaded.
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
