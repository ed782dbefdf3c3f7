#pragma once

#include "platform/core/Queue.h"
#include "platform/services/media/MediaPlayback.h"

// The one player of the audio and video in books: starting a medium stops the one before. Main thread only.
class ZQMediaPlayer : public Object {
    Q_OBJECT
    OBSERVED(int, status, setStatus)
    OBSERVED(double, mediaDuration, setMediaDuration)
    OBSERVED(double, playedMediaDuration, setPlayedMediaDuration) // each second; at the end the duration
public:
    enum Status { Stopped, Playing, Paused };

    static ZQMediaPlayer& sharedMediaPlayer();

    void playMediaWithFilePath(const QString& pathOrAddress);
    void play();
    void pause();
    void stop();
    void seekToTime(double seconds); // to the whole second

    MediaPlayback* player() const { return playback.get(); } // null without a medium
    Q_SIGNAL void failed();                                  // it has stopped

private:
    ZQMediaPlayer() = default;
    void followPosition();
    void didPlayToEnd();
    void didFail(const QString& reason);

    Queue assetLoadQueue{"com.velmora.assetLoadQueue"};
    Ref<MediaPlayback> playback;
};
