/*
 * Owns the root layer and turns requests for a frame into layout and drawing. needsFrame gathers
 * requests into one queued call, which lays out the windows and refreshes the desktop window if
 * there is one. picture returns the present state as an image with or without such a window, and
 * settle runs events until no animation or frame is pending.
 */
#include "platform/ui/UIScreen.h"

#include "platform/ui/CALayer.h"
#include "platform/ui/UIApplication.h"
#include "platform/ui/UIWindow.h"
#include "platform/ui/animation/AnimationClock.h"
#include "platform/ui/drawing/LayerRenderer.h"
#include "platform/ui/input/DeskFocus.h"
#include "platform/ui/input/ScreenWidget.h"
#include "platform/ui/input/WindowPlace.h"

#include <QCoreApplication>
#include <QDesktopServices>
#include <QElapsedTimer>
#include <QPainter>

struct UIScreen::Impl {
    Ref<CALayer> root;
    std::unique_ptr<LayerRenderer> renderer; // of the frame that is kept without a desktop window
    QImage frame;
    // A QPointer turns null when the widget is deleted; openDesktopWindow then makes a new one.
    QPointer<ScreenWidget> widget;
    bool isFrameDue = false;
    bool isLayingOut = false;
};

UIScreen::UIScreen() : impl(std::make_unique<Impl>()) {}

UIScreen::~UIScreen() = default;

UIScreen& UIScreen::mainScreen() {
    static auto* screen = ::new UIScreen; // views may still ask for it while the program ends
    return *screen;
}

CALayer& UIScreen::rootLayer() {
    if (impl->root) return *impl->root;
    impl->root = make<CALayer>();
    impl->root->setFrame(bounds());
    impl->root->setBackgroundColor(Qt::black);
    return *impl->root;
}

void UIScreen::setOrientation(UIInterfaceOrientation orientation) {
    if (orientation == orientation_) return;
    const QRectF before = bounds();
    orientation_ = orientation;
    UIView::performWithoutAnimation([&] {
        rootLayer().setFrame(bounds());
        // Goes over a copy of the list, so that windows may come or go while frames are set.
        for (UIWindow* window : QList(UIApplication::sharedApplication().windows())) {
            // Only a window that filled the old bounds follows the turn; others keep their frames.
            if (window->frame() == before) window->setFrame(bounds());
        }
        emit orientationChanged();
    });
}

void UIScreen::setBrightness(double brightness) {
    brightness_ = std::clamp(brightness, 0.0, 1.0);
    emit brightnessChanged();
}

void UIScreen::needsFrame() {
    // Requests that come out of layout are dropped, or each layout could call for another frame.
    if (impl->isFrameDue || impl->isLayingOut) return;
    impl->isFrameDue = true;
    // Runs once control is back in the event loop, so changes made in one go share a frame.
    QMetaObject::invokeMethod(
        this,
        [this] {
            // Cleared before the work, so that a request made by the steps after layout is queued
            // as a new frame.
            impl->isFrameDue = false;
            layoutWindows();
            DeskFocus::follow();
            if (impl->widget) impl->widget->refresh();
        },
        Qt::QueuedConnection);
}

void UIScreen::layoutWindows() {
    // exchange returns the old value, so a call from within layout returns at once and leaves the
    // flag to the outer one.
    if (std::exchange(impl->isLayingOut, true)) return;
    for (UIWindow* window : QList(UIApplication::sharedApplication().windows()))
        window->layoutIfNeeded();
    impl->isLayingOut = false;
}

void UIScreen::openDesktopWindow(const QString& title) {
    if (!impl->widget) {
        impl->widget = new ScreenWidget;
        WindowPlace::restore(*impl->widget);
    }
    UIApplication::sharedApplication().openOutside = QDesktopServices::openUrl;
    impl->widget->setWindowTitle(title);
    impl->widget->comeToFront();
}

QImage UIScreen::picture() {
    layoutWindows();
    if (impl->widget) { // its frame follows the display
        // The image is measured in pixels while the layers draw in points: bounds of 320 by 480 at
        // a scale of 2 give 640 by 960.
        QImage image((bounds().size() * scale()).toSize(), QImage::Format_RGB32);
        QPainter painter(&image);
        painter.scale(scale(), scale());
        rootLayer().render(painter);
        return image;
    }
    // The renderer and its frame are kept for the next call.
    if (!impl->renderer) impl->renderer = std::make_unique<LayerRenderer>(rootLayer(), scale());
    impl->renderer->update(impl->frame);
    return impl->frame;
}

bool UIScreen::settle(double seconds) {
    QElapsedTimer time;
    time.start();
    AnimationClock& clock = AnimationClock::shared();
    while (time.nsecsElapsed() * 1e-9 < seconds) {
        QCoreApplication::processEvents(QEventLoop::AllEvents, 5);
        layoutWindows();
        // An idle clock is not enough: a frame that is due still has its layout and refresh to
        // come, which may start something new.
        if (clock.isIdle() && !impl->isFrameDue) return true;
        // A manual clock is moved on by a sixtieth of a second each round; the limit in `seconds`
        // counts real time all the same.
        if (clock.isManual()) clock.advance(1.0 / 60);
    }
    return false;
}

#include "moc_UIScreen.cpp"
