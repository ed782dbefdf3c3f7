#pragma once

#include "app/ZQFramework/ComesLater.h"

// Asks the user now and then to rate the application.
namespace ZQRate {
inline void addOpenTimeToCacheArray() { comesLater("Counting the starts"); }
inline void decideWhetherShowRateViewOrSendFreeBookPackage() { comesLater("The rating prompt"); }
}
