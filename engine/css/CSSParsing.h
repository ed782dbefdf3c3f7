#pragma once

#include "engine/css/CSSDeclarationMap.h"
#include "engine/css/CSSValues.h"

#include <array>
#include <string>
#include <string_view>
#include <vector>

// Values of CSS and of the attributes that mean the same. What can't be read leaves the default.
namespace engine {

CSSLength parseCSSLength(std::string_view text, bool pxAsEm = false, float defaultValue = 0);
CSSLength parseCSSBorderWidth(std::string_view text);
CSSFontSize parseCSSFontSize(std::string_view text);
int32_t parseCSSFontWeight(std::string_view text);
int32_t parseCSSTextAlign(std::string_view text);
int32_t parseCSSVerticalAlign(std::string_view text);
int32_t parseTextDecoration(std::string_view text);
int32_t parseEmphasisMark(std::string_view text); // the character
int32_t parseCSSBorderStyle(std::string_view text);
int32_t cssListStyleTypeId(std::string_view word);

// A colour is 0xAARRGGBB with 0 for opaque, 1 for transparent; -1 when the text is no colour.
int32_t parseCSSColor(std::string_view text, int32_t defaultColor = -1);
bool isLightColor(int32_t color);
// The value of a colour's name, -1 for any other text.
int32_t cssNamedColor(std::string_view name);

// Adds what the text says to the declarations, shorthands as the properties that they stand for. What is
// declared already stays.
void parseDeclaration(CSSDeclarationMap& target, CSSPropertyId id, std::string_view text,
                      const std::string& basePath);

// The path in url(...), resolved against the folder of the base path; empty when there is none.
std::string resolveCSSUrl(std::string_view value, const std::string& basePath);

std::vector<std::string_view> splitCSSValue(std::string_view value, char separator, bool keepParentheses);

bool isCSSGradient(std::string_view value);
// Of a round one only the first colour, on all of the box.
CSSGradient parseCSSGradient(std::string_view value);

std::vector<CSSTransformFunction> parseCSSTransform(std::string_view value);
CSSTransformOrigin parseCSSTransformOrigin(std::string_view value);
CSSTimingFunction parseCSSTimingFunction(std::string_view value);
// Milliseconds.
int32_t parseCSSTime(std::string_view text);
float parseKeyframeOffset(std::string_view selector);

}
