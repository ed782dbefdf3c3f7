/*
 * Copies the bundled books into the store folder and gives each a shelf row, driven by a property
 * list in the bundle. A flag in the user defaults ends the work at once on later starts. The file
 * is copied before its row is inserted and the flag is set after the last book, so a start that
 * breaks off is simply repeated.
 */
#include "app/Services/Library/Files/ZQPresetBookManager.h"

#include "app/Services/Library/Files/ZQBookFileManager.h"
#include "app/ZQFramework/Category/NSString/Path.h"
#include "app/ZQFramework/Store/BookShelf.h"
#include "app/ZQFramework/Store/YCFileManager.h"
#include "app/ZQFramework/Store/ZQSandboxHelper.h"
#include "platform/core/Bundle.h"
#include "platform/core/Log.h"
#include "platform/core/UserDefaults.h"

#include <filesystem>

namespace {
const QString takenOverKey = "VelmoraFreeBookFirstUse";

Ref<ZQEBook> recordOf(const QVariantMap& entry) {
    const auto book = ZQEBook::buildEbook();
    book->bookId = entry["ProductID"].toString();
    book->name = entry["BookName"].toString();
    book->author = entry["BookAuthor"].toString();
    book->press = entry["BookPress"].toString();
    book->type = entry["BookType"].toInt();
    book->pTime = entry["BookPTime"].toString();
    book->cover = fullFileName(entry["BookCover"].toString());
    book->categoryId = ZQDatabaseManager::getCategoryIdIfOrNotExistByName(entry["BookCategory"].toString());
    // Must be set before the copy: filePathOfEBook picks the target by this type and by the import
    // path.
    book->importType = ZQEBook::Preset;
    book->importPath = entry["BookSrc"].toString();
    book->downloadState = ZQEBook::Downloaded;
    book->downloadProgress = 1;
    book->lastReadTime = book->operationTime;
    return book;
}

// A book is a file or a folder. What lies in its place is left from a start that was cut short.
bool copyFromBundle(const ZQEBook& book) {
    const QString source = Bundle::pathForResource(book.importPath);
    const QString target = ZQBookFileManager::filePathOfEBook(book);
    if (book.importPath.isEmpty() || source.isEmpty() || target.isEmpty()) return false;
    // The copy would otherwise fail on a file that exists, or mix with the remains of a folder.
    YCFileManager::remove(target);
    std::error_code error;
    // Recursive for books that are folders; a single file is copied just the same. With the error
    // argument a failure is reported there and not thrown.
    std::filesystem::copy(source.toStdString(), target.toStdString(),
                          std::filesystem::copy_options::recursive, error);
    if (error) {
        LogError("handle preset book error: %1", QString::fromStdString(error.message()));
        return false;
    }
    ZQSandboxHelper::addSkipBackupAttributeToItem(target);
    return true;
}
}

void ZQPresetBookManager::handlePresetBooks() {
    UserDefaults& defaults = UserDefaults::standard();
    if (defaults.boolean(takenOverKey)) return;
    for (const QVariant& entry : Bundle::propertyList("bookshelflistnew").toMap().value("books").toList()) {
        const auto book = recordOf(entry.toMap());
        // A book with a row was taken over before the interruption, or is on the shelf already;
        // its file and row stay untouched.
        if (ZQDatabaseManager::getModelWithProductId<ZQEBook>(book->bookId)) continue;
        if (copyFromBundle(*book)) ZQDatabaseManager::insertModelWithObject(*book);
    }
    defaults.set(takenOverKey, true);
    defaults.synchronize();
}
