#pragma once

#include "app/Reader/Media/MediaPage.h"
#include "platform/services/sound/AudioSession.h"

// The strip that plays an audio of a book. It starts when its view loads.
class ZQAudioPlayerViewController : public MediaPage {
    Q_OBJECT
    FIELD(Ref<UILabel>, statusLabel)
public:
    QString audioFilePath;

    void playAudio(const QString& source);
    void stop() override;
    void viewDidLoad() override;

    Q_SLOT void stopBtnClicked();

private:
    void remoteControlReceived(AudioSession::Command command);
    void startPlayFile(const QString& path) override;
    void updatePlayStatus() override;
    void didFail() override { giveUp("无法播放该音频"); }
    void giveUp(const QString& message);
};
