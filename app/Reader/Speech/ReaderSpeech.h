#pragma once

#include "platform/core/Object.h"
#include "platform/services/sound/AudioSession.h"

class ContentSpeech;
class ReaderControls;
class UIResponder;
class ZQEpubContentViewController;
class ZQTTSControlToolBar;

// The reader's mode of reading aloud: who may enter it, its bars, the media keys and interruptions. The bars
// are shown while it pauses.
class ReaderSpeech : public Object {
    Q_OBJECT
public:
    ReaderSpeech(ZQEpubContentViewController& content, ReaderControls& controls);
    ~ReaderSpeech() override;

    bool isPlayingTTS() const { return bool(controlBar); } // also while it pauses

    void ttsBtnClicked();
    void pauseTTS();
    void continueTTS();
    void stopTTS(); // ends the mode, if it is on; the usual bars are back, shown or hidden as its own were
    void turnOffTTSBtnClicked();
    void readTrainingStopTTS();
    Q_SIGNAL void backBtnClicked(); // on its own bar
    Q_SIGNAL void didBeginOrEnd();

private:
    bool canSpeak();
    void addBars();
    void startTTS();
    void resetTTSPlayingState(bool isPaused);
    void remoteControlReceived(AudioSession::Command command);
    void audioSessionInterrupt(bool began);

    ZQEpubContentViewController& content;
    ReaderControls& controls;
    ContentSpeech& voice;
    Ref<ZQTTSControlToolBar> controlBar;
    Ref<UIResponder> remoteControl;
};
