/*
 * Fetches the loans and replaces the list as a whole on success; an empty result is set as the
 * emptyResult-type error.
 */
#include "app/Shelf/CloudPages/ZQBorrowBooksBusiness.h"

#include "app/Services/Library/Cloud/Loans.h"

AsyncTask<> ZQBorrowBooksBusiness::loadBorrowBooks() {
    return askForContent(loadLoans()).then(this, [this](const QList<Ref<ZQCloudBorrowBook>>& loans) {
        borrowBooks = loans;
        if (borrowBooks.isEmpty()) setError(emptyError());
    });
}

#include "moc_ZQBorrowBooksBusiness.cpp"
