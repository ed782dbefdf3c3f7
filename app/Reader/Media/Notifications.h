#pragma once

#include <QString>

// Their object is the page that is about to play, or that can't.
inline const QString kZQAudioPlayerWillPlayAudioNotification = "kZQAudioPlayerWillPlayAudioNotification";
inline const QString kZQAudioPlayerStopPlayAudioNotification = "kZQAudioPlayerStopPlayAudioNotification";
inline const QString kZQVideoPlayerWillPlayVideoNotification = "kZQVideoPlayerWillPlayVideoNotification";
inline const QString kZQVideoPlayerStopPlayVideoNotification = "kZQVideoPlayerStopPlayVideoNotification";
