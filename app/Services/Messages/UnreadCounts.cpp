/*
 * Holds two unread counts and takes them afresh from the stores at each of the observed
 * notifications. Nothing is added or subtracted here, so a missed or repeated notification can't
 * make the counts drift.
 */
#include "app/Services/Messages/UnreadCounts.h"

#include "app/Services/Messages/Notifications.h"
#include "app/Services/Messages/Store/ChatStore.h"
#include "app/Services/Messages/Store/HomeMsgStore.h"
#include "app/ZQFramework/Notifications.h"
#include "platform/core/NotificationCenter.h"

UnreadCounts& UnreadCounts::shared() {
    static UnreadCounts* const shared = ::new UnreadCounts;
    return *shared;
}

UnreadCounts::UnreadCounts() {
    // The object is made at the first call of shared(), so it counts what is already there before
    // it listens.
    countAnew();
    for (const QString& name : {HomeReceiveNewMsg, ZQReceivePushNotification, DeleteHomeMsgNotification,
                                UserDidLoginNotification, UserDidLogoutNotification})
        NotificationCenter::shared().addObserver(this, name, [this](const Notification&) { countAnew(); });
}

void UnreadCounts::countAnew() {
    setBarUpdates(HomeMsgStore::unReadHomeMsgCountWithType("bar"));
    setNotifications(ChatStore::unReadMsgCount() + HomeMsgStore::unReadHomeMsgCountWithType("notification"));
}

#include "moc_UnreadCounts.cpp"
