/*
 * Wraps one MediaPlayback at a time and turns its signals into observed values: status, duration
 * and played time. Starting a medium stops the former one, builds a source from a web address or a
 * local file, connects the signals and then plays. Pages watch the values and don't need to know
 * the playback itself.
 */
#include "app/Reader/Media/ZQMediaPlayer.h"

#include "app/Reader/Media/ZQMediaDataDecoder.h"
#include "platform/core/Log.h"

namespace {
MediaSource sourceOfMedium(const QString& pathOrAddress) {
    if (MediaSource::isWebAddress(pathOrAddress)) return MediaSource::at(pathOrAddress);
    // The function below shares the decoder, so the file stays open for as long as the source can
    // ask for data. A file that can't be opened gives a source of size 0.
    const auto file = std::make_shared<ZQMediaDataDecoder>(pathOrAddress);
    return MediaSource::ofSize(file->fileSize(), [file](qint64 location, qint64 length) {
        return file->dataInRange(location, length);
    });
}
}

ZQMediaPlayer& ZQMediaPlayer::sharedMediaPlayer() {
    static auto* player = ::new ZQMediaPlayer;
    return *player;
}

void ZQMediaPlayer::playMediaWithFilePath(const QString& pathOrAddress) {
    stop();
    playback = make<MediaPlayback>(sourceOfMedium(pathOrAddress), assetLoadQueue);
    connect(player(), &MediaPlayback::ready, this, [this] { setMediaDuration(playback->duration()); });
    connect(player(), &MediaPlayback::advanced, this, &ZQMediaPlayer::followPosition);
    connect(player(), &MediaPlayback::ended, this, &ZQMediaPlayer::didPlayToEnd);
    connect(player(), &MediaPlayback::failed, this, &ZQMediaPlayer::didFail);
    play();
}

void ZQMediaPlayer::play() {
    if (playback) playback->play();
    setStatus(Playing);
}

void ZQMediaPlayer::pause() {
    if (playback) playback->pause();
    setStatus(Paused);
}

void ZQMediaPlayer::stop() {
    // Disconnected before it is released, so a late signal of the former medium can't change the
    // values of the next one.
    if (playback) playback->disconnect(this);
    playback = nullptr;
    setStatus(Stopped);
    setMediaDuration(0);
    setPlayedMediaDuration(0);
}

void ZQMediaPlayer::seekToTime(double seconds) {
    if (!playback) return;
    playback->seekToTime(std::floor(seconds));
    // Shows the new position at once, without waiting for the playback to advance.
    followPosition();
}

// A duration may be a guess, and too short: only the end itself is announced as the end.
void ZQMediaPlayer::followPosition() {
    const double position = playback->position();
    // Whole seconds are compared, so going from 12.1 to 12.9 changes nothing and observers aren't
    // woken for it.
    if (int(position) == int(playedMediaDuration())) return;
    // With a guessed duration of 60, a position of 60.4 is held back. The played time stays below
    // the duration and MediaPage doesn't take it for the end.
    if (mediaDuration() <= 0 || position < mediaDuration()) setPlayedMediaDuration(position);
}

void ZQMediaPlayer::didPlayToEnd() {
    // If the duration was never known, the position at the end takes its place. It must be set
    // before the played time, which is copied from it.
    if (mediaDuration() <= 0) setMediaDuration(playback->position());
    setPlayedMediaDuration(double(mediaDuration()));
}

void ZQMediaPlayer::didFail(const QString& reason) {
    LogInfo("AudioPlayerError:%1", reason);
    // Stopping comes before the signal, so a receiver that starts another medium doesn't have it
    // stopped here.
    stop();
    emit failed();
}

#include "moc_ZQMediaPlayer.cpp"
