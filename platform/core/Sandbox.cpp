#include "platform/core/Sandbox.h"

#include "platform/core/Log.h"

#include <QDir>
#include <QStandardPaths>

#include <mutex>

namespace {
std::mutex homeMutex;
QString chosenHome;

QString usualHome() {
    const QString wanted = qEnvironmentVariable("VELMORA_HOME");
    if (!wanted.isEmpty()) return QDir(wanted).absolutePath();
    return QStandardPaths::writableLocation(QStandardPaths::GenericDataLocation) + "/velmora";
}

bool makeForOwner(const QString& folder) {
    return QDir().mkpath(folder) &&
           QFile::setPermissions(folder, QFile::ReadOwner | QFile::WriteOwner | QFile::ExeOwner);
}

// Chats and addresses lie there. A folder that holds other things than a phone's stays as it is.
QString closedToOthers(const QString& home) {
    if (QDir(home).isEmpty() || QFileInfo::exists(home + "/Library")) makeForOwner(home);
    return home;
}

// Also when it can't be made: without it, what is kept or removed below would lie somewhere else on the disk.
QString folder(const QString& name) {
    const QString path = Sandbox::home() + name;
    if (!QFileInfo(path).isDir() && !makeForOwner(path)) LogError("the folder %1 can't be made", path);
    return path;
}
}

QString Sandbox::home() {
    std::lock_guard lock(homeMutex);
    if (chosenHome.isEmpty()) chosenHome = closedToOthers(usualHome());
    return chosenHome;
}

void Sandbox::setHome(const QString& path) {
    std::lock_guard lock(homeMutex);
    chosenHome = closedToOthers(QDir(path).absolutePath());
}

QString Sandbox::documents() { return folder("/Documents"); }
QString Sandbox::library() { return folder("/Library"); }
QString Sandbox::caches() { return folder("/Library/Caches"); }
QString Sandbox::temporary() { return folder("/tmp"); }
