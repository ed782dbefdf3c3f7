#pragma once

// What greets a person: the guide, the interest tags, the advert, the rating prompt.
namespace Welcome {
// Set before the launch. A start that is made to show or measure one screen does without.
inline bool isWanted = false;
}
