#pragma once

#include "app/Common/ComesLater.h"

// Purchases through the phone's own store.
namespace IapManager {
inline void observePurchases() { comesLater("Purchases in the application"); }
}
