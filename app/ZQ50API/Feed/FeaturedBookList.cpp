/*
 * Fetches part of a column of book lists; the server gets an end position, so start 20 and length
 * 10 send 20 and 30.
 */
#include "app/ZQ50API/Feed/FeaturedBookList.h"

AsyncTask<Ref<FeaturedBookList>> ZQ50API::fetchBookListWithCode(const QString& code, qint64 start,
                                                                qint64 length) {
    return ZQAPI::get<FeaturedBookList>(
        "column", {{"columnType", code}, {"isFull", "1"}, {"start", start}, {"end", start + length}});
}

#include "moc_FeaturedBookList.cpp"
