#pragma once

#include "engine/css/CSSValues.h"

namespace engine {

class BaseElement;

// The letter that a page shows where a style asks for capitals or small letters. The document keeps the
// book's own, for whoever copies, searches or speaks it; so one letter always stays one.
char32_t getShownLetter(const BaseElement& element, const BaseElement* previous, int32_t textTransform);

}
