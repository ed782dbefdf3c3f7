#pragma once

#include "app/Services/Library/Download/ZQDownloadHandler.h"

// How the download of a chapter, or of a range of them, has ended.
struct ChapterDownload {
    Ref<ZQEBook> book;
    QString chapterId;    // the first one of a range
    QString endChapterId; // only of a range
    bool success = false;
    Error error;         // URLError::Cancelled when it was cancelled
    QVariantMap buyInfo; // these two: what a refusal held
    QVariantMap status;
};

// Fetches the content of books into the store books' folder, nothing twice at once. Whole books are started
// through ZQShelfInterface::downloadBookWithEbook. Main thread only.
class ZQDownloadManager {
public:
    using Completion = std::function<void(const ChapterDownload&)>; // never called before the start returns
    using Progress = std::function<void(float)>;

    static ZQDownloadManager& defaultManager();

    void startDownloadBookWithBook(const Ref<ZQEBook>& book, const Ref<ZQDownloadHandler>& handler);
    Ref<ZQDownloadHandler> getDownloadHandlerWithEBookId(const QString& bookId) const; // null unless it runs
    Ref<ZQDownloadHandler> getDownloadHandlerWithEBook(const ZQEBook& book) const;
    bool isRunning(const ZQDownloadHandler& handler) const;
    void removeDownloadHandlerWithEBook(const ZQEBook& book) { handlerDict.remove(book.bookId); }
    void pauseDownloadWithBookId(const QString& bookId); // the transfer alone; screens ask the handler
    void pauseAllDownloadTask();
    void discardDownloadsOfBook(ZQEBook& book); // stops them all, and removes what was not whole yet
    OperationQueue& getDownloadQueue() { return queue; }

    // Into the folder named by the book's id. False, and no completion, when the same is under way. What
    // isn't the user's yet is refused, unless it is bought for the price that he has agreed to.
    struct Price : std::optional<quint64> { // in bells
        using optional::optional;
        Price(bool) = delete; // whether something is bought is no price
    };
    bool downloadNovelChapterWithBook(const Ref<ZQEBook>& book, const QString& chapterId, Price price,
                                      const Completion& completion, const Progress& progress = {},
                                      const QString& suffix = "html"); // "<book>_<chapter>.html"
    bool downloadCartoonChapterWithBook(const Ref<ZQEBook>& book, const QString& chapterId, Price price,
                                        const Completion& completion,
                                        const Progress& progress = {}); // "<book>_<chapter>.zip"
    bool downloadBatchNovelChapterWithBook(const Ref<ZQEBook>& book, const QString& startChapterId,
                                           const QString& endChapterId, Price price,
                                           const Completion& completion); // "<book>_<first>_<last>.zip"
    void cancelAllNovelChapterDownloadTasks();
    void pauseDownloadWithCartoonBookId(const QString& bookId); // all its chapters but those being bought

private:
    struct RunningChapter {
        QString bookId;
        Ref<DownloadOperation> operation;
        bool isPurchase = false;
    };

    ZQDownloadManager() = default;
    void downloadEBookWithEBook(const ZQEBook& book, const Ref<ZQDownloadHandler>& handler);
    void transferEnded(ZQDownloadHandler& handler, const Error& error);
    void cancelChapters(const QString& bookId, const std::function<bool(const RunningChapter&)>& isMeant);
    bool downloadChapters(ChapterDownload chapters, const QVariantMap& parameters, const QString& suffix,
                          const Completion& completion, const Progress& progress);

    OperationQueue queue{"book downloads", 3};
    OperationQueue chapterDownloadQueue{"chapter downloads", 5};
    QHash<QString, Ref<ZQDownloadHandler>> handlerDict;
    QHash<QString, RunningChapter> chapterDownloadDict;
};
