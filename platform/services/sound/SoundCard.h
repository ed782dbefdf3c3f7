#pragma once

#include "platform/services/sound/SoundStream.h"

// One open channel of ALSA's default device, or of the one that VELMORA_SOUND_DEVICE names. The device is
// used on a thread of its own, as a sound server may hang. Nothing here waits.
class SoundCard {
public:
    explicit SoundCard(const SoundFormat& format);
    ~SoundCard();

    void write(const SoundSamples& samples); // heard after the earlier ones
    void drop();
    qsizetype framesUnheard(); // as the device said last; it is asked anew
    bool isSilent() const;     // there is no device, it has been unplugged, or it doesn't answer

private:
    struct Channel;
    void use(const SoundSamples& samples);

    const std::shared_ptr<Channel> channel;
    qsizetype framesWritten = 0; // since the last drop
    int drops = 0;
};
