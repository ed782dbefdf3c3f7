/*
 * Queries the user's cloud notes page by page and sends marks back. A caller can go from the list
 * of books to the notes of one book by its productId; the total is a request of its own. The
 * reading calls also pass a string that tells one query from another.
 */
#include "app/ZQ50API/Reading/BookNotes.h"

#include "app/ZQFramework/Network/ZQAPI.h"

AsyncTask<Ref<BookNoteListRequest>> ZQ50API::loadGetPersonalBookNoteInfoListWithPageNo(int pageNo,
                                                                                       int pageSize) {
    return ZQAPI::get<BookNoteListRequest>(
        "getPersonalBookNoteInfoList", {{"pageNum", pageNo}, {"pageSize", pageSize}},
        QString("getPersonalBookNoteInfoList-%1-%2").arg(pageNo).arg(pageSize));
}

AsyncTask<Ref<BookNoteCountRequest>> ZQ50API::fetchNoteTotalCount() {
    return ZQAPI::get<BookNoteCountRequest>("getPersonalBookNoteInfoNo", {}, "getNoteTotalCount");
}

AsyncTask<Ref<GetPersonalBookNoteInfoRequest>>
ZQ50API::loadGetPersonalBookNoteInfoWithVersionTime(qint64 versionTime, const QString& productId, int pageNo,
                                                    int pageSize) {
    // versionTime is not among the request's parameters; it only enters the string, so a new
    // version gives a new one. Version 17 of product 9, page 1 with 20 notes gives
    // "getPersonalBookNoteInfo-17-9-1-20".
    return ZQAPI::get<GetPersonalBookNoteInfoRequest>(
        "getPersonalBookNoteInfo", {{"productId", productId}, {"pageNum", pageNo}, {"pageSize", pageSize}},
        QString("getPersonalBookNoteInfo-%1-%2-%3-%4")
            .arg(versionTime)
            .arg(productId)
            .arg(pageNo)
            .arg(pageSize));
}

AsyncTask<Ref<ZQ50Request>> ZQ50API::deletePersonalBookNoteInfoWithProductId(const QString& productId,
                                                                             const QString& markInfo,
                                                                             const QString& noteInfo,
                                                                             qint64 versionTime) {
    // The same action as in CloudSync.cpp, but here the lists are JSON text already and go out as
    // they are.
    return ZQAPI::post<ZQ50Request>("updateBookCloudSyncReadInfo", {{"productId", productId},
                                                                    {"markInfo", markInfo},
                                                                    {"noteInfo", noteInfo},
                                                                    {"versionTime", versionTime}});
}

#include "moc_BookNotes.cpp"
