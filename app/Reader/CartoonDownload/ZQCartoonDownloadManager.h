#pragma once

#include "app/Reader/CartoonDownload/ZQCartoonChapter.h"
#include "app/Reader/Media/ZQReaderNetworkUtility.h"
#include "app/Reader/Serial/ChapterFetch.h"
#include "app/Services/OpenBooks/ZQReadBook.h"
#include "platform/core/AsyncTask.h"

// Keeps the chapters of one open serial comic on the device: which are chosen, which wait in the queue, which
// have arrived, and which are to go. The queue fetches one at a time. Main thread only.
class ZQCartoonDownloadManager : public Object {
    Q_OBJECT
public:
    using Chapters = QList<Ref<ZQOutline>>;
    enum DownloadStatus { Paused, Downloading, Finished };
    static constexpr int preSelectedChapters = 20;

    const Ref<ZQReadBook>& book() const { return book_; }
    void setBook(const Ref<ZQReadBook>& book) { book_ = book; }
    const Chapters& outlines() const { return chapters; }
    void setOutlines(const Chapters& outlines) { chapters = outlines; }

    // The lists, the queue's state or the edit mode; each chapter tells of its own changes.
    Q_SIGNAL void changed();
    void resetData(); // no selection, no edit mode, and the pre-selection undecided

    // Choosing
    const Chapters& selectOutlines() const { return selection; } // in the order of choice
    void toggleSelection(const Ref<ZQOutline>& chapter);         // of one that is neither queued nor here
    void setSelectedAllOutline(bool selects);
    bool selectAllOutline() const;
    bool showPreSelectedView(); // the first question selects the opening chapters
    void giveUpPreSelection();
    QString buyMediaChapterIds() const { return selectedIds().join(','); }
    QString batchBuyInfoForCartoonChapterIds() const { return selectedIds().join('_'); }

    // The queue
    DownloadStatus downloadStatus() const;
    const Chapters& downloadOutlines() const { return queue; }
    Chapters downloadedOutlines() const { return withStatus(ZQCartoonChapter::Downloaded); }
    void startDownloadOutlines(); // with what is selected
    void myDownloadStartDownload();
    void puaseDownloadOutlines();

    // One chapter, beside the queue. One that was refused fails at once, unless it is bought.
    AsyncTask<> downloadChapter(const Ref<ZQOutline>& chapter, ChapterFetch::Price price);
    void promptNetwork(const ZQReaderNetworkUtility::Decision& decide);
    bool allowCartoonPreDownload() const { return cartoonNetwork->allowCartoonPreDownload(); }

    // Deleting
    bool editOutlineStatus() const { return isEditing; }
    void setEditOutlineStatus(bool edits);
    void toggleDeletion(const Ref<ZQOutline>& chapter);
    void setDeleteSelectedAllOutlines(); // marks all, or else none
    bool deleteAllSelected() const;
    Chapters deleteOutlines() const;
    void deleteDownloadOulines();
    void discardChapter(const Ref<ZQOutline>& chapter); // with its files

private:
    enum class PreSelection { Undecided, Shown, Hidden, ToBeDecidedAgain };

    Chapters withStatus(ZQCartoonChapter::Status status) const;
    Chapters listed() const { return queue + downloadedOutlines(); }
    QStringList selectedIds() const;
    void setSelected(const Ref<ZQOutline>& chapter, bool selects);
    void markAll(ZQCartoonChapter::EditStatus status);

    void startWhenAllowed(bool takesSelection);
    void startDownloadChapter();
    AsyncTask<> fetch(const Ref<ZQOutline>& chapter, ChapterFetch::Price price);
    void didFetch(const Ref<ZQOutline>& chapter, bool hasArrived);

    const Ref<ZQReaderCartoonNetworkUtility> cartoonNetwork = make<ZQReaderCartoonNetworkUtility>();
    Ref<ZQReadBook> book_;
    Chapters chapters, selection, queue;
    PreSelection preSelection = PreSelection::Undecided;
    bool isRunning = false;
    int pauses = 0; // what fails of the downloads from before the last one means nothing
    bool isEditing = false;
};
