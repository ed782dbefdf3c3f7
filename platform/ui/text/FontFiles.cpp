/*
 * Keeps font files by name and loads one into Qt when its family is first asked for, all under one
 * mutex.
 */
#include "platform/ui/text/FontFiles.h"

#include "platform/core/Log.h"

#include <QFontDatabase>
#include <QHash>

#include <mutex>
#include <optional>

namespace {
struct FontFile {
    QString path;
    std::optional<QString> family;
};

std::mutex mutex;
QHash<QString, FontFile> files;
}

void FontFiles::registerFont(const QString& name, const QString& path) {
    const std::lock_guard lock(mutex);
    // The same path again keeps the family already found.
    if (files.value(name).path != path) files[name] = {path};
}

QString FontFiles::familyOfFont(const QString& name) {
    const std::lock_guard lock(mutex);
    const auto file = files.find(name);
    if (file == files.end()) return {};
    if (file->family) return *file->family;
    // Set even when the file fails, so it is tried and logged once.
    file->family =
        QFontDatabase::applicationFontFamilies(QFontDatabase::addApplicationFont(file->path)).value(0);
    if (file->family->isEmpty()) LogWarning("%1 is no font", file->path);
    return *file->family;
}
