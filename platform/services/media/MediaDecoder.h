#pragma once

#include "platform/services/media/MediaFrame.h"
#include "platform/services/media/MediaSource.h"

#include <atomic>

class FileHost;
struct MediaCall;

// Reads a medium into frames, by a program of its own (FileHost). Its calls wait for that, for disk and
// network: one thread at a time makes them.
class MediaDecoder {
public:
    explicit MediaDecoder(const MediaSource& source, int longestSide = 0); // of pictures; 0: as they are
    ~MediaDecoder();

    bool open();
    void interrupt() { isInterrupted = true; } // from any thread, for good

    bool hasAudio() const { return hasAudio_; }
    bool hasVideo() const { return hasVideo_; }
    double duration() const { return duration_; } // 0 when it is not known
    bool isAtEnd() const { return hasEnded; }
    const QString& error() const { return error_; } // why it has ended too early

    QList<MediaFrame> decodeFrames(double minDuration); // none only at the end
    void setPosition(double seconds);                   // the next frame is the one that holds then

private:
    bool ask(MediaCall& call);
    bool fail(const QString& reason);
    MediaFrame frameOf(const MediaCall& answer) const;

    const MediaSource source;
    const int longestSide;
    std::atomic<bool> isInterrupted = false;
    std::unique_ptr<FileHost> host;
    bool hasAudio_ = false, hasVideo_ = false;
    double duration_ = 0;
    bool hasEnded = false;
    QString error_;
};
