#pragma once

#include "platform/services/media/FFmpeg.h"
#include "platform/services/media/MediaFrame.h"

// Makes frames of the packets of a medium's sound or of its pictures.
class MediaTrack {
public:
    static std::unique_ptr<MediaTrack> best(AVFormatContext& file, AVMediaType type); // null without one
    ~MediaTrack();

    int longestSide = 0; // larger pictures are scaled down; 0: none is

    int index() const { return stream.index; }
    bool isArtwork() const { return stream.disposition & AV_DISPOSITION_ATTACHED_PIC; }
    void decode(const AVPacket* packet, QList<MediaFrame>& frames); // null: gives what it has held back
    void restartAt(double position);

private:
    MediaTrack(const AVStream& stream, double origin) : stream(stream), origin(origin) {}
    MediaFrame sound();
    MediaFrame picture();

    const AVStream& stream;
    const double origin;
    double nextPosition = 0; // for a frame that doesn't know its own
    AVCodecContext* decoder = nullptr;
    AVFrame* frame = FFMPEG(av_frame_alloc)();
    SwsContext* scaler = nullptr;
    SwrContext* resampler = nullptr;
    std::tuple<int, int, int> resampledKind; // a stream may change its rate, format or channels
};
