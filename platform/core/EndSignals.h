#pragma once

#include <functional>

// The program is asked to end: by Ctrl-C, by a closed terminal, by the end of the desktop's session. The main
// thread hears of it once and leaves properly; who asks again ends the program at once.
void onEndSignal(const std::function<void()>& leave);
