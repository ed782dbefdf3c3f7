#pragma once

#include <functional>

// The word that an input method is still composing. To the method the whole phone is one field, so it has to
// be told when somebody goes on elsewhere.
namespace ComposedWord {
void finish(); // it stands in the field that has the keyboard now

extern std::function<void()> finishInInputMethod; // which sends it to the screen's window; tests play one
}
