/*
 * Fetches the notes of one book page by page and deletes single notes. Each answer is stored as
 * the request before its rows are built, and deleteBookNote reads the version from there, so a
 * page must have arrived before a note can be deleted. A deletion goes to the cloud first; the
 * local bookmark follows once that has succeeded.
 */
#include "app/UserCenter/Notes/ZQBookNoteDetailBusiness.h"

#include "app/Common/Owner.h"
#include "app/Services/OpenBooks/Marks/ZQBookMark.h"
#include "app/Services/OpenBooks/Marks/ZQBookMarkDatabaseManager.h"
#include "app/ZQ50UI/Table/ZQ50TableViewCellViewModel.h"
#include "app/ZQFramework/Business/Sending.h"
#include "platform/core/Now.h"

#include <QJsonDocument>

namespace {
// Builds the bookmark that stands for the deletion. Place, text and the earlier times are copied
// from the note, while modifyTime is the present in seconds. A note without words of the user's
// own counts as an underline.
Ref<ZQBookMark> deletionOf(const BookNoteDetailModel& note) {
    const auto mark = make<ZQBookMark>();
    mark->userId = Owner::current();
    mark->bookId = note.productId;
    mark->chapterIndex = note.chaptersIndex;
    mark->elementStartIndex = note.characterStartIndex;
    mark->elementEndIndex = note.characterEndIndex;
    mark->text = note.callOutInfo;
    mark->type = note.noteInfo.isEmpty() ? ZQBookMark::Underline : ZQBookMark::Note;
    mark->noteText = textOrEmpty(note.noteInfo);
    mark->addTime = note.clientOperateTime;
    mark->cloudModifyTime = note.modifyTime;
    mark->statusForSync = ZQBookMark::Deleted;
    mark->modifyTime = secondsSince1970();
    return mark;
}
}

AsyncTask<> ZQBookNoteDetailBusiness::getPersonalBookNoteInfoWithVersionTime(qint64 versionTime,
                                                                             const QString& productId,
                                                                             const QVariant& cursor) {
    // The cursor is one less than the page asked for: a null one gives 0 and so page 1, a 2 gives
    // page 3.
    constexpr int pageSize = 10;
    const auto page = ZQ50API::loadGetPersonalBookNoteInfoWithVersionTime(versionTime, productId,
                                                                          cursor.toInt() + 1, pageSize);
    return loadPage(cursor, page, [this](const Ref<GetPersonalBookNoteInfoRequest>& answer) {
        setRequest(answer);
        CellViewModels rows;
        for (const Ref<BookNoteDetailModel>& note : answer->bookNoteInfo)
            rows << ZQ50TableViewCellViewModel::modelWithNib("ZQBookNoteDetailCell", note);
        // A full page of 10 means there may be more, 9 or fewer end the list. Exactly 20 notes
        // therefore cost a third request, which comes back empty.
        return ListPart::byNumber(rows, rows.size() >= pageSize);
    });
}

// The version sent is the later of two times: with 1000 on this phone and 1005 in the last answer
// it is 1005.
AsyncTask<> ZQBookNoteDetailBusiness::deleteBookNote(BookNoteDetailModel& note) {
    const Ref<ZQBookMark> mark = deletionOf(note);
    const QByteArray notes =
        QJsonDocument::fromVariant(QVariantList{QVariant(mark->toCloudDictionary())}).toJson();
    // The cloud refuses a version before its own, and its clock may be ahead of ours.
    const qint64 version = std::max(qint64(mark->modifyTime), request()->versionTime);
    // The closure borrows the locals, so it has to run before this method returns. The
    // continuation runs later and holds mark itself.
    return sendOnce(note, "delete", [&] {
        return ZQ50API::deletePersonalBookNoteInfoWithProductId(mark->bookId, "[]", QString::fromUtf8(notes),
                                                                version)
            .then(nullptr,
                  [mark](const Ref<ZQ50Request>&) { ZQBookMarkDatabaseManager::deleteBookmark(*mark); });
    });
}

#include "moc_ZQBookNoteDetailBusiness.cpp"
