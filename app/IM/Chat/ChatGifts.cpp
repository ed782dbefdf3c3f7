#include "app/IM/Chat/ChatGifts.h"

#include "app/Common/BuryPoint.h"
#include "app/IM/Notifications.h"
#include "app/Links/ShelfPages.h"
#include "app/Shared/Gifts/ZQMediaPacketHandler.h"
#include "app/Shared/Sharing/ShareChannel.h"
#include "app/Shared/Sharing/ShareInfo.h"
#include "app/Shared/Sharing/ShareReward.h"
#include "app/ZQ50UI/Widgets/ZQHUD.h"
#include "platform/core/Log.h"
#include "platform/core/NotificationCenter.h"

namespace {
void claimGiftExperience(const QVariantList& infos) {
    ShareReward::shareGiveExperience(ContentKind::BookGift, infos)
        .continueWith(nullptr, [](const auto& task) {
            if (task.error()) LogInfo("no experience for a gift: %1", task.error());
        });
}
}

ChatGifts::ChatGifts(const Ref<ChatBusiness>& chat) : chat(chat) {
    NotificationCenter& center = NotificationCenter::shared();
    center.addObserver(this, SendBookInIMNotification,
                       [this](const Notification& note) { sendPacket(note); });
    center.addObserver(this, ReceiveBookSuccessNotification,
                       [this](const Notification& note) { noteReceipt(note); });
}

void ChatGifts::give() {
    giver = this;
    openGiftChoice(true);
}

void ChatGifts::sendPacket(const Notification& note) {
    const auto* gift = qobject_cast<ShareInfo*>(note.object);
    if (giver != this || !gift || gift->moduleType != ContentKind::BookGift) return;
    giver = nullptr;
    const QVariantMap content{{"params", QVariantMap()},
                              {"id", gift->routeInfo->mediaPacketId},
                              {"message", gift->shareReson},
                              {"coverUrl", gift->imageURL},
                              {"num", 0}};
    const QVariantList infos = ShareReward::experienceInfos(*gift, ShareChannel::BookFriend);
    chat->send(content, ChatKind::Book).continueWith(nullptr, [infos](const AsyncTask<>& task) {
        if (task.succeeded()) return claimGiftExperience(infos);
        ZQHUD::alertWithMessage("赠书消息发送失败");
    });
}

void ChatGifts::openPacket(const ZQChatTextModel& row) {
    const QString packet = row.contentFields().value("id", "").toString();
    BuryPoint::modelWrap().setShowType(BuryPoint::ShowType::Gift);
    BuryPoint::modelWrap().showTypeID = packet;
    if (row.isSelf) return ZQMediaPacketHandler::handleMyOwnMediaPackt(packet);
    receiver = this;
    openedPacket = packet;
    ZQMediaPacketHandler::handleMediaPackt(packet);
}

void ChatGifts::noteReceipt(const Notification& note) {
    if (receiver != this || note.userInfo["packetId"].toString() != openedPacket) return;
    chat->noteReceivedBooks(note.userInfo["cover"].toString(), note.userInfo["count"].toInt());
}

#include "moc_ChatGifts.cpp"
