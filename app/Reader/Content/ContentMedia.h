#pragma once

#include "app/ZQFramework/ComesLater.h"

class ZQPageView;
struct ZQClickResult;

// The audio and video inside a book. None can be played yet, so there is nothing to stop.
class ContentMedia {
public:
    void showAudioPlayerWithClickResult(const ZQClickResult&) { comesLater("Audio in a book"); }
    void showVideoPlayerWithClickResult(const ZQClickResult&, ZQPageView&) { comesLater("Video in a book"); }
    void stopMediaPlayer() {}
    void stopPlayAudio() {}
    void stopPlayVideo() {}
};
