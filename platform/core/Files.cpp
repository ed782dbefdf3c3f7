/*
 * Writes files under a temporary name beside the target and renames them over it, so that readers
 * find the old content or the new. writeAtomically() also syncs to the disk before the rename, by
 * way of QSaveFile, and writeWithoutWaiting() leaves that out. After a failed write both check
 * whether the disk had room for the data. The other functions read files, move damaged ones aside,
 * keep marks in extended attributes and ask for disk space.
 */
#include "platform/core/Files.h"

#include "platform/core/Log.h"
#include "platform/core/StorageTroubles.h"

#include <QDateTime>
#include <QDir>
#include <QFile>
#include <QFileInfo>
#include <QSaveFile>
#include <QTemporaryFile>

#include <cstdio>

#include <sys/statvfs.h>
#include <sys/xattr.h>

namespace {
const QString backupMark = "xdg.robots.backup"; // the desktop's word for it; "false" keeps backups away

// Returns false in each case, so that a caller can fill the error and leave in one statement. The
// path goes into the reason, which is for the log.
bool failed(Error* error, const QString& path, const QString& why) {
    if (error) *error = {"Files", 1, why, path};
    return false;
}

// Without room for the data that was the reason, whatever else the system says.
void tellIfFull(const QString& folder, const QByteArray& data) {
    // With 4096 bytes free and 10,000 to write, the trouble is told. A room of -1 is unknown and
    // tells nothing.
    const qint64 room = Files::freeDiskSpace(folder);
    if (room >= 0 && room < data.size()) tellOfTrouble(DiskIsFullNotification);
}

// Linux lets ordinary programs keep attributes of their own only under "user.".
QByteArray attributeName(const QString& name) { return "user." + name.toUtf8(); }

std::optional<struct statvfs> fileSystem(const QString& path) {
    struct statvfs status;
    if (statvfs(QFile::encodeName(path), &status) != 0) return {};
    return status;
}
}

bool Files::writeAtomically(const QString& path, const QByteArray& data, Readers readers, Error* error) {
    const QString folder = QFileInfo(path).path();
    if (!QDir().mkpath(folder)) return failed(error, path, "the folder can't be made");
    QSaveFile file(path);
    if (!file.open(QIODevice::WriteOnly)) return failed(error, path, file.errorString());
    // Set before the first byte is written, so the content doesn't lie open to others even for a
    // moment.
    if (readers == Readers::Owner && !file.setPermissions(QFile::ReadOwner | QFile::WriteOwner))
        return failed(error, path, file.errorString());
    // commit() alone doesn't notice that the disk has not taken the last bytes, and puts a torn file there.
    if (file.write(data) == data.size() && file.flush() && file.commit()) return true;
    tellIfFull(folder, data);
    return failed(error, path, file.errorString());
}

bool Files::writeWithoutWaiting(const QString& path, const QByteArray& data) {
    const QString folder = QFileInfo(path).path();
    QDir().mkpath(folder);
    // Made in the target's own folder, because rename can't cross from one file system to another.
    QTemporaryFile file(path + ".XXXXXX");
    const bool isWritten = file.open() && file.write(data) == data.size() && file.flush() &&
                           std::rename(QFile::encodeName(file.fileName()), QFile::encodeName(path)) == 0;
    if (!isWritten) {
        LogWarning("%1 is not written: %2", path, file.errorString());
        tellIfFull(folder, data);
    }
    // After the rename the file belongs at its new path and must not be removed. After a failure
    // the leftover goes with this object.
    file.setAutoRemove(!isWritten);
    return isWritten;
}

std::optional<QByteArray> Files::read(const QString& path, Error* error) {
    QFile file(path);
    if (file.open(QIODevice::ReadOnly)) {
        const QByteArray data = file.readAll();
        // readAll() may return only a part when reading fails, so the error decides and not the
        // data.
        if (file.error() == QFile::NoError) return data;
    }
    failed(error, path, file.errorString());
    return {};
}

QString Files::setAside(const QString& path, const QString& reason) {
    tellOfTrouble(DataIsDamagedNotification);
    const QString name = path + ".broken-" + QDateTime::currentDateTime().toString(u"yyyyMMdd-HHmmss");
    QString free = name;
    // QFile::rename doesn't overwrite. If the name is taken, the next try ends in -2, then -3; if
    // it is free and the move still failed, another name wouldn't help.
    for (int number = 2; !QFile::rename(path, free); ++number) {
        if (!QFileInfo::exists(free)) {
            LogError("%1 is broken (%2) and can't be set aside", path, reason);
            return {};
        }
        free = name + '-' + QString::number(number);
    }
    LogError("%1 is broken (%2); it is kept as %3", path, reason, QFileInfo(free).fileName());
    return free;
}

std::optional<QByteArray> Files::extendedAttribute(const QString& path, const QString& name) {
    const QByteArray file = QFile::encodeName(path), attribute = attributeName(name);
    // The first call only asks for the size. The value may change before the second: a shorter one
    // is truncated below, and a longer one makes the call fail, which gives nothing.
    const ssize_t size = getxattr(file, attribute, nullptr, 0);
    if (size < 0) return {};
    QByteArray value(size, Qt::Uninitialized);
    const ssize_t length = getxattr(file, attribute, value.data(), value.size());
    if (length < 0) return {};
    value.truncate(length);
    return value;
}

bool Files::setExtendedAttribute(const QString& path, const QString& name, const QByteArray& value) {
    return setxattr(QFile::encodeName(path), attributeName(name), value.constData(), value.size(), 0) == 0;
}

bool Files::setExcludedFromBackup(const QString& path, bool excluded, Error* error) {
    return setExtendedAttribute(path, backupMark, excluded ? "false" : "true") ||
           failed(error, path, qt_error_string());
}

bool Files::isExcludedFromBackup(const QString& path) {
    // A missing or unreadable mark isn't equal to "false", so the file counts as not excluded.
    return extendedAttribute(path, backupMark) == "false";
}

qint64 Files::totalDiskSpace(const QString& path) {
    const auto status = fileSystem(path);
    // Widened before multiplying: 1,000,000 blocks of 4096 bytes are 4,096,000,000, more than 32
    // signed bits hold.
    return status ? qint64(status->f_frsize) * qint64(status->f_blocks) : -1;
}

qint64 Files::freeDiskSpace(const QString& path) {
    const auto status = fileSystem(path);
    return status ? qint64(status->f_frsize) * qint64(status->f_bavail) : -1;
}
