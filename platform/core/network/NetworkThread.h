#pragma once

#include "platform/core/Queue.h"

class QNetworkAccessManager;

// The one thread on which all transfers run, so that neither a busy screen nor a slow disk disturbs the
// other.
namespace NetworkThread {
// Runs f there, in order. Once the application has ended nothing runs any more, and the answer is false.
bool run(Block f);

QNetworkAccessManager& manager(); // only there
}
