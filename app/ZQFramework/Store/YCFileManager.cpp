/*
 * Makes, finds and removes files and folders. Failures of mkdir() and remove() go to the log and
 * not to the caller, who can ask exist() afterwards.
 */
#include "app/ZQFramework/Store/YCFileManager.h"

#include "platform/core/Bundle.h"
#include "platform/core/Log.h"

#include <QDir>
#include <QFileInfo>

bool YCFileManager::exist(const QString& path) { return QFileInfo::exists(path); }

void YCFileManager::mkdir(const QString& path) {
    if (!QDir().mkpath(path)) LogError("crate direcotry failed. %1", path);
}

void YCFileManager::remove(const QString& path) {
    const QFileInfo item(path);
    // exists() follows links, so a link that leads nowhere is found by the second test alone.
    if (!item.exists() && !item.isSymLink()) return;
    // A link to a folder is removed as a file, which leaves the folder it leads to untouched.
    const bool isFolder = item.isDir() && !item.isSymLink();
    if (!(isFolder ? QDir(path).removeRecursively() : QFile::remove(path)))
        LogError("remove direcotry failed. %1", path);
}

QString YCFileManager::bundleResourcePath(const QString& name) {
    const QString path = Bundle::pathForResource(name);
    if (path.isNull()) LogWarning("%1 not exist in bundle", name);
    return path;
}
