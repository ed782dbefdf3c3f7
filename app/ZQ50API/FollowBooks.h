#pragma once

#include "app/ZQFramework/Network/ZQRequest.h"
#include "platform/core/AsyncTask.h"

class ZQFollowBookStatusRequest : public ZQ50Request {
    Q_OBJECT
    JSON_FIELD(QString, subscribStatus, "data.subscribStatus")
public:
    bool isFollowed() const { return subscribStatus == "1"; }
};

class ZQFollowBooksMaxChapter : public ZQModel {
    Q_OBJECT
    FIELD(QString, mediaId)
    FIELD(QString, title)
    FIELD(QString, coverPic)
    FIELD(quint64, subscriptionCount) // of new chapters
    FIELD(bool, isFull)
    JSON_FIELD(bool, isSelectBook, "-")
};

class ZQFollowBooksBubbleRequest : public ZQ50Request {
    Q_OBJECT
    JSON_FIELD(QList<Ref<ZQFollowBooksMaxChapter>>, mediaList, "data.mediaList?")
};

// Following the updates of books.
namespace ZQ50API {

AsyncTask<Ref<ZQ50Request>> saveMediaCustomerSubscription(const QString& bookId);
AsyncTask<Ref<ZQ50Request>> updateFollowedBooks(const QString& bookId, bool follows);
AsyncTask<Ref<ZQFollowBookStatusRequest>> getCustomerSubscriped(const QString& bookId);
AsyncTask<Ref<ZQFollowBooksBubbleRequest>> getCustomerSubscriptionList();
AsyncTask<Ref<ZQ50Request>> getCustomerSubscriptionStar(qint64 start, qint64 end);

}
