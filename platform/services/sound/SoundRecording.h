#pragma once

#include "platform/services/sound/SoundStream.h"

// For tests: takes the sound card's place, and keeps the first channel of all that the streams have played.
class SoundRecording {
public:
    static SoundRecording& shared();

    bool isOn = false;
    SoundSamples samples;
    int sampleRate = 1; // of the last stream heard

    void add(const SoundSamples& heard, const SoundFormat& format);
    double seconds() const { return double(samples.size()) / sampleRate; }
    int peak() const;
    double pitch() const; // of a pure tone, in hertz
};
