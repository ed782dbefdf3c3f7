#pragma once

#include "app/ZQFramework/ComesLater.h"

// The seller's current campaigns.
namespace ZQActivityHandler {
inline void checkIfHasActivity() { comesLater("Current activities"); }
}
