#include "platform/services/media/MediaPlayback.h"

#include "platform/services/media/MediaDecoder.h"

namespace {
constexpr int longestScreenSide = 1334;
constexpr double batchSeconds = 0.2;
constexpr double soundAhead = 2, videoAhead = 0.6; // pictures are large
constexpr double longestSoundLag = 1.2;            // in a file, behind its pictures; later sound is missing
constexpr double inaudibleShift = 0.1;
constexpr double longestGap = 10; // a longer one is a broken time stamp
}

struct MediaPlayback::Batch {
    QList<MediaFrame> frames;
    double duration;
    bool hasAudio, hasVideo, isLast;
    QString error;
};

MediaPlayback::MediaPlayback(const MediaSource& source, Queue& queue)
    : queue(queue), decoder(std::make_shared<MediaDecoder>(source, longestScreenSide)) {
    connect(sound.get(), &SoundStream::advanced, this, &MediaPlayback::follow);
    decodeAhead();
}

MediaPlayback::~MediaPlayback() {
    decoder->interrupt();
    sound->pause();
}

void MediaPlayback::seekToTime(double seconds) {
    sound->clear();
    pictures.clear();
    startPosition = std::max(seconds, 0.0);
    wantsSeek = true;
    isDecoded = false;
    decodeAhead();
}

void MediaPlayback::decodeAhead() {
    if (isDecoding || isDecoded || sound->secondsWaiting() >= (hasVideo ? videoAhead : soundAhead)) return;
    isDecoding = true;
    queue.async([this, owner = Context(this), decoder = decoder, opens = !isOpen,
                 seeks = std::exchange(wantsSeek, false), position = startPosition] {
        if (opens) decoder->open();
        if (seeks) decoder->setPosition(position);
        const Batch batch{decoder->decodeFrames(batchSeconds),
                          decoder->duration(),
                          decoder->hasAudio(),
                          decoder->hasVideo(),
                          decoder->isAtEnd(),
                          decoder->error()};
        mainQueue(owner, [this, batch] { take(batch); });
    });
}

void MediaPlayback::take(const Batch& batch) {
    if (!batch.error.isEmpty()) {
        sound->clear();
        return emit failed(batch.error);
    }
    isDecoding = false;
    hasVideo = batch.hasVideo;
    duration_ = batch.duration;
    if (!std::exchange(isOpen, true)) emit ready();
    if (wantsSeek) return decodeAhead();

    for (const MediaFrame& frame : batch.frames) {
        if (frame.kind == MediaFrame::Audio) addSound(frame);
        if (frame.kind == MediaFrame::Video) pictures << frame;
    }
    isDecoded = batch.isLast;
    if (!pictures.isEmpty())
        addSilenceUntil(pictures.last().end() - (batch.hasAudio && !isDecoded ? longestSoundLag : 0));
    follow();
}

void MediaPlayback::addSound(const MediaFrame& frame) {
    const double lead = frame.position - soundEnd();
    if (hasVideo && lead < -inaudibleShift) return;
    if (hasVideo && lead > inaudibleShift) addSilenceUntil(frame.position);
    sound->append(frame.samples);
}

void MediaPlayback::addSilenceUntil(double time) {
    const auto [rate, channels] = MediaFrame::soundFormat;
    const double gap = time - soundEnd();
    if (gap <= 0) return;
    if (gap > longestGap) startPosition += gap - longestGap;
    sound->append(SoundSamples(qsizetype(std::min(gap, longestGap) * rate) * channels));
}

void MediaPlayback::follow() {
    const qint64 shown = picture_.cacheKey();
    while (!pictures.isEmpty() && (picture_.isNull() || pictures.first().position <= position()))
        picture_ = pictures.takeFirst().picture;
    if (picture_.cacheKey() != shown) emit pictureChanged();
    decodeAhead();
    emit advanced();
    if (hasEnded()) emit ended();
}

#include "moc_MediaPlayback.cpp"
