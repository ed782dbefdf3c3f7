/*
 * Has a text rendered on the engine's queue, plays it on the main thread and turns the stream's
 * signals into its own. Each text gets its own flag, which is cleared when the text is stopped; it
 * is looked at before the rendering and again before playing, so a late result is dropped. The
 * stream is made once and used again.
 */
#include "platform/services/speech/SpeechSynthesizer.h"

SpeechSynthesizer::~SpeechSynthesizer() { stopSpeaking(); }

void SpeechSynthesizer::startSpeaking(const QString& text) {
    stopSpeaking();
    isWanted = std::make_shared<std::atomic<bool>>(true);
    // The settings are copied here, so later changes don't reach a text that is being rendered.
    SpeechEngine::queue().async([this, owner = Context(this), wanted = isWanted, text, how = settings] {
        if (!*wanted) return;
        mainQueue(owner, [this, wanted, utterance = SpeechEngine::render(text, how)] {
            if (*wanted) play(utterance);
        });
    });
}

void SpeechSynthesizer::play(const std::optional<Utterance>& utterance) {
    if (!utterance) return emit completed("The text can't be spoken");
    if (!stream) {
        stream = make<SoundStream>(SoundFormat{utterance->sampleRate, 1});
        connect(stream.get(), &SoundStream::advanced, this, &SpeechSynthesizer::tellProgress);
        connect(stream.get(), &SoundStream::drained, this, &SpeechSynthesizer::finish);
    }
    words = utterance->words;
    hasSound = true;
    stream->append(utterance->samples);
    if (!paused) stream->play();
}

void SpeechSynthesizer::tellProgress() {
    std::optional<int> percent;
    // Several words can have passed since the last signal; only the latest is told.
    while (!words.isEmpty() && words.first().time <= stream->position())
        percent = words.takeFirst().percent;
    if (percent) emit progressed(*percent);
}

void SpeechSynthesizer::finish() {
    // Stopped before the signal, so a listener can start the next text from it.
    stopSpeaking();
    emit completed({});
}

void SpeechSynthesizer::pauseSpeaking() {
    paused = true;
    if (stream) stream->pause();
}

void SpeechSynthesizer::resumeSpeaking() {
    paused = false;
    if (hasSound) stream->play();
}

void SpeechSynthesizer::stopSpeaking() {
    if (isWanted) *isWanted = false;
    hasSound = paused = false;
    words.clear();
    if (!stream) return;
    stream->pause();
    stream->clear();
}

#include "moc_SpeechSynthesizer.cpp"
