/*
 * Turns app-wide notifications into message rows, unread counts and tab dots. The constructor
 * connects each notification to a free function; those keep their state in the message store and
 * the user defaults, so the object only stands for the lifetime of the observers. Rows are saved
 * before the news is announced, because announcing also starts a new count. Channels chosen on the
 * home page are kept in the defaults until a sign-in subscribes them.
 */
#include "app/Home/Tab/HomeTasks.h"

#include "app/Common/TabBadgeBusiness.h"
#include "app/Home/Notifications.h"
#include "app/Services/Following/Notifications.h"
#include "app/Services/Messages/Notifications.h"
#include "app/Services/Messages/Store/HomeMsgStore.h"
#include "app/Services/Messages/UnreadCounts.h"
#include "app/Services/Messages/ZQAPNSBusiness.h"
#include "app/ZQ50API/Bar/BarNotification.h"
#include "app/ZQ50API/Home/HomeActivities.h"
#include "app/ZQ50API/PushChannel.h"
#include "app/ZQFramework/Notifications.h"
#include "app/ZQFramework/Route/ZQRoute.h"
#include "platform/core/Log.h"
#include "platform/core/UserDefaults.h"
#include "platform/ui/UIApplication.h"

namespace {
const QString hasUserLoginKey = "kHasUserLogin";
const QString coldStartChannelsKey = "kColdStartChannelTagsString";

void refreshSummary() { UnreadCounts::shared().countAnew(); }

void announceNews() {
    TabBadgeBusiness::showTabbarBadgeAtIndex(ZQRoute::Home);
    refreshSummary();
}

// Nobody waits for these requests: their outcome is only logged, and a failure stops nothing else.
// Without a context object the logging depends on no receiver's lifetime.
void logOutcome(const QString& what, const AsyncTask<>& request) {
    request.continueWith(nullptr,
                         [what](const AsyncTask<>& ended) { LogInfo("%1: %2", what, ended.takeError()); });
}

void subscribeColdStartChannels() {
    UserDefaults& defaults = UserDefaults::standard();
    // The key's presence is what counts, so this happens once per set of defaults, not once per
    // user.
    if (defaults.contains(hasUserLoginKey)) return;
    if (const QString channels = defaults.string(coldStartChannelsKey); !channels.isEmpty())
        logOutcome("Subscribing the first channels", ZQ50API::channelBatchSubscribe(channels).withoutValue());
    // Set even if there were no channels, and without waiting for the answer. Channels chosen
    // after this are not subscribed here.
    defaults.set(hasUserLoginKey, true);
}

void registerPushIds() {
    const UserDefaults& defaults = UserDefaults::standard();
    // Without a stored id there is nothing to register; the next sign-in tries again.
    if (!defaults.contains("APNSUser_id")) return;
    logOutcome(
        "Registering for push messages",
        ZQ50API::getUpdateNotification(defaults.string("APNSUser_id"), defaults.string("APNSChannel_id"))
            .withoutValue());
}

void userLogin() {
    ZQAPNSBusiness::fetchAPNSMsgs();
    HomeMsgStore::welcomeAndFollowChannelMsgSaveWithContent({}, "welcome", false);
    // The question must come before endUsersFirstLogin. On a first sign-in only the counts are
    // renewed, with no dots; later ones mark both the home and the user tab.
    if (HomeMsgStore::isUserFirstLogin()) {
        refreshSummary();
        HomeMsgStore::endUsersFirstLogin();
    } else {
        announceNews();
        TabBadgeBusiness::showTabbarBadgeAtIndex(ZQRoute::UserCenter);
    }
    subscribeColdStartChannels();
    registerPushIds();
}

void saveBarRow(const Notification& note, bool isRead) {
    // The cast gives null for a missing or different object. No row is saved then, but the news is
    // still announced.
    const auto* change = qobject_cast<BarNotificationModel*>(note.object);
    if (const auto bar = change ? change->barDetailInfoModel : nullptr)
        HomeMsgStore::welcomeAndFollowChannelMsgSaveWithContent({{"msgId", bar->barId},
                                                                 {"title", bar->barName},
                                                                 {"description", bar->barDesc},
                                                                 {"subTitle", ""},
                                                                 {"icon", QString("") + bar->barImgUrl}},
                                                                "bar", isRead);
    announceNews();
}

void followedChannelSuccess(const Notification& note) {
    if (note.userInfo.isEmpty()) return;
    HomeMsgStore::welcomeAndFollowChannelMsgSaveWithContent(note.userInfo, "channel", false);
    announceNews();
}

// Each entry is saved under its own type, while only the ids of channels are collected. Two
// channels with the ids 12 and 15 beside a bar leave "12,15" in the defaults.
void addTagNotification(const Notification& note) {
    const QVariantList chosen = note.userInfo["bars"].toList();
    if (chosen.isEmpty()) return;
    QStringList channels;
    for (const QVariant& element : chosen) {
        const QVariantMap row = element.toMap();
        if (row.isEmpty()) continue;
        HomeMsgStore::welcomeAndFollowChannelMsgSaveWithContent(row, row["type"].toString(), false);
        if (row["type"] == "channel") channels << row["msgId"].toString();
    }
    // Announced once after the loop, so many entries cause a single new count.
    announceNews();
    // This replaces an earlier choice. A choice without channels leaves the stored one as it was.
    if (!channels.isEmpty()) UserDefaults::standard().set(coldStartChannelsKey, channels.join(','));
}
}

HomeTasks::HomeTasks() {
    on(UserDidLoginNotification, [](auto&) { userLogin(); });
    on(TouristLoginFinish, [](auto&) { refreshSummary(); });
    on(CreateBarSuccessNotification, [](auto& note) { saveBarRow(note, false); });
    on(JoinBarSuccessNotification, [](auto& note) { saveBarRow(note, false); });
    // The user's own sharing is saved as read, unlike creating or joining a bar.
    on(ShareToBookBarSuccessNotification, [](auto& note) { saveBarRow(note, true); });
    on(ZQFollowedChannelSuccess, followedChannelSuccess);
    on(AddTagOnHomePageNotification, addTagNotification);

    on(HomeReceiveNewMsg, [](auto&) { announceNews(); });
    on(ZQReceivePushNotification, [](auto&) { announceNews(); });
    // Two of these are observed above as well: there they mark the home tab, here the user tab. A
    // chat message marks only the user tab.
    for (const QString& news : {HomeReceiveNewMsg, ZQReceivePushNotification, HasNewChatMsgNotification})
        on(news, [](auto&) { TabBadgeBusiness::showTabbarBadgeAtIndex(ZQRoute::UserCenter); });
    on(UIApplicationWillEnterForegroundNotification, [](auto&) { ZQAPNSBusiness::fetchAPNSMsgs(); });
}

// Observing in the name of this object ties the tasks to it.
void HomeTasks::on(const QString& name, const std::function<void(const Notification&)>& task) {
    NotificationCenter::shared().addObserver(this, name, task);
}

#include "moc_HomeTasks.cpp"
