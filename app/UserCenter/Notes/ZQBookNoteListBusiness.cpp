/*
 * Loads the user's noted books page by page, asks for the total and opens the notes of a chosen
 * book. load keeps the last answer in bookNoteListRequest, and openNotes reads the version from
 * it, so a list must have arrived before a book is opened.
 */
#include "app/UserCenter/Notes/ZQBookNoteListBusiness.h"

#include "app/UserCenter/Notes/ZQBookNoteDetailController.h"
#include "app/ZQFramework/Route/ZQRoute.h"

AsyncTask<> ZQBookNoteListBusiness::load(const QVariant& cursor, int pageSize, const QString& layout) {
    const auto request = ZQ50API::loadGetPersonalBookNoteInfoListWithPageNo(cursor.toInt() + 1, pageSize);
    // pageSize and layout are copied, because the answer comes after this call has returned.
    return loadPage(cursor, request, [=, this](const Ref<BookNoteListRequest>& answer) {
        bookNoteListRequest = answer;
        CellViewModels rows;
        for (const Ref<BookNoteListModel>& book : answer->bookNoteList)
            rows << ZQ50TableViewCellViewModel::modelWithNib(layout, book);
        // With a pageSize of 3, three books mean there may be more, and two end the list.
        return ListPart::byNumber(rows, rows.size() >= pageSize);
    });
}

void ZQBookNoteListBusiness::fetchBookTotalCount() {
    ask(ZQ50API::fetchNoteTotalCount(), "count").then(this, [this](const Ref<BookNoteCountRequest>& answer) {
        setTotalCount(answer->bookNoteInfoNo);
    });
}

void ZQBookNoteListBusiness::openNotes(const BookNoteListModel& book) const {
    const auto notes = make<ZQBookNoteDetailController>();
    notes->productID = book.productId;
    notes->versionTime = QString::number(bookNoteListRequest->versionTime);
    notes->bookCoverUrl = book.imgUrl;
    notes->bookName = book.bookTitle;
    notes->author = book.bookAuthor;
    ZQRoute::route().pushView(notes);
}
