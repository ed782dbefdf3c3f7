/*
 * Holds the loans of the last successful fetch, which the borrowing tab reads directly as its
 * grid's items.
 */
#pragma once

#include "app/ZQ50API/Shelf/CloudBooks.h"
#include "app/ZQFramework/Business/ZQBusiness.h"

// The user's loans.
class ZQBorrowBooksBusiness : public ZQBusiness {
    Q_OBJECT
public:
    QList<Ref<ZQCloudBorrowBook>> borrowBooks;

    AsyncTask<> loadBorrowBooks();
    void cancelLoadBorrowBooks() { cancel("kBorrowUpdateTask"); }
};
