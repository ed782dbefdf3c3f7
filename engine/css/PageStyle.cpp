/*
 * Holds the page's measures and fits the type size to the width. Setters that alter a measure only
 * mark the page as changed; getFontSize then fits the line and stores the side margin that goes
 * with it. Read the margin or the content width after getFontSize, or they may still belong to the
 * previous fit.
 */
#include "engine/css/PageStyle.h"

#include <algorithm>

namespace engine {

template <class T>
void PageStyle::change(T& field, T value) {
    if (field == value) return;
    field = value;
    changed = true;
}

void PageStyle::setScreenWidth(int width) { change(screenWidth, width); }
void PageStyle::setScreenHeight(int height) { change(screenHeight, height); }
void PageStyle::setMarginTop(float margin) { change(marginTop, margin); }
void PageStyle::setMarginBottom(float margin) { change(marginBottom, margin); }
void PageStyle::setNumberOfCharsOneLine(int count) { change(charsPerLine, count); }

void PageStyle::setMarginHorizontal(float margin) {
    // Compared with the fitted margin, so handing back what getMarginHorizontal returned leaves
    // the requested one alone.
    if (marginHorizontal == margin) return;
    change(marginHorizontal, margin);
    requestedMarginHorizontal = margin;
}

void PageStyle::setColors(int background, int foreground) {
    backgroundColor = background;
    foregroundColor = foreground;
}

void PageStyle::setCSSFilePath(const char* path) {
    if (!cssPathLocked) cssFilePath = path ? path : "";
}

int PageStyle::getContentWidth() const { return int(float(screenWidth) - 2 * marginHorizontal); }
int PageStyle::getContentHeight() const { return int(float(screenHeight) - marginTop - marginBottom); }

PageStyle::LineFit PageStyle::fitLine(int chars) const {
    // From the margin as it was asked for: starting from an adjusted one would let the page drift with
    // every change of the type size.
    const double margin = requestedMarginHorizontal;
    const int width = int(float(screenWidth) - 2 * requestedMarginHorizontal);
    const int count = std::max(chars, 1);
    const int rest = width % count;
    if (rest == 0) return {float(double(width) / count), requestedMarginHorizontal};

    const int missing = count - rest;
    // Widens the text if the margins can spare it: 480 wide with margins of 10 and 15 characters
    // leaves 460 and a rest of 10, so 5 pixels are borrowed for size 31 and margins of 7.5. With
    // 19 characters the rest of 4 goes to the margins, which become 12.
    if (rest > margin * 0.5 && margin - missing >= 0)
        return {float(double(width + missing) / count), float(margin - missing * 0.5)};
    return {float(double(width - rest) / count), float(margin + rest * 0.5)};
}

float PageStyle::getFontSize() {
    if (!changed && fontSizeCache != -1) return fontSizeCache;
    const LineFit fit = fitLine(charsPerLine);
    fontSizeCache = fit.fontSize;
    // Set directly, since change() would mark the page again.
    marginHorizontal = fit.margin;
    changed = false;
    return fontSizeCache;
}

float PageStyle::getDefaultFontSize() {
    if (defaultFontSizeCache == -1) defaultFontSizeCache = fitLine(defaultCharsPerLine).fontSize;
    return defaultFontSizeCache;
}

}
