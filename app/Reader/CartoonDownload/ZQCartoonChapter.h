#pragma once

#include "app/Services/OpenBooks/Kernel/ZQOutline.h"

// How far a chapter of a serial comic is on its way onto the device.
class ZQCartoonChapter : public Object {
    Q_OBJECT
public:
    enum Status { NotDownloaded, Selected, Queued, Downloading, Paused, Downloaded }; // paused, or failed
    enum EditStatus { NotEditing, Unmarked, MarkedForDeletion };

    Status chapterStatus() const { return status; }
    void setChapterStatus(Status newStatus); // only a running or paused download keeps its progress
    bool isFileExist() const { return status == Downloaded; }
    void setIsFileExist(bool exists);
    float downloadProgress() const { return progress; } // from 0 to 1
    void setDownloadProgress(float newProgress);
    EditStatus editStatus() const { return editing; }
    void setEditStatus(EditStatus newStatus);

    Q_SIGNAL void changed();

private:
    Status status = NotDownloaded;
    EditStatus editing = NotEditing;
    float progress = 0;
};

ZQCartoonChapter& cartoonChapter(ZQOutline& chapter); // its own, made when it is first asked for
