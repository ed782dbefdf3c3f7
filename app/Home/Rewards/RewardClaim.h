#pragma once

#include "app/ZQFramework/Network/RawAnswer.h"

namespace RewardClaim {
// Asks for the reward of an activity. It succeeds with any answer of the server's, whatever its status.
AsyncTask<RawAnswer> send(const QString& activityId);
// Whether pushes offer the reward to the user, those that are still to come, too.
void setOffered(const QString& activityId, bool isOffered);

constexpr int takenBefore = 100034; // the server's code for who has the reward already
// Whether the user has the reward, as far as this phone knows.
void setTaken(const QString& activityId);
bool isTaken(const QString& activityId);
// Whoever closes the offer at the start still has the reward's letter.
void setDeclined(const QString& activityId);
bool isDeclined(const QString& activityId);
}
