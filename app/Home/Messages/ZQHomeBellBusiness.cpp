#include "app/Home/Messages/ZQHomeBellBusiness.h"

#include "app/Home/Rewards/ReceiveBellView.h"
#include "app/Home/Rewards/RewardClaim.h"
#include "app/ZQ50UI/Widgets/Waiting.h"
#include "app/ZQFramework/Route/ZQRoute.h"

QString ZQHomeBellBusiness::cellOfMessage(const ZQHomeMsgDBModel& message) {
    const QStringList withSquare{"bookbar", "channelbook", "channel", "leafturn", "firstbite", "pushcolumn"};
    const bool hasPicture = !message.picUrl.isEmpty();
    if (hasPicture && message.type == "subject") return "ZQHomePushImageDownCell";
    if (hasPicture && message.type == "book") return "ZQHomePushImageRightCell";
    if ((hasPicture && withSquare.contains(message.type)) || message.type == "activity")
        return "ZQHomePushImageEqualWHCell";
    return "ZQHomePushActivityCell";
}

void ZQHomeBellBusiness::receiveBellWithPushModel(const Ref<ZQHomeMsgDBModel>& message) {
    ReceiveBellView::offer(message,
                           [message] { receiveBellWithActivityId(message->column_msgId, message->subType); });
}

void ZQHomeBellBusiness::receiveBellWithActivityId(const QString& activityId, const QString& type) {
    alertOnFailure(RewardClaim::send(activityId)).then(nullptr, [type](const RawAnswer& answer) {
        const QVariantMap result{{"type", type},
                                 {"message", answer.isAccepted() ? "领取成功" : answer.message},
                                 {"code", *answer.code}};
        ZQRoute::route().pushViewWithURL("sb://Home/ZQHomeReceiveBellResultViewController",
                                         {{"result", result}});
    });
}

#include "moc_ZQHomeBellBusiness.cpp"
