#pragma once

#include "app/ZQFramework/Network/ZQRequest.h"
#include "platform/core/AsyncTask.h"

class ZQFollowBookStatusRequest : public ZQ50Request {
    Q_OBJECT
    JSON_FIELD(QString, subscribStatus, "data.subscribStatus") // "1": the user follows the book
};

// Following the updates of books.
namespace ZQ50API {

AsyncTask<Ref<ZQ50Request>> saveMediaCustomerSubscription(const QString& bookId);
AsyncTask<Ref<ZQ50Request>> updateFollowedBooks(const QString& bookId, bool follows);
AsyncTask<Ref<ZQFollowBookStatusRequest>> getCustomerSubscriped(const QString& bookId);

}
