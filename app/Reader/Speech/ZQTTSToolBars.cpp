/*
 * Builds the two bars shown while the book is read aloud and turns touches on them into signals.
 * Rate and voice go two ways: the rate is stored here and then announced, the voice is only
 * remembered and announced. The voice segments are rebuilt from the shared list whenever it has
 * been read again. Of the timing buttons at most one is selected, and a newly chosen one waits,
 * paused, until somebody sets it going.
 */
#include "app/Reader/Speech/ZQTTSToolBars.h"

#include "app/Common/ZQGlobal.h"
#include "platform/core/Classes.h"
#include "platform/core/NotificationCenter.h"
#include "platform/services/speech/SpeechUtility.h"
#include "platform/ui/NSAttributedString.h"
#include "platform/ui/UIApplication.h"

REGISTER_CLASS(ZQTTSTopToolBar)
REGISTER_CLASS(ZQTTSControlToolBar)

ZQTTSTopToolBar::ZQTTSTopToolBar(const QRectF& frame) : ZQXibView(frame) {
    loadView();
    setAutoresizingMask(FlexibleWidth);
}

ZQTTSControlToolBar::ZQTTSControlToolBar(const QRectF& frame)
    : ZQXibView(frame), curVcnName(ZQGlobal::currentSpeechVoice().toString()) {
    loadView();
    setAutoresizingMask(FlexibleWidth | FlexibleTopMargin);
    initSlider();
    initVoices();
    // Each button reports two things: a touch, which may select or deselect it, and the end of its
    // own countdown.
    for (const Ref<ZQReaderTimingButton>& button : std::as_const(timingButtons)) {
        button->addTarget(this, &ZQTTSControlToolBar::timingBtnClicked, UIControl::TouchUpInside);
        connect(button.get(), &ZQReaderTimingButton::timingEnded, this, &ZQTTSControlToolBar::timingEnd);
    }
}

void ZQTTSControlToolBar::initSlider() {
    speechRateSlider->setMinimumTrackImage(UIImage::imageNamed("iPhone_progress_front"), UIControl::Normal);
    speechRateSlider->setMaximumTrackImage(UIImage::imageNamed("iPhone_progress_bg"), UIControl::Normal);
    speechRateSlider->setThumbImage(UIImage::imageNamed("iPhone_progress_ball"), UIControl::Normal);
    speechRateSlider->setValue(ZQGlobal::getTTSSpeechRate());
    // Runs when the finger lifts or the touch is cancelled, not during the drag. The rate is
    // stored before the signal, so a listener that reads the setting gets the new one.
    const auto released = [this] {
        ZQGlobal::setTTSSpeechRate(speechRateSlider->value());
        emit speechRateDidChanged(speechRateSlider->value());
    };
    speechRateSlider->addTarget(
        this, released, UIControl::TouchUpInside | UIControl::TouchUpOutside | UIControl::TouchCancel);
}

void ZQTTSControlToolBar::initVoices() {
    const auto titles = [](const QColor& color) {
        return QVariantMap{{NSFontAttributeName, QVariant::fromValue(UIFont::systemFontOfSize(16))},
                           {NSForegroundColorAttributeName, color}};
    };
    vcnSegment = make<UISegmentedControl>();
    vcnSegment->setTintColor(Qt::transparent);
    vcnSegment->setTitleTextAttributes(titles({102, 102, 102}), UIControl::Normal);
    vcnSegment->setTitleTextAttributes(titles(Qt::white), UIControl::Selected);
    const auto chosen = [this] {
        // The segment's index is used as an index into the voice list, so the segments must stay
        // in the order of that list.
        curVcnName = SpeechUtility::shared().vcnList().value(vcnSegment->selectedSegmentIndex()).name;
        emit speechVoiceChanged(curVcnName);
    };
    vcnSegment->addTarget(this, chosen, UIControl::ValueChanged);
    vcnScrollView->addSubview(vcnSegment);
    connect(&SpeechUtility::shared(), &SpeechUtility::didReadVoices, this,
            &ZQTTSControlToolBar::resetVcnSegment);
    // Fills the segments from the voices known so far; later readings of the list arrive through
    // the connection above.
    resetVcnSegment();
    // Whoever comes back may have installed some.
    NotificationCenter::shared().addObserver(
        this, UIApplicationDidBecomeActiveNotification,
        [](const Notification&) { SpeechUtility::shared().parseSpVcn(); });
}

void ZQTTSControlToolBar::resetVcnSegment() {
    constexpr double segmentHeight = 30;
    // Rebuilding loses the selection, so it is found again by name. If the current voice is no
    // longer in the list, no segment is selected here and the name is kept.
    vcnSegment->removeAllSegments();
    for (const SpeechVoice& voice : SpeechUtility::shared().vcnList()) {
        const int index = vcnSegment->numberOfSegments();
        vcnSegment->insertSegment(voice.nickname, index);
        if (voice.name == curVcnName) vcnSegment->setSelectedSegmentIndex(index);
    }
    const QSizeF fitting(vcnSegment->intrinsicContentSize().width(), segmentHeight);
    // The voices are centred in a third of the bar: 210 / 3 is 70, less 30 leaves 40, so they
    // begin at 20.
    vcnSegment->setFrame({{0, (barHeight / 3 - segmentHeight) / 2}, fitting});
    vcnScrollView->setContentSize(fitting);
}

// Further voices come with the engine.
void ZQTTSControlToolBar::moreBtnClicked() {
    UIApplication::sharedApplication().openURL(QUrl(SpeechEngine::installAddress));
}

void ZQTTSControlToolBar::timingBtnClicked(ZQReaderTimingButton* button) {
    // The selection is cleared first, so a second touch on the same button only switches it off
    // and returns without a signal.
    ZQReaderTimingButton* former = std::exchange(curSelectedTimingBtn, nullptr);
    if (former) former->setIsTiming(false);
    if (former == button) return;
    curSelectedTimingBtn = button;
    button->setIsTiming(true);
    // Starting sets the count to zero, and pausing at once stops the timer just made. The
    // countdown then waits for setIsPaused(false).
    button->setIsPaused(true);
    emit didStartTiming(button->timingDuration());
}

void ZQTTSControlToolBar::timingEnd() {
    // The button has already reset itself before its signal, so only the selection is left to
    // drop.
    curSelectedTimingBtn = nullptr;
    emit timingDidEnded();
}

#include "moc_ZQTTSToolBars.cpp"
