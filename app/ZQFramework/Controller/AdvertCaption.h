#pragma once

// The small mark at the lower right that calls a page advertising. There is one, in the key window.
namespace AdvertCaption {
inline constexpr int tag = 12032;

bool isSwitchedOn();       // by the server
void show(double offsetY); // so much higher than usual
void hide();
}
