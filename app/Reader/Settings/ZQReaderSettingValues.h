#pragma once

#include "platform/ui/UIImage.h"

#include <QColor>

// What the reader's stored settings (ZQGlobal) stand for. An index that means nothing counts as 0.
namespace ZQReaderSettingValues {
inline constexpr int smallestFontScaleIndex = -4;
inline constexpr int largestFontScaleIndex = 4;
inline constexpr int lineSpacingCount = 4;
inline constexpr int backgroundCount = 8;
inline constexpr int nightBackgroundCount = 4;

// A stored brightness of 0 says that none was ever chosen.
inline constexpr float defaultBrightness = 1;
inline constexpr float defaultNightBrightness = 0.01f;
inline constexpr float leastStoredBrightness = 0.0001f;

// The size of type is told as the characters that fit into a line of a screen this wide.
int perLineWordCountForFontScaleIndex(int index, double width);
float lineSpacing(int index);

QColor backgroundColor(int index, bool nightMode);
UIImage pageBackgroundImage(int index, bool nightMode); // no image for a plain colour
QColor textColor(bool nightMode);

// Of the pages that the reader opens over a book.
struct PageColors {
    QColor page, row, title, text, line;
};
PageColors pageColors(bool nightMode);

QColor chosenColor(); // of what is chosen or on in the reader's panels
}
