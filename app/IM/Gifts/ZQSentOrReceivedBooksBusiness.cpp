/*
 * Loads the books that the user gave or was given page by page, adding each page to one growing
 * list.
 */
#include "app/IM/Gifts/ZQSentOrReceivedBooksBusiness.h"

AsyncTask<> ZQSentOrReceivedBooksBusiness::loadData(const QVariant& cursor) {
    constexpr quint64 pageSize = 20;
    const auto request = businessType == Given ? ZQ50API::loadMySentBooks : ZQ50API::loadMyReceivedBooks;
    const auto read = [this, cursor](const Ref<ZQMySendBooksRequest>& answer) {
        if (cursor.isNull()) books.clear();
        books << answer->saleList;
        // The first page sets the total afresh; later ones can only raise it, so 57 followed by 55
        // stays 57.
        setTotalCount(std::max(cursor.isNull() ? 0 : totalCount().value_or(0), answer->amount));
        return ListPart::byOffset(answer->saleList, quint64(books.size()) < answer->amount);
    };
    // A null cursor converts to 0, so the first request starts at 1.
    return loadPage(cursor, request(cursor.toULongLong() + 1, pageSize), read);
}

#include "moc_ZQSentOrReceivedBooksBusiness.cpp"
