#pragma once

#include "app/Services/OpenBooks/ZQReadBook.h"
#include "platform/services/sound/AudioSession.h"

// Tells the desktop which book is heard, with its author and cover. The remote control answers the desktop's
// media keys for as long as its owner lives.
void showAsPlaying(const ZQReadBook& book, const Context& owner,
                   const std::function<void(AudioSession::Command)>& remoteControl);
