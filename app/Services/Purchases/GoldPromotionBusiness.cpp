/*
 * Keeps the promotion switch and its hint in the user defaults. Reading answers at once from
 * there, while fetching asks the server and records its answer for later reads. After a failed
 * request the earlier values remain in force.
 */
#include "app/Services/Purchases/GoldPromotionBusiness.h"

#include "app/ZQ50API/Block.h"
#include "platform/core/UserDefaults.h"

namespace GoldPromotionBusiness {
namespace {
const QString switchKey = "GoldPromotionSwitch", hintKey = "GoldPromotionDesc";
}

qint64 promotionSwitch() {
    // The check with contains() separates a stored 0, which means off, from a value that was never
    // recorded.
    return UserDefaults::standard().contains(switchKey) ? UserDefaults::standard().integer(switchKey) : 1;
}

void recordPromotionSwitchValue(qint64 value) { UserDefaults::standard().set(switchKey, value); }

AsyncTask<Ref<BlockRequest>> fetchPromotionSwitchValue() {
    return ZQ50API::checkGoldPromotionSwitch().then(nullptr, [](const Ref<BlockRequest>& answer) {
        recordPromotionSwitchValue(getGoldPromotionSwitchWithRequest(answer.get()));
        return answer;
    });
}

AsyncTask<> fetchGoldPromotionDesc() {
    return ZQ50API::fetchGoldPromotionDesc().then(
        nullptr, [](const Ref<BlockRequest>& answer) { recordGoldPromotionDesc(answer->message()); });
}

qint64 getGoldPromotionSwitchWithRequest(const Object* answer) {
    // Null or an object of another type fails the cast and gives 0. So does an answer without the
    // value, unlike the 1 that holds before anything is recorded.
    const auto* block = qobject_cast<const BlockRequest*>(answer);
    return block ? block->blockObject().value("promotionSwitch").toLongLong() : 0;
}

QString goldPromotionDesc() {
    // A hint recorded as empty also leads back to the standard text.
    const QString hint = UserDefaults::standard().string(hintKey);
    return hint.isEmpty() ? "提示：促销优惠活动仅限金铃铛哟！" : hint;
}

void recordGoldPromotionDesc(const QString& hint) {
    UserDefaults::standard().set(hintKey, hint.isNull() ? QString("") : hint);
}
}
