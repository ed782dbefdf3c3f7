/*
 * Shows the phone's screen in a desktop window and translates between the two. Positions of mouse
 * and wheel become points of the screen by way of corner() and zoom(), and go to the touch
 * dispatcher or the application. The other way, refresh() lets the renderer bring the frame image
 * up to date and asks for a repaint of the changed places, and paintEvent() copies the frame into
 * the window. The touches begun by a press are kept in finger and second until they are lifted or
 * cancelled.
 */
#include "platform/ui/input/ScreenWidget.h"

#include "platform/core/NotificationCenter.h"
#include "platform/ui/Accessibility.h"
#include "platform/ui/KeyWindow.h"
#include "platform/ui/UIApplication.h"
#include "platform/ui/UIScreen.h"
#include "platform/ui/animation/AnimationClock.h"
#include "platform/ui/drawing/LayerRenderer.h"
#include "platform/ui/input/ComposedWord.h"
#include "platform/ui/input/DeskFocus.h"
#include "platform/ui/input/TouchDispatcher.h"
#include "platform/ui/input/WindowPlace.h"

#include <QDropEvent>
#include <QInputMethodEvent>
#include <QMimeData>
#include <QMouseEvent>
#include <QPainter>
#include <QTimer>

#include <cmath>

namespace {
constexpr double wheelStep = 60; // points for a notch

// Whatever leads back on this desk.
bool isWayBack(const QKeyEvent& event) {
    const bool isAltLeft = event.key() == Qt::Key_Left && event.modifiers().testFlag(Qt::AltModifier);
    return event.key() == Qt::Key_Back || isAltLeft;
}

bool pressEscape() {
    // A key press made up here goes the same way as one from the keyboard, so the back button of
    // the mouse and Alt+Left need no handling of their own.
    QKeyEvent escape(QEvent::KeyPress, Qt::Key_Escape, Qt::NoModifier);
    return UIApplication::sharedApplication().pressKey(escape);
}

bool isFinger(Qt::MouseButton button) { return button == Qt::LeftButton || button == Qt::RightButton; }

UIWheelEvent::Phase phaseOf(Qt::ScrollPhase phase) {
    switch (phase) {
    case Qt::ScrollBegin:
        return UIWheelEvent::Began;
    case Qt::ScrollUpdate:
        return UIWheelEvent::Moved;
    case Qt::ScrollEnd:
        return UIWheelEvent::Ended;
    case Qt::ScrollMomentum:
        return UIWheelEvent::Momentum;
    default:
        // A plain mouse wheel reports no phase, so each of its turns stands for itself.
        return UIWheelEvent::Single;
    }
}
}

ScreenWidget::ScreenWidget() {
    // Qt no longer clears the background with this, so paintEvent has to fill the whole window
    // itself, borders included.
    setAttribute(Qt::WA_OpaquePaintEvent);
    setFocusPolicy(Qt::StrongFocus);
    setAcceptDrops(true);
    const QSize size = UIScreen::mainScreen().bounds().size().toSize();
    setMinimumSize(size / 2);
    resize(size);
    connect(&UIScreen::mainScreen(), &UIScreen::firstResponderChanged, this, [this] {
        // The desktop's input method is on just while something on the phone's screen has the
        // focus for typing.
        setAttribute(Qt::WA_InputMethodEnabled, UIResponder::firstResponder());
        if (UIResponder::firstResponder()) DeskFocus::giveWay();
        updateMicroFocus();
        if (auto* field = qobject_cast<UIView*>(UIResponder::firstResponder()))
            Accessibility::focusMoved(*field);
    });
    connect(&UIScreen::mainScreen(), &UIScreen::orientationChanged, this, &ScreenWidget::turn);
}

// Stands here because the header only declares LayerRenderer, and the unique_ptr needs the whole
// type to delete it.
ScreenWidget::~ScreenWidget() = default;

void ScreenWidget::comeToFront() {
    // Takes away the minimized state alone, so a window that was maximized before comes back
    // maximized.
    if (isMinimized()) setWindowState(windowState() & ~Qt::WindowMinimized);
    show();
    raise();
    activateWindow();
}

void ScreenWidget::closeEvent(QCloseEvent*) { WindowPlace::remember(*this); }

// Links of web pages are no files, and the mouse shows it. Who moves a file here would delete his own.
void ScreenWidget::dragMoveEvent(QDragMoveEvent* event) {
    const bool holdsFile = std::ranges::any_of(event->mimeData()->urls(), &QUrl::isLocalFile);
    event->setDropAction(Qt::CopyAction);
    event->setAccepted(holdsFile && event->possibleActions().testFlag(Qt::CopyAction));
}

void ScreenWidget::dragEnterEvent(QDragEnterEvent* event) { dragMoveEvent(event); }

void ScreenWidget::dropEvent(QDropEvent* event) {
    event->setDropAction(Qt::CopyAction);
    event->accept();
    const auto application = UIApplication::sharedApplication().delegate();
    for (const QUrl& file : event->mimeData()->urls()) {
        if (application) application->openURL(file, {});
    }
}

void ScreenWidget::turn() {
    const QSize screen = UIScreen::mainScreen().bounds().size().toSize();
    // Runs after a rotation and also after each change of the window's state, so it turns the
    // window only if that lies differently from the screen.
    const bool liesAcross = width() > height();
    update();
    setMinimumSize(0, 0); // that of the other side would change the size first, or the one to come back to
    // Such a window keeps its size and has no minimum until it leaves this state, when changeEvent
    // calls this again.
    if (isMaximized() || isFullScreen()) return;
    if (liesAcross != (screen.width() > screen.height())) WindowPlace::turn(*this);
    setMinimumSize(screen / 2);
}

double ScreenWidget::zoom() const {
    const QSizeF screen = UIScreen::mainScreen().bounds().size();
    // The smaller ratio lets the whole screen fit. With a screen of 320 x 480 points in a window
    // of 800 x 960, the ratios are 2.5 and 2, so the zoom is 2 and the picture 640 wide.
    return std::min(width() / screen.width(), height() / screen.height());
}

QPointF ScreenWidget::corner() const {
    const QSizeF screen = UIScreen::mainScreen().bounds().size() * zoom(); // maybe larger by a rounding error
    // Centres the picture, beginning on a whole widget pixel: 640 in a window of 800 leaves 80 on
    // the left. A mouse at x = 180 is then at (180 - 80) / 2 = 50 points.
    return {std::max(0.0, std::floor((width() - screen.width()) / 2)),
            std::max(0.0, std::floor((height() - screen.height()) / 2))};
}

QPointF ScreenWidget::onScreen(const QPointF& position) const { return (position - corner()) / zoom(); }

QRect ScreenWidget::onDesktop(const QRectF& rect) const {
    const QRectF inWidget(rect.topLeft() * zoom() + corner(), rect.size() * zoom());
    return inWidget.toAlignedRect().translated(mapToGlobal(QPoint()));
}

void ScreenWidget::refresh() {
    const double scale = zoom() * devicePixelRatioF();
    // A renderer is made for one scale. When the window's size or the pixel ratio of its desktop
    // screen changes that, the old image goes with it, as its pixels no longer fit.
    if (!renderer || frameScale != scale) {
        frameScale = scale;
        frame = {};
        renderer = std::make_unique<LayerRenderer>(UIScreen::mainScreen().rootLayer(), scale);
    }
    for (const QRect& rect : renderer->update(frame)) {
        const double pixel = 1 / devicePixelRatioF();
        // The renderer counts in device pixels, update() in widget pixels, which may fall between.
        // At a ratio of 1.5, ten device pixels from the left become 6.67, so a margin of one and
        // rounding outwards keep edges from being left stale.
        const QRectF changed(QPointF(rect.topLeft()) * pixel + corner(), QSizeF(rect.size()) * pixel);
        update(changed.adjusted(-1, -1, 1, 1).toAlignedRect());
    }
}

void ScreenWidget::paintEvent(QPaintEvent* event) {
    if (frame.isNull() || frameScale != zoom() * devicePixelRatioF())
        refresh(); // maybe on another screen now
    QPainter painter(this);
    painter.setClipRegion(event->region());
    const double pixel = 1 / devicePixelRatioF();
    // The frame leaves a border free when the window has other proportions than the screen. The
    // black goes below the frame, so it has to come first.
    if (QSizeF(frame.size()) * pixel != size()) painter.fillRect(rect(), Qt::black);
    // From here on a unit is a device pixel, so the frame is copied one to one and not scaled a
    // second time; the corner is converted to match.
    painter.scale(pixel, pixel);
    painter.drawImage((corner() / pixel).toPoint(), frame);
}

void ScreenWidget::resizeEvent(QResizeEvent*) { refresh(); }

// A minimized window is an application in the background.
void ScreenWidget::changeEvent(QEvent* event) {
    if (event->type() == QEvent::WindowStateChange) {
        UIApplication::sharedApplication().setApplicationState(isMinimized() ? UIApplication::Background
                                                                             : UIApplication::Active);
        // turn() waits a little because the new size may come after the new state.
        QTimer::singleShot(100, this, &ScreenWidget::turn); // the desktop may have given an old size back
    }
    if (event->type() == QEvent::ActivationChange && isActiveWindow())
        NotificationCenter::shared().post(UIWindowDidBecomeKeyNotification);
    QWidget::changeEvent(event);
}

// With Ctrl the fingers mirror each other at the middle; with Shift too the second keeps beside the first.
QPointF ScreenWidget::secondFinger(const QPointF& first) const {
    // An empty side step means mirroring: with the middle at x = 160, a first finger at 100 puts
    // the second at 220.
    if (!sideStep.isNull()) return first + sideStep;
    return UIScreen::mainScreen().bounds().center() * 2 - first;
}

void ScreenWidget::mousePressEvent(QMouseEvent* event) {
    if (event->button() == Qt::BackButton) return void(pressEscape());
    press(*event, false);
}

// Qt sends this in place of the second press, so it has to begin a touch as well.
void ScreenWidget::mouseDoubleClickEvent(QMouseEvent* event) {
    if (event->button() == Qt::BackButton) return void(pressEscape());
    press(*event, true);
}

void ScreenWidget::press(const QMouseEvent& event, bool isSecondOfTwo) {
    if (!isFinger(event.button())) return;
    // A word still being composed is finished before the touch can move the focus elsewhere.
    ComposedWord::finish();
    DeskFocus::hide();
    for (UITouch* lost : {std::exchange(finger, nullptr), std::exchange(second, nullptr)}) {
        if (lost) TouchDispatcher::shared().cancel(lost); // its release went to another window
    }
    const QPointF point = onScreen(event.position());
    finger = TouchDispatcher::shared().press(point, isSecondOfTwo);
    const bool isRight = event.button() == Qt::RightButton;
    // With the left button alone there is one finger. An old side step may stay, since it is read
    // only while there is a second.
    if (!isRight && !event.modifiers().testFlag(Qt::ControlModifier)) return;
    const bool isBeside = isRight || event.modifiers().testFlag(Qt::ShiftModifier);
    // The second finger goes 50 points towards the middle: from x = 300 on a screen 320 wide to
    // 250, where to the right it would be outside.
    const double inwards = point.x() < UIScreen::mainScreen().bounds().center().x() ? 1 : -1;
    sideStep = isBeside ? QPointF(inwards * 50, 0) : QPointF();
    second = TouchDispatcher::shared().press(secondFinger(point));
}

void ScreenWidget::mouseMoveEvent(QMouseEvent* event) {
    const QPointF point = onScreen(event->position());
    if (finger) TouchDispatcher::shared().move(finger, point);
    if (second) TouchDispatcher::shared().move(second, secondFinger(point));
}

void ScreenWidget::mouseReleaseEvent(QMouseEvent* event) {
    // Letting go of either button lifts both fingers, whichever one began the press.
    if (!isFinger(event->button())) return;
    if (UITouch* touch = std::exchange(second, nullptr)) TouchDispatcher::shared().lift(touch);
    if (UITouch* touch = std::exchange(finger, nullptr)) TouchDispatcher::shared().lift(touch);
}

void ScreenWidget::wheelEvent(QWheelEvent* event) {
    UIWheelEvent turn;
    turn.location = onScreen(event->position());
    turn.phase = phaseOf(event->phase());
    const QPoint angle = event->angleDelta();
    // Qt gives 120 for a notch of a usual wheel. Whole notches go by the angle even if pixels are
    // reported too, so each makes the same 60 points at any zoom. Finer turns use the pixels: 30
    // at a zoom of 2 are 15 points.
    const bool isNotch =
        turn.phase == UIWheelEvent::Single && !angle.isNull() && angle.manhattanLength() % 120 == 0;
    turn.delta = isNotch || event->pixelDelta().isNull() ? QPointF(angle) / 120 * wheelStep
                                                         : QPointF(event->pixelDelta()) / zoom();
    turn.timestamp = AnimationClock::shared().now();
    event->setAccepted(UIApplication::sharedApplication().turnWheel(turn));
}

void ScreenWidget::keyPressEvent(QKeyEvent* event) {
    if (event->key() == Qt::Key_F2) {
        // A key held down repeats, but shakes the phone once; the repeats are still swallowed
        // here.
        if (!event->isAutoRepeat()) UIApplication::sharedApplication().shake();
        return;
    }
    event->setAccepted(isWayBack(*event) ? pressEscape()
                                         : UIApplication::sharedApplication().pressKey(*event));
}

void ScreenWidget::keyReleaseEvent(QKeyEvent* event) {
    event->setAccepted(UIApplication::sharedApplication().releaseKey(*event));
}

void ScreenWidget::inputMethodEvent(QInputMethodEvent* event) {
    event->setAccepted(UIApplication::sharedApplication().typeText(*event));
    // The text may have moved the cursor, so the input method is told to ask again where it is.
    updateMicroFocus();
}

QVariant ScreenWidget::inputMethodQuery(Qt::InputMethodQuery query) const {
    const UIResponder* responder = UIResponder::firstResponder();
    if (query == Qt::ImEnabled) return responder != nullptr;
    if (!responder) return QWidget::inputMethodQuery(query);
    const QVariant answer = responder->inputMethodQuery(query);
    // Rectangles, such as that of the cursor, are in points of the screen and have to be converted
    // for the desktop. Other answers, such as text or positions in it, pass unchanged.
    if (answer.typeId() != QMetaType::QRectF) return answer;
    const QRectF rect = answer.toRectF();
    return QRectF(rect.topLeft() * zoom() + corner(), rect.size() * zoom());
}

#include "moc_ScreenWidget.cpp"
