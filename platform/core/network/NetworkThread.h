#pragma once

#include "platform/core/Queue.h"

class QNetworkAccessManager;
class QUrl;

// The one thread on which all transfers run, so that neither a busy screen nor a slow disk disturbs the
// other.
namespace NetworkThread {
// Runs f there, in order. Once the application has ended nothing runs any more, and the answer is false.
bool run(Block f);

// Only there. Each server has its own: while one sends a head without an end, nothing else of its manager
// moves.
QNetworkAccessManager& managerFor(const QUrl& address);
}
