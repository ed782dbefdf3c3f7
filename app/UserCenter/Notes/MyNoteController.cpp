/*
 * Lists the user's books that have notes and starts the list over when
 * BookNoteDetailRefreshedNotification arrives. Setup and the empty state come from
 * MyListController; loading and opening go to the note business.
 */
#include "app/UserCenter/Notes/MyNoteController.h"

#include "app/UserCenter/Notes/Notifications.h"
#include "platform/core/Classes.h"
#include "platform/core/NotificationCenter.h"

REGISTER_CLASS(MyNoteController)

void MyNoteController::buildData() {
    MyListController::buildData();
    NotificationCenter::shared().addObserver(this, BookNoteDetailRefreshedNotification,
                                             [this](const Notification&) { loadData({}); });
}

void MyNoteController::loadData(const QVariant& cursor) {
    // The total is fetched apart from the rows, and only at the start of the list, so further
    // pages cost no second request. The notification passes a null cursor too and thereby renews
    // the count.
    if (cursor.isNull()) bookNoteListBusiness->fetchBookTotalCount();
    showLoading(bookNoteListBusiness->getBookNoteListWithPageNo(cursor));
}

void MyNoteController::handleTableCellEvent(const CellEvent& event) {
    bookNoteListBusiness->openNotes(*itemOf<BookNoteListModel>(event));
}

#include "moc_MyNoteController.cpp"
