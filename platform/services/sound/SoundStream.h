#pragma once

#include "platform/core/Timer.h"

#include <QList>

#include <memory>

class SoundCard;

struct SoundFormat {
    int sampleRate = 44100;
    int channels = 2;
};
using SoundSamples = QList<qint16>; // the channels take turns

// The one way to the loudspeaker, used on the main thread. Several streams sound at once. Without a sound
// card a stream takes the same time, silently.
class SoundStream : public Actor {
    Q_OBJECT
public:
    explicit SoundStream(const SoundFormat& format);
    ~SoundStream() override;

    const SoundFormat format;
    double volume = 1;

    void append(const SoundSamples& samples);
    void play(); // a new stream waits for this
    void pause();
    void clear(); // drops what has not been heard; the position is 0 again
    void setAdvancesPerSecond(int count);

    bool isPlaying() const { return playing; }
    double position() const { return double(heardFrames) / format.sampleRate; } // seconds heard
    double secondsWaiting() const { return double(waitingFrames()) / format.sampleRate; }

    Q_SIGNAL void advanced(); // 25 times a second or as often as set, while something is heard
    Q_SIGNAL void drained();  // all has been heard; what is appended later is played at once

private:
    qsizetype waitingFrames() const { return waiting.size() / format.channels; }
    void run();
    void keepTime();
    void halt();
    void tick();
    void feedCard();
    SoundSamples atVolume(qsizetype firstFrame, qsizetype frames) const;

    SoundSamples waiting;
    qsizetype framesOnCard = 0; // the first of those that wait
    qint64 heardFrames = 0;
    double lastTick = 0;
    int advancesPerSecond = 25;
    bool playing = false;
    Ref<Timer> ticker;
    std::unique_ptr<SoundCard> card;
};
