/*
 * Gives the palette's names to the colours of Look. Each call asks Look again and nothing is kept
 * here, so a colour is changed there and not in this list.
 */
#pragma once

#include "platform/ui/Look.h"
#include "platform/ui/UIColor.h"

// The seller's palette.
namespace UIColor {
inline QColor zqBlackColor() { return Look::text(); }
inline QColor zqDarkGrayColor() { return Look::secondary(); }
inline QColor zqLightGrayColor() { return Look::tertiary(); }
inline QColor zqRedColor() { return Look::accent(); }
inline QColor zqBlueColor() { return Look::link(); }
inline QColor zqBackgroundColor() { return Look::background(); }
inline QColor zqWhitePressColor() { return Look::pressed(); }
}
