/*
 * Pairs each orientation with a bit, so that a set of permitted orientations fits in one flags
 * value.
 */
#pragma once

#include <QFlags>

// How a screen stands, and how it may stand. See navigation/ScreenRotation.h.
enum class UIInterfaceOrientation { Unknown, Portrait, PortraitUpsideDown, LandscapeRight, LandscapeLeft };

// Each single bit sits at the number of its enumerator above, which maskOf() relies on; reordering
// either list breaks the match.
enum UIInterfaceOrientationMaskPart {
    MaskPortrait = 1 << 1,
    MaskPortraitUpsideDown = 1 << 2,
    MaskLandscapeRight = 1 << 3,
    MaskLandscapeLeft = 1 << 4,
    MaskLandscape = MaskLandscapeLeft | MaskLandscapeRight,
    MaskAllButUpsideDown = MaskPortrait | MaskLandscape,
    MaskAll = MaskAllButUpsideDown | MaskPortraitUpsideDown
};
Q_DECLARE_FLAGS(UIInterfaceOrientationMask, UIInterfaceOrientationMaskPart)
Q_DECLARE_OPERATORS_FOR_FLAGS(UIInterfaceOrientationMask)

inline bool isLandscape(UIInterfaceOrientation orientation) {
    return orientation == UIInterfaceOrientation::LandscapeRight ||
           orientation == UIInterfaceOrientation::LandscapeLeft;
}

// LandscapeLeft is 4, so it gives 1 << 4 = 16, MaskLandscapeLeft. Unknown gives 1, which is not in
// MaskAll.
inline UIInterfaceOrientationMask maskOf(UIInterfaceOrientation orientation) {
    return UIInterfaceOrientationMask::fromInt(1 << int(orientation));
}
