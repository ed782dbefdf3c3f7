#pragma once

#include "platform/services/PhoneStore.h"

// The way of a receipt from the phone's store to the server. It is on the disk at every moment, the store's
// or ours, until the server has credited it or has called it worthless.
namespace Receipts {
enum class Kind { Bells, VIP };

AsyncTask<> charge(const PhoneStore::Transaction& transaction);
void chargeUnfinished();            // what an earlier run has left with the store, once somebody is signed in
AsyncTask<> chargeAgain(Kind kind); // succeeds when one of them is credited
}
