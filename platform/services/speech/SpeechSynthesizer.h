#pragma once

#include "platform/services/speech/SpeechEngine.h"

#include <atomic>

// Speaks one text at a time. Main thread only; its signals never come from within a call.
class SpeechSynthesizer : public Actor {
    Q_OBJECT
public:
    ~SpeechSynthesizer() override;

    SpeechSettings settings; // for the next text

    void startSpeaking(const QString& text); // in place of the one before, which doesn't complete
    void pauseSpeaking();
    void resumeSpeaking();
    void stopSpeaking();

    Q_SIGNAL void progressed(int percent);         // of the text, as its words are heard
    Q_SIGNAL void completed(const QString& error); // also an empty text

private:
    void play(const std::optional<Utterance>& utterance);
    void tellProgress();
    void finish();

    std::shared_ptr<std::atomic<bool>> isWanted; // the text that is rendered or spoken
    Ref<SoundStream> stream;
    QList<Utterance::Word> words; // those still to come
    bool hasSound = false;        // the stream holds the text
    bool paused = false;
};
