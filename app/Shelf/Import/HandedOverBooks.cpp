#include "app/Shelf/Import/HandedOverBooks.h"

#include "app/Services/Library/Files/ZQBookFileManager.h"
#include "app/Services/Library/Import/ZQImportBookManager.h"
#include "app/Services/Reading/OpenBook.h"
#include "app/ZQ50UI/Widgets/ZQHUD.h"
#include "app/ZQFramework/Store/BookShelf.h"
#include "platform/core/Files.h"
#include "platform/core/Sandbox.h"

#include <QDir>

namespace {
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

Ref<ZQEBook> bookWithSameContent(const QString& path) {
    for (const auto& book : ZQDatabaseManager::getAllEBooks()) {
        const QString own = ZQBookFileManager::filePathOfEBook(*book);
        const bool isSameKind =
            ZQImportBookManager::fileTypeWithPath(own) == ZQImportBookManager::fileTypeWithPath(path);
        if (isSameKind && !own.isEmpty() && haveSameContent(path, own)) return book;
    }
    return nullptr;
}

Ref<ZQEBook> takeOntoShelf(const QString& path) {
    const auto known = bookWithSameContent(path);
    if (!known)
        return ZQImportBookManager::defaultManager().importFile(path, ZQSandboxHelper::FromOtherApplication);
    // Among the documents it would be imported once more.
    if (QDir::cleanPath(path).startsWith(Sandbox::documents() + '/')) QFile::remove(path);
    return known;
}

QString reasonToRefuse(const QString& path) {
    const QFileInfo file(path);
    if (ZQImportBookManager::fileTypeWithPath(path) == ZQImportBookManager::NoBook)
        return "只能打开 EPUB、PDF 和 TXT 格式的图书";
    if (Files::freeDiskSpace(Sandbox::home()) < file.size()) return "无法保存到手机，请检查存储空间";
    return QString("无法读取“%1”").arg(file.fileName());
}
}

bool openBookFromThirdApps(const QUrl& file) {
    const auto book = takeOntoShelf(file.toLocalFile());
    if (!book) {
        ZQHUD::alertWithMessage(reasonToRefuse(file.toLocalFile()));
        return false;
    }
    openHandedOverBook(book);
    return true;
}
