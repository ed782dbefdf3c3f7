#pragma once

#include "platform/services/sound/SoundStream.h"

#include <QImage>

// A piece of a decoded medium. Times are seconds from its beginning.
struct MediaFrame {
    enum Kind { Audio, Video, Artwork };
    static constexpr SoundFormat soundFormat{44100, 2};

    Kind kind = Audio;
    double position = 0;
    double duration = 0;
    SoundSamples samples;
    QImage picture; // turned as it is to be shown

    double end() const { return position + duration; }
};
