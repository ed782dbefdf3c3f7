#pragma once

#include <cstdint>

// What the application asks mediahost, and its answer. The program has no file: while it works on a question
// it may answer that it wants bytes, and goes on when it has got them.
struct MediaCall {
    enum Kind { Open, Seek, NextFrame, TakeBytes };
    enum Result { Done, AtEnd, Failed, WantsBytes };
    enum FrameKind { Audio, Video, Artwork };
    static constexpr int sampleRate = 44100, channels = 2; // of all sound, whose samples have 16 bits
    static constexpr double briefest = 1.0 / 75; // picture: a screen shows 60 a second, and times are rounded

    Kind kind;
    Result result;
    char error[64];

    // Of the medium. The first two come with the question; the size is -1 when it isn't known.
    int longestSide; // of pictures; 0: as they are
    std::int64_t size;
    bool hasAudio, hasVideo;
    double duration; // 0 when it is not known

    // Where to go; the frame's place.
    double position;
    FrameKind frameKind;
    double frameDuration;
    int width, height;
    double turn[4]; // how the picture is to be turned, as a matrix

    // What it wants of the medium, or gets.
    std::int64_t location;
    int length; // also of the frame: its bytes lie behind the page
};
