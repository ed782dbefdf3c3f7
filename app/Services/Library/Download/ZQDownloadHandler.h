#pragma once

#include "app/ZQFramework/Store/Records/ZQEBook.h"
#include "platform/core/network/DownloadOperation.h"

// Follows the download of one whole book: keeps its row in step, tells the progress, and announces the end
// (Library/Notifications.h). The row is saved before anybody is told. Main thread only.
class ZQDownloadHandler : public Actor {
    Q_OBJECT
    OBSERVED(float, downloadProgress, setDownloadProgress) // from 0 to 1, which is the end; or a Mark
public:
    enum Mark { Finished = 1, Waiting = 100, Started = 101, Stopped = 102 };
    static constexpr int monthlyLimitReached = 27010; // the code of a refusal

    explicit ZQDownloadHandler(const QString& address = {}); // the API's without one
    ZQDownloadHandler(const QString& address, const QString& destinationPath);
    ~ZQDownloadHandler() override;

    const QString urlStr;
    const QString filePath; // the folder that the book goes into
    Ref<ZQEBook> downloadBook;
    Ref<DownloadOperation> downloadBookFileOperation;

    void pauseDownloadWithEBook(ZQEBook& book); // any record of the same book

    // Set while the shelf keeps a sample that can be read: gives its row to the book that has come whole.
    std::function<void(ZQEBook&)> replaceSample;

    // For the manager.
    void insertEBookWhenStartedDownload(const Ref<ZQEBook>& book);
    void startDownload();
    void updateProgress(float progress);
    void finishedDownload();
    void failedDownload(const Error& error);

private:
    void unpack();
    void complete();
    void end(ZQEBook::DownloadState state, Mark mark);
    void saveState();

    QString chapterFolder; // of a serial, for whoever has begun this
};
