/*
 * Reads a film or sound with FFmpeg, whose input is the application rather than a file. answer
 * carries out one question; when the library needs bytes in the midst of it, readBytes sends
 * WantsBytes and waits for them, so one question may take several exchanges. findFrame takes
 * decoded frames out of the tracks and, when they have none, feeds them through decodeMore. Open
 * has to come before Seek and NextFrame, which use the file it has made.
 */
#include "platform/filehosts/media/Medium.h"

#include <algorithm>

namespace {

// What books and the web have. Others are no media: lists of files, drawings, devices.
constexpr const char* formats = "mov,mp4,m4a,3gp,3g2,mj2,mp3,aac,ogg,wav,flac,amr,matroska,webm,avi,flv,asf,"
                                "mpeg,mpegts,mpegvideo,m4v,h264,hevc";

}

void Medium::answer() {
    // A copy, since readBytes uses the same page while the question is being worked on.
    const MediaCall question = call;
    int code = 0;
    if (question.kind == MediaCall::Open) {
        longestSide = question.longestSide;
        size = question.size;
        code = open();
    }
    if (question.kind == MediaCall::Seek) code = seek(question.position);
    if (question.kind == MediaCall::NextFrame) code = findFrame();
    call.result = code == 0 ? MediaCall::Done : code == AVERROR_EOF ? MediaCall::AtEnd : MediaCall::Failed;
    if (code < 0) av_strerror(code, call.error, sizeof call.error);
}

int Medium::open() {
    av_log_set_level(AV_LOG_QUIET);
    // The tracks refer to streams of the file, which openInput closes.
    audio.reset();
    video.reset();
    hasEnded = false;
    if (const int code = openInput(); code < 0) return code;
    const bool isMereGuess = file->probe_score <= 1;
    if (isMereGuess) return AVERROR_INVALIDDATA;
    if (const int code = avformat_find_stream_info(file, nullptr); code < 0) return code;
    audio = MediaTrack::best(*file, AVMEDIA_TYPE_AUDIO);
    video = MediaTrack::best(*file, AVMEDIA_TYPE_VIDEO);
    call.hasAudio = bool(audio);
    call.hasVideo = video && !video->isArtwork();
    call.duration = file->duration > 0 ? double(file->duration) / AV_TIME_BASE : 0;
    return call.hasAudio || call.hasVideo ? 0 : AVERROR_STREAM_NOT_FOUND;
}

int Medium::openInput() {
    constexpr int chunk = 64 * 1024;
    avformat_close_input(&file);
    // Closing the file doesn't free a reader that was handed in. Its buffer is taken from the
    // reader because the library may have exchanged the one given to it.
    if (bytes) av_freep(&bytes->buffer);
    avio_context_free(&bytes);
    location = 0;
    file = avformat_alloc_context();
    file->pb = bytes = avio_alloc_context(static_cast<std::uint8_t*>(av_malloc(chunk)), chunk, 0, this,
                                          readBytes, nullptr, seekBytes);
    AVDictionary* options = nullptr;
    av_dict_set(&options, "format_whitelist", formats, 0);
    av_dict_set(&options, "codec_whitelist", MediaTrack::decoders, 0);
    av_dict_set(&options, "protocol_whitelist", "none", 0); // a medium may be a list of others
    const int code = avformat_open_input(&file, "", nullptr, &options);
    av_dict_free(&options);
    return code;
}

// Where a server gives no ranges, the medium is read again from its beginning.
int Medium::seek(double seconds) {
    startPosition = seconds;
    hasEnded = false;
    const std::int64_t origin = file->start_time == AV_NOPTS_VALUE ? 0 : file->start_time;
    constexpr double runUp = 0.3; // the first packets after a jump give no sound
    // In microseconds: 10 seconds with an origin of 1400000 make 11100000. The jump goes to a
    // place at or before it, and giveFrame drops what ends before startPosition.
    const auto target = origin + std::int64_t(std::max(seconds - runUp, 0.0) * AV_TIME_BASE);
    // open makes new tracks that start at 0, and frames are decoded and dropped up to
    // startPosition.
    if (av_seek_frame(file, -1, target, AVSEEK_FLAG_BACKWARD) < 0) return open();
    for (MediaTrack* track : {audio.get(), video.get()})
        if (track) track->restartAt(seconds);
    return 0;
}

int Medium::findFrame() {
    for (;;) {
        for (MediaTrack* track : {audio.get(), video.get()})
            while (track && track->hasFrame()) {
                hasDecoded = true;
                if (track->giveFrame(startPosition, longestSide, questions)) return 0;
            }
        // Comes after both tracks have given what they held back. A medium of which no frame could
        // be decoded has failed rather than ended.
        if (hasEnded) return hasDecoded ? AVERROR_EOF : AVERROR_INVALIDDATA;
        if (const int code = decodeMore(); code < 0) return code;
    }
}

int Medium::decodeMore() {
    AVPacket* packet = av_packet_alloc();
    const int code = av_read_frame(file, packet);
    hasEnded = code < 0;
    // At the end, null makes both decoders give what they hold back. Reporting the plain end as 0
    // lets findFrame go round once more to fetch it.
    for (MediaTrack* track : {audio.get(), video.get()})
        if (track && (hasEnded || track->index() == packet->stream_index))
            track->decode(hasEnded ? nullptr : packet);
    av_packet_free(&packet);
    return code == AVERROR_EOF ? 0 : code;
}

int Medium::readBytes(void* medium, std::uint8_t* buffer, int length) {
    Medium& self = *static_cast<Medium*>(medium);
    self.call.result = MediaCall::WantsBytes;
    self.call.location = self.location;
    self.call.length = length;
    self.questions.answer();
    self.questions.receive();
    // No more than the buffer holds, whatever length comes back.
    const int given = std::min(self.call.length, length);
    if (given == 0) return AVERROR_EOF;
    if (given < 0 || self.questions.read(buffer, std::size_t(given)) != given) return AVERROR(EIO);
    self.location += given;
    return given;
}

std::int64_t Medium::seekBytes(void* medium, std::int64_t offset, int whence) {
    Medium& self = *static_cast<Medium*>(medium);
    if (whence & AVSEEK_SIZE) return self.size < 0 ? AVERROR(ENOSYS) : self.size;
    if (whence == SEEK_CUR) offset += self.location;
    if (whence == SEEK_END) offset += self.size;
    // Just moves the place; the next readBytes asks for bytes from there.
    return offset < 0 ? AVERROR(EINVAL) : self.location = offset;
}
