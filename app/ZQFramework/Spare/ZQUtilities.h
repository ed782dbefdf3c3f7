#pragma once

#include "platform/ui/UIFont.h"
#include "platform/ui/UIInterfaceOrientation.h"

#include <QColor>
#include <QDateTime>

QString ZQStringFromDate(const QDateTime& date, const QString& pattern);
// A span of seconds in parts: 90061 is 1 day, 1 hour, 1 minute and 1 second.
int ZQDayPartOfInterval(double seconds);
int ZQHourPartOfInterval(double seconds);
int ZQMinutePartOfInterval(double seconds);
int ZQSecondPartOfInterval(double seconds);

QString ZQTrimmedString(const QString& text);
QString ZQCachesDirectoryPath();

// "#RRGGBB" or "#RRGGBBAA"; an invalid colour for anything else.
QColor ZQColorFromHexString(const QString& text);
QColor ZQColorFromHexStringWithAlpha(const QString& text, double alpha); // "#RRGGBB" only

// Each side rounded up to whole points.
QSizeF ZQTextBoundingSize(const QString& text, const UIFont& font, double maxWidth, double maxHeight);
inline QSizeF ZQTextSize(const QString& text, const UIFont& font, double maxWidth, double maxHeight) {
    return ZQTextBoundingSize(text, font, maxWidth, maxHeight);
}

double ZQSystemVersion(); // 8.1 for "8.1.2"
inline bool ZQIsIOS7OrLater() { return ZQSystemVersion() >= 7; }
inline bool ZQIsIOS8OrLater() { return ZQSystemVersion() >= 8; }
constexpr bool ZQIsPad() { return false; } // there is one layout, that of the phone

constexpr double ZQNavigationBarHeight = 44;
UIInterfaceOrientation ZQStatusBarOrientation();
QRectF ZQScreenBounds();
QRectF ZQScreenBoundsForOrientation(UIInterfaceOrientation orientation);
