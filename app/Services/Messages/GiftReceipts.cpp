/*
 * Finds out whether a chat partner has taken a book from one of the user's gift packets. The
 * details are asked for one packet after another until one names the partner. Without a named
 * packet, the gifts sent to that account are tried, newest first.
 */
#include "app/Services/Messages/GiftReceipts.h"

#include "app/Common/UserInfo.h"
#include "app/Services/Messages/Store/MessageDatabase.h"
#include "app/Services/Messages/Store/PartnerIds.h"
#include "app/Services/Messages/Store/ZQChatTextModel.h"
#include "app/ZQ50API/Friends/BookGiftPacket.h"
#include "app/ZQFramework/Network/ZQAPI.h"

namespace {
// One packet that the servers refuse to show says nothing about the others.
AsyncTask<bool> hasTakenFrom(QStringList packets, const QString& taker) {
    // Ends the chain when no packet is left. A partner whose public id isn't known gives false
    // without a request.
    if (packets.isEmpty() || taker.isEmpty()) return AsyncTask<bool>::withValue(false);
    return ZQ50API::getMediaPacketDetail(packets.takeFirst())
        .continueWith(nullptr, [=](const AsyncTask<Ref<ZQMediaPacketDetailRequest>>& task) {
            if (!task.succeeded()) {
                const Error error = task.takeError();
                // A refusal moves on to the next packet. Another failure, such as a lost
                // connection, ends the search with its error, since false would claim too much.
                const bool isRefused = error.domain == ZQAPI::domain && error.code > 0;
                return isRefused ? hasTakenFrom(packets, taker) : AsyncTask<bool>::withError(error);
            }
            const auto packet = task.result();
            // A named packet may be somebody else's, which doesn't count.
            const bool isFound =
                UserInfo::isMe(packet->custId) &&
                std::ranges::any_of(packet->items, [&](const auto& item) { return item->custId == taker; });
            return isFound ? AsyncTask<bool>::withValue(true) : hasTakenFrom(packets, taker);
        });
}
}

AsyncTask<bool> GiftReceipts::hasTakenOne(const QString& account, const QString& namedPacket) {
    QStringList packets{namedPacket};
    if (namedPacket.isEmpty()) {
        packets.clear();
        for (const auto& row : messageDatabase().search<ZQChatTextModel>(
                 Where("isSelf = 1 and type = 'Book' and mto = ?", account), "timestamp desc"))
            packets << row->contentFields()["id"].toString();
    }
    return hasTakenFrom(packets, PartnerIds::publicIdOf(account));
}
