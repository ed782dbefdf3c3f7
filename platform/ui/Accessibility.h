#pragma once

#include <QString>

#include <functional>

class UIView;
class UIViewController;

// What the desktop's screen reader is told as it happens. While none runs, it costs nothing.
namespace Accessibility {
void focusMoved(UIView& view); // the keyboard's ring, the field that is written in, or what is new
void pageCame(UIViewController& page);
void messageCame(UIView& message); // which goes by itself
// Of a view that shows a text as a picture. It is asked for when a screen reader wants it.
void setSpokenText(UIView& view, const std::function<QString()>& text);
}
