#include "app/Home/Rewards/RewardClaim.h"

#include "app/Services/Messages/Store/MessageDatabase.h"
#include "app/Services/Messages/Store/ZQHomeMsgDBModel.h"
#include "app/ZQ50API/Home/RewardActivities.h"

AsyncTask<RawAnswer> RewardClaim::send(const QString& activityId) {
    using Claim = AsyncTask<RawAnswer>;
    if (activityId.isEmpty()) return Claim::cancelled();
    return ZQ50API::receiveBellWithActivityId(activityId).then(nullptr, [activityId](const QVariant& json) {
        const RawAnswer answer(json);
        if (!answer.code) return Claim::withError(answer.refusal());
        if (answer.isAccepted()) stopOffering(activityId);
        return Claim::withValue(answer);
    });
}

void RewardClaim::stopOffering(const QString& activityId) {
    messageDatabase().updateWhere<ZQPushModel>({{"isProcess", 1}},
                                               Where("type = 'activity' and column_msgId = ?", activityId));
}
