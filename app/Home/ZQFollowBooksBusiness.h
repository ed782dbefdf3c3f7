#pragma once

#include "app/ZQFramework/ComesLater.h"

// Serials whose new chapters the user follows.
namespace ZQFollowBooksBusiness {
inline void uploadLocalPursueBooksToService() { comesLater("Following serials"); }
}
