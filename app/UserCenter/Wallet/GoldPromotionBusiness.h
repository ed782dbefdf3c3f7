#pragma once

#include "app/ZQFramework/ComesLater.h"

// The promotion for gold bells.
namespace GoldPromotionBusiness {
inline void fetchPromotionSwitchValue() { comesLater("The gold bell promotion"); }
}
