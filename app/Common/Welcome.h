#pragma once

#include "platform/core/Object.h"

class UIView;

// What greets a person: the guide, the interest tags, the advert, the rating prompt.
namespace Welcome {
// Set before the launch. A start that is made to show or measure one screen does without.
inline bool isWanted = false;

// Lays a page over the main screen and its bars, which stay as the page below wants them.
void coverScreen(const Ref<UIView>& page);
}
