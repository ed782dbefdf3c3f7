#pragma once

#include "app/Common/ComesLater.h"

// The promotion for gold bells.
namespace GoldPromotionBusiness {
inline void fetchPromotionSwitchValue() { comesLater("The gold bell promotion"); }
}
