/*
 * Puts texts and paths together by plain concatenation.
 */
#pragma once

#include <QString>

inline QString join(const QString& text, const QString& other) { return text + other; }
/* Both "a" and "a/" with "b" give "a/b"; an empty path gives "b". */
inline QString joinPath(const QString& path, const QString& component) {
    return path.isEmpty() || path.endsWith('/') ? path + component : path + '/' + component;
}
inline QString joinExtension(const QString& path, const QString& extension) { return path + '.' + extension; }
