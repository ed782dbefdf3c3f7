#include "app/Home/Rewards/RewardClaim.h"

#include "app/Common/Owner.h"
#include "app/Services/Messages/Store/MessageDatabase.h"
#include "app/Services/Messages/Store/ZQHomeMsgDBModel.h"
#include "app/ZQ50API/Home/RewardActivities.h"
#include "platform/core/UserDefaults.h"

namespace {
QVariantList takenRewards() { return UserDefaults::standard().array(Owner::key("takenRewards")); }
}

AsyncTask<RawAnswer> RewardClaim::send(const QString& activityId) {
    using Claim = AsyncTask<RawAnswer>;
    if (activityId.isEmpty()) return Claim::cancelled();
    return ZQ50API::receiveBellWithActivityId(activityId).then(nullptr, [activityId](const QVariant& json) {
        const RawAnswer answer(json);
        if (!answer.code) return Claim::withError(answer.refusal());
        if (answer.isAccepted() || answer.code == takenBefore) setTaken(activityId);
        return Claim::withValue(answer);
    });
}

void RewardClaim::setOffered(const QString& activityId, bool isOffered) {
    const Where itsMessages("type = 'activity' and column_msgId = ?", activityId);
    const Where ownPushes(itsMessages.text + " and owner in (?, '')", activityId, Owner::current());
    messageDatabase().updateWhere<ZQPushModel>({{"isProcess", !isOffered}}, ownPushes);
    messageDatabase().updateWhere<ZQHomeMsgDBModel>({{"isProcess", !isOffered}}, itsMessages);
}

void RewardClaim::setTaken(const QString& activityId) {
    setOffered(activityId, false);
    if (!isTaken(activityId))
        UserDefaults::standard().set(Owner::key("takenRewards"), takenRewards() << activityId);
}

bool RewardClaim::isTaken(const QString& activityId) { return takenRewards().contains(activityId); }
