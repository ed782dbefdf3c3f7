/*
 * Each sound name gets one player, made by prepareSound at the latest when playSound needs it, and
 * kept in audioPlayers until stopSound or a failure removes it. The end of a sound comes back
 * through didFinishPlaying, which starts a repeated one over and tells the observers about the
 * others.
 */
#include "app/Common/AudioManager.h"

#include "platform/core/Bundle.h"
#include "platform/services/media/MediaPlayback.h"

AudioManager::AudioManager() = default;
AudioManager::~AudioManager() = default;

AudioManager& AudioManager::getAudioManager() {
    static auto* manager = ::new AudioManager;
    return *manager;
}

void AudioManager::removeObserver(const SoundObserver* observer) {
    // Observers that have died are dropped in the same pass.
    observers.removeIf([&](const Weak<SoundObserver>& known) { return !known || known.get() == observer; });
}

void AudioManager::prepareSound(const QString& name) {
    if (name.isEmpty() || audioPlayers.contains(name)) return;
    const QString path = Bundle::pathForResource(name);
    if (path.isEmpty()) return;
    const auto player = make<MediaPlayback>(MediaSource::at(path));
    connect(player.get(), &MediaPlayback::ended, this, [this, name] { didFinishPlaying(name); });
    connect(player.get(), &MediaPlayback::failed, this, [this, name] { stopSound(name); });
    audioPlayers.insert(name, {player});
}

void AudioManager::playSound(const QString& name, bool repeat, double volume) {
    prepareSound(name);
    if (!audioPlayers.contains(name)) return;
    Sound& sound = audioPlayers[name];
    sound.repeats |= repeat;
    sound.player->setVolume(volume);
    // A finished player is kept, so it must be wound back before it can be heard again.
    if (sound.player->hasEnded()) sound.player->seekToTime(0);
    sound.player->play();
}

void AudioManager::stopSound(const QString& name) { audioPlayers.remove(name); }

void AudioManager::didFinishPlaying(const QString& name) {
    // A copy, so that the player lives on here even if an observer calls stopSound.
    const Sound sound = audioPlayers.value(name);
    if (sound.repeats) return sound.player->seekToTime(0);
    sound.player->pause();
    // The list is copied too, since an observer may remove itself while it is being told.
    for (const Weak<SoundObserver>& observer : QList(observers))
        if (observer) observer->onSoundFinishedPlaying(name);
}
