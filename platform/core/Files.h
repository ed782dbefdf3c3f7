#pragma once

#include "platform/core/Error.h"

#include <QByteArray>
#include <QString>

#include <optional>

// File services beyond what QFile and QDir offer.
namespace Files {
enum class Readers { Everybody, Owner };

// Written aside, then renamed: after a crash the file is whole, old or new. Missing folders are made.
bool writeAtomically(const QString& path, const QByteArray& data, Readers readers = Readers::Everybody,
                     Error* error = nullptr);
// The same for what may be lost with the machine's power, such as copies of what the servers have. It doesn't
// wait for the disk, which may be busy for many seconds.
bool writeWithoutWaiting(const QString& path, const QByteArray& data);
std::optional<QByteArray> read(const QString& path, Error* error = nullptr);

// Moves a broken file out of the way, to a free name beside it, and says so in the log. Answers the new path.
QString setAside(const QString& path, const QString& reason);

// Marks kept with a file. Nothing when the file has no such mark, or its file system keeps none.
std::optional<QByteArray> extendedAttribute(const QString& path, const QString& name);
bool setExtendedAttribute(const QString& path, const QString& name, const QByteArray& value);

// The mark by which backups leave an item out.
bool setExcludedFromBackup(const QString& path, bool excluded, Error* error = nullptr);
bool isExcludedFromBackup(const QString& path);

// Of the file system that holds the path, in bytes; -1 when it can't be read.
qint64 totalDiskSpace(const QString& path);
qint64 freeDiskSpace(const QString& path); // that this program may fill; the system keeps some for itself
}
