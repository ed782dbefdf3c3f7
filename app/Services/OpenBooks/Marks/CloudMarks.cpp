/*
 * Brings the stored marks and those of the cloud into line. A mark is out of step while its
 * modifyTime is later than its cloudModifyTime; unsynced picks by that, and merge and noteAsSent
 * move the two times as news or answers come in. Both of these go through writeEach, one
 * transaction for the whole list, and look up the row at the same place before they decide.
 * noteInCloud is the common ground from which two versions of a note are joined.
 */
#include "app/Services/OpenBooks/Marks/CloudMarks.h"

#include "app/ZQFramework/Store/ZQDatabaseManager.h"

namespace {
// all_of stops at the first mark that fails and hands false to the transaction. An empty list
// gives true.
bool writeEach(const CloudMarks::Marks& marks, const std::function<bool(ZQBookMark&)>& write) {
    return ZQDatabaseManager::getUsingDBHelper().transaction([&] {
        return std::ranges::all_of(marks, [&](const Ref<ZQBookMark>& mark) { return write(*mark); });
    });
}

// The cloud knows an older form of it.
bool keepOutOfStep(ZQBookMark& local, const ZQBookMark& known) {
    // Callers come here with a row changed later than this time, so it remains out of step. The
    // note stored next is what a later merge takes as the known form.
    local.cloudModifyTime = known.modifyTime;
    local.noteInCloud = textOrEmpty(known.noteText);
    if (local.statusForSync != ZQBookMark::Deleted) local.statusForSync = ZQBookMark::Modified;
    return saveRecord(local);
}

// What this device has made in place of a deleted mark is new as well, though the cloud knows that one.
bool areStrangers(const ZQBookMark& local, const ZQBookMark& cloud) {
    // saveAsNew sets addTime past the cloudModifyTime of the row it replaces. A mark deleted at
    // 100 and made again at 200 has addTime 200, so a cloud change from 150 belongs to a stranger,
    // but one from 100 doesn't.
    const bool isNewHere = local.cloudModifyTime == 0 || local.addTime > local.cloudModifyTime;
    return isNewHere && cloud.cloudModifyTime > local.cloudModifyTime;
}

// What two devices have made of the same known note. No new word is lost.
QString wordsOfBoth(const QString& mine, const QString& theirs, const QString& known) {
    // With "a" known, "a b" here and "a c" there, the news is "c" and the result has "a b" and "c"
    // on two lines. If only one side changed, its note is taken as it is.
    if (mine == known || (!mine.isEmpty() && theirs.contains(mine))) return theirs;
    const QString news = CloudMarks::newWords(theirs, known);
    if (news.isEmpty() || mine.contains(news)) return mine;
    return mine.isEmpty() ? news : mine + '\n' + news;
}

void setNote(ZQBookMark& mark, const QString& words) {
    // Without this return a bookmark, which has no note on either side, would turn into an
    // Underline.
    if (textOrEmpty(mark.noteText) == words) return;
    mark.noteText = words;
    mark.type = words.isEmpty() ? ZQBookMark::Underline : ZQBookMark::Note;
}

bool mergeOne(ZQBookMark& cloud, const QSet<double>& unanswered) {
    if (!cloud.claimPlace()) return false;
    Ref<ZQBookMark> local = cloud.storedRow();
    const bool isOthers =
        local && !unanswered.contains(cloud.modifyTime) && !unanswered.contains(local->modifyTime);
    bool areTwo = isOthers && areStrangers(*local, cloud);
    if (areTwo && local->statusForSync == ZQBookMark::Deleted) { // which wasn't meant for the cloud's
        local = nullptr;
        areTwo = false;
    }
    if (cloud.statusForSync == ZQBookMark::Deleted) {
        // At equal times the row here stays.
        if (!local || local->modifyTime >= cloud.modifyTime) return true;
        if (!areTwo) return removeRecord(*local);
        local->cloudModifyTime = cloud.modifyTime; // what was deleted there is another mark than this one
        return local->saveAsModified();
    }
    const bool isChanged = local && !local->isInStep();
    const bool haveBothWritten = isChanged && isOthers && local->statusForSync != ZQBookMark::Deleted;
    // Strangers have no common form, so with an empty one the whole of either note counts as new.
    const QString known = haveBothWritten && !areTwo ? local->noteInCloud : "";
    const QString here = local ? textOrEmpty(local->noteText) : "", there = textOrEmpty(cloud.noteText);
    if (isChanged && local->modifyTime > cloud.modifyTime) {
        if (haveBothWritten) setNote(*local, wordsOfBoth(here, there, known));
        // In a mark read from a cloud dictionary addTime equals modifyTime. The smaller value thus
        // doesn't exceed the cloudModifyTime set next, and the following merge won't see strangers
        // again.
        if (areTwo) local->addTime = std::min(local->addTime, cloud.addTime);
        return keepOutOfStep(*local, cloud);
    }
    // What comes from a cloud dictionary has the time of its last change as addTime; the row still
    // knows the real one.
    if (local && cloud.statusForSync == ZQBookMark::Modified) cloud.addTime = local->addTime;
    // Saved before the notes are joined: saveAsModified reads this row again and, finding it in
    // step, keeps the cloud's own note as noteInCloud.
    if (!saveRecord(cloud)) return false;
    if (haveBothWritten) setNote(cloud, wordsOfBoth(there, here, known));
    return textOrEmpty(cloud.noteText) == there || cloud.saveAsModified();
}

bool noteOneAsSent(ZQBookMark& sent, qint64 versionTime) {
    if (!sent.claimPlace()) return false;
    const Ref<ZQBookMark> row = sent.storedRow();
    if (!row) { // deleted while it still counted as unknown to the cloud
        if (sent.cloudModifyTime > 0) return true;
        // With 0 here, unsynced would pass over the deleted row and the cloud would keep the mark.
        sent.cloudModifyTime = sent.modifyTime;
        return sent.saveAsDeleted();
    }
    if (row->modifyTime != sent.modifyTime) return row->isInStep() || keepOutOfStep(*row, sent);
    row->statusForSync = sent.statusForSync;
    // The largest of the three, so that the row is in step even if versionTime lags: with
    // modifyTime 500.3 and versionTime 500 it becomes 500.3.
    row->cloudModifyTime = std::max({row->modifyTime, double(versionTime), row->cloudModifyTime});
    return saveRecord(*row);
}
}

QString CloudMarks::newWords(const QString& note, const QString& known) {
    QString words = note;
    // An empty known form is found at 0 and removes nothing, which leaves the whole note.
    if (const qsizetype start = words.indexOf(known); start >= 0) words.remove(start, known.size());
    return words.trimmed();
}

CloudMarks::Marks CloudMarks::unsynced(const Marks& marks) {
    Marks chosen;
    for (const Ref<ZQBookMark>& mark : marks) {
        const bool isUnknown = mark->cloudModifyTime == 0;
        if (mark->isInStep() || (isUnknown && mark->statusForSync == ZQBookMark::Deleted)) continue;
        // Set on the caller's mark itself, which the chosen list shares.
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
