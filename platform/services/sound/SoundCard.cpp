#include "platform/services/sound/SoundCard.h"

#include "platform/core/Log.h"

#include <QLibrary>

#include <alsa/asoundlib.h>

// Loaded when the first sound is played.
#define ALSA(function)                                                                                       \
    [] {                                                                                                     \
        static const auto found = QLibrary::resolve("asound", 2, #function);                                 \
        return reinterpret_cast<decltype(&function)>(found);                                                 \
    }()

namespace {
void ignoreComplaint(const char*, int, const char*, int, const char*, ...) {}
}

std::unique_ptr<SoundCard> SoundCard::open(const SoundFormat& format) {
    if (!ALSA(snd_pcm_open)) return nullptr;
    ALSA(snd_lib_error_set_handler)(ignoreComplaint);
    const QByteArray name = qEnvironmentVariable("VELMORA_SOUND_DEVICE", "default").toUtf8();
    snd_pcm_t* device = nullptr;
    if (ALSA(snd_pcm_open)(&device, name.constData(), SND_PCM_STREAM_PLAYBACK, SND_PCM_NONBLOCK) < 0) {
        LogInfo("There is no sound device: playing silently");
        return nullptr;
    }
    std::unique_ptr<SoundCard> card(new SoundCard(device));
    constexpr int bufferMicroseconds = 500'000; // bridges a main thread that is busy
    if (ALSA(snd_pcm_set_params)(device, SND_PCM_FORMAT_S16, SND_PCM_ACCESS_RW_INTERLEAVED, format.channels,
                                 format.sampleRate, true, bufferMicroseconds) < 0)
        return nullptr;
    return card;
}

SoundCard::~SoundCard() { ALSA(snd_pcm_close)(device); }

std::optional<qsizetype> SoundCard::write(const qint16* samples, qsizetype frames) {
    snd_pcm_sframes_t taken = ALSA(snd_pcm_writei)(device, samples, frames);
    const bool hasRunDry = taken == -EPIPE || taken == -ESTRPIPE;
    if (hasRunDry && ALSA(snd_pcm_prepare)(device) == 0)
        taken = ALSA(snd_pcm_writei)(device, samples, frames);
    if (taken == -EAGAIN || taken == -EINTR) return 0;
    if (taken < 0) return std::nullopt;
    // By itself it would wait for a full buffer, which a short sound never gives.
    if (ALSA(snd_pcm_state)(device) == SND_PCM_STATE_PREPARED) ALSA(snd_pcm_start)(device);
    return taken;
}

qsizetype SoundCard::framesUnheard() const {
    snd_pcm_sframes_t frames = 0;
    const bool isKnown =
        ALSA(snd_pcm_delay)(device, &frames) == 0 && ALSA(snd_pcm_state)(device) == SND_PCM_STATE_RUNNING;
    return isKnown ? std::max<qsizetype>(frames, 0) : 0;
}

void SoundCard::drop() {
    ALSA(snd_pcm_drop)(device);
    ALSA(snd_pcm_prepare)(device);
}
