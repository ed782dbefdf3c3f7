/*
 * Draws the visible part of a page into shared memory, frame by frame. Paint events, place() and
 * afterNextFrame() just set `hasChanged` and start a timer, so many changes in a row make one
 * frame. drawFrame() draws it and calls `drawn`; the next one has to wait until frameTaken() frees
 * the slot. The callbacks in `afterFrame` wait for a frame that counts, or until `blankLimit` runs
 * out.
 */
#include "platform/webhost/Viewport.h"

#include <QCoreApplication>
#include <QScopedValueRollback>

namespace {

constexpr int blankPatience = 20'000; // milliseconds, for a busy machine
constexpr int lowestTelling = 40;     // a lower part may hold just the page's margin

// The engine may show a page's background a while before its content.
bool isBlank(const QImage& image) {
    // Looks for two neighbours that differ; without any, the picture has a single colour. Four
    // bytes a pixel leave no padding between the rows.
    const auto* pixels = reinterpret_cast<const QRgb*>(image.constBits());
    const auto* end = pixels + image.sizeInBytes() / qsizetype(sizeof(QRgb));
    return std::adjacent_find(pixels, end, std::not_equal_to()) == end;
}

}

Viewport::Viewport(int memory, int page) : frames(memory, page) {
    setAttribute(Qt::WA_DontShowOnScreen);
    setAttribute(Qt::WA_TranslucentBackground);
    view_.setContextMenuPolicy(Qt::NoContextMenu);
    view_.installEventFilter(this);
    nextFrame.setSingleShot(true);
    connect(&nextFrame, &QTimer::timeout, this, &Viewport::drawFrame);
    blankLimit.setSingleShot(true);
    connect(&blankLimit, &QTimer::timeout, this, &Viewport::endWaiting);
}

void Viewport::showPart(int newTop, int height) {
    top = newTop;
    partHeight = height;
    place();
}

void Viewport::resizePage(const QSize& size) {
    view_.resize(size);
    place();
}

void Viewport::place() {
    resize(view_.width(), std::max(1, partHeight));
    view_.move(0, -top);
    show();
    hasChanged = true;
    nextFrame.start();
}

void Viewport::frameTaken() {
    isSlotFree = true;
    drawFrame();
}

void Viewport::afterNextFrame(bool hasContent, const std::function<void()>& then) {
    afterFrame << then;
    if (hasContent) blankLimit.start(blankPatience);
    hasChanged = true;
    nextFrame.start();
}

void Viewport::drawFrame() {
    const QRect part(0, top, view_.width(), partHeight);
    uchar* pixels = frames.pixels(slot + 1, part.size());
    if (!hasChanged || !isSlotFree) return;
    if (pixels) {
        QImage image(pixels, part.width() * WebFrames::scale, part.height() * WebFrames::scale,
                     QImage::Format_ARGB32_Premultiplied);
        draw(image, part);
        hasChanged = isSlotFree = false;
        slot ^= 1;
        drawn(slot, part);
        // The blank frame has been handed over all the same. Just the callbacks go on waiting.
        if (blankLimit.isActive() && partHeight >= lowestTelling && isBlank(image)) return;
    }
    endWaiting();
}

void Viewport::endWaiting() {
    blankLimit.stop();
    // The list is emptied first, so a callback may call afterNextFrame() and waits for a later
    // frame.
    for (const auto& then : std::exchange(afterFrame, {}))
        then();
}

QImage Viewport::capture(const QRect& rect) {
    QImage image(rect.size() * WebFrames::scale, QImage::Format_ARGB32_Premultiplied);
    if (!image.isNull()) draw(image, rect);
    return image;
}

QRgb Viewport::cornerColor() {
    QImage corner(WebFrames::scale, WebFrames::scale, QImage::Format_ARGB32_Premultiplied);
    drawWithMark(corner, {view_.rect().bottomRight(), QSize(1, 1)});
    return corner.pixel(0, 0);
}

void Viewport::draw(QImage& image, const QRect& rect) {
    drawWithMark(image, rect);
    // In a view of 400 by 3000 with a part from 2400 on, the last pixel (399, 2999) lies at (399,
    // 599), times the scale.
    const QPoint corner = (view_.rect().bottomRight() - rect.topLeft()) * WebFrames::scale;
    if (corner.x() == 0 || !image.valid(corner)) return;
    const QRgb color = image.pixel(corner);
    // markColor() uses just the lowest byte of its argument, so this compares the other three and
    // finds a mark with any number.
    if (color != markColor(color)) return;
    const QRgb beside = image.pixel(corner.x() - 1, corner.y());
    for (const QPoint pixel : {QPoint(0, 0), QPoint(1, 0), QPoint(0, 1), QPoint(1, 1)})
        image.setPixel(corner + pixel, beside);
}

void Viewport::drawWithMark(QImage& image, const QRect& rect) {
    // Rendering causes paint events too. Without the flag eventFilter() would take them for
    // changes and ask for frames without end.
    const QScopedValueRollback drawing(isDrawing, true);
    image.setDevicePixelRatio(WebFrames::scale);
    image.fill(Qt::transparent);
    view_.render(&image, {}, rect, DrawChildren);
}

void Viewport::sendToPage(QEvent&& event) {
    if (QWidget* receiver = view_.focusProxy()) QCoreApplication::sendEvent(receiver, &event);
}

// The engine paints through a child of the view, which it replaces now and then.
bool Viewport::eventFilter(QObject*, QEvent* event) {
    if (event->type() == QEvent::ChildAdded)
        static_cast<QChildEvent*>(event)->child()->installEventFilter(this);
    if (event->type() == QEvent::Paint && !isDrawing) {
        hasChanged = true;
        nextFrame.start();
    }
    return false;
}
