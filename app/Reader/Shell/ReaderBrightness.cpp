/*
 * Dims the reader with a half-transparent black view whose alpha is 1 less the brightness, so it
 * is clear at 1 and darkest at 0. The wanted value is the screen's brightness or the one stored
 * for day or night, and a single setting for both modes decides which. The panel and the pan
 * gesture change the value directly, while a change of mode or of the screen fades to the wanted
 * value. The veil lies either on the reader's view or on its window.
 */
#include "app/Reader/Shell/ReaderBrightness.h"

#include "app/Common/ZQGlobal.h"
#include "app/Reader/Settings/ZQReaderSettingValues.h"
#include "app/Services/Reading/ReaderClicks.h"
#include "app/ZQ50UI/Widgets/ZQHUD.h"
#include "app/ZQFramework/Category/UIWindowOverlayView.h"
#include "platform/ui/UIScreen.h"

using namespace ZQReaderSettingValues;

namespace {

constexpr double gestureStep = 0.01;
constexpr double fadeDelay = 0.5;
constexpr double dimDuration = 0.2;

void storeDefaultBrightness(bool nightMode) {
    if (ZQGlobal::getReaderBrightness(nightMode) != 0) return;
    // The reader follows the screen from then on, so the default comes into use only once that is
    // turned off.
    ZQGlobal::setSystemReaderBrightness(true);
    ZQGlobal::setReaderBrightness(nightMode ? defaultNightBrightness : defaultBrightness, nightMode);
}

}

void ReaderBrightness::storeDefaults() {
    storeDefaultBrightness(false);
    storeDefaultBrightness(true);
}

ReaderBrightness::ReaderBrightness(UIView* readerView, bool isNightMode)
    : brightnessView(make<UIView>()), readerView(readerView), nightMode(isNightMode) {
    // Must come before wantedValue() below, which may read what is stored here.
    storeDefaults();
    brightnessView->setAutoresizingMask(UIView::FlexibleWidth | UIView::FlexibleHeight);
    brightnessView->setBackgroundColor(QColor(0, 0, 0, 128));
    // Otherwise the veil would take the touches meant for what lies under it.
    brightnessView->setUserInteractionEnabled(false);
    brightnessView->layer()->setZPosition(99999);
    cover(readerView);
    changeBrightnessTo(wantedValue());

    connect(&UIScreen::mainScreen(), &UIScreen::brightnessChanged, this, [this] {
        if (ZQGlobal::getSystemReaderBrightness()) resetBrightNess();
    });
}

ReaderBrightness::~ReaderBrightness() { brightnessView->removeFromSuperview(); }

double ReaderBrightness::storedValue() const { return ZQGlobal::getReaderBrightness(nightMode); }

double ReaderBrightness::wantedValue() const {
    return ZQGlobal::getSystemReaderBrightness() ? UIScreen::mainScreen().brightness() : storedValue();
}

void ReaderBrightness::store() {
    // Full darkness is stored as 0.0001, since a stored 0 counts as never chosen and
    // storeDefaults() would replace it.
    ZQGlobal::setReaderBrightness(std::max(float(value_), leastStoredBrightness), nightMode);
}

void ReaderBrightness::setIsNightMode(bool isNightMode) {
    nightMode = isNightMode;
    resetBrightNess();
}

void ReaderBrightness::resetBrightNess() {
    UIView::animate(dimDuration, fadeDelay, UIView::CurveLinear,
                    [this] { changeBrightnessTo(wantedValue()); });
}

void ReaderBrightness::changeBrightnessTo(double value) {
    value_ = std::clamp(value, 0.0, 1.0);
    brightnessView->setAlpha(1 - value_);
}

// Says so when it can get no brighter (direction above 0), or no darker.
void ReaderBrightness::tellOfLimit(double direction) {
    if (direction > 0 && value_ >= 1) ZQHUD::alertWithMessage("已达到最大亮度", readerView);
    if (direction < 0 && value_ <= 0) ZQHUD::alertWithMessage("已达到最小亮度", readerView);
}

void ReaderBrightness::choose(double value, bool followsScreen) {
    const double change = value - value_;
    // An unchanged value ends here, before a limit is told of or anything is stored.
    if (change == 0) return;
    changeBrightnessTo(value);
    tellOfLimit(change);
    // A value that comes from the screen must not replace the one stored for this mode.
    if (!followsScreen) store();
}

void ReaderBrightness::changeBrightnessWithGesture(const UIPanGestureRecognizer& pan) {
    // The y axis points down, so a finger going up has a negative velocity, which is turned
    // positive here.
    const double upwards = -pan.velocityInView(readerView).y();
    if (pan.state() == UIGestureRecognizer::Began) return tellOfLimit(upwards);
    if (pan.state() == UIGestureRecognizer::Changed) {
        // At a limit, a move further out ends here, so the message isn't shown again with each
        // event. A move that is purely sideways ends here too.
        if (!(upwards > 0 && value_ < 1) && !(upwards < 0 && value_ > 0)) return;
        ZQGlobal::setIsBrightnessGestureHaveBeenUsed(true);
        // Only the direction of the velocity counts: 0.5 becomes 0.51 or 0.49, however fast the
        // finger is.
        changeBrightnessTo(value_ + std::copysign(gestureStep, upwards));
        return tellOfLimit(upwards);
    }
    // A cancelled pan gets here as well as a finished one. Both sides are compared as floats,
    // because store() passes on a float, and a double such as 0.51 would differ from its own
    // stored copy. A real change also ends following the screen, or the next change of the screen
    // would undo it.
    if (float(value_) != float(storedValue())) {
        store();
        ZQGlobal::setSystemReaderBrightness(false);
    }
    addReaderClick("gestureAdjustBrightness", {{"brightNum", QString::number(value_, 'f', 0)}});
}

void ReaderBrightness::cover(UIView* view) {
    brightnessView->setFrame(view->bounds());
    // Adding a view takes it off the one it was on, so the veil needs no removing when it moves
    // between reader and window.
    view->addSubview(brightnessView);
}

void ReaderBrightness::coverWindow() {
    UIWindow* window = readerView->window();
    if (!window || brightnessView->superview() == window) return;
    cover(window);
    setOverlayView(window, brightnessView.get());
}

void ReaderBrightness::leaveWindow() {
    // The cast gives null while the veil lies on the reader's view, so a call without
    // coverWindow() before it changes nothing.
    auto* window = qobject_cast<UIWindow*>(brightnessView->superview());
    if (!window) return;
    setOverlayView(window, nullptr);
    cover(readerView);
}
