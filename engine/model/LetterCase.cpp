#include "engine/model/LetterCase.h"

#include "engine/model/TextElement.h"

#include <unicode/uchar.h>

namespace engine {

namespace {

bool startsWord(const BaseElement& element, const BaseElement* previous) {
    if (!previous || element.followsSpace()) return true;
    const char32_t before = getCharacter(*previous);
    return !u_isalnum(static_cast<UChar32>(before)) && before != U'\'' && before != U'’';
}

}

char32_t getShownLetter(const BaseElement& element, const BaseElement* previous, int32_t textTransform) {
    const char32_t own = getCharacter(element);
    const auto letter = static_cast<UChar32>(own);
    if (textTransform == TextTransform::Uppercase) return static_cast<char32_t>(u_toupper(letter));
    if (textTransform == TextTransform::Lowercase) return static_cast<char32_t>(u_tolower(letter));
    const bool isCapital = textTransform == TextTransform::Capitalize && startsWord(element, previous);
    return isCapital ? static_cast<char32_t>(u_totitle(letter)) : own;
}

}
