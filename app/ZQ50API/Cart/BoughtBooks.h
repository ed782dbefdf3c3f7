#pragma once

#include "app/ZQFramework/Network/ZQRequest.h"
#include "platform/core/AsyncTask.h"

// What the user has bought: e-books with their purchases, and orders of paper books.

class BoughtEBookModel : public ZQModel {
    Q_OBJECT
    FIELD(QString, boughtId)
    FIELD(QString, mediaId)
    FIELD(QString, saleId)
    FIELD(QString, mediaTitle)
    JSON_FIELD(QString, authorPenName, "?")
    JSON_FIELD(QString, payMainPrice, "?")
    JSON_FIELD(QString, paySubPrice, "?")
    JSON_FIELD(QString, custId, "?")
    FIELD(qint64, wholeFlag)
    FIELD(quint64, updateTime)
    JSON_FIELD(qint64, otherPrice, "?")
    JSON_FIELD(QString, mediaDescs, "?")
    JSON_FIELD(QString, mediaCoverPic, "?")
};

class MyBoughtEBookListRequest : public ZQ50Request {
    Q_OBJECT
    JSON_FIELD(QList<Ref<BoughtEBookModel>>, boughtEBookList, "data.boughtList?")
    JSON_FIELD(qint64, total, "data.total")
};

// One purchase of an e-book, or of one of its chapters.
class EBookDetailOrderModel : public ZQModel {
    Q_OBJECT
    JSON_FIELD(QString, boughtDetailId, "?")
    JSON_FIELD(QString, boughtId, "?")
    JSON_FIELD(QString, orderNo, "?")
    FIELD(quint64, orderTime) // in milliseconds since 1970
    JSON_FIELD(QString, orderContent, "?")
    FIELD(quint64, orderType)
    JSON_FIELD(QString, chapterId, "?")
    FIELD(double, payMainPrice) // gold bells
    FIELD(double, paySubPrice)  // silver bells
    FIELD(qint64, boughtType)
    JSON_FIELD(QString, mediaTitle, "?")
    JSON_FIELD(QString, authorPenName, "?")
    JSON_FIELD(QString, mediaId, "?")
    JSON_FIELD(double, unitPrice, "?")
    JSON_FIELD(double, otherPrice, "?") // bells of no known kind
};

class EBookDetailOrderListRequest : public ZQ50Request {
    Q_OBJECT
    JSON_FIELD(QList<Ref<EBookDetailOrderModel>>, eBookDetailOrderModelList, "data.boughtDetailList?")
};

class OrderItemList : public ZQModel {
    Q_OBJECT
    FIELD(double, barginPrice) // of one copy
    FIELD(QString, imgUrl)
    FIELD(QString, orderQuantity)
    FIELD(QString, productId)
    FIELD(QString, productName)
};

class BoughtPaperBookModel : public ZQModel {
    Q_OBJECT
    FIELD(QString, assureType)
    FIELD(QString, custId)
    FIELD(QString, orderId)
    FIELD(QList<Ref<OrderItemList>>, orderItemList)
    FIELD(QString, orderStatus)
    FIELD(QString, orderdate)
    FIELD(QString, ordertype)
    FIELD(QString, payName)
    FIELD(QString, payablePrice)
    FIELD(QString, payid)
    FIELD(QString, paymentId)
    FIELD(double, price)
    FIELD(QString, receiverCityId)
    FIELD(QString, receiverDate)
    FIELD(QString, sendDate)
    FIELD(QString, shipName)
    FIELD(QString, shopId)
    FIELD(QString, shopName)
    FIELD(QString, status)    // in the server's words
    FIELD(qint64, totalCount) // 0: as many as it has items
};

class MyBoughtPagerBookListRequest : public ZQ50Request {
    Q_OBJECT
    JSON_FIELD(QList<Ref<BoughtPaperBookModel>>, paperBookList, "data.result.orders")
    JSON_FIELD(qint64, recordCount, "data.result.recordCount")
};

namespace ZQ50API {
// Ten at a time: e-books from an index on, orders behind so many pages.
AsyncTask<Ref<MyBoughtEBookListRequest>> loadBoughtEBookListAtBegin(qint64 begin);
AsyncTask<Ref<MyBoughtPagerBookListRequest>> loadBoughtPaperBookListAtBegin(qint64 begin);
AsyncTask<Ref<EBookDetailOrderListRequest>> loadEBookOrderDetailWithBoughtId(const QString& boughtId);
}
