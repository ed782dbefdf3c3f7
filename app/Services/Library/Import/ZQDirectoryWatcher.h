#pragma once

#include "platform/core/Timer.h"
#include "platform/core/Weak.h"

#include <QFileSystemWatcher>
#include <QMap>

class ZQDirectoryWatcherDelegate {
public:
    virtual ~ZQDirectoryWatcherDelegate() = default;
    virtual void direcoryWatcherDidFoundNewFileAtPath(const QString& path) = 0;
};

// Tells of books that arrive in a folder, each when it has been written completely: when two looks, a second
// apart, find the same size. Main thread only.
class ZQDirectoryWatcher : public Object {
    Q_OBJECT
public:
    // Null without a delegate, and when the folder can't be watched.
    static Ref<ZQDirectoryWatcher> watchFolderWithPath(const QString& path,
                                                       const Weak<ZQDirectoryWatcherDelegate>& delegate);
    ~ZQDirectoryWatcher() override { invalidate(); }

    void startScanDirectory(); // also for what was there before the watch began
    void compareFileSize();    // one look
    void invalidate();

private:
    void stopPolling();

    QString watchPath;
    Weak<ZQDirectoryWatcherDelegate> delegate;
    QFileSystemWatcher events;
    QMap<QString, qint64> oberveredFiles; // their sizes at the last look
    Ref<Timer> polling;
};
