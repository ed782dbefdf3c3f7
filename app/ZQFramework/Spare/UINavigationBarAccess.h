#pragma once

#include "platform/ui/UINavigationBar.h"

// Where a title has room between the buttons of a navigation bar.
inline QRectF titleFrame(const UINavigationBar* bar) { return bar->bounds().adjusted(59, 0, -59, 0); }
