/*
 * Plays a media source from short queues of decoded frames, decoding on a background queue and
 * keeping the playback state on the main thread. Once the decoder has opened, didOpen() sets the
 * buffer limits and calls play(), which starts a chain of ticks. A tick advances the picture time,
 * tops up the sound stream, asks for frames when the buffer runs low and schedules its successor.
 * Decoded batches return through the main queue to addFrames(). Sound is matched to position,
 * which the pictures set, or the sound itself when there is no video.
 */
#include "app/Reader/Media/ZQNetMediaPlayer.h"

#include "platform/core/Clock.h"
#include "platform/services/media/MediaDecoder.h"
#include "platform/services/sound/AudioSession.h"

ZQNetMediaPlayer& ZQNetMediaPlayer::sharedMediaPlayer() {
    static auto* player = ::new ZQNetMediaPlayer;
    return *player;
}

Ref<ZQNetMediaPlayer> ZQNetMediaPlayer::playMediaWithFilePath(const QString& path) const {
    Parameters parameters;
    if (path.endsWith(".wmv")) parameters.minBufferedDuration = 5;
    AudioSession::shared().setActive(true);
    return make<ZQNetMediaPlayer>(path, parameters);
}

ZQNetMediaPlayer::ZQNetMediaPlayer(const QString& contentPath, const Parameters& parameters)
    : isNetwork(MediaSource::isWebAddress(contentPath)) {
    decoder = std::make_shared<MediaDecoder>(MediaSource::at(contentPath));
    connect(sound.get(), &SoundStream::advanced, this, &ZQNetMediaPlayer::fillSound);
    // The captured shared pointer keeps the decoder alive until the background work ends, even if
    // the player goes first. When open() fails nothing is called back, so the status stays Stopped
    // and play() finds no stream to start.
    Queue::background().async([this, owner = Context(this), decoder = decoder, parameters] {
        if (decoder->open()) mainQueue(owner, [this, parameters] { didOpen(parameters); });
    });
}

ZQNetMediaPlayer::~ZQNetMediaPlayer() {
    if (decoder) decoder->interrupt();
}

void ZQNetMediaPlayer::didOpen(const Parameters& parameters) {
    hasVideo = decoder->hasVideo();
    hasAudio = decoder->hasAudio();
    duration = decoder->duration();
    minBuffered = parameters.minBufferedDuration.value_or((isNetwork ? 2 : 0.2) * (hasVideo ? 1 : 10));
    maxBuffered = parameters.maxBufferedDuration.value_or(isNetwork ? 4 : 0.4);
    // Sound alone from a local file needs 0.2 * 10 = 2 seconds against a maximum of 0.4, so the
    // maximum becomes 4. A local video keeps 0.2 and 0.4.
    if (minBuffered > maxBuffered) maxBuffered = 2 * minBuffered;
    play();
}

void ZQNetMediaPlayer::play() {
    if (status_ == Playing || (!hasVideo && !hasAudio)) return;
    status_ = Playing;
    tickCorrectionTime.reset();
    asyncDecodeFrames();
    tickAfter(0.1);
    if (hasAudio) sound->play();
}

void ZQNetMediaPlayer::pause() {
    if (status_ != Playing) return;
    status_ = Paused;
    nextTick.cancel();
    sound->pause();
}

void ZQNetMediaPlayer::updatePosition(double seconds, bool playMode) {
    if (status_ == Stopped) return;
    videoFrames.clear();
    audioFrames.clear();
    sound->clear();
    isAtEnd = false;
    // Seeking stops a second short of the end: with a duration of 60, a request for 80 gives 59. A
    // duration below 1 gives 0.
    wantedPosition = position = std::max(std::min(seconds, duration - 1), 0.0);
    asyncDecodeFrames();
    if (playMode) play();
}

// One pass at a time has the decoder.
void ZQNetMediaPlayer::asyncDecodeFrames() {
    if (isAtEnd || std::exchange(decoding, true)) return;
    Queue::background().async([this, owner = Context(this), decoder = decoder, batch = isNetwork ? 0 : 0.1,
                               start = std::exchange(wantedPosition, std::nullopt)] {
        if (start) decoder->setPosition(*start);
        const QList<MediaFrame> frames = decoder->decodeFrames(batch);
        mainQueue(owner, [this, frames, isLast = decoder->isAtEnd()] {
            decoding = false;
            // A seek made during this pass has set wantedPosition but could not start a pass of
            // its own. These frames belong to the old place, so they and their end mark are
            // dropped and a new pass starts at the wanted position.
            if (!wantedPosition) isAtEnd = isLast;
            if (wantedPosition || addFrames(frames)) asyncDecodeFrames();
        });
    });
}

bool ZQNetMediaPlayer::addFrames(const QList<MediaFrame>& frames) {
    for (const MediaFrame& frame : frames) {
        if (frame.kind == MediaFrame::Audio) audioFrames << frame;
        if (frame.kind == MediaFrame::Video)
            videoFrames << MediaFrame{frame.kind, frame.position, frame.duration};
        if (frame.kind == MediaFrame::Artwork) artworkFrame = frame.picture;
    }
    return status_ == Playing && bufferedDuration() < maxBuffered;
}

double ZQNetMediaPlayer::bufferedDuration() const {
    const QList<MediaFrame>& frames = hasVideo ? videoFrames : audioFrames;
    return frames.isEmpty() ? 0 : frames.last().end() - frames.first().position;
}

void ZQNetMediaPlayer::tickAfter(double seconds) {
    nextTick = mainQueueAfter(seconds, this, [this] { tick(); });
}

void ZQNetMediaPlayer::tick() {
    const double interval = presentFrame();
    fillSound();
    if (isAtEnd && videoFrames.isEmpty() && audioFrames.isEmpty() && sound->secondsWaiting() == 0)
        return pause();
    if (bufferedDuration() <= minBuffered) asyncDecodeFrames();
    tickAfter(std::max(interval + tickCorrection(), 0.01));
}

double ZQNetMediaPlayer::tickCorrection() {
    const double now = DelayClock::seconds();
    if (!tickCorrectionTime) {
        tickCorrectionTime = now;
        tickCorrectionPosition = position;
        return 0;
    }
    // Positive when the pictures are ahead of the clock. If position moved 0.5 while 0.7 seconds
    // passed, the result is -0.2 and the next tick comes sooner. A gap of more than a second, as
    // after a long seek, starts the measurement anew.
    const double correction = (position - tickCorrectionPosition) - (now - *tickCorrectionTime);
    if (std::abs(correction) <= 1) return correction;
    tickCorrectionTime.reset();
    return 0;
}

double ZQNetMediaPlayer::presentFrame() {
    if (!hasVideo) {
        artworkFrame = {};
        return bufferedDuration() / 2;
    }
    if (videoFrames.isEmpty()) return 0;
    const MediaFrame frame = videoFrames.takeFirst();
    position = frame.position;
    return frame.duration;
}

// Sound that is ahead of the pictures waits, unless they are over; sound that is behind them is skipped.
void ZQNetMediaPlayer::fillSound() {
    constexpr double tolerance = 0.1, filledSeconds = 0.2;
    while (!audioFrames.isEmpty() && sound->secondsWaiting() < filledSeconds) {
        const bool followsPictures = hasVideo && !(isAtEnd && videoFrames.isEmpty());
        // With position 10 and 0.1 seconds waiting, sound at 10.3 gives -0.2 and is held back.
        // Sound at 9.9 gives 0.2 and is skipped, unless it is the last in the queue.
        const double lag = position + sound->secondsWaiting() - audioFrames.first().position;
        if (followsPictures && lag < -tolerance) return;
        const MediaFrame frame = audioFrames.takeFirst();
        if (followsPictures && lag > tolerance && !audioFrames.isEmpty()) continue;
        if (!hasVideo) position = frame.position;
        sound->append(frame.samples);
    }
}
