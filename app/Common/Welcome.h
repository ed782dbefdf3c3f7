#pragma once

// Whether this start shows what greets a person: the guide, the interest tags, the advert, the rating prompt.
// A start that is made to show or measure one screen does without. Set before the launch.
namespace Welcome {
inline bool isWanted = false;
}
