#pragma once

#include "app/ZQFramework/ComesLater.h"

// How many books lie in the carts.
namespace CartObserverBusiness {
inline void getCartBaseInfo() { comesLater("Counting the carts"); }
}
