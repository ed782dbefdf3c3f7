#pragma once

#include <cmath>

namespace engine {

class BaseElement;
class CSSStyle;

struct ShownLetter {
    char32_t character = 0;
    bool isSmallCapital = false;
};

// Where a style asks for capitals or small letters. The document keeps the book's own, for whoever copies,
// searches or speaks it; so one letter always stays one.
ShownLetter getShownLetter(const BaseElement& element, const BaseElement* previous, const BaseElement* next,
                           const CSSStyle& style);

inline float smallCapitalSize(float fontSize) {
    constexpr float share = 0.8f;
    return std::trunc(share * fontSize);
}

}
