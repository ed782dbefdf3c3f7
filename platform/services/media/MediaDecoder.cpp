#include "platform/services/media/MediaDecoder.h"

#include "platform/services/media/MediaTrack.h"

#include <QScopeGuard>
#include <QUrl>

MediaDecoder::MediaDecoder(const MediaSource& source, int longestSide)
    : source(source), longestSide(longestSide) {}

MediaDecoder::~MediaDecoder() { close(); }

bool MediaDecoder::open() {
    if (!FFMPEG(avformat_open_input) || !FFMPEG(sws_scale) || !FFMPEG(swr_convert)) {
        error_ = "FFmpeg is not installed";
        hasEnded = true;
        return false;
    }
    FFMPEG(av_log_set_level)(AV_LOG_QUIET);
    close();
    if (const int code = openInput(); code < 0) return fail(code);
    const bool isMereGuess = file->probe_score <= 1;
    if (isMereGuess) return fail(AVERROR_INVALIDDATA);
    if (const int code = FFMPEG(avformat_find_stream_info)(file, nullptr); code < 0) return fail(code);
    audio = MediaTrack::best(*file, AVMEDIA_TYPE_AUDIO);
    video = MediaTrack::best(*file, AVMEDIA_TYPE_VIDEO);
    if (video) video->longestSide = longestSide;
    return hasAudio() || hasVideo() || fail(AVERROR_STREAM_NOT_FOUND);
}

// A medium may be a list of others, or be redirected: the protocols named here are all that it can reach.
int MediaDecoder::openInput() {
    const bool isInWeb = MediaSource::isWebAddress(source.address);
    if (!isInWeb && !source.read) return AVERROR(ENOENT);
    file = FFMPEG(avformat_alloc_context)();
    if (!file) return AVERROR(ENOMEM);
    file->interrupt_callback = {
        [](void* self) -> int { return static_cast<MediaDecoder*>(self)->isInterrupted; }, this};
    if (!isInWeb) {
        constexpr int chunk = 64 * 1024;
        byteOffset = 0;
        file->pb = bytes = FFMPEG(avio_alloc_context)(static_cast<uint8_t*>(FFMPEG(av_malloc)(chunk)), chunk,
                                                      0, this, readBytes, nullptr, seekBytes);
    }
    AVDictionary* options = nullptr;
    const auto release = qScopeGuard([&] { FFMPEG(av_dict_free)(&options); });
    FFMPEG(av_dict_set)(&options, "protocol_whitelist", isInWeb ? "http,https,tcp,tls" : "none", 0);
    FFMPEG(av_dict_set)(&options, "tls_verify", "1", 0);
    FFMPEG(av_dict_set)(&options, "rw_timeout", "30000000", 0);
    const QByteArray address = isInWeb ? QUrl(source.address).toEncoded() : "";
    return FFMPEG(avformat_open_input)(&file, address.constData(), nullptr, &options);
}

void MediaDecoder::close() {
    audio.reset();
    video.reset();
    if (file) FFMPEG(avformat_close_input)(&file);
    if (!bytes) return;
    FFMPEG(av_freep)(&bytes->buffer);
    FFMPEG(avio_context_free)(&bytes);
}

bool MediaDecoder::fail(int code) {
    char text[AV_ERROR_MAX_STRING_SIZE] = "";
    FFMPEG(av_strerror)(code, text, sizeof text);
    error_ = text;
    hasEnded = true;
    return false;
}

bool MediaDecoder::hasVideo() const { return video && !video->isArtwork(); }

double MediaDecoder::duration() const {
    return file && file->duration > 0 ? double(file->duration) / AV_TIME_BASE : 0;
}

QList<MediaFrame> MediaDecoder::decodeFrames(double minDuration) {
    QList<MediaFrame> frames;
    double sound = 0, pictures = 0;
    while (!hasEnded && (frames.isEmpty() || std::max(sound, pictures) < minDuration)) {
        QList<MediaFrame> decoded;
        decodePacket(decoded);
        for (const MediaFrame& frame : decoded) {
            if (frame.end() <= startPosition) continue;
            (frame.kind == MediaFrame::Audio ? sound : pictures) += frame.duration;
            frames << frame;
        }
    }
    return frames;
}

void MediaDecoder::decodePacket(QList<MediaFrame>& frames) {
    AVPacket* packet = FFMPEG(av_packet_alloc)();
    const auto release = qScopeGuard([&] { FFMPEG(av_packet_free)(&packet); });
    const int code = isInterrupted || !packet ? AVERROR_EXIT : FFMPEG(av_read_frame)(file, packet);
    hasEnded = code < 0;
    for (MediaTrack* track : {audio.get(), video.get()})
        if (track && (hasEnded || track->index() == packet->stream_index))
            track->decode(hasEnded ? nullptr : packet, frames);
    hasDecoded |= !frames.isEmpty();
    if (hasEnded && code != AVERROR_EOF)
        fail(code);
    else if (hasEnded && !hasDecoded)
        fail(AVERROR_INVALIDDATA);
}

// Where a server gives no ranges, the medium is read again from its beginning.
void MediaDecoder::setPosition(double seconds) {
    if (!error_.isEmpty()) return;
    startPosition = seconds;
    hasEnded = false;
    const int64_t origin = file->start_time == AV_NOPTS_VALUE ? 0 : file->start_time;
    const bool canSeek = !file->pb || file->pb->seekable;
    constexpr double runUp = 0.3; // the first packets after a jump give no sound
    const int64_t target = origin + int64_t(std::max(seconds - runUp, 0.0) * AV_TIME_BASE);
    if (!canSeek || FFMPEG(av_seek_frame)(file, -1, target, AVSEEK_FLAG_BACKWARD) < 0) {
        open();
        return;
    }
    for (MediaTrack* track : {audio.get(), video.get()})
        if (track) track->restartAt(seconds);
}

int MediaDecoder::readBytes(void* decoder, uint8_t* buffer, int length) {
    auto& self = *static_cast<MediaDecoder*>(decoder);
    const qint64 wanted = std::min<qint64>(length, self.source.size - self.byteOffset);
    if (wanted <= 0) return AVERROR_EOF;
    const QByteArray data = self.source.read(self.byteOffset, wanted);
    if (data.size() != wanted) return AVERROR(EIO);
    std::ranges::copy(data, buffer);
    self.byteOffset += wanted;
    return int(wanted);
}

int64_t MediaDecoder::seekBytes(void* decoder, int64_t offset, int whence) {
    auto& self = *static_cast<MediaDecoder*>(decoder);
    if (whence & AVSEEK_SIZE) return self.source.size;
    if (whence == SEEK_CUR) offset += self.byteOffset;
    if (whence == SEEK_END) offset += self.source.size;
    return offset < 0 ? AVERROR(EINVAL) : self.byteOffset = offset;
}
