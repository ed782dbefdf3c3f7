/*
 * Builds the reader's settings panel and hands what is chosen on it to the delegate, which applies
 * and stores it. The line spacing and background buttons are made in code, and a button's tag is
 * its index: it gives the images, the place in the layout and the value for the delegate. On
 * loading, the marks are set from what ZQGlobal holds; after that a tap moves them. Without a
 * delegate, the choices have no effect beyond the panel.
 */
#include "app/Reader/Settings/ZQReaderSettingViewController.h"

#include "app/Common/ZQGlobal.h"
#include "app/Reader/Settings/ZQReaderSettingValues.h"
#include "app/Services/Reading/ReaderClicks.h"
#include "platform/core/Classes.h"

REGISTER_CLASS(ZQReaderSettingViewController)

using namespace ZQReaderSettingValues;

namespace {
constexpr int buttonsInARow = 4;

// The chosen button is the disabled one.
void showChosen(const QList<Ref<UIButton>>& buttons, int index) {
    // An index that no button has, such as -1, leaves them all enabled and so none marked.
    for (const auto& button : buttons)
        button->setEnabled(button->tag() != index);
}
}

void ZQReaderSettingViewController::viewDidLoad() {
    BrightnessPanelController::viewDidLoad();
    // These three events are the ways a touch can end, so a drag is reported with its last value
    // and not at each step on the way.
    brightnessSlider->addTarget(this, &ZQReaderSettingViewController::brightnessSliderValueEndChanged,
                                UIControl::TouchUpInside | UIControl::TouchUpOutside |
                                    UIControl::TouchCancel);
    formatButtons = addChoices("reader_linespacing", lineSpacingCount,
                               &ZQReaderSettingViewController::linespacingBtnClicked);
    backgroundButtons =
        addChoices("reader_bg", backgroundCount, &ZQReaderSettingViewController::backgroundBtnClicked);

    // The marks can be set only now, since showChosen() goes through the lists filled above.
    showChosen(formatButtons, ZQGlobal::getReaderLineSpacingIndex());
    setIsNightMode(ZQGlobal::getReaderNightModeState());
    resetFontBtnState();
}

QList<Ref<UIButton>> ZQReaderSettingViewController::addChoices(const QString& imageName, int count,
                                                               Choose choose) {
    QList<Ref<UIButton>> buttons;
    for (int index = 0; index < count; index++) {
        const auto button = make<UIButton>();
        const UIImage chosen = UIImage::imageNamed(QString("%1_selected_%2").arg(imageName).arg(index));
        button->setImage(UIImage::imageNamed(QString("%1_%2").arg(imageName).arg(index)));
        button->setSelectedImage(chosen);
        // A chosen button is disabled, so it needs the chosen image for that state too.
        button->setDisabledImage(chosen);
        button->setTag(index);
        // Keeps two fingers from pressing two choices at once.
        button->setExclusiveTouch(true);
        button->addTarget(this, choose, UIControl::TouchUpInside);
        settingView->addSubview(button);
        buttons << button;
    }
    return buttons;
}

void ZQReaderSettingViewController::viewWillLayoutSubviews() {
    UIViewController::viewWillLayoutSubviews();
    // The 102.5 is made up of 57.5 before the first button, three gaps of 10, and 15 left over at
    // the right. A view 375 wide gives 272.5 / 4 = 68.125 for each button.
    const double formatWidth = (view()->width() - 102.5) / buttonsInARow;
    for (const auto& button : formatButtons)
        button->setFrame({57.5 + (formatWidth + 10) * button->tag(), 100, formatWidth, 45});

    const double swatchWidth = (view()->width() - 62.5) / buttonsInARow;
    for (const auto& button : backgroundButtons) {
        // Rows fill from the left, four to a row: tag 6 gives row 1 and column 2, so its top is at
        // 145 + 42.5 = 187.5.
        const auto [row, column] = std::div(button->tag(), buttonsInARow);
        button->setFrame({52.5 + swatchWidth * column, 145 + 42.5 * row, swatchWidth, 42.5});
    }
}

void ZQReaderSettingViewController::setIsNightMode(bool isNightMode) {
    // If the panel was never shown, this makes viewDidLoad() run and fill backgroundButtons;
    // without it there would be nothing to mark.
    loadViewIfNeeded();
    // The buttons stand for the day's backgrounds, so at night none of them is marked.
    showChosen(backgroundButtons, isNightMode ? -1 : ZQGlobal::getReaderBackgroundIndex(false));
}

void ZQReaderSettingViewController::brightNessChanged(double value, bool isSystemBrightness) {
    if (delegate_) delegate_->brightNessChanged(value, isSystemBrightness);
}

void ZQReaderSettingViewController::brightnessSliderValueEndChanged() {
    addReaderClick("brightButtonAdjustBrightness", {{"brightValue", QString::number(brightness(), 'f', 6)}});
}

void ZQReaderSettingViewController::zoomFontBtnClicked() {
    if (!delegate_) return;
    delegate_->zoomFont();
    resetFontBtnState();
}

void ZQReaderSettingViewController::shrinkFontBtnClicked() {
    if (!delegate_) return;
    delegate_->shrinkFont();
    resetFontBtnState();
}

// Reads the index back from the store, so it has to run after the delegate has dealt with the
// change. At 4 the zoom button goes off, at -4 the shrink button; between them both are on.
void ZQReaderSettingViewController::resetFontBtnState() {
    const qint64 step = ZQGlobal::getReaderFontScaleIndex();
    zoomFontBtn->setEnabled(step < largestFontScaleIndex);
    shrinkFontBtn->setEnabled(step > smallestFontScaleIndex);
}

void ZQReaderSettingViewController::linespacingBtnClicked(UIButton* button) {
    showChosen(formatButtons, button->tag());
    if (delegate_) delegate_->lineSpacingChanged(button->tag());
}

// The mark is set last: the reader, on its way from night to day, shows the background that was stored.
void ZQReaderSettingViewController::backgroundBtnClicked(UIButton* button) {
    if (delegate_) delegate_->backgroundChanged(button->tag());
    showChosen(backgroundButtons, button->tag());
}

void ZQReaderSettingViewController::moreSettingBtnClicked() {
    if (delegate_) delegate_->showMoreSettingView();
}

#include "moc_ZQReaderSettingViewController.cpp"
