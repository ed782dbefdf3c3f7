/*
 * Handles pushes as they arrive and fetches the letters that the server keeps. An arriving payload
 * is opened, or offered if it is an "activity"; with the application in front, fetchAPNSMsgs is
 * called as well. Its answer goes to takeLetters, which stores each letter, publishes the list,
 * moves the cursor and only then announces the news. The cursor lies in the user defaults, so the
 * next fetch goes on from there even after a restart.
 */
#include "app/Home/Push/ZQAPNSBusiness.h"

#include "app/Common/BuryPoint.h"
#include "app/Common/UserInfo.h"
#include "app/Home/HomeBusiness.h"
#include "app/Home/Notifications.h"
#include "app/Home/Push/HomeJumpHandler.h"
#include "app/Services/Messages/Store/HomeMsgStore.h"
#include "app/Services/Messages/Store/MessageFormat.h"
#include "platform/core/NotificationCenter.h"
#include "platform/core/Now.h"
#include "platform/core/UserDefaults.h"
#include "platform/ui/UIApplication.h"

namespace {
const QString letterBoxCursorKey = "lastPushModelTime";

// Payloads and letters name their target by the same keys.
QVariantMap messageAbout(const QVariantMap& target) {
    return {{"type", target["type"]},
            {"msgId", target.value("id", "")},
            {"icon", target.value("img", "")},
            {"subId", target.value("subId", "")}};
}

QVariantMap messageOfPayload(const QVariantMap& payload) {
    QVariantMap message = messageAbout(payload);
    message["title"] = payload.value("title", "");
    message["time"] = payload.value("time", "");
    if (const QVariant alert = payload["aps"].toMap().value("alert"); alert.isValid())
        message["description"] = alert;
    return message;
}

// With its plan, so that the letter box doesn't bring it a second time.
void offerPushedReward(QVariantMap message, const QVariant& planId) {
    message["planId"] = planId;
    if (!message["time"].toLongLong()) message["time"] = millisecondsSince1970();
    // Stored before the home data is loaded and the bell is received, so that both find the
    // message in place.
    HomeMsgStore::messagePushConfigureWithContent(message, "activity");
    HomeBusiness::shareInstance().loadHomeInfo();
    HomeBusiness::receiveActivityBell();
}

void storeLetter(const ZQAPNSModel& letter) {
    // The target lies inside customContent, as an object with the same keys as a payload; the
    // title, description and time come from the letter itself. The two sets of keys don't overlap,
    // so the insert below overwrites nothing.
    QVariantMap message = messageAbout(MessageFormat::objectOf(letter.customContent));
    message.insert({{"title", letter.title},
                    {"description", letter.descriptionCustom},
                    {"time", letter.time},
                    {"content", letter.customContent},
                    {"planId", letter.planId}});
    HomeMsgStore::messagePushConfigureWithContent(message, message["type"].toString());
}

// The list must not be empty, for first() is called on it; fetchAPNSMsgs checks that beforehand.
void takeLetters(const QList<Ref<ZQAPNSModel>>& letters) {
    for (const Ref<ZQAPNSModel>& letter : letters)
        storeLetter(*letter);
    ZQAPNSBusiness::shareInstance().setPushMsgs(letters);
    // The cursor is moved after the storing, so letters cut off midway are asked for again. A
    // first letter whose time is 0 leaves the old cursor standing.
    if (const quint64 time = letters.first()->time) UserDefaults::standard().set(letterBoxCursorKey, time);
    // Posted last, so that observers who read the store or pushMsgs find the new letters there.
    NotificationCenter::shared().post(ZQReceivePushNotification);
}
}

ZQAPNSBusiness& ZQAPNSBusiness::shareInstance() {
    // Made on the first call and never deleted, so references to it stay valid even while the
    // program's statics are being destroyed.
    static ZQAPNSBusiness* const shared = ::new ZQAPNSBusiness;
    return *shared;
}

void ZQAPNSBusiness::entryPushWithUserInfo(const QVariantMap& payload) {
    constexpr int byPush = 1;
    shareInstance().userInfoDict = payload;
    // The payload is already kept in userInfoDict, even if it has no type and goes no further.
    if (payload["type"].isNull()) return;
    const bool isInFront = UIApplication::sharedApplication().applicationState() == UIApplication::Active;
    if (!isInFront) BuryPoint::modelWrap().setWay(byPush);
    if (payload["type"] == "activity")
        offerPushedReward(messageOfPayload(payload), payload["planId"]);
    else if (!isInFront)
        HomeJumpHandler::jumpWithSourceInfo(messageOfPayload(payload));
    ZQ50API::getOpenNotification(payload["planId"].toString());
    if (isInFront) fetchAPNSMsgs();
}

void ZQAPNSBusiness::fetchAPNSMsgs() {
    const QVariant cursor = UserDefaults::standard().object(letterBoxCursorKey);
    // Without a stored cursor the request is made with 5, and with one, 50.
    const auto request = ZQ50API::fetchAPNSNotifications(cursor, cursor.isValid() ? 50 : 5);
    // The user is noted when the request goes out and compared when the answer comes. After a
    // change of account the answer is dropped and the fetch begins again, this time noting the new
    // user.
    request.then(nullptr, [user = UserInfo::sharedInstance().userPubId](const Ref<ZQAPNSRequest>& answer) {
        if (user != UserInfo::sharedInstance().userPubId)
            return fetchAPNSMsgs(); // those were another's letters
        if (!answer->pushModels.isEmpty()) takeLetters(answer->pushModels);
    });
}

#include "moc_ZQAPNSBusiness.cpp"
