/*
 * Shows a page's frames in a scroll view and tells the page which size, offset and part of the
 * viewport are wanted. Geometry changes of this view or of those around it lead to place, which
 * compares the new placement with `told` and sends only the differences. What the page reports
 * comes in through receive. Three systems of coordinates meet here: the view's, the content's,
 * which adds contentOffset, and the viewport's, which begins at viewportOrigin in the content.
 * Fingers, taps and captures are converted to the last before they are sent.
 */
#include "platform/ui/web/WebContentView.h"

#include "platform/ui/UIScreen.h"
#include "platform/ui/UITapGestureRecognizer.h"
#include "platform/ui/animation/AnimationClock.h"
#include "platform/ui/web/WebPage.h"

#include <QKeyEvent>
#include <QPainter>

namespace {

constexpr int tallestViewport = 8000; // the host keeps all of it in memory
constexpr int partStep = 256; // the drawn part moves in steps, and reaches at least two beyond the screen

// Others may listen for taps on a web view too.
class PageTapRecognizer : public UITapGestureRecognizer {
public:
    using UITapGestureRecognizer::UITapGestureRecognizer;

    // Another tap recognizer neither stops this one nor is stopped by it; for the other kinds both
    // answers are yes.
    bool canPreventGestureRecognizer(UIGestureRecognizer* other) const override { return !isTap(other); }
    bool canBePreventedByGestureRecognizer(UIGestureRecognizer* other) const override {
        return !isTap(other);
    }

private:
    static bool isTap(UIGestureRecognizer* other) { return qobject_cast<UITapGestureRecognizer*>(other); }
};

}

WebContentView::WebContentView() {
    alwaysBounceVertical = true;
    setDelaysContentTouches(false);
    const auto tap = make<PageTapRecognizer>(this, [this](auto& tap) { sendTap(tap.locationInView(this)); });
    // Otherwise a recognized tap would cancel the touch, and the page would get touchcancel in
    // place of touchend.
    tap->cancelsTouchesInView = false;
    addGestureRecognizer(tap);
    connect(this, &UIView::geometryChanged, this, &WebContentView::place);
    drawingLimit.setSingleShot(true);
    // Without a CaughtUp in time the activity is given up, so that a stuck page can't hold it
    // forever.
    connect(&drawingLimit, &QTimer::timeout, this, [this] { drawing.reset(); });
}

void WebContentView::showPage(const std::shared_ptr<WebPage>& newPage) {
    page = newPage;
    // A new page knows nothing yet. The size in `told` is now invalid, so place sends it a Resize
    // in any case.
    told = {};
    setHasDocument(false);
    setEditing(false);
    place();
    setNeedsDisplay();
}

void WebContentView::setHasDocument(bool has) {
    hasDocument = has;
    if (!has) drawing.reset();
}

void WebContentView::receive(const WebMessage& message) {
    switch (message.kind) {
    case WebMessage::Frame:
        // WebPage has taken the frame over before the message gets here, so drawing anew is
        // enough.
        return setNeedsDisplay();
    case WebMessage::CaughtUp:
        // An answer to an earlier question speaks of an older placement; only the latest one ends
        // the activity.
        if (message.number(0) == framesAwaited) drawing.reset();
        return;
    case WebMessage::Measured:
        documentSize = {message.real(0), message.real(1)};
        return fitContent();
    case WebMessage::Scrolled:
        return followScroll({message.real(0), message.real(1)});
    case WebMessage::Editing:
        return setEditing(message.flag(0));
    default:
        return;
    }
}

void WebContentView::fitContent() {
    setContentSize(documentSize);
    // Another content size changes how far viewportOrigin may go.
    place();
}

// The page has scrolled by itself, or is a new one. A view that is pulled down stays so.
void WebContentView::followScroll(const QPointF& offset) {
    // Noted first, so that place doesn't send the page's own scrolling back to it.
    told.offset = offset;
    if (offset.y() > 0 || contentOffset().y() > 0) setContentOffset(offset, false);
}

QRectF WebContentView::partAroundScreen() const {
    // Outside a window the part is empty, and the page is told a height of 0.
    if (!window()) return {};
    const QRectF screen =
        convertRectFromView(UIScreen::mainScreen().bounds(), nullptr).translated(-contentOffset());
    const QRectF all({}, size());
    // With the screen from 1,000 to 1,800 in a tall view, the part goes from 256 to 2,560: it
    // begins at step 3 less 2 and is 4 steps plus 5 high. Small movements within a step leave it
    // as it is.
    const double top = (std::floor(screen.top() / partStep) - 2) * partStep;
    const QRectF around(0, top, width(), (std::ceil(screen.height() / partStep) + 5) * partStep);
    return height() <= around.height() ? all : all & around;
}

QPointF WebContentView::viewportOrigin() const {
    // Bouncing past the content's edges isn't passed on to the page.
    const QSizeF room = (contentSize() - size()).expandedTo({0, 0});
    const QPointF offset(qBound(0.0, contentOffset().x(), room.width()),
                         qBound(0.0, contentOffset().y(), room.height()));
    constexpr double slide = tallestViewport / 2;
    // The viewport slides by halves. In a view of 20,000 points whose part ends at 9,000, it
    // begins at 4,000 and reaches to 12,000; it can't begin later than 12,000, where it meets the
    // view's end. For a view of 8,000 or less nothing is added.
    const double beyond = std::ceil((partAroundScreen().bottom() - tallestViewport) / slide) * slide;
    return offset + QPointF(0, std::max(0.0, std::min(beyond, height() - tallestViewport)));
}

void WebContentView::place() {
    if (!page) return;
    // A view without a size still gives the page a viewport of one point by one.
    const QSize viewport(qBound(1, qCeil(width()), 2048), qBound(1, qCeil(height()), tallestViewport));
    const QPointF offset = viewportOrigin();
    // The part is counted from the view's top, but frames from the viewport's, so in a tall view
    // it moves up by the slide.
    const double slid = height() > tallestViewport ? offset.y() : 0;
    const QRect part = partAroundScreen().translated(0, -slid).toAlignedRect() & QRect({}, viewport);

    const Placement before = std::exchange(told, {viewport, offset, part.top(), part.height()});
    if (viewport != before.viewport) page->tell(WebMessage::Resize, {viewport.width(), viewport.height()});
    if (offset != before.offset) page->tell(WebMessage::Scroll, {offset.x(), offset.y()});
    const bool isOtherPart = part.top() != before.partTop || part.height() != before.partHeight;
    if (isOtherPart) page->tell(WebMessage::ShowPart, {part.top(), part.height()});
    // Scrolling alone isn't waited for, and an empty part has nothing to wait for.
    if (!part.isEmpty() && (isOtherPart || viewport != before.viewport)) awaitFrame();
}

// Many views get their size, or come into sight, only when their document has loaded.
void WebContentView::awaitFrame() {
    // A page that already owes an answer would only hold the activity until its limit.
    if (!hasDocument || !page->isResponding()) return;
    if (!drawing) drawing.emplace();
    drawingLimit.start(drawingPatience);
    page->tell(WebMessage::AwaitFrame, {++framesAwaited});
}

void WebContentView::watchSurroundings() {
    // The old connections go first, or a view that stays an ancestor would call place twice.
    for (const auto& connection : std::exchange(surroundings, {}))
        disconnect(connection);
    for (UIView* view = window() ? superview() : nullptr; view; view = view->superview())
        surroundings << connect(view, &UIView::geometryChanged, this, &WebContentView::place);
    place();
}

// A frame is drawn where the viewport is now, so that a late one leaves no gap at the edge.
void WebContentView::drawRect(QPainter& painter, const QRectF& rect) {
    const QPointF origin = viewportOrigin();
    // The page itself may be transparent. White also fills the visible area before the first frame
    // is there.
    if (superview() && superview()->isOpaque()) painter.fillRect(rect & QRectF(origin, size()), Qt::white);
    if (!page || page->frame().isNull()) return;
    const QImage& frame = page->frame();
    const QRectF place = QRectF(page->framePart()).translated(origin),
                 target = painter.transform().mapRect(place);
    const bool isUpright = painter.transform().type() <= QTransform::TxScale;
    // A frame that matches the device's pixels one to one is drawn at a whole pixel, without the
    // transform, so that no resampling blurs it.
    const bool isOnPixels = isUpright && target.size() == frame.size();
    // A frame of 400 points has 800 pixels: to be 300 wide on the device it is shrunk smoothly
    // first, while at 500 the painter scales it.
    const bool isTiny = isUpright && target.width() * 2 < frame.width(); // the painter would pass over pixels
    if (!isOnPixels && !isTiny) return painter.drawImage(place, frame);
    painter.resetTransform();
    const QSize shown = target.size().toSize();
    painter.drawImage(target.topLeft().toPoint(),
                      isTiny ? frame.scaled(shown, Qt::IgnoreAspectRatio, Qt::SmoothTransformation) : frame);
}

// What reaches beyond a tall view's viewport is taken in two pieces, with the viewport there. No painter
// reaches further down.
QImage WebContentView::capture(const QRectF& rect, double patience) {
    // The rectangle counts from the view's own corner: contentOffset leads into the content,
    // viewportOrigin from there into the viewport.
    const QRectF inViewport = rect.translated(contentOffset() - viewportOrigin());
    if (!page || height() <= tallestViewport || QRectF({}, told.viewport).contains(inViewport))
        return captureInViewport(inViewport, patience);
    const QRect all = (rect & QRectF(0, rect.top(), width(), 2 * tallestViewport)).toRect();
    QImage image(all.size() * WebFrames::scale, QImage::Format_ARGB32_Premultiplied);
    image.setDevicePixelRatio(WebFrames::scale);
    image.fill(Qt::transparent);
    bool isWhole = true;
    for (int top = all.top(); top <= all.bottom(); top += tallestViewport) {
        // The viewport can't begin past the view's height less its own. For 10,000 to 20,000 in a
        // view of 20,000, the first piece has its origin at 10,000; the second begins at 18,000
        // with the origin at 12,000, and so lies at 6,000 in the viewport, where 2,000 points are
        // left.
        const int origin = std::min(top, int(height()) - tallestViewport);
        page->tell(WebMessage::Scroll, {0, origin});
        const QImage piece =
            captureInViewport(QRectF(all.left(), top - origin, all.width(), tallestViewport), patience);
        QPainter(&image).drawImage(0, top - all.top(), piece);
        // One missing piece makes the whole result null, rather than a picture with a hole.
        isWhole &= !piece.isNull();
    }
    // `told` was left alone meanwhile, so this puts the page back where place believes it to be.
    page->tell(WebMessage::Scroll, {told.offset.x(), told.offset.y()});
    return isWhole ? image : QImage();
}

QImage WebContentView::captureInViewport(const QRectF& rect, double patience) {
    const QRect part = rect.toRect() & QRect({}, told.viewport);
    if (!page || part.isEmpty()) return {};
    const QVariantList wanted{part.x(), part.y(), part.width(), part.height(), int(patience * 1000)};
    // The wait is twice the time that the host is given, so that an answer from the end of its
    // limit still counts.
    const QByteArray pixels = page->ask(WebMessage::Capture, wanted, 2 * patience).toByteArray();
    QImage image(part.size() * WebFrames::scale, QImage::Format_ARGB32_Premultiplied);
    // A part of 100 by 50 points needs exactly 80,000 bytes. An unanswered question gives none,
    // and so a null image.
    if (image.isNull() || pixels.size() != image.sizeInBytes()) return {};
    std::copy(pixels.begin(), pixels.end(), image.bits());
    image.setDevicePixelRatio(WebFrames::scale);
    return image;
}

void WebContentView::touchesBegan(const UITouches& touches, const UIEvent&) {
    sendFinger("touchstart", touches);
}
void WebContentView::touchesMoved(const UITouches& touches, const UIEvent&) {
    sendFinger("touchmove", touches);
}
void WebContentView::touchesEnded(const UITouches& touches, const UIEvent&) {
    sendFinger("touchend", touches);
}
void WebContentView::touchesCancelled(const UITouches& touches, const UIEvent&) {
    sendFinger("touchcancel", touches);
}

void WebContentView::sendFinger(const QString& event, const UITouches& touches) {
    // Only the first finger is passed on, as a point in the viewport.
    const QPointF point = touches.first()->locationInView(this) - viewportOrigin();
    if (page) page->tell(WebMessage::Finger, {event, point.x(), point.y()});
}

bool WebContentView::takeTap() {
    constexpr double patience = 5; // seconds that a busy machine may need for the page's answer
    // Cleared even when it turns out too old, so that no tap counts twice.
    const auto tap = std::exchange(lastTap, std::nullopt);
    return tap && AnimationClock::shared().now() - *tap < patience;
}

void WebContentView::sendTap(const QPointF& point) {
    lastTap = AnimationClock::shared().now();
    const QPointF inViewport = point - viewportOrigin();
    if (page) page->tell(WebMessage::Tap, {inViewport.x(), inViewport.y()});
}

void WebContentView::setEditing(bool editing) {
    // Set before the next line, because canBecomeFirstResponder reads it.
    isEditing = editing;
    if (editing && window()) becomeFirstResponder();
    if (!editing) resignFirstResponder();
}

bool WebContentView::keyPressed(QKeyEvent& event) {
    // Escape stays with the scroll view even while a field is being edited.
    if (!isFirstResponder() || event.key() == Qt::Key_Escape) return UIScrollView::keyPressed(event);
    page->tell(WebMessage::Key, {event.key(), int(event.modifiers()), event.text()});
    return true;
}

bool WebContentView::inputMethodTyped(QInputMethodEvent& event) {
    if (!isFirstResponder()) return false;
    // Text that is still being composed isn't sent, though the event counts as handled.
    if (!event.commitString().isEmpty()) page->tell(WebMessage::Type, {event.commitString()});
    return true;
}

#include "moc_WebContentView.cpp"
