#pragma once

#include "platform/core/AsyncTask.h"
#include "platform/core/Object.h"

class BlockRequest;

// Whether there are promotion prices, which only gold bells can pay, and the hint that goes with them. Both
// are kept for the device.
namespace GoldPromotionBusiness {
qint64 promotionSwitch(); // on until the server has said otherwise
void recordPromotionSwitchValue(qint64 value);
AsyncTask<Ref<BlockRequest>> fetchPromotionSwitchValue();
qint64 getGoldPromotionSwitchWithRequest(const Object* answer);

QString goldPromotionDesc();
void recordGoldPromotionDesc(const QString& hint);
AsyncTask<> fetchGoldPromotionDesc();
}
