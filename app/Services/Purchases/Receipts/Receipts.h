#pragma once

#include "platform/services/PhoneStore.h"

// The way of a receipt from the phone's store to the server. It is on the disk at every moment, the store's
// or ours, until the server has credited it or has called it worthless.
namespace Receipts {
enum class Kind { Bells, VIP };

AsyncTask<> buy(const QString& productId);
void chargeUnfinished();                      // what earlier runs have left of the current user's
AsyncTask<> chargeAgain(Kind kind);           // the current user's; succeeds when one of them is credited
bool hasReceiptsOf(const QString& userPubId); // that wait to be credited
void takeOverReceiptsOf(const QString& userPubId); // a guest's become the current user's
}
