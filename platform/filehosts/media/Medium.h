#pragma once

#include "platform/filehosts/Questions.h"
#include "platform/filehosts/media/MediaTrack.h"

// The film or sound of this program, which ends with it.
class Medium {
public:
    explicit Medium(Questions& questions) : questions(questions), call(questions.call<MediaCall>()) {}

    void answer();

private:
    int open();
    int openInput();
    int seek(double seconds);
    int findFrame();
    int decodeMore();
    static int readBytes(void* medium, std::uint8_t* buffer, int length);
    static std::int64_t seekBytes(void* medium, std::int64_t offset, int whence);

    Questions& questions;
    MediaCall& call; // the question, and the answer
    int longestSide = 0;
    std::int64_t size = 0, location = 0; // in bytes
    AVIOContext* bytes = nullptr;
    AVFormatContext* file = nullptr;
    std::unique_ptr<MediaTrack> audio, video;
    double startPosition = 0;
    bool hasEnded = false, hasDecoded = false;
};
