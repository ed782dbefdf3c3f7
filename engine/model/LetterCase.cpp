#include "engine/model/LetterCase.h"

#include "engine/css/CSSStyle.h"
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

ShownLetter getShownLetter(const BaseElement& element, const BaseElement* previous, const CSSStyle& style) {
    const char32_t own = getCharacter(element);
    auto letter = static_cast<UChar32>(own);
    if (style.textTransform == TextTransform::Uppercase) letter = u_toupper(letter);
    if (style.textTransform == TextTransform::Lowercase) letter = u_tolower(letter);
    if (style.textTransform == TextTransform::Capitalize && startsWord(element, previous))
        letter = u_totitle(letter);
    const UChar32 capital = u_toupper(letter);
    const bool isSmall = style.fontVariant == FontVariant::AllSmallCapitals
                             ? u_isalpha(letter)
                             : style.fontVariant == FontVariant::SmallCapitals && capital != letter;
    return {static_cast<char32_t>(isSmall ? capital : letter), isSmall};
}

}
