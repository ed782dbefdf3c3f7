/*
 * Turns the ends of the gift pages into chat messages. A gift that was begun in a chat comes back
 * as a notification with its receiver and is sent there as a message. A packet opened from a chat
 * is remembered with its giver, so that the notification of its receipt leads to a row for the
 * user and a message to the giver. It all hangs on one shared object that observes from its first
 * use on, so shared() must have been called before such notifications are posted.
 */
#include "app/IM/Chat/ChatGifts.h"

#include "app/Common/BuryPoint.h"
#include "app/Common/UserInfo.h"
#include "app/IM/Gifts/ZQSendBookViewController.h"
#include "app/IM/Notifications.h"
#include "app/Services/Messages/Notifications.h"
#include "app/Services/Messages/Store/MessageDatabase.h"
#include "app/Services/Messages/ZQIMMsgManager.h"
#include "app/Shared/Gifts/ZQMediaPacketHandler.h"
#include "app/Shared/Sharing/ShareChannel.h"
#include "app/Shared/Sharing/ShareInfo.h"
#include "app/Shared/Sharing/ShareReward.h"
#include "app/ZQ50UI/Widgets/ZQHUD.h"
#include "app/ZQFramework/Route/ZQRoute.h"
#include "platform/core/Log.h"
#include "platform/core/NotificationCenter.h"

namespace {
void claimGiftExperience(const QVariantList& infos) {
    ShareReward::shareGiveExperience(ContentKind::BookGift, infos)
        .continueWith(nullptr, [](const auto& task) {
            // A failure is only logged, as the gift message itself has already gone out.
            if (task.error()) LogInfo("no experience for a gift: %1", task.takeError());
        });
}
}

ChatGifts& ChatGifts::shared() {
    // Held by a static reference, the object outlives each chat page, and so do its observers.
    static const Ref<ChatGifts> shared(::new ChatGifts);
    return *shared;
}

ChatGifts::ChatGifts() {
    NotificationCenter& center = NotificationCenter::shared();
    center.addObserver(this, SendBookInIMNotification,
                       [this](const Notification& note) { sendPacket(note); });
    center.addObserver(this, ReceiveBookSuccessNotification,
                       [this](const Notification& note) { noteReceipt(note); });
}

void ChatGifts::give(const ChatPartner& partner) {
    const auto choice = make<ZQSendBookViewController>();
    choice->fromIM = true;
    choice->receiver = partner;
    ZQRoute::route().pushView(choice);
}

void ChatGifts::sendPacket(const Notification& note) {
    const auto* gift = qobject_cast<ShareInfo*>(note.object);
    const auto receiver = note.userInfo["receiver"].value<std::optional<ChatPartner>>();
    // Gifts that were given elsewhere carry no receiver and are passed over here, as are other
    // kinds of shared things.
    if (!receiver || !gift || gift->moduleType != ContentKind::BookGift) return;
    const QVariantMap content{{"params", QVariantMap()},
                              {"id", gift->routeInfo->mediaPacketId},
                              {"message", gift->shareReson},
                              {"coverUrl", gift->imageURL},
                              {"num", 0}};
    // Worked out now and captured by value, for the callback runs later and keeps no hold on the
    // gift.
    const QVariantList infos = ShareReward::experienceInfos(*gift, ShareChannel::BookFriend);
    const auto row = ChatStore::messageConfigureWithContent(content, ChatKind::Book, *receiver);
    ZQIMMsgManager::sharedManager().send(row).continueWith(nullptr, [infos](const AsyncTask<>& task) {
        // The experience is claimed only once the message has been sent; a failed one earns
        // nothing and alerts the user.
        if (task.succeeded()) return claimGiftExperience(infos);
        ZQHUD::alertWithMessage("赠书消息发送失败");
    });
    // Posted right away, without waiting for the sending to end.
    NotificationCenter::shared().post(HasNewChatMsgNotification);
}

void ChatGifts::openPacket(const ZQChatTextModel& row, const ChatPartner& partner) {
    const QString packet = row.contentFields().value("id", "").toString();
    BuryPoint::modelWrap().setShowType(BuryPoint::ShowType::Gift);
    BuryPoint::modelWrap().showTypeID = packet;
    // One's own packet gets no entry in givers, so a receipt of it makes no row here.
    if (row.isSelf) return ZQMediaPacketHandler::handleMyOwnMediaPackt(packet);
    // Entered before the packet is handled, because noteReceipt finds the partner only through
    // this entry. Opening the same packet again replaces it.
    givers[packet] = partner;
    ZQMediaPacketHandler::handleMediaPackt(packet);
}

// The user keeps a row of it, too.
void ChatGifts::noteReceipt(const Notification& note) {
    const auto giver = givers.constFind(note.userInfo["packetId"].toString());
    // The packet wasn't opened from a chat, so there is no partner to tell.
    if (giver == givers.cend()) return;
    const QVariant cover = note.userInfo["cover"];
    // The giver's nickname goes under the key "isSelf", and the cover under the "imageUrl" that
    // the receipt cell reads.
    const QVariantMap kept{{"isSelf", giver->nickName}, {"imageUrl", cover}};
    const auto row = ChatStore::messageConfigureWithContent(kept, ChatKind::Notify, *giver);
    const auto self = UserInfo::sharedInstance().personalInfo;
    row->channelOwner = self && isChannelOwner(self->channelOwner);
    updateRecord(*row);
    ZQIMMsgManager& manager = ZQIMMsgManager::sharedManager();
    // This row is only kept for the user and never handed to send, so its status is set by hand.
    manager.setSendStatus(row, ZQChatTextModel::Sent);
    // The giver gets other content than the row kept here: the packet's id and the number taken,
    // instead of a nickname.
    const QVariantMap told{{"notifyType", 1},
                           {"imageUrl", cover},
                           {"number", note.userInfo["count"]},
                           {"packetId", note.userInfo["packetId"]}};
    manager.sendMesageWithContent(told, ChatKind::Notify, giver->imAccount);
    NotificationCenter::shared().post(HasNewChatMsgNotification);
}

#include "moc_ChatGifts.cpp"
