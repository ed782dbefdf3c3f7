#include "app/Services/Messages/GiftReceipts.h"

#include "app/Common/UserInfo.h"
#include "app/Services/Messages/Store/MessageDatabase.h"
#include "app/Services/Messages/Store/PartnerIds.h"
#include "app/Services/Messages/Store/ZQChatTextModel.h"
#include "app/ZQ50API/Friends/BookGiftPacket.h"

namespace {
AsyncTask<bool> hasTakenFrom(QStringList packets, const QString& taker) {
    if (packets.isEmpty() || taker.isEmpty()) return AsyncTask<bool>::withValue(false);
    return ZQ50API::getMediaPacketDetail(packets.takeFirst())
        .then(nullptr, [=](const Ref<ZQMediaPacketDetailRequest>& packet) {
            const bool isFound =
                UserInfo::isMe(packet->custId) &&
                std::ranges::any_of(packet->items, [&](const auto& item) { return item->custId == taker; });
            return isFound ? AsyncTask<bool>::withValue(true) : hasTakenFrom(packets, taker);
        });
}
}

AsyncTask<bool> GiftReceipts::hasTakenOne(const QString& account) {
    constexpr int latest = 5;
    QStringList packets;
    for (const auto& row : messageDatabase().search<ZQChatTextModel>(
             Where("isSelf = 1 and type = 'Book' and mto = ?", account), "timestamp desc", 0, latest))
        packets << row->contentFields()["id"].toString();
    return hasTakenFrom(packets, PartnerIds::publicIdOf(account));
}
