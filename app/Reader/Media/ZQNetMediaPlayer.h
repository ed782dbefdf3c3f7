#pragma once

#include "platform/core/Queue.h"
#include "platform/services/media/MediaFrame.h"

class MediaDecoder;

// Plays the sound of a file or a web address out of a buffer of decoded frames; pictures only give the time.
// It plays for as long as it is kept. Main thread only.
class ZQNetMediaPlayer : public Object {
public:
    enum Status { Stopped, Playing, Paused };
    struct Parameters {
        std::optional<double> minBufferedDuration, maxBufferedDuration;
    };

    ZQNetMediaPlayer() = default;
    ZQNetMediaPlayer(const QString& contentPath, const Parameters& parameters); // plays once it is open
    ~ZQNetMediaPlayer() override;

    static ZQNetMediaPlayer& sharedMediaPlayer();
    [[nodiscard]] Ref<ZQNetMediaPlayer> playMediaWithFilePath(const QString& path) const;

    void play();
    void pause();
    void updatePosition(double seconds, bool playMode);

    Status status() const { return status_; }
    double moviePosition() const { return position; }
    double minBufferedDuration() const { return minBuffered; }
    double maxBufferedDuration() const { return maxBuffered; }
    const QImage& artwork() const { return artworkFrame; }

private:
    void didOpen(const Parameters& parameters);
    void asyncDecodeFrames();
    bool addFrames(const QList<MediaFrame>& frames); // whether to decode on
    double bufferedDuration() const;
    void tickAfter(double seconds);
    void tick();
    double tickCorrection();
    double presentFrame();
    void fillSound();

    std::shared_ptr<MediaDecoder> decoder;
    const Ref<SoundStream> sound = make<SoundStream>(MediaFrame::soundFormat);
    QList<MediaFrame> videoFrames, audioFrames;
    QImage artworkFrame;
    Status status_ = Stopped;
    bool isNetwork = false, hasVideo = false, hasAudio = false;
    bool decoding = false, isAtEnd = false;
    double duration = 0, position = 0;
    double minBuffered = 0, maxBuffered = 0;
    std::optional<double> wantedPosition; // for the next pass
    std::optional<double> tickCorrectionTime;
    double tickCorrectionPosition = 0;
    Subscription nextTick;
};
