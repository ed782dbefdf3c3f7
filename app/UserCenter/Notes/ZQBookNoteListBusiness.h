#pragma once

#include "app/UserCenter/Lists/MyListBusiness.h"
#include "app/ZQ50API/Reading/BookNotes.h"

// The user's books that have notes; the total is that of the notes. The cursor is the business's begin.
class ZQBookNoteListBusiness : public MyListBusiness {
public:
    AsyncTask<> getBookNoteListWithPageNo(const QVariant& cursor) {
        return load(cursor, usualPageSize, "MyNoteCell");
    }
    // For the personal main page.
    AsyncTask<> getBookNoteListWithPageNo(const QVariant& cursor, int pageSize) {
        return load(cursor, pageSize, "ZQBookNoteListCell");
    }
    void fetchBookTotalCount();

    Ref<BookNoteListRequest> bookNoteListRequest; // the last answer

    void openNotes(const BookNoteListModel& book) const;

private:
    AsyncTask<> load(const QVariant& cursor, int pageSize, const QString& layout);
};
