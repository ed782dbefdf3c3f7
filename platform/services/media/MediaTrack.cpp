/*
 * Picks the best sound or picture stream of a file, opens a decoder for it and turns its packets
 * into frames. decode() feeds the decoder and has sound() or picture() convert what comes out;
 * both read the shared frame, so they make sense only right after one was received. The resampler
 * and the scaler are kept from frame to frame. After a jump in the file, restartAt() comes before
 * the next packet. A track refers to a stream of the file, which must outlive it.
 */
#include "platform/services/media/MediaTrack.h"

#include <QTransform>

namespace {
// A camera that was held upright stores its pictures lying, and says so in a matrix of fixed-point numbers.
QTransform preferredTransform(const AVStream& stream) {
    // The matrix has three rows of three: 0, 1, 3 and 4 turn and mirror, and the shift is left
    // out. 65536 stands for 1, so 0, 65536, -65536, 0 becomes a quarter turn.
    const auto* matrix = reinterpret_cast<const int32_t*>(
        FFMPEG(av_stream_get_side_data)(&stream, AV_PKT_DATA_DISPLAYMATRIX, nullptr));
    if (!matrix) return {};
    const auto at = [matrix](int index) { return std::clamp(matrix[index] / 65536.0, -1.0, 1.0); };
    return {at(0), at(1), at(3), at(4), 0, 0};
}
}

std::unique_ptr<MediaTrack> MediaTrack::best(AVFormatContext& file, AVMediaType type) {
    const AVCodec* codec = nullptr;
    const int index = FFMPEG(av_find_best_stream)(&file, type, -1, -1, &codec, 0);
    if (index < 0) return nullptr;
    // Files needn't start at zero. With a start_time of 1,400,000 microseconds the origin is 1.4
    // s, which decode() takes off each stamp.
    const double origin = file.start_time == AV_NOPTS_VALUE ? 0 : double(file.start_time) / AV_TIME_BASE;
    std::unique_ptr<MediaTrack> track(new MediaTrack(*file.streams[index], origin));
    AVCodecContext* decoder = track->decoder = FFMPEG(avcodec_alloc_context3)(codec);
    // From here on a failure returns null, and the track's destructor frees what has been
    // allocated so far.
    if (!decoder || !track->frame ||
        FFMPEG(avcodec_parameters_to_context)(decoder, track->stream.codecpar) < 0)
        return nullptr;
    decoder->pkt_timebase = track->stream.time_base;
    return FFMPEG(avcodec_open2)(decoder, codec, nullptr) < 0 ? nullptr : std::move(track);
}

MediaTrack::~MediaTrack() {
    FFMPEG(swr_free)(&resampler);
    FFMPEG(sws_freeContext)(scaler);
    FFMPEG(av_frame_free)(&frame);
    FFMPEG(avcodec_free_context)(&decoder);
}

// A packet may give no frame or several, so the loop takes them until the decoder wants more or
// has ended.
void MediaTrack::decode(const AVPacket* packet, QList<MediaFrame>& frames) {
    FFMPEG(avcodec_send_packet)(decoder, packet);
    while (FFMPEG(avcodec_receive_frame)(decoder, frame) == 0) {
        MediaFrame made = decoder->codec_type == AVMEDIA_TYPE_AUDIO ? sound() : picture();
        const int64_t stamp = frame->best_effort_timestamp;
        // With a time base of 1/90000 and an origin of 1.4 s, stamp 216,000 becomes 2.4 - 1.4 = 1
        // s. A frame without a stamp follows the end of the one before.
        made.position = stamp == AV_NOPTS_VALUE ? nextPosition : stamp * av_q2d(stream.time_base) - origin;
        nextPosition = made.end();
        if (!made.samples.isEmpty() || !made.picture.isNull()) frames << made;
    }
}

void MediaTrack::restartAt(double position) {
    // Frames held back from before the jump would otherwise come out after it. It also lets a
    // decoder that was drained with a null packet take packets again.
    FFMPEG(avcodec_flush_buffers)(decoder);
    nextPosition = position;
}

MediaFrame MediaTrack::sound() {
    const auto [rate, channels] = MediaFrame::soundFormat;
    const std::tuple kind{frame->sample_rate, frame->format, frame->ch_layout.nb_channels};
    // The kind is remembered even when the setup fails: such sound then gives empty frames,
    // without a new attempt for each, until the kind changes.
    if (std::exchange(resampledKind, kind) != kind) {
        AVChannelLayout layout;
        FFMPEG(av_channel_layout_default)(&layout, channels);
        if (FFMPEG(swr_alloc_set_opts2)(&resampler, &layout, AV_SAMPLE_FMT_S16, rate, &frame->ch_layout,
                                        AVSampleFormat(frame->format), frame->sample_rate, 0, nullptr) < 0 ||
            FFMPEG(swr_init)(resampler) < 0)
            FFMPEG(swr_free)(&resampler);
    }
    if (!resampler) return {};
    // An upper bound, which counts samples the resampler still holds; the real count cuts the
    // buffer down afterwards.
    const int room = std::max(FFMPEG(swr_get_out_samples)(resampler, frame->nb_samples), 0);
    SoundSamples samples(qsizetype(room) * channels);
    auto* target = reinterpret_cast<uint8_t*>(samples.data());
    const int count = FFMPEG(swr_convert)(
        resampler, &target, room, const_cast<const uint8_t**>(frame->extended_data), frame->nb_samples);
    samples.resize(qsizetype(std::max(count, 0)) * channels);
    return {.duration = double(samples.size()) / MediaFrame::samplesASecond, .samples = samples};
}

MediaFrame MediaTrack::picture() {
    QSize size(frame->width, frame->height);
    // With a longestSide of 1000, 4000 x 3000 becomes 1000 x 750. Smaller pictures are never
    // enlarged.
    if (longestSide > 0 && std::max(size.width(), size.height()) > longestSide)
        size.scale(longestSide, longestSide, Qt::KeepAspectRatio);
    constexpr int spareColumns = 64; // the converter writes whole blocks of pixels
    QImage image(size.width() + spareColumns, size.height(), QImage::Format_RGB32);
    // Gives the same scaler back while sizes and format stay the same, and otherwise replaces it.
    scaler = FFMPEG(sws_getCachedContext)(scaler, frame->width, frame->height, AVPixelFormat(frame->format),
                                          size.width(), size.height(), AV_PIX_FMT_RGB32, SWS_BILINEAR,
                                          nullptr, nullptr, nullptr);
    if (image.isNull() || !scaler) return {};
    uint8_t* const planes[4]{image.bits()};
    const int strides[4]{int(image.bytesPerLine())};
    FFMPEG(sws_scale)(scaler, frame->data, frame->linesize, 0, frame->height, planes, strides);
    constexpr double usualDuration = 1.0 / 25;
    // The copy cuts the spare columns off before the turn, which would otherwise move them to
    // another edge.
    return {.kind = isArtwork() ? MediaFrame::Artwork : MediaFrame::Video,
            .duration =
                frame->pkt_duration > 0 ? frame->pkt_duration * av_q2d(stream.time_base) : usualDuration,
            .picture = image.copy(QRect({}, size)).transformed(preferredTransform(stream))};
}
