#include "app/Services/OpenBooks/Marks/CloudMarks.h"

#include "app/ZQFramework/Store/ZQDatabaseManager.h"

namespace {
bool writeEach(const CloudMarks::Marks& marks, const std::function<bool(ZQBookMark&)>& write) {
    return ZQDatabaseManager::getUsingDBHelper().transaction([&] {
        return std::ranges::all_of(marks, [&](const Ref<ZQBookMark>& mark) { return write(*mark); });
    });
}

// The cloud knows an older form of it.
bool keepOutOfStep(ZQBookMark& local, double knownSince) {
    local.cloudModifyTime = knownSince;
    if (local.statusForSync != ZQBookMark::Deleted) local.statusForSync = ZQBookMark::Modified;
    return saveRecord(local);
}

// What this device has made in place of a deleted mark is new as well, though the cloud knows that one.
bool areStrangers(const ZQBookMark& local, const ZQBookMark& cloud, const QSet<double>& unanswered) {
    const bool isNewHere = local.cloudModifyTime == 0 || local.addTime > local.cloudModifyTime;
    return isNewHere && cloud.cloudModifyTime > local.cloudModifyTime &&
           !unanswered.contains(cloud.modifyTime) && !unanswered.contains(local.modifyTime);
}

// True when there was something to add.
bool addNote(ZQBookMark& mark, const QString& text) {
    if (text.isEmpty() || mark.noteText.contains(text)) return false;
    mark.noteText = mark.noteText.isEmpty() ? text : mark.noteText + '\n' + text;
    mark.type = ZQBookMark::Note;
    return true;
}

bool mergeOne(ZQBookMark& cloud, const QSet<double>& unanswered) {
    if (!cloud.claimPlace()) return false;
    Ref<ZQBookMark> local = cloud.storedRow();
    bool haveTwoNotes = local && areStrangers(*local, cloud, unanswered);
    if (haveTwoNotes && local->statusForSync == ZQBookMark::Deleted) { // which wasn't meant for the cloud's
        local = nullptr;
        haveTwoNotes = false;
    }
    if (cloud.statusForSync == ZQBookMark::Deleted) {
        if (!local || local->modifyTime >= cloud.modifyTime) return true;
        if (!haveTwoNotes) return removeRecord(*local);
        local->cloudModifyTime = cloud.modifyTime; // what was deleted there is another mark than this one
        return local->saveAsModified();
    }
    if (local && !local->isInStep() && local->modifyTime > cloud.modifyTime) {
        if (haveTwoNotes) {
            addNote(*local, cloud.noteText);
            local->addTime = std::min(local->addTime, cloud.addTime);
        }
        return keepOutOfStep(*local, cloud.modifyTime);
    }
    if (haveTwoNotes && addNote(cloud, local->noteText)) return cloud.saveAsModified();
    if (local && cloud.statusForSync == ZQBookMark::Modified) cloud.addTime = local->addTime;
    return saveRecord(cloud);
}

bool noteOneAsSent(ZQBookMark& sent, qint64 versionTime) {
    if (!sent.claimPlace()) return false;
    const Ref<ZQBookMark> row = sent.storedRow();
    if (!row) { // deleted while it still counted as unknown to the cloud
        if (sent.cloudModifyTime > 0) return true;
        sent.cloudModifyTime = sent.modifyTime;
        return sent.saveAsDeleted();
    }
    if (row->modifyTime != sent.modifyTime) return row->isInStep() || keepOutOfStep(*row, sent.modifyTime);
    row->statusForSync = sent.statusForSync;
    row->cloudModifyTime = std::max({row->modifyTime, double(versionTime), row->cloudModifyTime});
    return saveRecord(*row);
}
}

CloudMarks::Marks CloudMarks::unsynced(const Marks& marks) {
    Marks chosen;
    for (const Ref<ZQBookMark>& mark : marks) {
        const bool isUnknown = mark->cloudModifyTime == 0;
        if (mark->isInStep() || (isUnknown && mark->statusForSync == ZQBookMark::Deleted)) continue;
        if (isUnknown) mark->statusForSync = ZQBookMark::New;
        chosen << mark;
    }
    return chosen;
}

bool CloudMarks::merge(const Marks& fromCloud, const QSet<double>& unanswered) {
    return writeEach(fromCloud, [&](ZQBookMark& mark) { return mergeOne(mark, unanswered); });
}

bool CloudMarks::noteAsSent(const Marks& sent, qint64 versionTime) {
    return writeEach(sent, [=](ZQBookMark& mark) { return noteOneAsSent(mark, versionTime); });
}
