#pragma once

// Where a page lies from the current one; as a number, the way there.
enum PageSide { PrevSide = -1, NextSide = 1 };

inline PageSide opposite(PageSide side) { return side == PrevSide ? NextSide : PrevSide; }

// The page that comes into sight when the pages move by a step along their row.
inline PageSide sideUncoveredBy(double step) { return step > 0 ? PrevSide : NextSide; }
