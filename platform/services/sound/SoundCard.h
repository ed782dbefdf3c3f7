#pragma once

#include "platform/services/sound/SoundStream.h"

#include <optional>

struct _snd_pcm;

// One open channel of ALSA's default device, or of the one that VELMORA_SOUND_DEVICE names. Nothing waits.
class SoundCard {
public:
    static std::unique_ptr<SoundCard> open(const SoundFormat& format); // null without a library or a device
    ~SoundCard();

    std::optional<qsizetype> write(const qint16* samples, qsizetype frames); // how many it took; none: broken
    qsizetype framesUnheard() const;
    void drop();

private:
    explicit SoundCard(_snd_pcm* device) : device(device) {}

    _snd_pcm* device;
};
