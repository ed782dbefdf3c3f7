/*
 * Does the disk work for the reader's folders and imported books. Folders are made and marked for
 * backup here, the way a book was imported is kept as an extended attribute on its file, and sizes
 * are measured and put into words. The import way and the book type are both found by position in
 * a list, so the lists and their enums must keep the same order.
 */
#include "app/ZQFramework/Store/ZQSandboxHelper.h"

#include "app/ZQFramework/Store/ZQSandbox.h"
#include "platform/core/Files.h"
#include "platform/core/Log.h"
#include "platform/core/Sandbox.h"

#include <QDirIterator>
#include <QFileInfo>

#include <sys/stat.h>

namespace {
const QString markName = "importType";
// The position serves for writing and for reading, so a new way belongs at the end of both the
// list and the enum.
const QByteArrayList marks{"itunesImport", "wifiImport", "thirdAppImport"}; // by ImportWay
}

bool ZQSandboxHelper::createDirectoryAtPath(const QString& path) {
    const QFileInfo item(path);
    // A plain file of that name gives false, and a folder that was there already keeps its backup
    // setting.
    if (item.exists()) return item.isDir();
    if (!QDir().mkpath(path)) return false;
    // The result is left aside: a folder that can't be marked still counts as made, and the
    // warning is in the log.
    addSkipBackupAttributeToItem(path);
    return true;
}

bool ZQSandboxHelper::addSkipBackupAttributeToItem(const QString& path) {
    if (!QFileInfo::exists(path)) return false;
    Error error;
    if (Files::setExcludedFromBackup(path, true, &error)) return true;
    LogWarning("Error excluding %1 from backup %2", QFileInfo(path).fileName(), error);
    return false;
}

bool ZQSandboxHelper::directoryIsEpubFolder(const QString& path) {
    // The EPUB container format requires this file at this place.
    return QFileInfo(path + "/META-INF/container.xml").isFile();
}

bool ZQSandboxHelper::setFileImportTypeAttribute(const QString& path, ImportWay way) {
    return Files::setExtendedAttribute(path, markName, marks[way]);
}

ZQSandboxHelper::ImportWay ZQSandboxHelper::fileImportTypeAttribute(const QString& path) {
    // No mark, or one not in the list, gives -1. The file is then marked as FromDocuments, so this
    // question can write to the file.
    const qsizetype way = marks.indexOf(Files::extendedAttribute(path, markName).value_or(""));
    if (way >= 0) return ImportWay(way);
    setFileImportTypeAttribute(path, FromDocuments);
    return FromDocuments;
}

ZQSandboxHelper::ImportedBookType ZQSandboxHelper::importedBookTypeWithBookName(const QString& name) {
    // Just the part after the last dot counts, in any case: "Novel.PDF" is at 1, which is Pdf.
    // Without a listed suffix the index is -1.
    const qsizetype type = QStringList{"txt", "pdf", "epub"}.indexOf(QFileInfo(name).suffix().toLower());
    return type < 0 ? Unknown : ImportedBookType(type);
}

qint64 ZQSandboxHelper::fileSizeAtPath(const QString& path, bool* isDirectory) {
    const QFileInfo item(path);
    if (isDirectory) *isDirectory = item.isDir();
    return item.size();
}

qint64 ZQSandboxHelper::folderSizeAtPath(const QString& path) {
    // Hidden and System bring in dot files and broken links, which also take up space.
    const auto everything = QDir::AllEntries | QDir::Hidden | QDir::System | QDir::NoDotAndDotDot;
    qint64 size = 0;
    for (QDirIterator items(path, everything, QDirIterator::Subdirectories); items.hasNext();) {
        struct stat item; // of a link itself, not of what it leads to
        // An item may vanish between the listing and this call; it is skipped and the sum goes on.
        if (lstat(QFile::encodeName(items.next()), &item) != 0) continue;
        if (S_ISDIR(item.st_mode) || S_ISREG(item.st_mode) || S_ISLNK(item.st_mode)) size += item.st_size;
    }
    return size;
}

QString ZQSandboxHelper::fileSizeStr(double size) {
    struct Unit {
        double from;
        double size;
        const char* name;
    };
    static constexpr double KB = 1024, MB = KB * KB, GB = MB * KB;
    // The largest unit comes first because the first match wins. Kilobytes begin at 2048, so 1536
    // gives "1536.00Bytes", 2048 gives "2.00KB" and 1310720 gives "1.25MB".
    static constexpr Unit units[]{{GB, GB, "GB"}, {MB, MB, "MB"}, {2 * KB, KB, "KB"}};
    for (const Unit& unit : units)
        if (size >= unit.from) return QString::number(size / unit.size, 'f', 2) + unit.name;
    return QString::number(size, 'f', 2) + "Bytes";
}

qint64 ZQSandboxHelper::totalDiskSpace() { return Files::totalDiskSpace(Sandbox::documents()); }
qint64 ZQSandboxHelper::freeDiskSpace() { return Files::freeDiskSpace(Sandbox::documents()); }
