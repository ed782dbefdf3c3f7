#pragma once

#include "app/Services/Messages/Store/ZQHomeMsgDBModel.h"

#include <QDateTime>

// What the notification centre shows, for the current user or the guests. Groups are ZQHomeMsgHandler's.
// An id counts only within its kind: bar 5 is not channel 5. Used on the main thread.
class HomeMsgStore {
public:
    using HomeRows = QList<Ref<ZQHomeMsgDBModel>>;

    // What happened on this phone: "welcome", "channel" (followed) or "bar", for which isRead counts.
    // The first welcome takes the guests' rows over.
    static void welcomeAndFollowChannelMsgSaveWithContent(const QVariantMap& content, const QString& type,
                                                          bool isRead = true);
    // A decoded custom message; or, with its type, one updated book. False when it could not be saved.
    static bool messageHomeConfigureWithContent(const QVariantMap& content, const QString& type = {},
                                                const QDateTime& sent = {});
    // With "msgId", "type", "title", "description", "subId", "icon", "content", "time" and "planId".
    // An earlier push of the same plan gets its words, and stays read, counted, claimed or deleted.
    static void messagePushConfigureWithContent(const QVariantMap& push, const QString& type);

    // For "bar", "customer_subscription_media_update" and "notification".
    static int unReadHomeMsgCountWithType(const QString& type);
    static HomeRows latestCustomMsgWithType(const QString& group, int count = 0); // newest first; 0: all
    static bool hasHomeMsg(const QString& type, const QString& msgID);
    static HomeRows sortDataArrayWithArray(HomeRows rows); // by their time, oldest first

    static void resetMsgIsReadWithType(const QString& group);
    static void resetMsgCountZeroWithType(const QString& group);
    static void resetHomeMsgCountBeforeReadZeroWithType(const QString& type, const QString& msgID);

    static bool isUserFirstLogin();
    static void endUsersFirstLogin(); // once the first welcome is saved
};
