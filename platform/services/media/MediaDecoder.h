#pragma once

#include "platform/services/media/MediaFrame.h"
#include "platform/services/media/MediaSource.h"

#include <atomic>

struct AVFormatContext;
struct AVIOContext;
class MediaTrack;

// Reads a medium into frames. Its calls wait for disk and network: one thread at a time makes them.
class MediaDecoder {
public:
    explicit MediaDecoder(const MediaSource& source, int longestSide = 0); // of pictures; 0: as they are
    ~MediaDecoder();

    bool open();
    void interrupt() { isInterrupted = true; } // from any thread, for good

    bool hasAudio() const { return bool(audio); }
    bool hasVideo() const;
    double duration() const; // 0 when it is not known
    bool isAtEnd() const { return hasEnded; }
    const QString& error() const { return error_; } // why it has ended too early

    QList<MediaFrame> decodeFrames(double minDuration); // none only at the end
    void setPosition(double seconds);                   // the next frame is the one that holds then

private:
    int openInput();
    void close();
    void decodePacket(QList<MediaFrame>& frames);
    bool fail(int code);
    static int readBytes(void* decoder, uint8_t* buffer, int length);
    static int64_t seekBytes(void* decoder, int64_t offset, int whence);

    const MediaSource source;
    const int longestSide;
    std::atomic<bool> isInterrupted = false;
    AVIOContext* bytes = nullptr;
    qint64 byteOffset = 0;
    AVFormatContext* file = nullptr;
    std::unique_ptr<MediaTrack> audio, video;
    double startPosition = 0;
    bool hasDecoded = false;
    bool hasEnded = false;
    QString error_;
};
