#pragma once

#include "platform/core/UIDevice.h"
#include "platform/ui/UIViewController.h"

// Holds the phone across or upright; the screen follows if the page on top allows it.
inline void turnScreen(bool liesAcross) {
    using enum UIDevice::Orientation;
    UIDevice::setOrientation(liesAcross ? LandscapeLeft : Portrait);
    UIViewController::attemptRotationToDeviceOrientation();
}
