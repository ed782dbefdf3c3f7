#pragma once

#include "app/ZQFramework/Network/RawAnswer.h"

namespace RewardClaim {
// Asks for the reward of an activity. It succeeds with any answer of the server's, whatever its status.
AsyncTask<RawAnswer> send(const QString& activityId);
void stopOffering(const QString& activityId); // the pushes that still wait with this reward
}
