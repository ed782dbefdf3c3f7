#pragma once

#include "app/ZQFramework/Network/ZQAPI.h"

// Books that a reader gives away travel in a packet. Times are in milliseconds since 1970.
class ZQMediaPacketIdRequest : public ZQ50Request {
    Q_OBJECT
    JSON_FIELD(QString, mediaPacketId, "data.mediaPacketId")
};

class ZQMediaPacketStausRequest : public ZQ50Request {
    Q_OBJECT
    JSON_FIELD(double, creationDate, "data.mediaPacket.creationDate")
    JSON_FIELD(QString, custId, "data.mediaPacket.custId") // of the giver, like the next three
    JSON_FIELD(QString, nickName, "data.mediaPacket.nickName")
    JSON_FIELD(QString, custImg, "data.mediaPacket.custImg")
    JSON_FIELD(QString, advice, "data.mediaPacket.advice")
    JSON_FIELD(double, getDate, "data.mediaPacket.getDate")
    JSON_FIELD(QString, giveId, "data.mediaPacket.giveId") // the packet's id
    JSON_FIELD(quint64, puts, "data.mediaPacket.puts")     // how many books have been claimed
    JSON_FIELD(quint64, status, "data.mediaPacket.status")
    JSON_FIELD(quint64, total, "data.mediaPacket.total")
};

class ZQMediaPacketBook : public ZQModel {
    Q_OBJECT
    FIELD(QString, title)
    FIELD(QString, coverPic)
    FIELD(QString, saleId)
    FIELD(QString, mediaId)
    FIELD(quint64, mediaType)
    FIELD(quint64, status)
public:
    enum Status : quint64 { Available = 0, Gone = 1, Received = 2, Owned = 3 };
};

class ZQMediaPacketBooksRequest : public ZQ50Request {
    Q_OBJECT
    JSON_FIELD(QList<Ref<ZQMediaPacketBook>>, mediaList, "data.mediaList")
};

class ZQReceivedBook : public ZQModel {
    Q_OBJECT
    FIELD(quint64, authorId)
    FIELD(QString, authorPenname)
    FIELD(QString, title)
    FIELD(QString, coverPic)
    FIELD(QString, saleId)
    FIELD(QString, mediaId)
    FIELD(quint64, mediaType)
    FIELD(QString, categorys)
    FIELD(QString, categoryIds)
    FIELD(QString, descs)
    FIELD(quint64, shelfStatus) // not 0: it goes onto the shelf
    FIELD(quint64, priceUnit)
    FIELD(quint64, isFull) // a serial or comic comes whole
    FIELD(quint64, isSupportFullBuy)
    FIELD(quint64, isStore)
};

class ZQReceivedBooksRequest : public ZQ50Request {
    Q_OBJECT
    JSON_FIELD(quint64, amount, "data.amount")
    JSON_FIELD(QList<Ref<ZQReceivedBook>>, mediaList, "data.list") // others may have been faster
};

// What one reader took of a packet; without a custId, what nobody took.
class ZQMediaPacketReceivedItem : public ZQModel {
    Q_OBJECT
    JSON_FIELD(QString, custId, "?")
    JSON_FIELD(QString, custImg, "?")
    JSON_FIELD(double, getDate, "?")
    JSON_FIELD(QString, nickName, "?")
    FIELD(quint64, status)
    FIELD(QList<Ref<ZQMediaPacketBook>>, mediaList)
};

class ZQMediaPacketDetailRequest : public ZQ50Request {
    Q_OBJECT
    JSON_FIELD(QString, custId, "data.custId") // of the giver, like the next three
    JSON_FIELD(QString, custImg, "data.custImg")
    JSON_FIELD(QString, nickName, "data.nickName")
    JSON_FIELD(QString, advice, "data.advice")
    JSON_FIELD(double, getDate, "data.getDate")
    JSON_FIELD(QList<Ref<ZQMediaPacketReceivedItem>>, items, "data.mediaList")
};

namespace ZQ50API {
AsyncTask<Ref<ZQMediaPacketIdRequest>> getMediaPacketIdWithMediaIds(const QStringList& mediaIds,
                                                                    const QString& advice);
// A null id is left out of the request.
AsyncTask<Ref<ZQMediaPacketStausRequest>> getMediaPacketStatus(const QString& packetId);
AsyncTask<Ref<ZQMediaPacketBooksRequest>> getMediaPacketBooks(const QString& packetId);
AsyncTask<Ref<ZQReceivedBooksRequest>> receiveBooks(const QStringList& mediaIds, const QString& packetId);
AsyncTask<Ref<ZQMediaPacketDetailRequest>> getMediaPacketDetail(const QString& packetId);
}
