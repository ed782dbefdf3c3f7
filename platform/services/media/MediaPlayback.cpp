/*
 * Decodes batches on a queue and lines their pictures up against the sound stream, whose position
 * is the clock. decodeAhead() starts one batch, take() receives it on the main thread and files
 * its frames, and follow() shows what is due and asks for more. The stream's advanced signal also
 * calls follow(), which keeps the cycle going. A seek empties both stores and moves startPosition,
 * to which the stream's own position is added.
 */
#include "platform/services/media/MediaPlayback.h"

#include "platform/filehosts/media/MediaCall.h"
#include "platform/services/media/MediaDecoder.h"

namespace {
constexpr int longestScreenSide = 1334;
constexpr double batchSeconds = 0.2;
constexpr double soundAhead = 2, videoAhead = 0.6; // pictures are large
constexpr double longestSoundLag = 1.2;            // in a file, behind its pictures; later sound is missing
constexpr double inaudibleShift = 0.1;
constexpr int picturesPerSecond = 60; // that a screen shows
constexpr double longestGap = 10;     // a longer one is a broken time stamp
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
    // A decode under way shares the decoder and may outlive this object; the interruption keeps it
    // from going on for long.
    decoder->interrupt();
    sound->pause();
}

void MediaPlayback::seekToTime(double seconds) {
    sound->clear();
    pictures.clear();
    // Only the position is reset. The old picture stays visible until a new one is due.
    shown.position = -1; // before all others
    startPosition = std::max(seconds, 0.0);
    wantsSeek = true;
    isDecoded = false;
    decodeAhead();
}

void MediaPlayback::decodeAhead() {
    // isDecoding lets one batch run at a time, as the decoder demands. Until the first batch has
    // told of a video, the larger limit for sound holds.
    if (isDecoding || isDecoded || sound->secondsWaiting() >= (hasVideo ? videoAhead : soundAhead)) return;
    isDecoding = true;
    // The task gets copies of the state, since these members belong to the main thread. Taking
    // wantsSeek clears it, so if it is set again when the batch arrives, a newer seek came
    // meanwhile.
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
        // isDecoding stays true here, so nothing more is decoded after a failure, not even on a
        // seek.
        return emit failed(batch.error);
    }
    isDecoding = false;
    hasVideo = batch.hasVideo;
    if (hasVideo) sound->setAdvancesPerSecond(picturesPerSecond);
    duration_ = batch.duration;
    if (!std::exchange(isOpen, true)) emit ready();
    // These frames are from before the seek and are dropped. Opening, duration and ready() have
    // already been dealt with, as they hold for any position.
    if (wantsSeek) return decodeAhead();

    for (const MediaFrame& frame : batch.frames) {
        if (frame.kind == MediaFrame::Audio) addSound(frame);
        if (frame.kind == MediaFrame::Video) addPicture(frame);
    }
    isDecoded = batch.isLast;
    // The clock must run on where there is no sound, or the pictures would stop. If pictures reach
    // 5.0 and sound may still come, silence goes only to 3.8, which leaves room for sound that
    // lags by 1.2. In the last batch it goes to 5.0.
    if (!pictures.isEmpty())
        addSilenceUntil(pictures.last().end() - (batch.hasAudio && !isDecoded ? longestSoundLag : 0));
    follow();
}

// Strangers' films may claim any time. One picture far ahead of the next holds up nothing, and one that isn't
// later than the one before takes its usual time after it: else all of the film would be decoded at once.
void MediaPlayback::addPicture(MediaFrame frame) {
    // A waiting picture that is more than 10 s ahead of the new one had a wrong time and would
    // block those after it.
    while (!pictures.isEmpty() && pictures.last().position > frame.position + longestGap)
        pictures.removeLast();
    const MediaFrame& before = pictures.isEmpty() ? shown : pictures.last();
    // The comparison with latestClaim must stay first, or && could skip its update. With pictures
    // of 0.04 s that claim 1.00, 1.04 and 1.02, the third isn't later than the second and is put
    // at 1.04 + 0.04 = 1.08.
    const bool goesOn = frame.position > std::exchange(latestClaim, frame.position) &&
                        frame.position > before.position - longestGap;
    const double earliest = before.position + (goesOn ? MediaCall::briefest : before.duration);
    frame.position = std::max(earliest, frame.position);
    pictures << frame;
}

// Beside a video, sound has to keep its time. With soundEnd() at 5.0, a piece at 4.8 is dropped,
// one at 5.05 is joined on directly, and one at 5.3 gets 0.3 s of silence first. Without a video,
// pieces are simply joined.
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
    // A broken time stamp must not fill memory with silence. Of a gap of 25 s, 10 are played and
    // startPosition takes the other 15, so soundEnd() still arrives at the wanted time. With over
    // 10 s waiting already, the whole gap is skipped.
    const double silence = sound->secondsWaiting() > longestGap ? 0 : std::min(gap, longestGap);
    startPosition += gap - silence;
    // Rounded down before it is multiplied by the channels, so that left and right don't change
    // places.
    sound->append(SoundSamples(qsizetype(silence * rate) * channels));
}

void MediaPlayback::follow() {
    const qint64 before = shown.picture.cacheKey();
    // The first picture is shown even before its time, so a paused film isn't blank. Of several
    // that are due, only the last is kept, and pictureChanged() comes once.
    while (!pictures.isEmpty() && (shown.picture.isNull() || pictures.first().position <= position()))
        shown = pictures.takeFirst();
    if (shown.picture.cacheKey() != before) emit pictureChanged();
    decodeAhead();
    emit advanced();
    if (hasEnded()) emit ended();
}

#include "moc_MediaPlayback.cpp"
