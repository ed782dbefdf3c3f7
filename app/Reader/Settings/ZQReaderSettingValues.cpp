/*
 * Turns the indexes that the reader stores into colours, textures, line spacings and characters
 * per line. Table lookups go through entry(), so an index outside its table falls back to the
 * first item, while the font scale index has a range check of its own. Day and night have
 * background tables of different lengths, so an index can be good by day and fall back at night.
 */
#include "app/Reader/Settings/ZQReaderSettingValues.h"

#include <array>
#include <cmath>

namespace ZQReaderSettingValues {

namespace {
struct Background {
    QColor color;
    QString texture;
};

const std::array<Background, backgroundCount> backgrounds{{
    {{246, 245, 241}},
    {{233, 227, 218}},
    {{209, 220, 210}},
    {{215, 224, 232}},
    {{238, 205, 205}},
    {{228, 229, 229}, "page_bg_gray_texture"},
    {{199, 187, 169}, "page_bg_brown_texture"},
    {{199, 187, 170}, "page_bg_parchment"},
}};
const std::array<Background, nightBackgroundCount> nightBackgrounds{{
    {{43, 43, 43}},
    {{3, 3, 3}},
    {{47, 79, 73}},
    {{57, 68, 86}},
}};
constexpr std::array<float, lineSpacingCount> lineSpacings{0.8f, 1.0f, 1.2f, 1.4f};
constexpr float usualCharacterWidth = 23;

const auto& entry(const auto& values, int index) {
    return values[index >= 0 && index < int(values.size()) ? index : 0];
}

// Index 5 is a textured background by day, but the night table ends at 3, so there it gives item
// 0.
const Background& background(int index, bool nightMode) {
    return nightMode ? entry(nightBackgrounds, index) : entry(backgrounds, index);
}
}

// Each step up takes one character from the line, so the type grows. A width of 375 gives 375 / 23
// = 16.3, rounded up to 17; index 4 leaves 13 characters and index -4 gives 21.
int perLineWordCountForFontScaleIndex(int index, double width) {
    if (index < smallestFontScaleIndex || index > largestFontScaleIndex) index = 0;
    return int(std::ceil(float(width) / usualCharacterWidth)) - index;
}

float lineSpacing(int index) { return entry(lineSpacings, index); }

QColor backgroundColor(int index, bool nightMode) { return background(index, nightMode).color; }

UIImage pageBackgroundImage(int index, bool nightMode) {
    return UIImage::imageNamed(background(index, nightMode).texture);
}

QColor textColor(bool nightMode) { return nightMode ? QColor(165, 165, 165) : QColor(Qt::black); }

PageColors pageColors(bool nightMode) {
    const QColor title = textColor(nightMode);
    if (nightMode) return {{30, 30, 30}, {43, 43, 43}, title, title, {70, 70, 70}};
    return {{245, 245, 245}, Qt::white, title, {102, 102, 102}, {207, 207, 207}};
}

QColor chosenColor() { return {35, 144, 236}; }

}
