#include "app/ZQ50API/Friends/BookGiftPacket.h"

#include "app/ZQFramework/Network/RequestIds.h"

namespace {
template <typename Answer>
AsyncTask<Ref<Answer>> askAboutPacket(const QString& action, const QString& packetId) {
    const QVariantMap packet{{"mediaPacketId", packetId}};
    return ZQAPI::get<Answer>(action, packetId.isNull() ? QVariantMap() : packet);
}
}

AsyncTask<Ref<ZQMediaPacketIdRequest>> ZQ50API::getMediaPacketIdWithMediaIds(const QStringList& mediaIds,
                                                                             const QString& advice) {
    const QString books = mediaIds.join(',');
    return ZQAPI::get<ZQMediaPacketIdRequest>(
        "giveMediaGive", withRequestId({{"mediaIds", books}, {"advice", advice}}, "gift " + books));
}

AsyncTask<Ref<ZQMediaPacketStausRequest>> ZQ50API::getMediaPacketStatus(const QString& packetId) {
    return askAboutPacket<ZQMediaPacketStausRequest>("getMediaStatusOfSend", packetId);
}

AsyncTask<Ref<ZQMediaPacketBooksRequest>> ZQ50API::getMediaPacketBooks(const QString& packetId) {
    return askAboutPacket<ZQMediaPacketBooksRequest>("getMediaGiveStatusOfReceive", packetId);
}

AsyncTask<Ref<ZQReceivedBooksRequest>> ZQ50API::receiveBooks(const QStringList& mediaIds,
                                                             const QString& packetId) {
    const QString books = mediaIds.join(',');
    return ZQAPI::get<ZQReceivedBooksRequest>(
        "getMediaGive", withRequestId({{"mediaPacketId", packetId}, {"mediaIds", books}},
                                      "gift of " + packetId + ' ' + books));
}

AsyncTask<Ref<ZQMediaPacketDetailRequest>> ZQ50API::getMediaPacketDetail(const QString& packetId) {
    return askAboutPacket<ZQMediaPacketDetailRequest>("getMediaGiveStatusOfSender", packetId);
}

#include "moc_BookGiftPacket.cpp"
