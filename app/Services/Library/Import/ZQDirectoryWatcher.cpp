/*
 * Finds new books in a folder and reports each once its size has settled. A change in the folder
 * starts a scan that adds book names to a map of sizes, and a timer then compares sizes each
 * second until the map is empty. The map thus decides whether the timer runs.
 */
#include "app/Services/Library/Import/ZQDirectoryWatcher.h"

#include "app/ZQFramework/Store/ZQSandboxHelper.h"

#include <QDir>

namespace {
constexpr double pollInterval = 1;
}

Ref<ZQDirectoryWatcher>
ZQDirectoryWatcher::watchFolderWithPath(const QString& path,
                                        const Weak<ZQDirectoryWatcherDelegate>& delegate) {
    if (path.isEmpty() || !delegate) return nullptr;
    const auto watcher = make<ZQDirectoryWatcher>();
    watcher->watchPath = path;
    watcher->delegate = delegate;
    if (!watcher->events.addPath(path)) return nullptr;
    connect(&watcher->events, &QFileSystemWatcher::directoryChanged, watcher.get(),
            &ZQDirectoryWatcher::startScanDirectory);
    return watcher;
}

void ZQDirectoryWatcher::startScanDirectory() {
    for (const QString& name : QDir(watchPath).entryList(QDir::AllEntries | QDir::NoDotAndDotDot)) {
        const bool isBook = ZQSandboxHelper::importedBookTypeWithBookName(name) != ZQSandboxHelper::Unknown;
        // Names already waiting keep their last size; resetting it would delay them with each
        // change in the folder.
        if (isBook && !oberveredFiles.contains(name)) oberveredFiles[name] = 0;
    }
    if (polling || oberveredFiles.isEmpty()) return;
    polling = Timer::every(pollInterval, this, [this](Timer&) { compareFileSize(); });
}

void ZQDirectoryWatcher::compareFileSize() {
    QStringList complete;
    for (const QString& name : oberveredFiles.keys()) {
        const QString path = watchPath + '/' + name;
        const qint64 size = ZQSandboxHelper::fileSizeAtPath(path), before = oberveredFiles.take(name);
        // A file of 5 MB goes from 0 to 5 MB at the first look and is reported at the second. One
        // that is empty, has shrunk or is gone drops out until another scan finds it.
        if (size > before) oberveredFiles[name] = size;
        if (size == before && size > 0) complete << path;
    }
    if (oberveredFiles.isEmpty()) stopPolling();
    // Delegates are called after the map and timer are settled, so they may start a new scan from
    // here.
    for (const QString& path : complete) {
        if (delegate) delegate->direcoryWatcherDidFoundNewFileAtPath(path);
    }
}

void ZQDirectoryWatcher::invalidate() {
    events.disconnect(this);
    oberveredFiles.clear();
    stopPolling();
}

void ZQDirectoryWatcher::stopPolling() {
    if (const Ref<Timer> timer = std::exchange(polling, nullptr)) timer->invalidate();
}

#include "moc_ZQDirectoryWatcher.cpp"
