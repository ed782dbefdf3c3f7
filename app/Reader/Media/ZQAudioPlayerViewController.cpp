#include "app/Reader/Media/ZQAudioPlayerViewController.h"

#include "app/Reader/Media/Notifications.h"
#include "app/ZQ50UI/Widgets/ZQHUD.h"
#include "platform/core/Classes.h"
#include "platform/core/network/Reachability.h"
#include "platform/services/sound/AudioSession.h"

REGISTER_CLASS(ZQAudioPlayerViewController)

void ZQAudioPlayerViewController::viewDidLoad() {
    MediaPage::viewDidLoad();
    if (!audioFilePath.isEmpty()) playAudio(audioFilePath);
}

void ZQAudioPlayerViewController::playAudio(const QString& source) {
    post(kZQAudioPlayerWillPlayAudioNotification);
    audioFilePath = source;
    handleFile(source);
}

void ZQAudioPlayerViewController::startPlayFile(const QString& path) {
    if (isHttpUrl && !Reachability::shared().isReachable()) return giveUp("无可用的网络！");
    playFile(path);
    AudioSession::shared().category = AudioSession::Playback;
    AudioSession::shared().isActive = true;
}

void ZQAudioPlayerViewController::stop() {
    AudioSession::shared().isActive = false;
    MediaPage::stop();
}

void ZQAudioPlayerViewController::stopBtnClicked() {
    stop();
    finish();
}

void ZQAudioPlayerViewController::updatePlayStatus() {
    playBtn->setImage(UIImage::imageNamed(isPlaying() ? "pause" : "play"));
    playBtn->accessibilityLabel = isPlaying() ? "暂停" : "播放";
    statusLabel->setText(isPlaying() ? "正在播放" : "暂停中");
}

void ZQAudioPlayerViewController::giveUp(const QString& message) {
    ZQHUD::alertWithMessage(message);
    post(kZQAudioPlayerStopPlayAudioNotification);
}

#include "moc_ZQAudioPlayerViewController.cpp"
