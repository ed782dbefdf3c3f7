#include "platform/services/VideoFrames.h"

#include "platform/core/Log.h"

#include <QLibrary>
#include <QScopeGuard>
#include <QTransform>

extern "C" {
#include <libavcodec/avcodec.h>
#include <libavformat/avformat.h>
#include <libswscale/swscale.h>
}

// FFmpeg is loaded when it is first needed. Linked in, it would bring some 130 libraries into every start.
#define FFMPEG(function) reinterpret_cast<decltype(&function)>(resolve(#function))

namespace {
// Each of the two also has the functions of the libraries that it uses.
QFunctionPointer resolve(const char* name) {
    const QFunctionPointer function = QLibrary::resolve("avformat", LIBAVFORMAT_VERSION_MAJOR, name);
    return function ? function : QLibrary::resolve("swscale", LIBSWSCALE_VERSION_MAJOR, name);
}

bool decodeFirstFrame(AVFormatContext* file, const AVStream& track, AVFrame* frame) {
    const AVCodec* codec = FFMPEG(avcodec_find_decoder)(track.codecpar->codec_id);
    AVCodecContext* decoder = FFMPEG(avcodec_alloc_context3)(codec);
    AVPacket* packet = FFMPEG(av_packet_alloc)();
    const auto release = qScopeGuard([&] {
        FFMPEG(av_packet_free)(&packet);
        FFMPEG(avcodec_free_context)(&decoder);
    });
    if (!codec || !decoder || !packet || FFMPEG(avcodec_parameters_to_context)(decoder, track.codecpar) < 0 ||
        FFMPEG(avcodec_open2)(decoder, codec, nullptr) < 0)
        return false;

    while (FFMPEG(av_read_frame)(file, packet) >= 0) {
        if (packet->stream_index == track.index) FFMPEG(avcodec_send_packet)(decoder, packet);
        FFMPEG(av_packet_unref)(packet);
        if (FFMPEG(avcodec_receive_frame)(decoder, frame) == 0) return true;
    }
    FFMPEG(avcodec_send_packet)(decoder, nullptr); // it may hold frames back until the end
    return FFMPEG(avcodec_receive_frame)(decoder, frame) == 0;
}

QImage imageOf(const AVFrame& frame) {
    constexpr int spareColumns = 64; // the converter writes whole blocks of pixels
    QImage image(frame.width + spareColumns, frame.height, QImage::Format_RGB32);
    if (image.isNull()) return {};
    SwsContext* converter =
        FFMPEG(sws_getContext)(frame.width, frame.height, AVPixelFormat(frame.format), frame.width,
                               frame.height, AV_PIX_FMT_RGB32, SWS_BILINEAR, nullptr, nullptr, nullptr);
    if (!converter) return {};
    uint8_t* const planes[4]{image.bits()};
    const int strides[4]{int(image.bytesPerLine())};
    FFMPEG(sws_scale)(converter, frame.data, frame.linesize, 0, frame.height, planes, strides);
    FFMPEG(sws_freeContext)(converter);
    return image.copy(0, 0, frame.width, frame.height);
}

// A camera that was held upright stores its pictures lying, and says so in a matrix of fixed-point numbers.
QTransform preferredTransform(const AVStream& track) {
    const auto* matrix = reinterpret_cast<const int32_t*>(
        FFMPEG(av_stream_get_side_data)(&track, AV_PKT_DATA_DISPLAYMATRIX, nullptr));
    if (!matrix) return {};
    const auto at = [matrix](int index) { return matrix[index] / 65536.0; };
    return {at(0), at(1), at(3), at(4), 0, 0};
}
}

QImage VideoFrames::firstFrame(const QString& path) {
    if (!FFMPEG(avformat_open_input) || !FFMPEG(sws_scale)) {
        LogError("FFmpeg is not installed");
        return {};
    }
    FFMPEG(av_log_set_level)(AV_LOG_QUIET);
    AVFormatContext* file = nullptr;
    AVFrame* frame = FFMPEG(av_frame_alloc)();
    const auto release = qScopeGuard([&] {
        FFMPEG(av_frame_free)(&frame);
        FFMPEG(avformat_close_input)(&file);
    });
    const QByteArray address = "file:" + path.toUtf8(); // no path is taken for another protocol's address
    if (!frame || FFMPEG(avformat_open_input)(&file, address.constData(), nullptr, nullptr) < 0 ||
        FFMPEG(avformat_find_stream_info)(file, nullptr) < 0)
        return {};
    const int track = FFMPEG(av_find_best_stream)(file, AVMEDIA_TYPE_VIDEO, -1, -1, nullptr, 0);
    if (track < 0 || !decodeFirstFrame(file, *file->streams[track], frame)) return {};
    return imageOf(*frame).transformed(preferredTransform(*file->streams[track]));
}
