#pragma once

#include "platform/core/AsyncTask.h"

// The servers answer again, after requests that brought no answer; or the window or a network comes back, so
// that they might. Without an object.
inline const QString NetworkDidReturnNotification = QStringLiteral("NetworkDidReturnNotification");

// For what is fetched once for the whole run: asks, and asks again whenever the network returns, until it has
// worked.
void askUntilItWorks(const std::function<AsyncTask<>()>& ask);

void noteRequest(bool hasAnswer); // as each one ends
