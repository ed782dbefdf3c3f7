#pragma once

#include "platform/core/NotificationCenter.h"

#include <QImage>

// Its user info has a bool under AudioSessionInterruptionBeganKey: false when the interruption has ended.
inline const QString AudioSessionInterruptionNotification = "AudioSessionInterruptionNotification";
inline const QString AudioSessionInterruptionBeganKey = "began";

// What a phone knows of the application's sound. A desk has neither calls nor a lock screen: this only keeps
// what it is told, and tests play the interruptions.
struct AudioSession {
    enum Category { Ambient, Playback };
    struct NowPlaying {
        QString title, artist;
        QImage artwork;
    };

    static AudioSession& shared() {
        static AudioSession session;
        return session;
    }

    Category category = Ambient;
    bool isActive = false;
    std::optional<NowPlaying> nowPlaying;

    void beginInterruption() { announceInterruption(true); }
    void endInterruption() { announceInterruption(false); }

private:
    void announceInterruption(bool began) {
        NotificationCenter::shared().post(AudioSessionInterruptionNotification, nullptr,
                                          {{AudioSessionInterruptionBeganKey, began}});
    }
};
