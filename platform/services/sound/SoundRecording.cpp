/*
 * Collects the first sample of each frame from the streams it is handed, and measures the length,
 * loudness and pitch of the whole.
 */
#include "platform/services/sound/SoundRecording.h"

SoundRecording& SoundRecording::shared() {
    static SoundRecording recording;
    return recording;
}

void SoundRecording::add(const SoundSamples& heard, const SoundFormat& format) {
    sampleRate = format.sampleRate;
    for (qsizetype i = 0; i < heard.size(); i += format.channels)
        samples << heard[i];
}

int SoundRecording::peak() const {
    int peak = 0;
    for (const qint16 sample : samples)
        peak = std::max(peak, std::abs(sample));
    return peak;
}

// Counts the rises through zero: 880 of them in 2 seconds make 440 hertz.
double SoundRecording::pitch() const {
    int waves = 0;
    for (qsizetype i = 1; i < samples.size(); ++i)
        waves += samples[i - 1] < 0 && samples[i] >= 0;
    return waves ? waves / seconds() : 0;
}
