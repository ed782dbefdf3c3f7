#pragma once

#include <QtGlobal>

// The servers' present moment in seconds since 1970. What is lent, sold or closed there ends by it, for the
// phone's clock may be wrong. It runs on without a network.
double serversTime();

double lastServersTime(); // the latest that they have told; 0 before the first answer

void noteServersTime(quint64 milliseconds); // as an answer tells it
