/*
 * Plays samples through ALSA without making the caller wait. SoundCard counts what it was given
 * and sends each write, drop or question to one queue, where Channel opens the device, writes to
 * it and notes how much has been heard. The caller reads the last note under a mutex, so its
 * numbers may be a little old. Both sides count drops, which tells notes from before a drop from
 * those after it. A device that fails or stays without an answer too long counts as silent.
 */
#include "platform/services/sound/SoundCard.h"

#include "platform/core/Log.h"
#include "platform/core/Queue.h"

#include <QElapsedTimer>
#include <QLibrary>

#include <alsa/asoundlib.h>

#include <mutex>
#include <optional>

// Loaded when the first sound is played.
#define ALSA(function)                                                                                       \
    [] {                                                                                                     \
        static const auto found = QLibrary::resolve("asound", 2, #function);                                 \
        return reinterpret_cast<decltype(&function)>(found);                                                 \
    }()

namespace {
constexpr int devicesPatience = 1000; // milliseconds

// ALSA would otherwise print its errors to the standard error output.
void ignoreComplaint(const char*, int, const char*, int, const char*, ...) {}

// Never ends: its thread may hang by then.
Queue& soundQueue() {
    static auto& queue = *new Queue("sound card");
    return queue;
}

// Each call may take as long as the sound server likes.
class SoundDevice {
public:
    // Leaves pcm null when the library is missing, the device doesn't open or it refuses the
    // format; isOpen() tells.
    explicit SoundDevice(const SoundFormat& format) {
        if (!ALSA(snd_pcm_open)) return;
        ALSA(snd_lib_error_set_handler)(ignoreComplaint);
        const QByteArray name = qEnvironmentVariable("VELMORA_SOUND_DEVICE", "default").toUtf8();
        // In this mode a busy device fails at once, and a full one answers a write with -EAGAIN
        // instead of waiting.
        if (ALSA(snd_pcm_open)(&pcm, name.constData(), SND_PCM_STREAM_PLAYBACK, SND_PCM_NONBLOCK) < 0) {
            LogInfo("There is no sound device: playing silently");
            pcm = nullptr;
            return;
        }
        // At 48,000 frames a second this is room for 24,000.
        constexpr int bufferMicroseconds = 500'000; // bridges a main thread that is busy
        if (ALSA(snd_pcm_set_params)(pcm, SND_PCM_FORMAT_S16, SND_PCM_ACCESS_RW_INTERLEAVED, format.channels,
                                     format.sampleRate, true, bufferMicroseconds) < 0)
            close();
    }
    ~SoundDevice() { close(); }
    SoundDevice(const SoundDevice&) = delete;
    SoundDevice& operator=(const SoundDevice&) = delete;

    bool isOpen() const { return pcm; }
    std::optional<qsizetype> write(const qint16* samples, qsizetype frames); // how many it took; none: broken
    qsizetype framesUnheard() const;
    // A dropped device is stopped and takes nothing until it has been prepared again.
    void drop() {
        ALSA(snd_pcm_drop)(pcm);
        ALSA(snd_pcm_prepare)(pcm);
    }

private:
    void close() {
        if (pcm) ALSA(snd_pcm_close)(std::exchange(pcm, nullptr));
    }

    snd_pcm_t* pcm = nullptr;
};

std::optional<qsizetype> SoundDevice::write(const qint16* samples, qsizetype frames) {
    snd_pcm_sframes_t taken = ALSA(snd_pcm_writei)(pcm, samples, frames);
    // The device ran out of samples or was suspended. It is prepared and gets the same samples
    // once more; a second failure counts as broken.
    const bool hasRunDry = taken == -EPIPE || taken == -ESTRPIPE;
    if (hasRunDry && ALSA(snd_pcm_prepare)(pcm) == 0) taken = ALSA(snd_pcm_writei)(pcm, samples, frames);
    // Full or interrupted is no fault: it took nothing, and the samples stay with the caller.
    if (taken == -EAGAIN || taken == -EINTR) return 0;
    if (taken < 0) return std::nullopt;
    // By itself it would wait for a full buffer, which a short sound never gives.
    if (ALSA(snd_pcm_state)(pcm) == SND_PCM_STATE_PREPARED) ALSA(snd_pcm_start)(pcm);
    return taken;
}

// A device that isn't running has nothing left to play, so what it took counts as heard.
qsizetype SoundDevice::framesUnheard() const {
    snd_pcm_sframes_t frames = 0;
    const bool isKnown =
        ALSA(snd_pcm_delay)(pcm, &frames) == 0 && ALSA(snd_pcm_state)(pcm) == SND_PCM_STATE_RUNNING;
    return isKnown ? std::max<qsizetype>(frames, 0) : 0;
}
}

// Shared by the card and its queued tasks, so a task that is stuck in the device still has its
// channel when the card is gone.
struct SoundCard::Channel {
    const SoundFormat format;

    // On the queue only.
    std::unique_ptr<SoundDevice> device;
    SoundSamples waiting; // for room on the device
    // Since the last drop, as is framesHeard; one frame has a sample for each channel.
    qsizetype framesTaken = 0;
    int dropsSeen = 0;

    mutable std::mutex mutex; // guards what the device has said
    bool isBroken = false;
    qsizetype framesHeard = 0;
    int dropsHeard = 0;
    int asked = 0;       // what it hasn't answered yet
    QElapsedTimer since; // its last answer, or the first question after that

    explicit Channel(const SoundFormat& format) : format(format) {}

    void use(const SoundSamples& samples, int drops);
};

// Runs on the queue. Empty samples are a plain question, which also offers the device again what
// it had no room for.
void SoundCard::Channel::use(const SoundSamples& samples, int drops) {
    if (!device) device = std::make_unique<SoundDevice>(format);
    bool works = device->isOpen();
    // Compares counts and not a flag, so several drops in a row empty the device once, before the
    // samples that came after them.
    if (works && std::exchange(dropsSeen, drops) != drops) {
        device->drop();
        waiting.clear();
        framesTaken = 0;
    }
    waiting += samples;
    if (works && !waiting.isEmpty()) {
        const auto taken = device->write(waiting.constData(), waiting.size() / format.channels);
        works = taken.has_value();
        framesTaken += taken.value_or(0);
        waiting.remove(0, taken.value_or(0) * format.channels);
    }
    // With 4800 frames taken and 1200 still to be heard, 3600 have been heard.
    const qsizetype heard = works ? framesTaken - device->framesUnheard() : 0;
    std::lock_guard lock(mutex);
    isBroken = !works;
    framesHeard = heard;
    dropsHeard = drops;
    --asked;
    since.start();
}

SoundCard::SoundCard(const SoundFormat& format) : channel(std::make_shared<Channel>(format)) {}

SoundCard::~SoundCard() {
    // Closing may hang too, so it happens on the queue, after the tasks that are already there.
    soundQueue().async([channel = channel] { channel->device.reset(); });
}

void SoundCard::use(const SoundSamples& samples) {
    {
        std::lock_guard lock(channel->mutex);
        // Only the first open question starts the clock. If later ones did too, a hanging device
        // would never seem late.
        if (channel->asked++ == 0) channel->since.start();
    }
    soundQueue().async([channel = channel, samples, drops = drops] { channel->use(samples, drops); });
}

void SoundCard::write(const SoundSamples& samples) {
    framesWritten += samples.size() / channel->format.channels;
    use(samples);
}

void SoundCard::drop() {
    // Counted before the question is sent, so that the answer carries the new number and older
    // answers stop counting.
    ++drops;
    framesWritten = 0;
    use({});
}

qsizetype SoundCard::framesUnheard() {
    std::unique_lock lock(channel->mutex);
    // An answer from before the last drop speaks of frames that framesWritten no longer counts.
    const qsizetype heard = channel->dropsHeard == drops ? channel->framesHeard : 0;
    const bool isAsked = channel->asked > 0;
    // use() locks the same mutex, which would hang if it were still held.
    lock.unlock();
    // One open question is enough; more would pile up behind a slow device.
    if (!isAsked) use({});
    return framesWritten - heard;
}

bool SoundCard::isSilent() const {
    std::lock_guard lock(channel->mutex);
    return channel->isBroken || (channel->asked > 0 && channel->since.hasExpired(devicesPatience));
}
