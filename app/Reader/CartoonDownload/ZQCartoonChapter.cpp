/*
 * Holds the download and edit state of a chapter and tells listeners after a setter has written
 * it, even if the value is the same as before. The state hangs on the outline itself, so all who
 * ask about one outline share one state.
 */
#include "app/Reader/CartoonDownload/ZQCartoonChapter.h"

void ZQCartoonChapter::setChapterStatus(Status newStatus) {
    status = newStatus;
    // Before the signal, so that no listener sees the old progress beside the new status.
    if (status != Downloading && status != Paused) progress = 0;
    emit changed();
}

// False changes nothing; a chapter loses its Downloaded status through setChapterStatus.
void ZQCartoonChapter::setIsFileExist(bool exists) {
    if (exists) setChapterStatus(Downloaded);
}

void ZQCartoonChapter::setDownloadProgress(float newProgress) {
    progress = newProgress;
    emit changed();
}

void ZQCartoonChapter::setEditStatus(EditStatus newStatus) {
    editing = newStatus;
    emit changed();
}

ZQCartoonChapter& cartoonChapter(ZQOutline& chapter) {
    const char* const kCartoonChapterKey = "kCartoonChapterKey";
    if (!chapter.attached(kCartoonChapterKey).isValid())
        chapter.attach(kCartoonChapterKey, QVariant::fromValue(make<ZQCartoonChapter>()));
    return *chapter.attached(kCartoonChapterKey).value<Ref<ZQCartoonChapter>>();
}

#include "moc_ZQCartoonChapter.cpp"
