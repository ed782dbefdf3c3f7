#pragma once

#include "platform/core/Queue.h"
#include "platform/services/media/MediaFrame.h"
#include "platform/services/media/MediaSource.h"

class MediaDecoder;

// One medium being played, used on the main thread. It is decoded a little ahead on a queue. Its sound is its
// clock: where it has none, silence is played. When the decoder falls behind, all waits and then goes on.
class MediaPlayback : public Actor {
    Q_OBJECT
public:
    explicit MediaPlayback(const MediaSource& source, Queue& queue = Queue::background()); // opens it, paused
    ~MediaPlayback() override;

    void play() { sound->play(); }
    void pause() { sound->pause(); }
    void seekToTime(double seconds);
    void setVolume(double volume) { sound->volume = volume; }

    double duration() const { return duration_; } // 0 while it is not known
    double position() const { return startPosition + sound->position(); }
    bool hasEnded() const { return isDecoded && sound->secondsWaiting() == 0; }
    const QImage& picture() const { return shown.picture; }

    Q_SIGNAL void ready();
    Q_SIGNAL void advanced();
    Q_SIGNAL void pictureChanged();
    Q_SIGNAL void ended();
    Q_SIGNAL void failed(const QString& reason);

private:
    struct Batch;
    void decodeAhead();
    void take(const Batch& batch);
    void addPicture(MediaFrame frame);
    void addSound(const MediaFrame& frame);
    void addSilenceUntil(double time);
    void follow();
    double soundEnd() const { return position() + sound->secondsWaiting(); }

    Queue& queue;
    const std::shared_ptr<MediaDecoder> decoder;
    const Ref<SoundStream> sound = make<SoundStream>(MediaFrame::soundFormat);
    QList<MediaFrame> pictures; // still to be shown
    MediaFrame shown{.position = -1};
    double latestClaim = 0; // where a picture said that it was
    double duration_ = 0;
    double startPosition = 0;
    bool isOpen = false;
    bool hasVideo = false;
    bool wantsSeek = false;
    bool isDecoding = false;
    bool isDecoded = false;
};
