#pragma once

#include "app/ZQFramework/ComesLater.h"

// The channel whose books are read for a monthly price.
namespace MonthlyChannelRecord {
inline void searchChannelId() { comesLater("The monthly channel"); }
inline void loadGetUserChannelBookListJSON() { comesLater("The books of the monthly channel"); }
}
