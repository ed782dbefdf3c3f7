/*
 * Keeps the slider, the system button and the stored choice between own and system brightness in
 * step. Both controls are drawn from that choice by `systemBrightnessUI`, and a change by the user
 * goes to the subclass through `brightNessChanged`, which has to apply it.
 */
#include "app/Reader/Settings/BrightnessPanelController.h"

#include "app/Common/ZQGlobal.h"
#include "platform/ui/UIScreen.h"
#include "platform/ui/input/DeskKeys.h"
#include "platform/ui/input/SwallowedTouches.h"

void BrightnessPanelController::viewDidLoad() {
    UIViewController::viewDidLoad();
    brightnessSlider->setMaximumTrackImage(UIImage::imageNamed("iPhone_progress_bg"), UIControl::Normal);
    systemBrightnessUI(ZQGlobal::getSystemReaderBrightness());
    setWayOut(*view(), this, [this] { dismiss(); });
}

double BrightnessPanelController::brightness() {
    // The slider comes with the view, so the value can be asked for before the panel was ever
    // shown.
    loadViewIfNeeded();
    return brightnessSlider->value();
}

void BrightnessPanelController::setBrightness(double brightness) {
    loadViewIfNeeded();
    brightnessSlider->setValue(brightness);
    systemBrightnessUI(ZQGlobal::getSystemReaderBrightness());
}

void BrightnessPanelController::systemBrightnessUI(bool followsSystem) {
    brightnessSlider->setMinimumTrackImage(
        UIImage::imageNamed(followsSystem ? "iPhone_progress_disable" : "iPhone_progress_front"),
        UIControl::Normal);
    brightnessSlider->setThumbImage(
        UIImage::imageNamed(followsSystem ? "iPhone_progress_disable_ball" : "iPhone_progress_ball"),
        UIControl::Normal);
    brightnessBtn->setSelected(followsSystem);
}

void BrightnessPanelController::brightnessSliderValueChanged() {
    // Moving the slider ends following the system, even though it looked disabled until then.
    if (ZQGlobal::getSystemReaderBrightness()) ZQGlobal::setSystemReaderBrightness(false);
    systemBrightnessUI(false);
    brightNessChanged(brightness(), false);
}

void BrightnessPanelController::brightnessBtnClicked() {
    const bool follows = !ZQGlobal::getSystemReaderBrightness();
    systemBrightnessUI(follows);
    // The slider isn't moved when the system takes over. With it at 0.3 and the screen at 0.8, the
    // first tap passes 0.8 and the next one 0.3 again.
    brightNessChanged(follows ? UIScreen::mainScreen().brightness() : brightness(), follows);
    ZQGlobal::setSystemReaderBrightness(follows);
}

void BrightnessPanelController::touchesBegan(const UITouches& touches, const UIEvent&) {
    touchesBeginInBackView = !settingView->pointInside(touches.first()->locationInView(settingView.get()));
}

void BrightnessPanelController::touchesEnded(const UITouches&, const UIEvent&) {
    // What counts is where the touch began: one that starts on the panel and slips off it doesn't
    // close it.
    if (std::exchange(touchesBeginInBackView, false)) dismiss();
}

void BrightnessPanelController::touchesCancelled(const UITouches&, const UIEvent&) {
    touchesBeginInBackView = false;
}

void BrightnessPanelController::dismiss() {
    const Ref<UIView> cover = view();
    // During the fade a further tap neither closes the panel again nor reaches the reader below.
    setSwallowsTouches(*cover, true);
    UIView::animate(
        0.2, [cover] { cover->setAlpha(0); },
        [cover](bool) {
            cover->removeFromSuperview();
            // The same view is used for the next showing and must not come back transparent.
            cover->setAlpha(1);
            setSwallowsTouches(*cover, false);
        });
}

#include "moc_BrightnessPanelController.cpp"
