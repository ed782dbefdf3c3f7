#pragma once

#include <QFileInfo>

// The pieces of a path.
inline QString fullFileName(const QString& path) { return QFileInfo(path).fileName(); }
inline QString fileName(const QString& path) { return QFileInfo(path).completeBaseName(); }
inline QString ext(const QString& path) { return QFileInfo(path).suffix(); }
inline QString folder(const QString& path) {
    const qsizetype slash = path.lastIndexOf('/');
    return path.left(slash == 0 ? 1 : qMax<qsizetype>(0, slash));
}

// Whether a name from outside, such as a server's id, stays in the folder that it is joined to.
inline bool isPlainFileName(const QString& name) {
    return !name.isEmpty() && name != "." && name != ".." && !name.contains('/') && !name.contains(QChar());
}
