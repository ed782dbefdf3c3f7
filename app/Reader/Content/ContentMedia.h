#pragma once

// The audio and video inside a book. None can be played yet, so there is nothing to stop.
class ContentMedia {
public:
    void stopMediaPlayer() {}
    void stopPlayAudio() {}
    void stopPlayVideo() {}
};
