/*
 * Answers questions about the system's version and the phone's model. The version tests all
 * compare with versionValue, while the model tests look at the main screen's bounds.
 */
#pragma once

#include "platform/core/UIDevice.h"
#include "platform/ui/UIScreen.h"

// The system's version as a number, and what kind of phone this is.
namespace UIDevice {
double versionValue(); // 9.3.2 is 9.32
// The ordering is partial because doubles are compared.
inline std::partial_ordering compare(double version) { return versionValue() <=> version; }
inline bool isSameOS(double version) { return versionValue() == version; }
inline bool isNewOS(double version) { return versionValue() > version; }
inline bool isOldOS(double version) { return versionValue() < version; }
inline bool iOS_7() { return versionValue() >= 7; }
inline bool iOS_8() { return versionValue() >= 8; }

// Fixed, so code behind this test does not run.
inline bool isIpad() { return false; }
// The models are told apart by one exact measure in points: a width of 375 or 414, or a height of
// 568 or 480.
inline bool isIPhone6() { return UIScreen::mainScreen().bounds().width() == 375; }
inline bool isIPhone6Plus() { return UIScreen::mainScreen().bounds().width() == 414; }
inline bool isIphone5s() { return UIScreen::mainScreen().bounds().height() == 568; }
inline bool isIPhone4s() { return UIScreen::mainScreen().bounds().height() == 480; }
}
