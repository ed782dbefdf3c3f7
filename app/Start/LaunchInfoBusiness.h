#pragma once

#include "app/ZQFramework/ComesLater.h"

// The advert that is shown at the start.
namespace LaunchInfoBusiness {
inline void fetchAndSaveLaunchInfo() { comesLater("The launch advert"); }
}
