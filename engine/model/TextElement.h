#pragma once

#include "engine/model/BaseElement.h"

namespace engine {

// One character: a whole code point, also beyond U+FFFF. So a character takes one element, one index and one
// glyph whatever its UTF-16 form, and the reading positions stored for a book keep their meaning.
// Text that leaves the engine as UTF-16 has two units for such a character.
class TextElement : public BaseElement {
public:
    explicit TextElement(char32_t character) : BaseElement(ElementType::Text, character) {}

    char32_t getChar() const { return character; }
};

static_assert(sizeof(TextElement) <= 16, "documents have hundreds of thousands of these");

// The character of a text element, 0 for any other.
inline char32_t getCharacter(const BaseElement& element) {
    return element.isText() ? static_cast<const TextElement&>(element).getChar() : 0;
}

}
