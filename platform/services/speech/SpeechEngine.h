#pragma once

#include "platform/core/Queue.h"
#include "platform/services/sound/SoundStream.h"

#include <optional>

struct SpeechVoice {
    QString name;     // for the settings
    QString nickname; // for people
};

struct SpeechSettings {
    QString voice;
    int speed = 60; // these from 1 to 100
    int volume = 100;
    int pitch = 50;
};

struct Utterance {
    struct Word {
        double time; // seconds from the beginning
        int percent; // of the text before it
    };
    int sampleRate = 0;
    SoundSamples samples; // one channel
    QList<Word> words;
};

// Turns text into sound: Chinese as Mandarin, runs of Latin letters as English. The library behind it is
// loaded when it is first needed.
namespace SpeechEngine {

inline const QString name = "eSpeak NG";
inline const QString installAddress = "https://github.com/espeak-ng/espeak-ng";
inline QString libraryName = "espeak-ng"; // tests name one that is missing

bool isInstalled();

// The library has one state, so these are called on this queue only.
Queue& queue();
QList<SpeechVoice> voices();
std::optional<Utterance> render(const QString& text, const SpeechSettings& settings);
QString phonemes(const QString& text); // as the library writes them

}
