#pragma once

#include <QString>

// Work on the reader's files and folders.
namespace ZQSandboxHelper {
// Whether the folder is there afterwards. A new one is left out of backups.
bool createDirectoryAtPath(const QString& path);
bool addSkipBackupAttributeToItem(const QString& path);

bool directoryIsEpubFolder(const QString& path); // an unpacked EPUB

// How a book came here; kept as a mark on its file.
enum ImportWay { FromDocuments, OverWiFi, FromOtherApplication };
bool setFileImportTypeAttribute(const QString& path, ImportWay way);
ImportWay fileImportTypeAttribute(const QString& path);

enum ImportedBookType { Txt, Pdf, Epub, Unknown };
ImportedBookType importedBookTypeWithBookName(const QString& name);

qint64 fileSizeAtPath(const QString& path, bool* isDirectory = nullptr);
qint64 folderSizeAtPath(const QString& path); // with all that is in it
QString fileSizeStr(double size);             // "1.25MB"

qint64 totalDiskSpace();
qint64 freeDiskSpace(); // -1 when it can't be read
}
