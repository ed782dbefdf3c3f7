/*
 * Plain functions for dates, text, colours and the screen, most of them thin layers over the
 * platform.
 */
#include "app/ZQFramework/Spare/ZQUtilities.h"

#include "platform/core/DateFormat.h"
#include "platform/core/Sandbox.h"
#include "platform/core/UIDevice.h"
#include "platform/ui/UIScreen.h"
#include "platform/ui/text/TextLayout.h"

QString ZQStringFromDate(const QDateTime& date, const QString& pattern) {
    return DateFormat::text(date, pattern);
}

// The four parts cut off fractions and add up to the whole span: 200000 is 2 days, 7 hours, 33
// minutes and 20 seconds. The span has to fit into an int.
int ZQDayPartOfInterval(double seconds) { return int(seconds) / 86400; }
int ZQHourPartOfInterval(double seconds) { return int(seconds / 3600) % 24; }
int ZQMinutePartOfInterval(double seconds) { return int(seconds / 60) % 60; }
int ZQSecondPartOfInterval(double seconds) { return int(seconds) % 60; }

QString ZQTrimmedString(const QString& text) { return text.trimmed(); }

QString ZQCachesDirectoryPath() { return Sandbox::caches(); }

QColor ZQColorFromHexString(const QString& text) {
    if (text.size() != 7 && text.size() != 9) return {};
    bool isNumber = false;
    const uint number = text.mid(1).toUInt(&isNumber, 16);
    if (!isNumber) return {};
    // Six digits are moved up to make room for full opacity: "#336699" becomes 0x336699ff, so both
    // forms are unpacked alike as 51, 102, 153 and 255.
    const uint rgba = text.size() == 9 ? number : number << 8 | 0xff;
    return QColor(rgba >> 24, rgba >> 16 & 0xff, rgba >> 8 & 0xff, rgba & 0xff);
}

QColor ZQColorFromHexStringWithAlpha(const QString& text, double alpha) {
    // The longer form is refused, as it brings an alpha of its own.
    QColor color = text.size() == 7 ? ZQColorFromHexString(text) : QColor();
    if (color.isValid()) color.setAlphaF(alpha);
    return color;
}

QSizeF ZQTextBoundingSize(const QString& text, const UIFont& font, double maxWidth, double maxHeight) {
    return boundingSize(text, font, {maxWidth, maxHeight});
}

double ZQSystemVersion() {
    // Only the first two parts are kept, because "8.1.2" as a whole is not a number. Read once,
    // then remembered.
    static const double version = UIDevice::systemVersion().section('.', 0, 1).toDouble();
    return version;
}

UIInterfaceOrientation ZQStatusBarOrientation() { return UIScreen::mainScreen().orientation(); }

QRectF ZQScreenBounds() { return UIScreen::mainScreen().bounds(); }

QRectF ZQScreenBoundsForOrientation(UIInterfaceOrientation orientation) {
    const QRectF bounds = ZQScreenBounds();
    // Sides are swapped only between upright and sideways: 375 by 667 becomes 667 by 375, while
    // turning upside down changes nothing.
    const bool turned = isLandscape(orientation) != isLandscape(ZQStatusBarOrientation());
    return turned ? QRectF(bounds.topLeft(), bounds.size().transposed()) : bounds;
}
