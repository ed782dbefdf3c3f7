/*
 * Keeps the one record of what is playing and whether it is active, and passes both to the desktop
 * whenever either is set; interruptions go out as notifications with a bool that tells start from
 * end.
 */
#include "platform/services/sound/AudioSession.h"

#include "platform/services/sound/DesktopPlayer.h"

AudioSession& AudioSession::shared() {
    static AudioSession session;
    return session;
}

void AudioSession::setActive(bool isActive) {
    active = isActive;
    DesktopPlayer::show(playing, active);
}

void AudioSession::setNowPlaying(const std::optional<NowPlaying>& item) {
    playing = item;
    DesktopPlayer::show(playing, active);
}

void AudioSession::announceInterruption(bool began) {
    NotificationCenter::shared().post(AudioSessionInterruptionNotification, nullptr,
                                      {{AudioSessionInterruptionBeganKey, began}});
}
