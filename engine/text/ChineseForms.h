#pragma once

#include <string>

namespace engine {

/// The traditional form of a simplified Chinese character; any other character comes back as it is.
char32_t convertCharToTraditional(char32_t character);

/// The simplified form of a traditional Chinese character; any other character comes back as it is.
char32_t convertCharToSimplified(char32_t character);

/// Converts the ideographs of a text, in place.
void convertStringToSimplified(std::u16string& text);

}
