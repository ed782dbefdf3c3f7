/*
 * Plays appended samples at the pace of a timer and tells listeners how far it has come. Samples
 * stay in waiting until they have been heard, and the card gets copies of the first of them. So
 * halt() can empty the card and lose nothing: the next run() writes them again. Without a card,
 * the clock alone moves the stream on.
 */
#include "platform/services/sound/SoundStream.h"

#include "platform/core/Clock.h"
#include "platform/services/sound/SoundCard.h"
#include "platform/services/sound/SoundRecording.h"

SoundStream::SoundStream(const SoundFormat& format) : format(format) {}
SoundStream::~SoundStream() = default;

void SoundStream::append(const SoundSamples& samples) {
    waiting += samples;
    run();
}

void SoundStream::play() {
    if (!card && !SoundRecording::shared().isOn) card = std::make_unique<SoundCard>(format);
    playing = true;
    run();
}

void SoundStream::pause() {
    playing = false;
    halt();
}

void SoundStream::clear() {
    halt();
    waiting.clear();
    heardFrames = 0;
}

void SoundStream::run() {
    if (!playing || ticker) return;
    // Starts from now, so that the time of a pause doesn't count as heard.
    lastTick = DelayClock::seconds();
    keepTime();
    feedCard();
}

void SoundStream::keepTime() {
    if (ticker) ticker->invalidate();
    ticker = Timer::every(1.0 / advancesPerSecond, this, [this](Timer&) { tick(); });
}

void SoundStream::setAdvancesPerSecond(int count) {
    if (std::exchange(advancesPerSecond, count) != count && ticker) keepTime();
}

void SoundStream::halt() {
    if (ticker) std::exchange(ticker, nullptr)->invalidate();
    if (card) card->drop();
    framesOnCard = 0;
}

// The clock says how much can have been heard, a card how much has been. A card may be a little faster than
// the clock, but one that takes everything at once does not set the pace.
void SoundStream::tick() {
    if (card && card->isSilent()) {
        // From here the clock sets the pace; the next play() tries a card again.
        card.reset();
        framesOnCard = 0;
    }
    const double now = DelayClock::seconds();
    const double due = (now - std::exchange(lastTick, now)) * format.sampleRate;
    // For 0.05 s at 48,000 a second, 2400 frames are due, and a card may report up to 2448.
    const qsizetype heard =
        card ? std::clamp<qsizetype>(framesOnCard - card->framesUnheard(), 0, qRound64(due * 1.02))
             : std::min<qsizetype>(qRound64(due), waitingFrames());

    if (SoundRecording::shared().isOn) SoundRecording::shared().add(atVolume(0, heard), format);
    waiting.remove(0, heard * format.channels);
    heardFrames += heard;
    if (card) framesOnCard -= heard;
    feedCard();
    emit advanced();
    // A listener may have paused or cleared the stream, or appended to it. The halt comes before
    // drained, so that an append in reply starts a new run.
    if (!ticker || waitingFrames() > 0) return;
    halt();
    emit drained();
}

void SoundStream::feedCard() {
    // Keeps up to a second on the card: at a rate of 48,000 with 60,000 waiting and 40,000 there,
    // 8000 more go out.
    const qsizetype frames = std::min<qsizetype>(waitingFrames(), format.sampleRate) - framesOnCard;
    if (!card || frames <= 0) return;
    card->write(atVolume(framesOnCard, frames));
    framesOnCard += frames;
}

// The volume is applied on the way out, so a change is heard only after what is already on the
// card.
SoundSamples SoundStream::atVolume(qsizetype firstFrame, qsizetype frames) const {
    SoundSamples samples = waiting.sliced(firstFrame * format.channels, frames * format.channels);
    if (volume < 1)
        for (qint16& sample : samples)
            sample = qint16(sample * std::max(volume, 0.0));
    return samples;
}

#include "moc_SoundStream.cpp"
