#pragma once

#include "app/Reader/Shell/Later/LaterButton.h"

// Reading aloud comes later; until then it never plays.
class ReaderSpeech {
public:
    void ttsBtnClicked() { laterButtonClicked("听书"); }
    bool isPlayingTTS() const { return false; }
    void pauseTTS() {}
    void continueTTS() {}
    void stopTTS() {}
};
