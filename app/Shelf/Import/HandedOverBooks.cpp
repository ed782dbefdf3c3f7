/*
 * Brings a file from another application onto the shelf and passes it on to be opened. The type
 * and the existence of the file are checked at once; the slow part is chained behind the file that
 * came before. takeOntoShelf() compares and moves on a background queue, then returns to the main
 * thread to shelve a new file or find the book of a known one. A null book at the end leads to the
 * message for the user.
 */
#include "app/Shelf/Import/HandedOverBooks.h"

#include "app/Services/Library/Files/ZQBookFileManager.h"
#include "app/Services/Library/Import/BookImport.h"
#include "app/Services/Library/Import/ZQImportBookManager.h"
#include "app/Services/Reading/OpenBook.h"
#include "app/ZQ50UI/Widgets/ZQHUD.h"
#include "app/ZQFramework/Store/BookShelf.h"
#include "platform/core/AsyncTask.h"
#include "platform/core/Files.h"
#include "platform/core/Sandbox.h"

#include <QDir>

#include <algorithm>
#include <functional>

namespace {
// Reads both files in pieces of 65536 bytes, so that a large book needn't be in memory as a whole.
// Different sizes settle it without reading. A file that can't be opened counts as different, and
// two empty files count as the same.
bool haveSameContent(const QString& path, const QString& otherPath) {
    constexpr qint64 piece = 1 << 16;
    QFile file(path), other(otherPath);
    if (file.size() != other.size() || !file.open(QFile::ReadOnly) || !other.open(QFile::ReadOnly))
        return false;
    for (qint64 done = 0; done < file.size(); done += piece) {
        if (file.read(piece) != other.read(piece)) return false;
    }
    return true;
}

// Compares paths as plain strings, so the path has to be spelled as filePathOfEBook() gives it;
// those from filesOnShelf() are.
Ref<ZQEBook> bookWithFile(const QString& path) {
    for (const auto& book : ZQDatabaseManager::getAllEBooks())
        if (ZQBookFileManager::filePathOfEBook(*book) == path) return book;
    return nullptr;
}

QStringList filesOnShelf(int kind) {
    QStringList files;
    for (const auto& book : ZQDatabaseManager::getAllEBooks()) {
        const QString file = ZQBookFileManager::filePathOfEBook(*book);
        if (!file.isEmpty() && ZQImportBookManager::fileTypeWithPath(file) == kind) files << file;
    }
    return files;
}

// Large files take seconds to compare and to copy.
AsyncTask<Ref<ZQEBook>> takeOntoShelf(const QString& path) {
    // Listed before the background work starts and copied into both steps, so that the search and
    // the later contains() use the same list.
    const QStringList known = filesOnShelf(ZQImportBookManager::fileTypeWithPath(path));
    const auto file = AsyncTask<QString>::on(Queue::background(), [=] {
        const auto same = std::ranges::find_if(known, std::bind_front(haveSameContent, path));
        // A path comes out either way: that of the equal file on the shelf, or the one that the
        // move returns.
        return same == known.end() ? ZQSandboxHelper::moveImportFileToDestinationPath(path) : *same;
    });
    return file.onMainThread().then(nullptr, [=](const QString& file) {
        // An equal file was taken from this very list, so a path that isn't in it belongs to a
        // newcomer.
        if (!known.contains(file))
            return ZQImportBookManager::defaultManager().shelveFile(file,
                                                                    ZQSandboxHelper::FromOtherApplication);
        const auto book = bookWithFile(file);
        // Among the documents it would be imported once more.
        if (book && QDir::cleanPath(path).startsWith(Sandbox::documents() + '/')) QFile::remove(path);
        return book;
    });
}

// Tests in this order: the type, then whether the free space is smaller than the file, and last a
// general message with the file's name.
QString reasonToRefuse(const QString& path) {
    const QFileInfo file(path);
    if (ZQImportBookManager::fileTypeWithPath(path) == ZQImportBookManager::NoBook)
        return "只能打开 EPUB、PDF 和 TXT 格式的图书";
    if (Files::freeDiskSpace(Sandbox::home()) < file.size()) return "无法保存到手机，请检查存储空间";
    return QString("无法读取“%1”").arg(file.fileName());
}
}

bool openBookFromThirdApps(const QUrl& link) {
    const QString path = link.toLocalFile();
    // The reason is worked out when this is called, so the free space is that at the time of the
    // failure.
    const auto refuse = [path] { ZQHUD::alertWithMessage(reasonToRefuse(path)); };
    if (ZQImportBookManager::fileTypeWithPath(path) == ZQImportBookManager::NoBook ||
        !QFileInfo(path).isFile()) {
        refuse();
        return false;
    }
    // One after the other, so that a file that comes twice is found on the shelf.
    static AsyncTask<> latest = AsyncTask<>::withValue({});
    // The first task is finished from the start, so the first file has nothing to wait for.
    const auto arrival =
        latest.continueWith(nullptr, [path](const AsyncTask<>&) { return takeOntoShelf(path); });
    latest = arrival.withoutValue();
    openHandedOverBook(path, arrival);
    arrival.then(nullptr, [refuse](const Ref<ZQEBook>& book) {
        if (!book) refuse();
    });
    // Says only that the attempt has begun; a later failure reaches the user through refuse().
    return true;
}
