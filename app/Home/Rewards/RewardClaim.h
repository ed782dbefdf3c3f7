#pragma once

#include "app/ZQFramework/Network/RawAnswer.h"

namespace RewardClaim {
// Asks for the reward of an activity. Only an answer that is a JSON object is handed on, whatever its status.
void send(const QString& activityId, const std::function<void(const RawAnswer&)>& answered);
void stopOffering(const QString& activityId); // the pushes that still wait with this reward
}
