#include "app/ZQ50API/Friends/MySendBooks.h"

AsyncTask<Ref<ZQMySendBooksRequest>> ZQ50API::loadMySentBooks(quint64 start, quint64 pageSize) {
    return ZQAPI::get<ZQMySendBooksRequest>("getMyGiveList", {{"start", start}, {"amount", pageSize}});
}

AsyncTask<Ref<ZQMySendBooksRequest>> ZQ50API::loadMyReceivedBooks(quint64 start, quint64 pageSize) {
    return ZQAPI::get<ZQMySendBooksRequest>("getMyReceiveList", {{"start", start}, {"amount", pageSize}});
}

#include "moc_MySendBooks.cpp"
