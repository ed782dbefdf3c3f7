#pragma once

#include "platform/core/NotificationCenter.h"

#include <QImage>

// Its user info has a bool under AudioSessionInterruptionBeganKey: false when the interruption has ended.
inline const QString AudioSessionInterruptionNotification = "AudioSessionInterruptionNotification";
inline const QString AudioSessionInterruptionBeganKey = "began";

// The application's sound as others see it. The desktop shows what is playing and hands its media keys over
// (DesktopPlayer.h). A desk has no calls: tests play the interruptions. Main thread only.
class AudioSession {
public:
    enum Category { Ambient, Playback };
    enum Command { Play, Pause, TogglePlayPause, Stop, NextTrack, PreviousTrack };
    struct NowPlaying {
        QString title, artist;
        QImage artwork;
        std::function<void(Command)> remoteControl; // answers the desktop
    };

    static AudioSession& shared();

    Category category = Ambient;
    bool isActive() const { return active; }
    void setActive(bool isActive); // false also while it pauses
    const std::optional<NowPlaying>& nowPlaying() const { return playing; }
    void setNowPlaying(const std::optional<NowPlaying>& item);

    void beginInterruption() { announceInterruption(true); }
    void endInterruption() { announceInterruption(false); }

private:
    void announceInterruption(bool began);

    bool active = false;
    std::optional<NowPlaying> playing;
};
