#pragma once

#include "app/IM/Notifications.h"
#include "app/ZQ50API/Friends/BookGiftPacket.h"
#include "app/ZQFramework/Business/ZQBusiness.h"

// The books of a packet as a receiver sees them, and taking some.
class ZQSelectMediaPacketBooksBusiness : public ZQBusiness {
    Q_OBJECT
public:
    QList<Ref<ZQMediaPacketBook>> books;

    AsyncTask<> loadMediaPacketBooks(const QString& packetId);
    bool hasBooksCanReceive() const;

    // Answers how many the server handed over. They go onto the shelf, also when the page has been left, and
    // ReceiveBookSuccessNotification tells of them.
    AsyncTask<qsizetype> receive(const QStringList& mediaIds, const QString& packetId);

private:
    void mark(const QStringList& mediaIds, ZQMediaPacketBook::Status status);
};
