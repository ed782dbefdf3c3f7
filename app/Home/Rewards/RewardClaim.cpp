#include "app/Home/Rewards/RewardClaim.h"

#include "app/Services/Messages/Store/MessageDatabase.h"
#include "app/Services/Messages/Store/ZQHomeMsgDBModel.h"
#include "app/ZQ50API/Home/RewardActivities.h"

void RewardClaim::send(const QString& activityId, const std::function<void(const RawAnswer&)>& answered) {
    if (activityId.isEmpty()) return;
    ZQ50API::receiveBellWithActivityId(activityId)
        .then(nullptr, [activityId, answered](const QVariant& json) {
            if (json.typeId() != QMetaType::QVariantMap) return;
            const RawAnswer answer(json);
            if (answer.isAccepted()) stopOffering(activityId);
            answered(answer);
        });
}

void RewardClaim::stopOffering(const QString& activityId) {
    messageDatabase().updateWhere<ZQPushModel>({{"isProcess", 1}},
                                               Where("type = 'activity' and column_msgId = ?", activityId));
}
