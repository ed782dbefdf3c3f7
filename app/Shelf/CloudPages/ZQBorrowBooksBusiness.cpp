#include "app/Shelf/CloudPages/ZQBorrowBooksBusiness.h"

#include "app/Services/Library/ZQShelfInterface.h"

AsyncTask<> ZQBorrowBooksBusiness::loadBorrowBooks() {
    return askForContent(ZQ50API::updateBorrowBooks(0, 99999))
        .then(this, [this](const Ref<ZQCloudBorrowBookRequest>& answer) {
            borrowBooks = answer->borrowList;
            for (const auto& loan : std::as_const(borrowBooks))
                checkLocalBookAuthorityWithBook(*loan);
            if (borrowBooks.isEmpty()) setError(emptyError());
        });
}

void ZQBorrowBooksBusiness::checkLocalBookAuthorityWithBook(const ZQCloudBorrowBook& loan) {
    ZQShelfInterface::updateBorrowBook(loan.productId, loan.start(), loan.duration());
}

#include "moc_ZQBorrowBooksBusiness.cpp"
