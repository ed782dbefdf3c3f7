/*
 * Maps a shelf book to its place on disk and removes or replaces what lies there. Paths made from
 * ids and names go through one check that yields an empty path for anything outside its folder, so
 * callers test for empty before they act on a folder. Store books are a single file or a folder,
 * imported ones lie in a folder for their type, and serial chapters lie in the book's folder or in
 * an account's folder inside it.
 */
#include "app/Services/Library/Files/ZQBookFileManager.h"

#include "app/Common/Owner.h"
#include "app/Common/UserInfo.h"
#include "app/Services/Library/Covers/ZQImportBookCoverCacheManager.h"
#include "app/Services/Library/Import/BookImport.h"
#include "app/Services/OpenBooks/Kernel/UnpackArchive.h"
#include "app/Services/OpenBooks/ZQChapterCacheManager.h"
#include "app/ZQFramework/Store/YCFileManager.h"
#include "app/ZQFramework/Store/ZQSandbox.h"
#include "app/ZQFramework/Store/ZQSandboxHelper.h"
#include "platform/core/Sandbox.h"

#include <QDir>
#include <QFileInfo>
#include <QUrl>

namespace {
// Empty unless it lies below the folder: ids come from servers.
QString entry(const QString& folder, const QString& name) {
    if (folder.isEmpty()) return "";
    const QString path = folder + '/' + name;
    // With the folder "/b", the name "../x" cleans to "/x" and is refused. An empty name is
    // refused too, since "/b/" cleans to "/b", which lacks the final slash; so no caller gets the
    // folder itself.
    return QDir::cleanPath(path).startsWith(QDir::cleanPath(folder) + '/') ? path : "";
}

QString storeEntry(const QString& name) { return entry(ZQSandbox::zqCorporationBooksDirectory(), name); }

QString importFolder(const ZQEBook& book) {
    switch (book.importType) {
    case ZQEBook::Epub:
        return ZQSandbox::importedEpubBooksDirectory();
    case ZQEBook::Txt:
        return ZQSandbox::importedTxtBooksDirectory();
    case ZQEBook::Pdf:
        return ZQSandbox::importedPDFBooksDirectory();
    default:
        return "";
    }
}

// For the id "b1" the file "b1.epub" wins over the folder "b1". The folder is taken for a serial
// or when it holds an unpacked EPUB; otherwise the answer is the file's path, though nothing lies
// there yet.
QString storeBookPath(const ZQEBook& book) {
    const QString file = storeEntry(book.bookId + ".epub"), folder = storeEntry(book.bookId);
    if (YCFileManager::exist(file) || folder.isEmpty()) return file;
    const bool hasChapterFiles = book.isSerial();
    return hasChapterFiles || ZQSandboxHelper::directoryIsEpubFolder(folder) ? folder : file;
}

void removeImportedFile(const ZQEBook& book) {
    const QString path = entry(importFolder(book), book.importPath);
    if (path.isEmpty()) return;
    YCFileManager::remove(path);
    if (book.importType == ZQEBook::Txt)
        return ZQChapterCacheManager::removeCachedChapterListForBook(book.bookId);
    ZQImportBookCoverCacheManager::removeCachedImagesForBookName(book.importPath);
    if (book.importType == ZQEBook::Epub) YCFileManager::remove(ZQSandboxHelper::coverPathOfEpub(path));
}

QString chapterFolderOf(const QString& userPubId, const QString& bookId) {
    // Encoding keeps the account to one folder level: "a/b" becomes "of-a%2Fb".
    return storeEntry(bookId) + "/of-" + QUrl::toPercentEncoding(userPubId);
}

bool unpack(const QString& archive, const QString& folder) {
    const bool isUnpacked = QDir().mkpath(folder) && unpackArchive(archive, folder);
    // A half unpacked folder must not stay, as it could pass for a book.
    if (!isUnpacked) YCFileManager::remove(folder);
    YCFileManager::remove(archive);
    return isUnpacked;
}
}

QString ZQBookFileManager::filePathOfEBook(const ZQEBook& book) {
    // Presets come first because they lie among the store books, not in an import folder.
    if (book.importType == ZQEBook::Preset)
        return storeEntry(book.importPath.isEmpty() ? book.bookId : book.importPath);
    return book.imported ? entry(importFolder(book), book.bookId) : storeBookPath(book);
}

QString ZQBookFileManager::folderOfChaptersForAll(const QString& bookId) { return storeEntry(bookId); }

QString ZQBookFileManager::chapterFolderOfBook(const QString& bookId) {
    return UserInfo::isUserLogin() ? chapterFolderOf(Owner::current(), bookId)
                                   : folderOfChaptersForAll(bookId);
}

void ZQBookFileManager::giveChaptersForAllTo(const QString& userPubId, const QString& bookId) {
    const QString path = folderOfChaptersForAll(bookId);
    if (path.isEmpty()) return; // which would be the folder that the application was started in
    QDir folder(path);
    const QString own = chapterFolderOf(userPubId, bookId);
    folder.mkpath(own);
    // Lists files only, so the "of-" folders of accounts stay where they are. The rename doesn't
    // overwrite: the account's own copy wins and the shared one is dropped.
    for (const QString& file : folder.entryList(QDir::Files | QDir::Hidden))
        if (!folder.rename(file, own + '/' + file)) folder.remove(file); // it is there already
}

void ZQBookFileManager::removeChaptersOfUser(const QString& bookId) {
    const QString folder = folderOfChaptersForAll(bookId);
    if (folder.isEmpty()) return;
    // Moving the shared chapters into the account's folder first lets the next line remove both in
    // one go.
    giveChaptersForAllTo(Owner::current(), bookId);
    YCFileManager::remove(chapterFolderOf(Owner::current(), bookId));
    // Removes empty folders only.
    QDir().rmdir(folder); // unless others have chapters in it
}

QString ZQBookFileManager::mediaFolderOfBook(const QString& bookId) {
    // "a.b.epub" gives "a.b"; without a dot the whole id is kept. Encoding turns slashes into
    // "%2F" but leaves dots alone, so "", "." and ".." are replaced: they would name the cache of
    // all books or the folder above it, and removing the book would delete that.
    const QString name = QUrl::toPercentEncoding(bookId.left(bookId.lastIndexOf('.')));
    return Sandbox::caches() + "/MediaCache/" + (QStringList{"", ".", ".."}.contains(name) ? "_" : name);
}

void ZQBookFileManager::removeEBookFileWithEBook(const ZQEBook& book) {
    YCFileManager::remove(mediaFolderOfBook(book.bookId));
    if (book.imported) return removeImportedFile(book);
    const QString file = storeEntry(book.bookId + ".epub");
    if (YCFileManager::exist(file))
        YCFileManager::remove(file);
    else if (book.isSerial())
        removeChaptersOfUser(book.bookId);
    else
        YCFileManager::remove(storeEntry(book.bookId));
    removePresetEbookFileWithEbook(book);
}

void ZQBookFileManager::removePresetEbookFileWithEbook(const ZQEBook& book) {
    const QString folder = storeEntry(book.bookId);
    if (ZQSandboxHelper::directoryIsEpubFolder(folder)) YCFileManager::remove(folder);
    YCFileManager::remove(storeEntry(book.importPath));
}

bool ZQBookFileManager::moveBookFile(const QString& source, const QString& target, bool isZip,
                                     bool overwrite) {
    if (YCFileManager::exist(target) && !overwrite) return true;
    if (!YCFileManager::exist(source)) return false; // the book that is there stays
    // Needed before the rename below, which fails when the target exists.
    YCFileManager::remove(target);
    if (isZip) return unpack(source, target);
    return QDir().mkpath(QFileInfo(target).path()) && QFile::rename(source, target);
}
