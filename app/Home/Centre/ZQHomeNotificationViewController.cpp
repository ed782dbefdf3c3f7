/*
 * Shows the message lists and chats that its business gathers, and loads them anew whenever the
 * page appears or news arrives while it is in a window. A tap goes by the row's model: a chat
 * message opens or deletes that chat, and any other row opens the list at the same place in
 * lists(). Opening also clears the unread state in the stores, from which the next load makes its
 * rows.
 */
#include "app/Home/Centre/ZQHomeNotificationViewController.h"

#include "app/Home/Messages/HomeMessageCell.h"
#include "app/Links/UserPages.h"
#include "app/Services/Messages/Notifications.h"
#include "app/Services/Messages/Store/ChatStore.h"
#include "app/Services/Messages/Store/HomeMsgStore.h"
#include "app/Services/Messages/Store/PartnerIds.h"
#include "app/Services/Messages/ZQAPNSBusiness.h"
#include "app/Services/Messages/ZQIMMsgManager.h"
#include "app/ZQFramework/Route/ZQRoute.h"
#include "platform/core/Classes.h"
#include "platform/core/NotificationCenter.h"
#include "platform/core/Properties.h"
#include "platform/ui/input/ByHand.h"

REGISTER_CLASS(ZQHomeNotificationViewController)

void ZQHomeNotificationViewController::buildData() {
    // Set before the base class builds. The proxy can be adjusted only after that call.
    business = businessNoti;
    ZQTableContentWithProxyViewController::buildData();
    mayLoadSilently = true;
    proxy->estimatedHeight = 64;
    proxy->showsWholeLists = true;
    for (const QString& news : {HomeReceiveNewMsg, ZQReceivePushNotification})
        NotificationCenter::shared().addObserver(this, news, [this](const Notification&) {
            // Out of sight there is nothing to do, because viewWillAppear() loads the rows again
            // anyway.
            if (!view()->window()) return;
            loadData({});
            HomeMsgStore::resetMsgIsReadWithType("notification"); // as the way in has done before
            ChatStore::resetChatMsgIsReadWithType();
        });
    fetchNews();
}

// Also what waits since the user's other phone has taken the line for messages.
void ZQHomeNotificationViewController::fetchNews() {
    const ByHand byHand(false); // what is here shows without a network, too
    ZQAPNSBusiness::fetchAPNSMsgs();
    ZQIMMsgManager::baseConfiguration();
}

void ZQHomeNotificationViewController::viewWillAppear(bool animated) {
    ZQTableContentWithProxyViewController::viewWillAppear(animated);
    // The list has shown also what came while it was open.
    if (const QString seen = std::exchange(openGroup, {}); !seen.isEmpty())
        HomeMsgStore::resetMsgCountZeroWithType(seen);
    // Has to follow the reset above, or the row of the list just left would still count what the
    // user has seen there.
    loadData({});
}

void ZQHomeNotificationViewController::loadData(const QVariant&) { businessNoti->loadNotificationData(); }

void ZQHomeNotificationViewController::handleTableCellEvent(const CellEvent& event) {
    const auto row = proxy->viewModelAtIndexPath(event.indexPath);
    if (!row) return;
    const auto last = refIn<ZQChatTextModel>(row->model);
    // Rows of lists carry a map, so no chat message is found in them. They come first, which makes
    // the row number the index into lists(): row 0 is the first list, row 5 the last, and chats
    // start at 6.
    if (!last) return moduleJumpHandler(event.indexPath.row);
    event.number == HomeMessageCell::Delete ? deleteChatModel(*last) : IMVCJumpWithInfo(*last);
}

void ZQHomeNotificationViewController::moduleJumpHandler(int row) {
    const ZQHomeNotificationBusiness::List& list = ZQHomeNotificationBusiness::lists().at(row);
    ZQRoute::route().pushView(list.makePage());
    HomeMsgStore::resetMsgCountZeroWithType(list.group);
    // The count is cleared on opening and, through this name, once more on the way back, for
    // messages that came in between.
    openGroup = list.group;
}

// The partner is the receiver of a message that the user has sent, and the sender of one that he
// has got.
void ZQHomeNotificationViewController::IMVCJumpWithInfo(const ZQChatTextModel& last) {
    openChatPage({.account = last.chatter(),
                  .name = last.isSelf ? last.nickNameTo : last.nickNameFrom,
                  .picture = last.isSelf ? last.userPicTo : last.userPicFrom,
                  .pubId = PartnerIds::publicIdOf(last.chatter()),
                  .ownsChannel = last.channelOwner});
    ChatStore::changeChatNoReadNumberWithChatter(last.chatter(), 0);
}

void ZQHomeNotificationViewController::deleteChatModel(const ZQChatTextModel& last) {
    ChatStore::changeChatNoReadNumberWithChatter(last.chatter(), 0);
    ChatStore::removeMsgWithChatter(last.chatter());
    loadData({});
    // Posted last, so that observers find the chat already gone from the store.
    NotificationCenter::shared().post(DeleteHomeMsgNotification);
}

#include "moc_ZQHomeNotificationViewController.cpp"
