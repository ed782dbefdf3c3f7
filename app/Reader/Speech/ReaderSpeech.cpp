/*
 * Runs a listening session around the voice: it checks that speech is possible, puts its own bars
 * in place of the reader's, takes the media keys and the audio session, and gives these back at
 * the end. ttsBtnClicked begins a session, and stopTTS ends it, whether for a button, a timer, a
 * media key or readTrainingStopTTS. Pausing and continuing go through resetTTSPlayingState, which
 * keeps the timer and the controls in line with the voice.
 */
#include "app/Reader/Speech/ReaderSpeech.h"

#include "app/Common/ZQGlobal.h"
#include "app/Reader/Content/ZQEpubContentViewController.h"
#include "app/Reader/Media/NowPlaying.h"
#include "app/Reader/Shell/ReaderControls.h"
#include "app/Reader/Speech/ZQTTSToolBars.h"
#include "app/ZQ50UI/Popup/Asking.h"
#include "app/ZQ50UI/Widgets/ZQHUD.h"
#include "platform/services/Analytics.h"
#include "platform/services/speech/SpeechUtility.h"
#include "platform/ui/UIApplication.h"

#include <QKeyEvent>

namespace {

const QString listeningEvent = "close_read";

// As the first responder it gets all keys, so none of them turns a page.
class RemoteControl : public UIResponder {
public:
    RemoteControl(UIView* reader, std::function<void(AudioSession::Command)> received)
        : reader(reader), received(std::move(received)) {}

    UIResponder* nextResponder() const override { return reader; } // which Escape leaves
    bool canBecomeFirstResponder() const override { return true; }
    bool keyPressed(QKeyEvent& event) override {
        static const QHash<int, AudioSession::Command> keys{
            {Qt::Key_MediaPlay, AudioSession::TogglePlayPause}, // most keyboards have one key for both
            {Qt::Key_MediaTogglePlayPause, AudioSession::TogglePlayPause},
            {Qt::Key_MediaPause, AudioSession::Pause},
            {Qt::Key_MediaStop, AudioSession::Stop},
            {Qt::Key_MediaNext, AudioSession::NextTrack},
            {Qt::Key_MediaPrevious, AudioSession::PreviousTrack}};
        const auto command = keys.find(event.key());
        if (command == keys.end()) return false;
        received(*command);
        return true;
    }

private:
    const QPointer<UIView> reader;
    std::function<void(AudioSession::Command)> received;
};

void offerToInstallSpeech() {
    const QString name = SpeechEngine::name;
    const auto install = [] {
        UIApplication::sharedApplication().openURL(QUrl(SpeechEngine::installAddress));
    };
    // Only the second button carries an action; the first leaves everything as it is.
    askInAlert(nullptr, "未安装" + name, "朗读功能需要您安装“" + name + "”后才可正常使用。",
               {{"暂不安装"}, {"立即安装", install}});
}

void countTiming(int seconds) {
    // Only the four listed durations are counted, 900 seconds as timing_15min for example; any
    // other value sends no event.
    if (QList<int>{900, 1800, 3600, 5400}.contains(seconds))
        Analytics::event(QString("timing_%1min").arg(seconds / 60));
}

void activateAudioSession() {
    AudioSession::shared().category = AudioSession::Playback;
    AudioSession::shared().setActive(true);
}

}

ReaderSpeech::ReaderSpeech(ZQEpubContentViewController& content, ReaderControls& controls)
    : content(content), controls(controls), voice(content.speech) {
    NotificationCenter::shared().addObserver(
        this, AudioSessionInterruptionNotification, [this](const Notification& notification) {
            // A missing key reads as false, so it counts as the end of an interruption.
            audioSessionInterrupt(notification.userInfo.value(AudioSessionInterruptionBeganKey).toBool());
        });
}

ReaderSpeech::~ReaderSpeech() = default;

void ReaderSpeech::ttsBtnClicked() {
    if (isPlayingTTS() || !canSpeak()) return;
    const SpeechUtility& utility = SpeechUtility::shared();
    // The stored voice may not be available on this device; the default then replaces it in the
    // settings before the voice reads them in its startTTS.
    if (!utility.isVcnAvailable(ZQGlobal::currentSpeechVoice().toString()))
        ZQGlobal::setCurrentSpeechVoice(utility.defaultVcn());
    content.stopMediaPlayer();
    // The bars come before startTTS, which hands controlBar to showAsPlaying.
    addBars();
    controls.setHidden(true, false);
    startTTS();
}

// Says why not.
bool ReaderSpeech::canSpeak() {
    // The checks go from the book to the engine to its voices, and the first that fails shows its
    // message and ends the attempt.
    if (!content.isTTSSupported()) {
        ZQHUD::alertWithMessage("因版权方要求，该书暂不支持语音功能。", controls.contentView);
        return false;
    }
    if (!SpeechEngine::isInstalled()) {
        offerToInstallSpeech();
        return false;
    }
    // Parsed first, so that the list tested next reflects the voices found now.
    SpeechUtility::shared().parseSpVcn();
    if (!SpeechUtility::shared().vcnList().isEmpty()) return true;
    ZQHUD::alertWithMessage("未找到发音人资源，请去“" + SpeechEngine::name + "”下载发音人。",
                            controls.contentView);
    return false;
}

void ReaderSpeech::addBars() {
    const auto topBar = make<ZQTTSTopToolBar>(controls.topToolBar->frame());
    topBar->backButton->addTarget(this, &ReaderSpeech::backBtnClicked, UIControl::TouchUpInside);
    topBar->turnOffButton->addTarget(this, &ReaderSpeech::turnOffTTSBtnClicked, UIControl::TouchUpInside);

    const QSizeF room = controls.contentView->size();
    const double height = ZQTTSControlToolBar::barHeight;
    // Kept as a member because stopTTS takes its presence as the sign that a session is running.
    controlBar = make<ZQTTSControlToolBar>(QRectF(0, room.height() - height, room.width(), height));
    connect(controlBar.get(), &ZQTTSControlToolBar::speechRateDidChanged, this, [this](double rate) {
        Analytics::event("read_speed");
        voice.setTTSSpeechRate(rate);
    });
    connect(controlBar.get(), &ZQTTSControlToolBar::speechVoiceChanged, this, [this](const QString& name) {
        ZQGlobal::setCurrentSpeechVoice(name);
        voice.setTTSSpeechVoice(name);
    });
    connect(controlBar.get(), &ZQTTSControlToolBar::didStartTiming, this, countTiming);
    // A change of speed or voice speaks again while the bars stay up.
    const auto timeWhileSpeaking = [this] {
        if (controlBar && controlBar->curSelectedTimingBtn)
            controlBar->curSelectedTimingBtn->setIsPaused(voice.isPaused());
    };
    // Slots run in the order in which they were connected, so for speed and voice the pause state
    // is read after the voice has begun again, which clears it.
    connect(controlBar.get(), &ZQTTSControlToolBar::speechRateDidChanged, this, timeWhileSpeaking);
    connect(controlBar.get(), &ZQTTSControlToolBar::speechVoiceChanged, this, timeWhileSpeaking);
    connect(controlBar.get(), &ZQTTSControlToolBar::didStartTiming, this, timeWhileSpeaking);
    // The end of the timer takes the same way as the off button, so the controls come back.
    connect(controlBar.get(), &ZQTTSControlToolBar::timingDidEnded, this,
            &ReaderSpeech::turnOffTTSBtnClicked);
    controls.setSubstituteBars({topBar, controlBar});
}

void ReaderSpeech::startTTS() {
    Analytics::event("read_key");
    Analytics::beginEvent(listeningEvent);
    const auto received = [this](AudioSession::Command command) { remoteControlReceived(command); };
    remoteControl = make<RemoteControl>(controls.contentView, received);
    remoteControl->becomeFirstResponder();
    showAsPlaying(*content.readBook, controlBar.get(), received);
    activateAudioSession();
    voice.startTTS();
    emit didBeginOrEnd();
}

void ReaderSpeech::pauseTTS() {
    voice.pauseTTS();
    resetTTSPlayingState(true);
    // The audio session is given up during a pause; resetTTSPlayingState takes it again on
    // continuing.
    AudioSession::shared().setActive(false);
}

void ReaderSpeech::continueTTS() {
    voice.continueTTS();
    resetTTSPlayingState(false);
}

void ReaderSpeech::resetTTSPlayingState(bool isPaused) {
    if (!isPlayingTTS()) return;
    if (controlBar->curSelectedTimingBtn) controlBar->curSelectedTimingBtn->setIsPaused(isPaused);
    // The controls show during a pause and hide while the voice speaks.
    controls.setHidden(!isPaused, true);
    if (!isPaused) activateAudioSession();
}

void ReaderSpeech::stopTTS() {
    // The member is emptied at once, so a second or nested call finds no bar and returns, and the
    // steps below run once per session.
    const auto bar = std::exchange(controlBar, nullptr);
    if (!bar) return;
    if (bar->curSelectedTimingBtn) bar->curSelectedTimingBtn->setIsTiming(false);
    Analytics::endEvent(listeningEvent);
    voice.stopTTS();
    std::exchange(remoteControl, nullptr)->resignFirstResponder();
    AudioSession::shared().setNowPlaying({});
    AudioSession::shared().setActive(false);
    controls.setSubstituteBars({});
    emit didBeginOrEnd();
}

void ReaderSpeech::turnOffTTSBtnClicked() {
    stopTTS();
    controls.setHidden(false, true);
}

void ReaderSpeech::readTrainingStopTTS() {
    if (!isPlayingTTS()) return;
    stopTTS();
    // Here the controls stay hidden, unlike after turnOffTTSBtnClicked, which shows them.
    controls.setHidden(true, false);
}

void ReaderSpeech::remoteControlReceived(AudioSession::Command command) {
    switch (command) {
    case AudioSession::Play:
        return continueTTS();
    case AudioSession::Pause:
        return pauseTTS();
    case AudioSession::TogglePlayPause:
        // One key serves for both, so the voice's own state decides.
        return voice.isPaused() ? continueTTS() : pauseTTS();
    case AudioSession::Stop:
        return turnOffTTSBtnClicked();
    case AudioSession::NextTrack:
    case AudioSession::PreviousTrack:
        command == AudioSession::NextTrack ? voice.speechNextParagraph(true) : voice.speechPreParagraph();
        // A skip made during a pause starts the voice again, so the timer, the controls and the
        // audio session have to follow.
        return resetTTSPlayingState(false);
    }
}

void ReaderSpeech::audioSessionInterrupt(bool began) {
    if (isPlayingTTS()) return began ? pauseTTS() : continueTTS();
    content.stopPlayAudio();
}

#include "moc_ReaderSpeech.cpp"
