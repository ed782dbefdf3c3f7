#pragma once

#include "platform/core/AsyncTask.h"

// A partner's phone sends word that he has taken a gift. Whether he has, only the servers know.
namespace GiftReceipts {
// Of the packet that his phone names; an older one names none, and then of any that the user has sent to this
// messaging account.
AsyncTask<bool> hasTakenOne(const QString& account, const QString& namedPacket);
}
