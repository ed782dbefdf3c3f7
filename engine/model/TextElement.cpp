/*
 * Text elements are the same when their code points are, whatever their labels.
 */
#include "engine/model/TextElement.h"

namespace engine {

bool TextElement::isSame(const BaseElement& other) const {
    return other.isText() && static_cast<const TextElement&>(other).getChar() == getChar();
}

}
