/*
 * Callers name a sound, and the one shared manager keeps a player for it and reports its end to
 * the registered observers. Preparing a sound beforehand is optional, as playing it does the same.
 */
#pragma once

#include "platform/core/Weak.h"

#include <QMap>

class MediaPlayback;

// Held weakly by the manager: registering keeps no observer alive. It isn't told of the end of a
// repeated round or of stopSound.
class SoundObserver {
public:
    virtual ~SoundObserver() = default;
    virtual void onSoundFinishedPlaying(const QString& name) = 0;
};

// Plays the short sounds of the bundle, by their file names. Main thread only.
class AudioManager : public Object {
public:
    static AudioManager& getAudioManager();

    void addObserver(const Weak<SoundObserver>& observer) { observers << observer; }
    void removeObserver(const SoundObserver* observer);

    void prepareSound(const QString& name);
    void playSound(const QString& name, bool repeat, double volume); // once repeated, always until stopped
    void playSound(const QString& name, double volume) { playSound(name, false, volume); }
    void stopSound(const QString& name);

private:
    // Dropping this entry also forgets the repetition.
    struct Sound {
        Ref<MediaPlayback> player;
        bool repeats = false;
    };

    AudioManager();
    ~AudioManager() override;
    void didFinishPlaying(const QString& name);

    QMap<QString, Sound> audioPlayers;
    QList<Weak<SoundObserver>> observers;
};
