/*
 * Plays a book's audio through MediaPage and keeps the system's audio session in step with it.
 * playAudio announces itself and asks for the file, and startPlayFile then starts the player,
 * opens the session and shows the book as playing. Commands from the desktop go through the same
 * methods as the page's buttons.
 */
#include "app/Reader/Media/ZQAudioPlayerViewController.h"

#include "app/Reader/Media/Notifications.h"
#include "app/Reader/Media/NowPlaying.h"
#include "app/ZQ50UI/Widgets/ZQHUD.h"
#include "platform/core/Classes.h"
#include "platform/core/network/Reachability.h"

REGISTER_CLASS(ZQAudioPlayerViewController)

void ZQAudioPlayerViewController::viewDidLoad() {
    MediaPage::viewDidLoad();
    // A path set before the view loads starts here. Later ones come straight to playAudio.
    if (!audioFilePath.isEmpty()) playAudio(audioFilePath);
}

void ZQAudioPlayerViewController::playAudio(const QString& source) {
    post(kZQAudioPlayerWillPlayAudioNotification);
    audioFilePath = source;
    handleFile(source);
}

void ZQAudioPlayerViewController::startPlayFile(const QString& path) {
    // Checked before playFile, so the player is not touched without a network. Files copied out of
    // the book don't need one.
    if (isHttpUrl && !Reachability::shared().isReachable()) return giveUp("无可用的网络！");
    playFile(path);
    AudioSession::shared().category = AudioSession::Playback;
    AudioSession::shared().setActive(true);
    showAsPlaying(*book, this, [this](AudioSession::Command command) { remoteControlReceived(command); });
}

void ZQAudioPlayerViewController::remoteControlReceived(AudioSession::Command command) {
    if (command == AudioSession::Stop) return stopBtnClicked();
    const bool wants = command == AudioSession::TogglePlayPause ||
                       command == (isPlaying() ? AudioSession::Pause : AudioSession::Play);
    if (wants) playBtnClicked();
}

void ZQAudioPlayerViewController::stop() {
    AudioSession::shared().setNowPlaying({});
    // MediaPage::stop disconnects from the player before stopping it, so updatePlayStatus won't
    // run and the session has to be closed here.
    AudioSession::shared().setActive(false);
    MediaPage::stop();
}

void ZQAudioPlayerViewController::stopBtnClicked() {
    stop();
    finish();
}

void ZQAudioPlayerViewController::updatePlayStatus() {
    playBtn->setImage(UIImage::imageNamed(isPlaying() ? "pause" : "play"));
    playBtn->accessibilityLabel = isPlaying() ? "暂停" : "播放";
    AudioSession::shared().setActive(isPlaying());
    statusLabel->setText(isPlaying() ? "正在播放" : "暂停中");
}

void ZQAudioPlayerViewController::giveUp(const QString& message) {
    ZQHUD::alertWithMessage(message);
    post(kZQAudioPlayerStopPlayAudioNotification);
}

#include "moc_ZQAudioPlayerViewController.cpp"
