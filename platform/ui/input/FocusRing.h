#pragma once

struct TapStop;
class UIView;

// The frame around what the keyboard would tap.
namespace FocusRing {
void showAround(const TapStop& stop);
void remove();
UIView* view(); // that has it; null without one
}
