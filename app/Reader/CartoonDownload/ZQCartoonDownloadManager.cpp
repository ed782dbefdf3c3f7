/*
 * Takes chapters from the selection through the queue onto the device, and removes them again. A
 * chapter's status lives in its own state object, while the lists here keep the selection and the
 * queue, so the two must change together. A start first asks about the network, then
 * startDownloadChapter fetches the head of the queue; didFetch settles the outcome, after which
 * the next head follows or the queue pauses. The count of pauses lets a late callback find out
 * that its run is over.
 */
#include "app/Reader/CartoonDownload/ZQCartoonDownloadManager.h"

#include "app/Reader/Serial/SerialChapters.h"
#include "app/ZQ50UI/Widgets/ZQHUD.h"

#include <QFile>

namespace {
ZQCartoonChapter::Status statusOf(const Ref<ZQOutline>& chapter) {
    return cartoonChapter(*chapter).chapterStatus();
}

// Relies on the order of the enum: NotDownloaded and Selected come before Queued and all that
// follows it.
bool canBeChosen(const Ref<ZQOutline>& chapter) { return statusOf(chapter) <= ZQCartoonChapter::Selected; }
}

ZQCartoonDownloadManager::Chapters
ZQCartoonDownloadManager::withStatus(ZQCartoonChapter::Status status) const {
    Chapters found = chapters;
    found.removeIf([status](const Ref<ZQOutline>& chapter) { return statusOf(chapter) != status; });
    return found;
}

void ZQCartoonDownloadManager::resetData() {
    preSelection = PreSelection::Undecided;
    // Goes through a copy, since setSelected removes chapters from the selection itself.
    for (const Ref<ZQOutline>& chapter : Chapters(selection))
        setSelected(chapter, false);
    isEditing = false;
    markAll(ZQCartoonChapter::NotEditing);
}

// Choosing

void ZQCartoonDownloadManager::setSelected(const Ref<ZQOutline>& chapter, bool selects) {
    // Only NotDownloaded can become Selected, and only Selected can go back. Callers may therefore
    // pass any chapter: one that is queued or has arrived stays as it is, and none enters the
    // selection twice.
    if (statusOf(chapter) != (selects ? ZQCartoonChapter::NotDownloaded : ZQCartoonChapter::Selected)) return;
    selects ? selection.append(chapter) : void(selection.removeOne(chapter));
    cartoonChapter(*chapter).setChapterStatus(selects ? ZQCartoonChapter::Selected
                                                      : ZQCartoonChapter::NotDownloaded);
}

void ZQCartoonDownloadManager::toggleSelection(const Ref<ZQOutline>& chapter) {
    constexpr int mostSelected = 50;
    const bool selects = statusOf(chapter) == ZQCartoonChapter::NotDownloaded;
    // Only adding is held to the limit; a chapter can still be taken out when it is reached.
    if (selects && selection.size() == mostSelected)
        return void(ZQHUD::alertWithMessage(QString("最大只能选择%1话下载").arg(mostSelected)));
    setSelected(chapter, selects);
    emit changed();
}

void ZQCartoonDownloadManager::setSelectedAllOutline(bool selects) {
    for (const Ref<ZQOutline>& chapter : std::as_const(chapters))
        setSelected(chapter, selects);
    emit changed();
}

bool ZQCartoonDownloadManager::selectAllOutline() const {
    // Chapters that are queued or have arrived don't count against it, but at least one must be
    // selected.
    return !selection.isEmpty() && withStatus(ZQCartoonChapter::NotDownloaded).isEmpty();
}

// Selects the opening chapters just once, while undecided; later answers only look whether one of
// them can still be chosen. It doesn't emit changed, because showState asks this question in
// answer to that very signal and would be called again from within.
bool ZQCartoonDownloadManager::showPreSelectedView() {
    const Chapters opening = chapters.mid(0, preSelectedChapters);
    if (preSelection == PreSelection::Undecided)
        for (const Ref<ZQOutline>& chapter : opening)
            setSelected(chapter, true);
    if (preSelection == PreSelection::Undecided || preSelection == PreSelection::ToBeDecidedAgain)
        preSelection = std::ranges::any_of(opening, canBeChosen) ? PreSelection::Shown : PreSelection::Hidden;
    return preSelection == PreSelection::Shown;
}

void ZQCartoonDownloadManager::giveUpPreSelection() {
    for (const Ref<ZQOutline>& chapter : chapters.mid(0, preSelectedChapters))
        setSelected(chapter, false);
    // Stays hidden through later starts, until resetData makes it undecided again.
    preSelection = PreSelection::Hidden;
    emit changed();
}

QStringList ZQCartoonDownloadManager::selectedIds() const {
    QStringList ids;
    for (const Ref<ZQOutline>& chapter : selection)
        ids << chapter->chapterId;
    return ids;
}

// The queue

ZQCartoonDownloadManager::DownloadStatus ZQCartoonDownloadManager::downloadStatus() const {
    // A queue that was never filled counts as Finished too.
    return queue.isEmpty() ? Finished : isRunning ? Downloading : Paused;
}

void ZQCartoonDownloadManager::promptNetwork(const ZQReaderNetworkUtility::Decision& decide) {
    cartoonNetwork->dealNetwork("是否使用移动流量下载漫画",
                                "已禁用移动网络下载漫画，请到“个人中心->设置->通用” 中更改", decide);
}

void ZQCartoonDownloadManager::startDownloadOutlines() {
    if (selection.isEmpty() && queue.isEmpty()) return void(ZQHUD::alertWithMessage("请选择需要下载的章节"));
    startWhenAllowed(true);
}

void ZQCartoonDownloadManager::myDownloadStartDownload() {
    if (!queue.isEmpty()) startWhenAllowed(false);
}

void ZQCartoonDownloadManager::startWhenAllowed(bool takesSelection) {
    if (downloadStatus() == Downloading) return;
    promptNetwork([this, takesSelection](bool allowed) {
        if (!allowed) return;
        // withStatus goes through the chapters in their own order, so the queue doesn't follow the
        // order of choice: whoever taps the fifth and then the second gets the second first. A
        // mere resumption takes nothing from the selection.
        for (const Ref<ZQOutline>& chapter :
             takesSelection ? withStatus(ZQCartoonChapter::Selected) : Chapters()) {
            selection.removeOne(chapter);
            queue << chapter;
            cartoonChapter(*chapter).setChapterStatus(ZQCartoonChapter::Queued);
        }
        // The opening chapters may all be queued now, so the next showState has to look again,
        // this time without selecting them.
        if (preSelection != PreSelection::Hidden) preSelection = PreSelection::ToBeDecidedAgain;
        startDownloadChapter();
    });
}

// A chapter that the reader asked for in vain may stand here unbought; it doesn't hold up the others.
void ZQCartoonDownloadManager::startDownloadChapter() {
    // Set before the signal, so that listeners already read the new status. An empty queue ends
    // the run here.
    isRunning = !queue.isEmpty();
    emit changed();
    if (!isRunning) return;
    const Ref<ZQOutline> head = queue.first();
    fetch(head, {}).continueWith(this, [this, head, started = pauses](const AsyncTask<>&) {
        // By now didFetch has dealt with the head. If it is still queued, it failed, and the whole
        // queue pauses; if it is gone, it arrived or must be bought, and the next one starts.
        // After a pause in the meantime neither may happen, or the paused queue would start again
        // by itself.
        if (started == pauses) queue.contains(head) ? puaseDownloadOutlines() : startDownloadChapter();
    });
}

void ZQCartoonDownloadManager::puaseDownloadOutlines() {
    // Counted up before the fetches are cancelled, so that their callbacks find another number
    // even if they run at once.
    ++pauses;
    isRunning = false;
    if (book_) ChapterFetch::cancelAll(*book_);
    // The head is paused even while it is still marked Queued, because a fetch only becomes
    // Downloading with its first progress. Chapters further back that haven't begun stay Queued.
    for (const Ref<ZQOutline>& chapter : std::as_const(queue))
        if (statusOf(chapter) == ZQCartoonChapter::Downloading || chapter == queue.first())
            cartoonChapter(*chapter).setChapterStatus(ZQCartoonChapter::Paused);
    emit changed();
}

AsyncTask<> ZQCartoonDownloadManager::downloadChapter(const Ref<ZQOutline>& chapter,
                                                      ChapterFetch::Price price) {
    ZQCartoonChapter& state = cartoonChapter(*chapter);
    // What is already here succeeds at once, without a fetch.
    if (state.isFileExist()) return AsyncTask<>::withValue({});
    if (!price && isRefused(*book_, *chapter)) return AsyncTask<>::cancelled();
    // Joins the end of the queue though it is fetched right away: progress is shown only for
    // queued chapters, and after a failure it waits there for the next start.
    if (canBeChosen(chapter)) {
        selection.removeOne(chapter);
        queue << chapter;
        state.setChapterStatus(ZQCartoonChapter::Queued);
        emit changed();
    }
    return fetch(chapter, price);
}

AsyncTask<> ZQCartoonDownloadManager::fetch(const Ref<ZQOutline>& chapter, ChapterFetch::Price price) {
    // Reports count only while the manager lives, no pause has come since the fetch began, and the
    // chapter is still queued. Otherwise a late one would turn a paused or deleted chapter back to
    // Downloading.
    const auto showProgress = [self = QPointer(this), chapter, started = pauses](float progress) {
        if (!self || started != self->pauses || !self->queue.contains(chapter)) return;
        // The ends are left out: 0 doesn't yet make it Downloading, and arrival is for didFetch to
        // tell.
        if (progress <= 0 || progress >= 1) return;
        if (statusOf(chapter) != ZQCartoonChapter::Downloading)
            cartoonChapter(*chapter).setChapterStatus(ZQCartoonChapter::Downloading);
        cartoonChapter(*chapter).setDownloadProgress(progress);
    };
    // Cleared before each attempt, since didFetch takes whatever stands here afterwards as the
    // sign that the chapter must be bought.
    setBuyInfo(*chapter, nullptr);
    return ChapterFetch::cartoonChapter(book_, chapter, price, showProgress)
        .continueWith(this, [this, chapter, started = pauses](const AsyncTask<>& download) {
            // An arrival counts even after a pause. A failure from before the pause is dropped, so
            // the chapter keeps the status that the pause gave it.
            if (download.succeeded() || started == pauses) didFetch(chapter, download.succeeded());
            return download;
        });
}

// One that must be bought first leaves the queue; any other failure waits there for the next start.
void ZQCartoonDownloadManager::didFetch(const Ref<ZQOutline>& chapter, bool hasArrived) {
    using enum ZQCartoonChapter::Status;
    const ZQCartoonChapter::Status status = hasArrived          ? Downloaded
                                            : buyInfo(*chapter) ? NotDownloaded
                                                                : ZQCartoonChapter::Paused;
    if (status != ZQCartoonChapter::Paused) queue.removeOne(chapter);
    selection.removeOne(chapter);
    cartoonChapter(*chapter).setChapterStatus(status);
    // A chapter that arrives or fails during editing joins those that can be marked. NotEditing is
    // 0, so a mark it already has is kept.
    if (isEditing && status != NotDownloaded && !cartoonChapter(*chapter).editStatus())
        cartoonChapter(*chapter).setEditStatus(ZQCartoonChapter::Unmarked);
    emit changed();
}

// Deleting

void ZQCartoonDownloadManager::markAll(ZQCartoonChapter::EditStatus status) {
    // Chapters that are neither queued nor here can't be deleted, so they get no mark whatever is
    // asked.
    for (const Ref<ZQOutline>& chapter : std::as_const(chapters))
        cartoonChapter(*chapter).setEditStatus(canBeChosen(chapter) ? ZQCartoonChapter::NotEditing : status);
    emit changed();
}

void ZQCartoonDownloadManager::setEditOutlineStatus(bool edits) {
    isEditing = edits;
    markAll(edits ? ZQCartoonChapter::Unmarked : ZQCartoonChapter::NotEditing);
}

void ZQCartoonDownloadManager::toggleDeletion(const Ref<ZQOutline>& chapter) {
    if (!isEditing) return;
    ZQCartoonChapter& state = cartoonChapter(*chapter);
    state.setEditStatus(state.editStatus() == ZQCartoonChapter::Unmarked ? ZQCartoonChapter::MarkedForDeletion
                                                                         : ZQCartoonChapter::Unmarked);
    emit changed();
}

void ZQCartoonDownloadManager::setDeleteSelectedAllOutlines() {
    markAll(deleteAllSelected() ? ZQCartoonChapter::Unmarked : ZQCartoonChapter::MarkedForDeletion);
}

bool ZQCartoonDownloadManager::deleteAllSelected() const {
    // While editing, an empty list counts as wholly marked, 0 of 0.
    return isEditing && deleteOutlines().size() == listed().size();
}

ZQCartoonDownloadManager::Chapters ZQCartoonDownloadManager::deleteOutlines() const {
    Chapters marked = listed();
    marked.removeIf([](const Ref<ZQOutline>& chapter) {
        return cartoonChapter(*chapter).editStatus() != ZQCartoonChapter::MarkedForDeletion;
    });
    return marked;
}

void ZQCartoonDownloadManager::deleteDownloadOulines() {
    const Chapters marked = deleteOutlines();
    if (marked.isEmpty()) return;
    // Stops the running fetches first, so that their failures are ignored and don't give a
    // discarded chapter a status again. What remains in the queue waits for a new start.
    puaseDownloadOutlines();
    for (const Ref<ZQOutline>& chapter : marked)
        discardChapter(chapter);
    // With nothing left to delete, the edit mode ends by itself.
    if (listed().isEmpty()) setEditOutlineStatus(false);
}

void ZQCartoonDownloadManager::discardChapter(const Ref<ZQOutline>& chapter) {
    queue.removeOne(chapter);
    chapter->imageInfos.clear();
    // Either file may be absent; QFile::remove then only returns false.
    for (const char* suffix : {"zip", "tmp"})
        QFile::remove(SerialChapters::filePath(*book_, {chapter->chapterId}, suffix));
    cartoonChapter(*chapter).setEditStatus(ZQCartoonChapter::NotEditing);
    // Also sets the progress back to 0.
    cartoonChapter(*chapter).setChapterStatus(ZQCartoonChapter::NotDownloaded);
    emit changed();
}

#include "moc_ZQCartoonDownloadManager.cpp"
