#pragma once

#include <string_view>

namespace engine {

// Finds the word that holds a character of a text, by its first and last place. False, with
// both places left alone, when there is none. Callable from any thread.
bool findWord(std::u32string_view text, int index, int& first, int& last);

}
