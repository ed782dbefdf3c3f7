/*
 * Reads the voices on the engine's queue, keeps the list until the next reading and then tells the
 * listeners, who can look a voice up by name.
 */
#include "platform/services/speech/SpeechUtility.h"

SpeechUtility& SpeechUtility::shared() {
    static SpeechUtility utility;
    return utility;
}

void SpeechUtility::parseSpVcn() {
    SpeechEngine::queue().sync([this] { voices = SpeechEngine::voices(); });
    emit didReadVoices();
}

bool SpeechUtility::isVcnAvailable(const QString& name) const {
    return std::ranges::find(voices, name, &SpeechVoice::name) != voices.end();
}

#include "moc_SpeechUtility.cpp"
