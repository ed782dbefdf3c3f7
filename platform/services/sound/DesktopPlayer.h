#pragma once

#include "platform/services/sound/AudioSession.h"

// Tells the desktop what is playing, and hears its media keys: it keeps them for players that speak MPRIS on
// the session bus. Main thread only.
namespace DesktopPlayer {
void show(const std::optional<AudioSession::NowPlaying>& item, bool isPlaying);
}
