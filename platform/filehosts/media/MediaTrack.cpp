/*
 * Turns the packets of one stream into sound or pictures of one fixed form and puts them behind
 * the shared page. best picks the stream and opens its decoder; then decode takes packets in,
 * hasFrame fetches a decoded frame into the track's one AVFrame, and giveFrame works out its place
 * in time and drops it or hands it to giveSound or givePicture. These convert it and fill in the
 * MediaCall. After a jump in the file, restartAt has to come before the next packet.
 */
#include "platform/filehosts/media/MediaTrack.h"

#include <algorithm>
#include <cmath>
#include <cstring>
#include <utility>

namespace {

constexpr int mostPoints = 40'000'000; // the largest screens have 33 million

#if LIBAVUTIL_VERSION_MAJOR < 58 // of Debian 12
std::int64_t durationOf(const AVFrame& frame) { return frame.pkt_duration; }
const void* matrixOf(const AVStream& stream) {
    return av_stream_get_side_data(&stream, AV_PKT_DATA_DISPLAYMATRIX, nullptr);
}
#else
std::int64_t durationOf(const AVFrame& frame) { return frame.duration; }
const void* matrixOf(const AVStream& stream) {
    const AVCodecParameters& codec = *stream.codecpar;
    const AVPacketSideData* found =
        av_packet_side_data_get(codec.coded_side_data, codec.nb_coded_side_data, AV_PKT_DATA_DISPLAYMATRIX);
    return found ? found->data : nullptr;
}
#endif

// A camera that was held upright stores its pictures lying, and says so in a matrix of fixed-point numbers.
void findTurn(const AVStream& stream, double (&turn)[4]) {
    // The matrix is 3 by 3, row by row, with 65536 for 1; places 0, 1, 3 and 4 are its turning
    // part. Without a matrix the picture stays as it is.
    const auto* matrix = static_cast<const std::int32_t*>(matrixOf(stream));
    const auto at = [matrix](int index) { return std::clamp(matrix[index] / 65536.0, -1.0, 1.0); };
    const double values[]{matrix ? at(0) : 1, matrix ? at(1) : 0, matrix ? at(3) : 0, matrix ? at(4) : 1};
    std::ranges::copy(values, turn);
}

// As large as fits into a square, with its proportions.
void fit(int& width, int& height, int side) {
    if (side <= 0 || std::max(width, height) <= side) return;
    // 1920 × 1080 into 1280: at full height it would be 2275 wide, too much, so it becomes 1280 ×
    // 720. The 64 bits keep the product from overflowing.
    const int narrower = int(std::int64_t(side) * width / height);
    if (narrower <= side) {
        width = narrower;
        height = side;
    } else {
        height = int(std::int64_t(side) * height / width);
        width = side;
    }
}

}

const char* const MediaTrack::decoders =
    "h264,hevc,av1,libdav1d,libaom-av1,vp8,vp9,libvpx,libvpx-vp9,mpeg4,msmpeg4v1,msmpeg4v2,msmpeg4,"
    "mpeg1video,"
    "mpeg2video,mpegvideo,h263,h263p,flv,vp6,vp6f,vp6a,wmv1,wmv2,wmv3,vc1,theora,mjpeg,png,"
    "mp3,mp3float,mp2,mp2float,mp1,mp1float,aac,aac_fixed,aac_latm,vorbis,libvorbis,opus,libopus,flac,alac,"
    "ac3,"
    "eac3,wmav1,wmav2,wmapro,amrnb,amrwb,libopencore_amrnb,libopencore_amrwb,speex,libspeex,nellymoser,"
    "pcm_u8,pcm_s8,pcm_s16le,pcm_s16be,pcm_s24le,pcm_s24be,pcm_s32le,pcm_s32be,pcm_f32le,pcm_f64le,pcm_alaw,"
    "pcm_mulaw,adpcm_ima_wav,adpcm_ms,adpcm_ima_qt,adpcm_swf";

std::unique_ptr<MediaTrack> MediaTrack::best(AVFormatContext& file, AVMediaType type) {
    constexpr int slowestSound = 2000; // samples a second
    const AVCodec* codec = nullptr;
    const int index = av_find_best_stream(&file, type, -1, -1, &codec, 0);
    if (index < 0) return nullptr;
    const double origin = file.start_time == AV_NOPTS_VALUE ? 0 : double(file.start_time) / AV_TIME_BASE;
    // The track owns the decoder from here on, so each early return below frees it.
    std::unique_ptr<MediaTrack> track(new MediaTrack(*file.streams[index], origin));
    const AVCodecParameters& parameters = *track->stream.codecpar;
    if (type == AVMEDIA_TYPE_AUDIO && parameters.sample_rate < slowestSound) return nullptr;
    AVCodecContext* decoder = track->decoder = avcodec_alloc_context3(codec);
    if (!decoder || avcodec_parameters_to_context(decoder, &parameters) < 0) return nullptr;
    decoder->pkt_timebase = track->stream.time_base;
    decoder->max_pixels = mostPoints;
    AVDictionary* options = nullptr;
    av_dict_set(&options, "codec_whitelist", decoders, 0);
    const int code = avcodec_open2(decoder, codec, &options);
    av_dict_free(&options);
    return code < 0 ? nullptr : std::move(track);
}

MediaTrack::~MediaTrack() {
    // Each of these takes null, as a track that best gives up has not got them all.
    swr_free(&resampler);
    sws_freeContext(scaler);
    av_frame_free(&frame);
    avcodec_free_context(&decoder);
}

// A failure is passed over, so that one damaged packet doesn't end the medium. Medium takes out
// the ready frames before it brings more, so the decoder has room.
void MediaTrack::decode(const AVPacket* packet) { avcodec_send_packet(decoder, packet); }

void MediaTrack::restartAt(double position) {
    // Also lets the decoder take packets again after the null that ended its stream.
    avcodec_flush_buffers(decoder);
    nextPosition = position;
    givenPosition.reset();
}

bool MediaTrack::hasFrame() { return avcodec_receive_frame(decoder, frame) == 0; }

bool MediaTrack::giveFrame(double start, int longestSide, Questions& questions) {
    const std::int64_t stamp = frame->best_effort_timestamp;
    const bool isSound = decoder->codec_type == AVMEDIA_TYPE_AUDIO;
    constexpr double usualDuration = 1.0 / 25;
    // Times count from the file's start: a stamp of 180000 in units of 1/90000 with an origin of
    // 1.4 gives 0.6 seconds.
    const double position =
        stamp == AV_NOPTS_VALUE ? nextPosition : stamp * av_q2d(stream.time_base) - origin;
    double duration = isSound                  ? double(frame->nb_samples) / frame->sample_rate
                      : durationOf(*frame) > 0 ? durationOf(*frame) * av_q2d(stream.time_base)
                                               : usualDuration;
    nextPosition = position + duration;
    // After a jump, decoding begins before the wanted place. For a start of 10, a frame at 9.5
    // lasting 0.04 is dropped, one at 9.98 is given.
    if (nextPosition <= start) return false;

    MediaCall& call = questions.call<MediaCall>();
    call.position = position;
    call.frameDuration = duration;
    return isSound ? giveSound(call, questions) : givePicture(call, longestSide, questions);
}

bool MediaTrack::giveSound(MediaCall& call, Questions& questions) {
    const std::tuple kind{frame->sample_rate, frame->format, frame->ch_layout.nb_channels};
    // The converter is made anew when the kind changes. If that fails it stays null, and further
    // frames of this kind give no sound.
    if (std::exchange(resampledKind, kind) != kind) {
        AVChannelLayout layout;
        av_channel_layout_default(&layout, MediaCall::channels);
        if (swr_alloc_set_opts2(&resampler, &layout, AV_SAMPLE_FMT_S16, MediaCall::sampleRate,
                                &frame->ch_layout, AVSampleFormat(frame->format), frame->sample_rate, 0,
                                nullptr) < 0 ||
            swr_init(resampler) < 0)
            swr_free(&resampler);
    }
    if (!resampler) return false;
    constexpr int sampleSize = 2 * MediaCall::channels;
    // An upper bound; count says how many came. 1024 samples at 48000 a second make about 941, and
    // the converter may hold some back.
    const int room = std::max(swr_get_out_samples(resampler, frame->nb_samples), 0);
    bytes.resize(std::size_t(room) * sampleSize);
    std::uint8_t* target = bytes.data();
    const int count = swr_convert(resampler, &target, room,
                                  const_cast<const std::uint8_t**>(frame->extended_data), frame->nb_samples);
    if (count <= 0) return false;
    call.frameKind = MediaCall::Audio;
    call.frameDuration = double(count) / MediaCall::sampleRate;
    call.length = questions.write(bytes.data(), std::size_t(count) * sampleSize);
    return true;
}

bool MediaTrack::givePicture(MediaCall& call, int longestSide, Questions& questions) {
    const bool isBrief = call.frameDuration < MediaCall::briefest;
    // At 120 pictures a second each lasts 0.0083: the one at 0 is given, that at 0.0083 dropped,
    // that at 0.0167 given.
    if (givenPosition && isBrief && std::abs(call.position - *givenPosition) < MediaCall::briefest)
        return false;
    int width = frame->width, height = frame->height;
    fit(width, height, longestSide);
    scaler = sws_getCachedContext(scaler, frame->width, frame->height, AVPixelFormat(frame->format), width,
                                  height, AV_PIX_FMT_RGB32, SWS_BILINEAR, nullptr, nullptr, nullptr);
    if (!scaler) return false;
    constexpr int spareColumns = 64; // the converter writes whole blocks of pixels
    const std::size_t row = std::size_t(width) * 4, writtenRow = row + spareColumns * 4;
    bytes.resize(writtenRow * std::size_t(height));
    std::uint8_t* const planes[4]{bytes.data()};
    const int strides[4]{int(writtenRow)};
    sws_scale(scaler, frame->data, frame->linesize, 0, frame->height, planes, strides);
    // Closes the gaps between the rows. With a width of 100, row 1 moves from byte 656 to 400. Old
    // and new place may overlap, hence memmove, and it goes from the top down, or a row would
    // overwrite one not yet moved.
    for (int y = 1; y < height; ++y)
        std::memmove(bytes.data() + y * row, bytes.data() + y * writtenRow, row);

    givenPosition = call.position;
    call.frameKind = isArtwork() ? MediaCall::Artwork : MediaCall::Video;
    call.width = width;
    call.height = height;
    findTurn(stream, call.turn);
    call.length = questions.write(bytes.data(), row * std::size_t(height));
    return true;
}
