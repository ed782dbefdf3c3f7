/*
 * Claims rewards and remembers how each one stands for the user. Taken and declined activities are
 * two lists of ids in the user defaults, under keys that belong to the current owner, while the
 * offer itself is the isProcess flag on the stored pushes and messages. send leads to setTaken,
 * and setTaken withdraws the offer through setOffered.
 */
#include "app/Home/Rewards/RewardClaim.h"

#include "app/Common/Owner.h"
#include "app/Services/Messages/Store/MessageDatabase.h"
#include "app/Services/Messages/Store/ZQHomeMsgDBModel.h"
#include "app/Services/Purchases/Notifications.h"
#include "app/ZQ50API/Home/RewardActivities.h"
#include "platform/core/NotificationCenter.h"
#include "platform/core/UserDefaults.h"

namespace {
bool isListed(const QString& list, const QString& activityId) {
    return UserDefaults::standard().array(Owner::key(list)).contains(activityId);
}

void addToList(const QString& list, const QString& activityId) {
    // Keeps each id in the list once, so marking a reward twice does no harm.
    if (isListed(list, activityId)) return;
    const QString key = Owner::key(list);
    UserDefaults::standard().set(key, UserDefaults::standard().array(key) << activityId);
}
}

AsyncTask<RawAnswer> RewardClaim::send(const QString& activityId) {
    using Claim = AsyncTask<RawAnswer>;
    if (activityId.isEmpty()) return Claim::cancelled();
    return ZQ50API::receiveBellWithActivityId(activityId).then(nullptr, [activityId](const QVariant& json) {
        const RawAnswer answer(json);
        // Only an answer without a code is an error. A refusal that has one reaches the caller as
        // a value: 100034 marks the reward as taken and is still passed on for display.
        if (!answer.code) return Claim::withError(answer.refusal());
        if (answer.isAccepted() || answer.code == takenBefore) setTaken(activityId);
        return Claim::withValue(answer);
    });
}

void RewardClaim::setOffered(const QString& activityId, bool isOffered) {
    const Where itsMessages("type = 'activity' and column_msgId = ?", activityId);
    // The values are bound in the order of the question marks: the id, then the owner. Pushes kept
    // for another account are left alone, while those with an empty owner are included.
    const Where ownPushes(itsMessages.text + " and owner in (?, '')", activityId, Owner::current());
    // The flag is the reverse of the argument: offering a reward sets isProcess to false, and
    // withdrawing it sets true.
    messageDatabase().updateWhere<ZQPushModel>({{"isProcess", !isOffered}}, ownPushes);
    messageDatabase().updateWhere<ZQHomeMsgDBModel>({{"isProcess", !isOffered}}, itsMessages);
}

void RewardClaim::setTaken(const QString& activityId) {
    setOffered(activityId, false);
    addToList("takenRewards", activityId);
    // Posted after the rows and the list are changed, so listeners who ask isTaken get the new
    // answer.
    NotificationCenter::shared().post(refreshBellsNotification);
}

bool RewardClaim::isTaken(const QString& activityId) { return isListed("takenRewards", activityId); }

void RewardClaim::setDeclined(const QString& activityId) { addToList("declinedRewards", activityId); }

bool RewardClaim::isDeclined(const QString& activityId) { return isListed("declinedRewards", activityId); }
