#include "platform/ui/input/FocusRing.h"

#include "platform/ui/Accessibility.h"
#include "platform/ui/UIButton.h"
#include "platform/ui/UICollectionViewCell.h"
#include "platform/ui/UIScrollView.h"
#include "platform/ui/UITableViewCell.h"
#include "platform/ui/input/DeskKeys.h"
#include "platform/ui/input/TapStop.h"

namespace {
const QColor ringColor(0, 106, 255), ringEdge(255, 255, 255, 200);
constexpr double ringRoom = 3;

QPointer<CALayer> focusRing;

// A button that is all picture, such as a sign on the sheet for sharing.
bool isRoundPicture(const UIView& view) {
    const auto* button = qobject_cast<const UIButton*>(&view);
    const QImage picture = button ? button->backgroundImage().pixels() : QImage();
    const int nearCorner = picture.width() / 12; // where only a circle leaves room
    return !picture.isNull() && picture.width() == picture.height() &&
           qAlpha(picture.pixel(nearCorner, nearCorner)) == 0;
}

// Such as the round box of a field.
bool isCutOffAround(const UIView& view) {
    const UIView* box = view.superview();
    const QRectF ring = view.bounds().adjusted(-ringRoom, -ringRoom, ringRoom, ringRoom);
    return box && box->clipsToBounds() && !qobject_cast<const UIScrollView*>(box) &&
           !box->bounds().contains(view.convertRectToView(ring, box));
}

// For a ring that covers nothing: around links of a page, cells of a grid, and icons.
bool hasRoomAround(const TapStop& stop) {
    if (isCutOffAround(*stop.view)) return false;
    if (isRoundPicture(*stop.view)) return true;
    if (qobject_cast<UIScrollView*>(stop.view)) return !stop.isInput();
    if (stop.view->clipsToBounds() || qobject_cast<UITableViewCell*>(stop.view)) return false;
    if (!qobject_cast<UICollectionViewCell*>(stop.view))
        return std::min(stop.frame.width(), stop.frame.height()) < 36;
    const QRectF ring = stop.frame.adjusted(-ringRoom, -ringRoom, ringRoom, ringRoom);
    const UIScrollView* list = stop.list(); // cuts off what lies beside its content
    return list && QRectF(QPointF(), list->contentSize()).contains(stop.view->convertRectToView(ring, list));
}

QRectF frameAround(const TapStop& stop) {
    const auto framed = [&](double room) { return stop.frame.adjusted(-room, -room, room, room); };
    // A field's text begins at its very edge, where its box has room.
    if (stop.isInput() && !stop.view->clipsToBounds() && isCutOffAround(*stop.view)) {
        const UIView* box = stop.view->superview();
        return framed(ringRoom) & box->convertRectToView(box->bounds().adjusted(1, 1, -1, -1), stop.view);
    }
    return framed(hasRoomAround(stop) ? ringRoom : -1);
}

Ref<CALayer> makeBorder(const QRectF& frame, const QColor& color, double width, double radius) {
    const auto border = make<CALayer>();
    border->setFrame(frame);
    border->setBorderColor(color);
    border->setBorderWidth(width);
    border->setCornerRadius(radius);
    return border;
}
}

void FocusRing::showAround(const TapStop& stop) {
    remove();
    QRectF frame = frameAround(stop);
    if (const auto* page = qobject_cast<const UIScrollView*>(stop.view.data())) {
        frame.setLeft(std::max(frame.left(), page->bounds().left())); // it cuts off what lies beside it
        frame.setRight(std::min(frame.right(), page->bounds().right()));
    }
    const double roundest = std::min(frame.width(), frame.height()) / 2;
    const double radius =
        isRoundPicture(*stop.view) ? roundest : std::min(std::max(stop.view->cornerRadius(), 4.0), roundest);
    const Ref<CALayer> ring = makeBorder(frame, ringColor, 2, radius);
    const QRectF inside = QRectF(QPointF(), frame.size()).adjusted(2, 2, -2, -2);
    ring->addSublayer(makeBorder(inside, ringEdge, 1, std::max(radius - 2, 0.0)));
    ring->setZPosition(1000);
    // A hint that goes wherever it is tapped needs none: it would lie around what stands behind the hint.
    ring->setHidden(stop.isGround() && coverAround(stop.view) == stop.view);
    stop.view->layer()->addSublayer(ring);
    focusRing = ring.get();
    Accessibility::focusMoved(*stop.view);
}

void FocusRing::remove() {
    if (focusRing) focusRing->removeFromSuperlayer();
    focusRing = nullptr;
}

UIView* FocusRing::view() {
    return focusRing && focusRing->superlayer() ? focusRing->superlayer()->view() : nullptr;
}
