#pragma once

#include <QDir>
#include <QFileInfo>

// A folder beside the builds, such as build/pictures; made when it is asked for.
inline QString buildFolder(const QString& name) {
    const QString program = QFileInfo("/proc/self/exe").canonicalPath(); // build/<kind>/bin
    const QString folder = QDir::cleanPath(program + "/../../" + name);
    QDir().mkpath(folder);
    return folder;
}

inline QString pictureFile(const QString& name) { return buildFolder("pictures") + '/' + name + ".png"; }
