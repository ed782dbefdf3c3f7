#pragma once

#include <QString>

#include <optional>

class UIWebView;

// What can be tapped on a page, as a script finds it: the tapPlaces() of its view, in their order.
inline const QString tapElements = "document.querySelectorAll('a, button, input, select, textarea, "
                                   "[onclick], [role=button]')";

// Part of a page may scroll sideways by itself. When it hides the next place to tap, or the one before, that
// is brought into sight, and its number answered.
std::optional<int> showTapPlaceBeside(UIWebView& page, int place, bool forward);
