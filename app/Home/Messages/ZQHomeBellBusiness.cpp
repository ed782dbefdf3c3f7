/*
 * Chooses the card for each system message and carries a reward from its offer to the result page.
 * receiveBellWithPushModel checks for an earlier claim before it offers anything, and the offer's
 * action is receiveBellWithActivityId, which sends the claim. Both ways end in showResult.
 */
#include "app/Home/Messages/ZQHomeBellBusiness.h"

#include "app/Home/Rewards/ReceiveBellView.h"
#include "app/Home/Rewards/RewardClaim.h"
#include "app/Home/Rewards/ZQHomeReceiveBellResultViewController.h"
#include "app/ZQFramework/Route/ZQRoute.h"

QString ZQHomeBellBusiness::cellOfMessage(const ZQHomeMsgDBModel& message) {
    const QStringList withSquare{"bookbar", "channelbook", "channel", "leafturn", "firstbite", "pushcolumn"};
    const bool hasPicture = !message.picUrl.isEmpty();
    if (hasPicture && message.type == "subject") return "ZQHomePushImageDownCell";
    if (hasPicture && message.type == "book") return "ZQHomePushImageRightCell";
    // An activity gets this card even without a picture, as the cell has a placeholder for it. A
    // "channel" message without one falls through to the text card.
    if ((hasPicture && withSquare.contains(message.type)) || message.type == "activity")
        return "ZQHomePushImageEqualWHCell";
    return "ZQHomePushActivityCell";
}

namespace {
void showResult(const QString& type, std::optional<int> code, const QString& message) {
    const auto result = make<ZQHomeReceiveBellResultViewController>();
    result->type = type;
    result->message = message;
    result->code = code;
    ZQRoute::route().pushView(result);
}
}

void ZQHomeBellBusiness::receiveBellWithPushModel(const Ref<ZQHomeMsgDBModel>& message) {
    // A reward already taken goes straight to the result page, with no offer and no request.
    if (RewardClaim::isTaken(message->column_msgId))
        return showResult(message->subType, RewardClaim::takenBefore, "您已经领取过了");
    ReceiveBellView::offer(
        message, [message] { return receiveBellWithActivityId(message->column_msgId, message->subType); });
}

AsyncTask<> ZQHomeBellBusiness::receiveBellWithActivityId(const QString& activityId, const QString& type) {
    return RewardClaim::send(activityId).then(nullptr, [type](const RawAnswer& answer) {
        // A refused claim is shown too, with the text that came in the answer.
        showResult(type, answer.code, answer.isAccepted() ? "领取成功" : answer.message);
    });
}

#include "moc_ZQHomeBellBusiness.cpp"
