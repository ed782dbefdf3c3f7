/*
 * Finds the letter to draw for one element from its style and its two neighbours, without changing
 * the element. The case transform comes first, then the final sigma, then small capitals, which
 * therefore judge the letter as transformed. Neighbours may be null, as at the ends of a text.
 */
#include "engine/model/LetterCase.h"

#include "engine/css/CSSStyle.h"
#include "engine/model/TextElement.h"
#include "engine/text/Characters.h"

#include <unicode/uchar.h>

namespace engine {

namespace {

bool isOfWord(const BaseElement& element) {
    const auto character = static_cast<UChar32>(getCharacter(element));
    // Combining accents and soft hyphens belong to the word, so the letter behind one isn't
    // capitalised as if it began another.
    return u_isalnum(character) || (U_GET_GC_MASK(character) & U_GC_M_MASK) || character == SoftHyphen;
}

bool areTogether(const BaseElement* element, const BaseElement* next) {
    return element && next && !next->followsSpace() && element->getBlock() == next->getBlock();
}

bool startsWord(const BaseElement& element, const BaseElement* previous) {
    if (!areTogether(previous, &element)) return true;
    const char32_t before = getCharacter(*previous);
    // Keeps the "t" of "don't" small, with either apostrophe.
    return !isOfWord(*previous) && before != U'\'' && before != U'’';
}

// A sigma has another form there.
bool endsWord(const BaseElement& element, const BaseElement* previous, const BaseElement* next) {
    return areTogether(previous, &element) && isOfWord(*previous) &&
           !(areTogether(&element, next) && isOfWord(*next));
}

}

ShownLetter getShownLetter(const BaseElement& element, const BaseElement* previous, const BaseElement* next,
                           const CSSStyle& style) {
    const char32_t own = getCharacter(element);
    auto letter = static_cast<UChar32>(own);
    if (style.textTransform == TextTransform::Uppercase) letter = u_toupper(letter);
    if (style.textTransform == TextTransform::Lowercase) letter = u_tolower(letter);
    // Only a capital made small here changes: "ΟΔΟΣ" ends in "ς", while a "σ" of the book's own
    // stays.
    if (letter == U'σ' && own == U'Σ' && endsWord(element, previous, next)) letter = U'ς';
    if (style.textTransform == TextTransform::Capitalize && startsWord(element, previous))
        letter = u_totitle(letter);
    const UChar32 capital = u_toupper(letter);
    // All-small capitals take in every letter; the other kind only those that have a different
    // capital, so "A" stays full size there.
    const bool isSmall = style.fontVariant == FontVariant::AllSmallCapitals
                             ? u_isalpha(letter)
                             : style.fontVariant == FontVariant::SmallCapitals && capital != letter;
    return {static_cast<char32_t>(isSmall ? capital : letter), isSmall};
}

}
