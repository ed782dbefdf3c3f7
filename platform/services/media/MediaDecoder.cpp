/*
 * Asks the "mediahost" program to open, decode and seek, one MediaCall at a time. That program
 * doesn't read the medium itself: it answers that it wants bytes, and ask() fetches them from the
 * source until the real answer comes. open() must succeed before anything else has an effect.
 * After a failure the host is gone, hasEnded is set and error() tells why.
 */
#include "platform/services/media/MediaDecoder.h"

#include "platform/core/FileHost.h"
#include "platform/filehosts/media/MediaCall.h"

#include <QTransform>

#include <cmath>

namespace {
constexpr int mostSeconds = 10;     // of computing, for a frame
constexpr int mostBytes = 16 << 20; // that it gets at once
}

MediaDecoder::MediaDecoder(const MediaSource& source, int longestSide)
    : source(source), longestSide(longestSide) {}

MediaDecoder::~MediaDecoder() = default;

bool MediaDecoder::open() {
    // A default MediaSource has no size function, which counts as a missing medium.
    const std::optional<qint64> size =
        source.size ? source.size([this] { return !isInterrupted; }) : std::nullopt;
    if (!size) return fail("there is no such medium");
    host = FileHost::start("mediahost");
    MediaCall call{.kind = MediaCall::Open, .longestSide = longestSide, .size = *size};
    if (!ask(call)) return false;
    hasAudio_ = call.hasAudio;
    hasVideo_ = call.hasVideo;
    duration_ = call.duration;
    return true;
}

// Without a host, each later ask() returns false at once, so the first reason stays, and loops
// that wait for the end stop.
bool MediaDecoder::fail(const QString& reason) {
    host.reset();
    error_ = reason;
    hasEnded = true;
    return false;
}

// The call is both question and answer: on success it holds the reply to the first question,
// whatever bytes were passed on between.
bool MediaDecoder::ask(MediaCall& call) {
    if (!host) return false;
    const auto isWanted = [this] { return !isInterrupted; };
    auto outcome = host->ask(call, mostSeconds, isWanted);
    while (outcome == FileHost::Answered && call.result == MediaCall::WantsBytes) {
        // At most 16 MiB go over at once, so a wish for 40 MiB is met with 16. A failed read is
        // told as length -1, which differs from 0 bytes.
        const std::optional<QByteArray> bytes =
            source.read(call.location, std::min(call.length, mostBytes), isWanted);
        if (bytes) host->write(*bytes);
        call = {.kind = MediaCall::TakeBytes, .length = bytes ? int(bytes->size()) : -1};
        constexpr int asBefore = 0;
        outcome = host->ask(call, asBefore, isWanted);
    }
    if (outcome != FileHost::Answered) return fail("its program has ended");
    if (call.result == MediaCall::Failed) {
        // The text comes from the other program and may lack its closing zero.
        call.error[sizeof call.error - 1] = 0;
        return fail(call.error);
    }
    // Each good answer sets this anew, so a seek can bring a decoder back from its end.
    hasEnded = call.result == MediaCall::AtEnd;
    return true;
}

QList<MediaFrame> MediaDecoder::decodeFrames(double minDuration) {
    QList<MediaFrame> frames;
    double sound = 0, pictures = 0;
    // Sound and pictures run side by side, so the longer one counts, not their sum: 0.1 s of sound
    // and 0.12 s of pictures are still short of 0.2. With 0 it returns after a single frame.
    while (!hasEnded && (frames.isEmpty() || std::max(sound, pictures) < minDuration)) {
        MediaCall call{.kind = MediaCall::NextFrame};
        if (!ask(call) || hasEnded) break;
        const MediaFrame frame = frameOf(call);
        (frame.kind == MediaFrame::Audio ? sound : pictures) += frame.duration;
        frames << frame;
    }
    return frames;
}

// Must follow directly on the ask() that brought the answer, because the samples or pixels are
// what the host's stream holds next.
MediaFrame MediaDecoder::frameOf(const MediaCall& answer) const {
    MediaFrame frame{MediaFrame::Kind(answer.frameKind), answer.position, answer.frameDuration};
    if (frame.kind == MediaFrame::Audio) {
        const QByteArray bytes = host->read(answer.length);
        // An odd last byte is left out.
        frame.samples.resize(bytes.size() / qsizetype(sizeof(qint16)));
        std::memcpy(frame.samples.data(), bytes.constData(), size_t(frame.samples.size()) * sizeof(qint16));
        return frame;
    }
    // std::fmax also replaces a duration that is not a number.
    frame.duration = std::fmax(frame.duration, MediaCall::briefest); // else all of a film would come at once
    QImage picture(answer.width, answer.height, QImage::Format_RGB32);
    if (host->readInto(picture.bits(), picture.sizeInBytes())) {
        // Whatever the program says, the picture doesn't grow.
        const auto turn = [&](int index) { return std::fmax(-1, std::fmin(answer.turn[index], 1)); };
        frame.picture = picture.transformed({turn(0), turn(1), turn(2), turn(3), 0, 0});
    }
    return frame;
}

// The result isn't returned; a failure shows in isAtEnd() and error().
void MediaDecoder::setPosition(double seconds) {
    MediaCall call{.kind = MediaCall::Seek, .position = seconds};
    ask(call);
}
