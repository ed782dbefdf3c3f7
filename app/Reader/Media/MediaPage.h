#pragma once

#include "app/Reader/Media/ZQMediaPlayer.h"
#include "app/Services/OpenBooks/Kernel/ZQEpubKernel.h"
#include "app/Services/OpenBooks/ZQReadBook.h"
#include "platform/ui/UIButton.h"
#include "platform/ui/UILabel.h"
#include "platform/ui/UISlider.h"
#include "platform/ui/UIViewController.h"

// What the audio and the video page share: getting the file, the play button, the slider and the time.
class MediaPage : public UIViewController {
    Q_OBJECT
    FIELD(Ref<UIButton>, playBtn)
    FIELD(Ref<UISlider>, slider)
    FIELD(Ref<UILabel>, timeLabel)
public:
    // Set before the view loads.
    Ref<ZQReadBook> book;
    Ref<ZQEpubKernel> kernel;
    bool isHttpUrl = false;
    std::function<void()> finishedAction;

    virtual void stop(); // also what is still being prepared
    void viewDidLoad() override;

    Q_SLOT void playBtnClicked();
    Q_SLOT void sliderValueChanged();

protected:
    static ZQMediaPlayer& player() { return ZQMediaPlayer::sharedMediaPlayer(); }
    static bool isPlaying() { return player().status() == ZQMediaPlayer::Playing; }

    void handleFile(const QString& source);
    void playFile(const QString& path); // and follows the player from then on
    void finish();
    void post(const QString& notification);

    virtual void startPlayFile(const QString& path) = 0;
    virtual void updatePlayStatus() = 0;
    virtual void didFail() = 0;

private:
    void updatePlayProgress();

    int fileRequest = 0;
    bool followsPlayer = false;
};
