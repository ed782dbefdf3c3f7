#include "app/UserCenter/Notes/ZQBookNoteListBusiness.h"

#include "app/ZQFramework/Route/ZQRoute.h"

AsyncTask<> ZQBookNoteListBusiness::load(const QVariant& cursor, int pageSize, const QString& layout) {
    const auto request = ZQ50API::loadGetPersonalBookNoteInfoListWithPageNo(cursor.toInt() + 1, pageSize);
    return loadPage(cursor, request, [=, this](const Ref<BookNoteListRequest>& answer) {
        bookNoteListRequest = answer;
        CellViewModels rows;
        for (const Ref<BookNoteListModel>& book : answer->bookNoteList)
            rows << ZQ50TableViewCellViewModel::modelWithNib(layout, book);
        return ListPart::byNumber(rows, rows.size() >= pageSize);
    });
}

void ZQBookNoteListBusiness::fetchBookTotalCount() {
    ask(ZQ50API::fetchNoteTotalCount(), "count")
        .continueWith(this, [this](const AsyncTask<Ref<BookNoteCountRequest>>& count) {
            if (!count.isCancelled()) setTotalCount(count.succeeded() ? count.result()->bookNoteInfoNo : 0);
        });
}

void ZQBookNoteListBusiness::openNotes(const BookNoteListModel& book) const {
    ZQRoute::route().pushViewWithURL("sb://UserCenter/ZQBookNoteDetailController",
                                     {{"productID", book.productId},
                                      {"versionTime", QString::number(bookNoteListRequest->versionTime)},
                                      {"bookCoverUrl", book.imgUrl},
                                      {"bookName", book.bookTitle},
                                      {"author", book.bookAuthor}});
}
