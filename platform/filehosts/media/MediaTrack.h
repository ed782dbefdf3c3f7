#pragma once

#include "platform/filehosts/Questions.h"
#include "platform/filehosts/media/MediaCall.h"

#include <memory>
#include <optional>
#include <tuple>
#include <vector>

extern "C" {
#include <libavcodec/avcodec.h>
#include <libavformat/avformat.h>
#include <libswresample/swresample.h>
#include <libswscale/swscale.h>
}

// Makes frames of the packets of a medium's sound or of its pictures.
class MediaTrack {
public:
    static const char* const decoders; // that may be used

    static std::unique_ptr<MediaTrack> best(AVFormatContext& file, AVMediaType type); // null without one
    ~MediaTrack();

    int index() const { return stream.index; }
    bool isArtwork() const { return stream.disposition & AV_DISPOSITION_ATTACHED_PIC; }
    void decode(const AVPacket* packet); // null: gives what it has held back
    void restartAt(double position);

    bool hasFrame(); // finds the next one
    // Answers with that frame, unless it ends before the start or nobody could see or hear it.
    bool giveFrame(double start, int longestSide, Questions& questions);

private:
    MediaTrack(const AVStream& stream, double origin) : stream(stream), origin(origin) {}
    bool giveSound(MediaCall& call, Questions& questions);
    bool givePicture(MediaCall& call, int longestSide, Questions& questions);

    const AVStream& stream;
    const double origin;
    double nextPosition = 0;             // for a frame that doesn't know its own
    std::optional<double> givenPosition; // of the picture before
    AVCodecContext* decoder = nullptr;
    AVFrame* frame = av_frame_alloc();
    SwsContext* scaler = nullptr;
    SwrContext* resampler = nullptr;
    std::tuple<int, int, int> resampledKind; // a stream may change its rate, format or channels
    std::vector<std::uint8_t> bytes;         // of the latest frame
};
