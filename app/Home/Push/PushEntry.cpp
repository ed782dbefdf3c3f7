/*
 * Takes in a push payload and decides between offering and opening. Whether the application is
 * active stands for whether the push was tapped: a tapped one opens its screen, one that arrives
 * in front is left to the letter box, and an "activity" is stored and offered as a reward either
 * way. The payload is remembered before anything else is done with it.
 */
#include "app/Home/Push/PushEntry.h"

#include "app/Common/BuryPoint.h"
#include "app/Home/HomeBusiness.h"
#include "app/Home/Push/HomeJumpHandler.h"
#include "app/Home/Rewards/RewardClaim.h"
#include "app/Services/Messages/Store/HomeMsgStore.h"
#include "app/Services/Messages/UnreadCounts.h"
#include "app/Services/Messages/ZQAPNSBusiness.h"
#include "app/ZQ50UI/Popup/UncoverPages.h"
#include "platform/core/Now.h"
#include "platform/ui/UIApplication.h"

namespace {
QVariantMap messageOfPayload(const QVariantMap& payload) {
    QVariantMap message = ZQAPNSBusiness::messageAbout(payload);
    message["title"] = payload.value("title", "");
    message["time"] = payload.value("time", "");
    // Without an alert the key stays absent, and HomeJumpHandler then reads the description as
    // empty.
    if (const QVariant alert = payload["aps"].toMap().value("alert"); alert.isValid())
        message["description"] = alert;
    return message;
}

// With its plan, so that the letter box doesn't bring it a second time.
void offerPushedReward(QVariantMap message, const QVariant& planId, bool isTapped) {
    message["planId"] = planId;
    // A time that is missing, zero or no number reads as 0 and is replaced by the present one;
    // "1700000000000" would stay.
    if (!message["time"].toLongLong()) message["time"] = millisecondsSince1970();
    HomeMsgStore::messagePushConfigureWithContent(message, "activity");
    const QString reward = message["msgId"].toString();
    // A reward the user already has isn't offered again: the tap leads straight to the jump, and
    // neither the counts nor the bell are touched.
    if (isTapped && RewardClaim::isTaken(reward)) return HomeJumpHandler::jumpWithSourceInfo(message);
    // This must follow the storing above, because setOffered only updates rows that exist already.
    // The count comes after both, so that it sees the new state.
    if (isTapped) RewardClaim::setOffered(reward, true);
    UnreadCounts::shared().countAnew();
    HomeBusiness::receiveActivityBell(isTapped);
}
}

void entryPushWithUserInfo(const QVariantMap& payload) {
    ZQAPNSBusiness::shareInstance().userInfoDict = payload;
    // A payload without a type ends here, with nothing done but the remembering.
    if (payload["type"].isNull()) return;
    const bool isInFront = UIApplication::sharedApplication().applicationState() == UIApplication::Active;
    if (!isInFront) {
        BuryPoint::modelWrap().setWay(BuryPoint::Way::Push);
        uncoverPages();
    }
    if (payload["type"] == "activity")
        offerPushedReward(messageOfPayload(payload), payload["planId"], !isInFront);
    else if (!isInFront)
        HomeJumpHandler::jumpWithSourceInfo(messageOfPayload(payload));
    ZQ50API::getOpenNotification(payload["planId"].toString());
    if (isInFront) ZQAPNSBusiness::fetchAPNSMsgs();
}
