/*
 * Fetches the loans in a single request and writes each to the shelf before the list is handed on.
 */
#include "app/Services/Library/Cloud/Loans.h"

#include "app/Services/Library/ZQShelfInterface.h"

AsyncTask<QList<Ref<ZQCloudBorrowBook>>> loadLoans() {
    using Loans = AsyncTask<QList<Ref<ZQCloudBorrowBook>>>;
    const auto take = [user = ZQNetworkParam::token()](const Ref<ZQCloudBorrowBookRequest>& answer) {
        // If the token has changed since the request, the loans are an earlier user's: the shelf
        // is left alone and the task ends as cancelled.
        if (user != ZQNetworkParam::token()) return Loans::cancelled();
        for (const auto& loan : std::as_const(answer->borrowList))
            ZQShelfInterface::updateBorrowBook(loan->productId, loan->start(), loan->duration());
        return Loans::withValue(answer->borrowList);
    };
    return ZQ50API::updateBorrowBooks(0, 99999).then(nullptr, take);
}
