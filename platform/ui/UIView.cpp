/*
 * Keeps the tree of views and the matching tree of layers in step, and does the geometry, tint and
 * touch work that follows from it. Place and size live in the layer: the setters for frame, bounds
 * and center note the old values, write to the layer and let placeChanged() decide what follows.
 * Views go in through insertSubview() and leave their superview through detach(), so that list,
 * layers, constraints and superview_ change together. setWindow() then carries the window down the
 * subviews and tells the controller. Conversions between views go up to the screen and down again.
 */
#include "platform/ui/UIView.h"

#include "platform/core/Classes.h"
#include "platform/core/Log.h"
#include "platform/ui/Look.h"
#include "platform/ui/UIGestureRecognizer.h"
#include "platform/ui/UIViewController.h"
#include "platform/ui/UIWindow.h"
#include "platform/ui/constraints/LayoutSystem.h"
#include "platform/ui/input/SwallowedTouches.h"

#include <QPainter>

#include <cmath>

REGISTER_CLASS(UIView)

namespace {
// A division by nothing somewhere must not take the whole screen along.
qreal sound(qreal value) {
    // Catches both NaN and infinity; negative numbers pass unchanged.
    if (std::isfinite(value)) return value;
    LogError("A view was given a measure that is no number");
    return 0;
}

// Each measure is judged alone, so {10, NaN, 50, 20} becomes {10, 0, 50, 20} and the good ones
// survive.
QRectF sound(const QRectF& rect) {
    return {sound(rect.x()), sound(rect.y()), sound(rect.width()), sound(rect.height())};
}
}

UIView::UIView(const QRectF& frame) : UIView(make<CALayer>(), frame) {}

UIView::UIView(const Ref<CALayer>& layer, const QRectF& frame) : layer_(layer) {
    // The layer points back at its view without owning it; the destructor has to clear this again.
    layer_->view_ = this;
    layer_->setFrame(sound(frame));
}

UIView::~UIView() {
    // Focus goes first, while window, subviews and layer are still in place.
    if (isFirstResponder()) resignFirstResponder();
    // Subviews may live on if somebody else holds a reference, so they must not keep pointers to
    // this view or its window.
    for (const Ref<UIView>& view : subviews_) {
        view->superview_ = nullptr;
        view->setWindow(nullptr);
    }
    for (const Ref<UIGestureRecognizer>& recognizer : gestureRecognizers_)
        recognizer->view_ = nullptr;
    layer_->removeFromSuperlayer();
    layer_->view_ = nullptr;
}

// Place and size

void UIView::setFrame(const QRectF& frame) {
    // The old values must be read before the layer changes, as bounds() and center() ask the layer
    // itself.
    const QRectF before = bounds();
    const QPointF centerBefore = center();
    layer_->setFrame(sound(frame));
    placeChanged(before, centerBefore);
}

void UIView::setBounds(const QRectF& bounds) {
    const QRectF before = this->bounds();
    layer_->setBounds(sound(bounds));
    placeChanged(before, center());
}

void UIView::setCenter(const QPointF& center) {
    const QPointF before = this->center();
    layer_->setPosition({sound(center.x()), sound(center.y())});
    placeChanged(bounds(), before);
}

// This bypasses placeChanged(): a new transform alone starts no layout and emits no
// geometryChanged().
void UIView::setTransform(const QTransform& transform) { layer_->setTransform(transform); }

// Sorts out what a change touched. A new size moves the subviews and asks for layout; a new size
// or center is told to the constraint layout; a shifted bounds origin, as in scrolling, only emits
// the signal. Setting the same values again does nothing.
void UIView::placeChanged(const QRectF& boundsBefore, const QPointF& centerBefore) {
    const bool isResized = boundsBefore.size() != size();
    if (!isResized && boundsBefore == bounds() && centerBefore == center()) return;
    if (isResized) {
        if (resizesSubviews) resizeSubviews(boundsBefore.size());
        setNeedsLayout();
    }
    if (isResized || centerBefore != center()) tellLayoutOfFrame();
    emit geometryChanged();
}

void UIView::setOrigin(const QPointF& origin) {
    QRectF moved = frame();
    moved.moveTopLeft(origin);
    setFrame(moved);
}

// The frame's top left stays put and the size grows to the right and downwards. setWidth() and
// setHeight() take the other measure from the frame, not the bounds, because under a transform the
// two can differ.
void UIView::setSize(const QSizeF& size) { setFrame({frame().topLeft(), size}); }
void UIView::setX(qreal x) { setOrigin({x, y()}); }
void UIView::setY(qreal y) { setOrigin({x(), y}); }
void UIView::setWidth(qreal width) { setSize({width, frame().height()}); }
void UIView::setHeight(qreal height) { setSize({frame().width(), height}); }

// Maps through one superview after another up to the screen, then back down into the target. With
// plain offsets, point (1, 1) in a view at (10, 20), whose superview lies at (100, 0), is (111,
// 21) on the screen.
QPointF UIView::convertPointToView(const QPointF& point, const UIView* view) const {
    QPointF result = point;
    for (const UIView* from = this; from; from = from->superview_)
        result = from->layer_->transformToSuperlayer().map(result);
    return view ? view->transformToScreen().inverted().map(result) : result;
}

QPointF UIView::convertPointFromView(const QPointF& point, const UIView* view) const {
    // With a target view the two views swap roles; for the screen, this view's own way up is
    // inverted.
    return view ? view->convertPointToView(point, this) : transformToScreen().inverted().map(point);
}

QRectF UIView::convertRectToView(const QRectF& rect, const UIView* view) const {
    const QTransform toScreen = transformToScreen();
    // In a product of QTransforms the left one works first: up to the screen, then down into the
    // view. Under a rotation mapRect() gives the upright rectangle around the result, which is
    // larger than the original.
    return view ? (toScreen * view->transformToScreen().inverted()).mapRect(rect) : toScreen.mapRect(rect);
}

QRectF UIView::convertRectFromView(const QRectF& rect, const UIView* view) const {
    return view ? view->convertRectToView(rect, this) : transformToScreen().inverted().mapRect(rect);
}

QTransform UIView::transformToScreen() const {
    QTransform transform;
    // Works from the inside out, so the view's own step stands leftmost and is applied first.
    for (const UIView* view = this; view; view = view->superview_)
        transform *= view->layer_->transformToSuperlayer();
    return transform;
}

// Looks

void UIView::setCornerRadius(qreal radius) {
    layer_->setCornerRadius(radius);
    // Happens for any radius, so going back to 0 leaves clipping on.
    setClipsToBounds(true);
}

// An invalid color means "not set": the nearest valid one on the way up wins, and without any the
// accent color does.
QColor UIView::tintColor() const {
    for (const UIView* view = this; view; view = view->superview_) {
        if (view->tintColor_.isValid()) return view->tintColor_;
    }
    return Look::accent();
}

void UIView::setTintColor(const QColor& color) {
    // An invalid color makes the view inherit again.
    tintColor_ = color;
    tellOfTint();
}

void UIView::tellOfTint() {
    setNeedsDisplay();
    tintColorDidChange();
    // Goes through a copy, since tintColorDidChange() may alter the subviews. A subview with its
    // own tint is left out together with all below it, as nothing changes for them.
    for (const Ref<UIView>& view : QList(subviews_)) {
        if (!view->tintColor_.isValid()) view->tellOfTint();
    }
}

void UIView::setContentMode(ContentMode mode) {
    contentMode_ = mode;
    setNeedsDisplay();
}

// Runs where no override draws, and tells the layer that there is no content of its own to paint.
void UIView::drawRect(QPainter&, const QRectF&) { layer_->paintsNothing = true; }

QImage UIView::snapshotImage(qreal scale) const {
    const_cast<UIView*>(this)->layoutIfNeeded();
    // An empty view still gives one transparent pixel, as QPainter cannot paint on an empty image.
    // At scale 2 a view of 100 by 40 points gives 200 by 80 pixels, and the pixel ratio set at the
    // end makes it measure 100 by 40 again.
    QImage image((size() * scale).toSize().expandedTo({1, 1}), QImage::Format_ARGB32_Premultiplied);
    image.fill(Qt::transparent);
    QPainter painter(&image);
    painter.scale(scale, scale);
    // Brings the bounds' origin, which need not be zero, to the image's corner.
    painter.translate(-bounds().topLeft());
    layer_->render(painter);
    painter.end();
    image.setDevicePixelRatio(scale);
    return image;
}

// The tree

void UIView::addSubview(const Ref<UIView>& view) { insertSubview(view, subviews_.size()); }

void UIView::insertSubview(const Ref<UIView>& view, int index) {
    // isDescendantOf() also refuses a superview put into its own subview, which would close the
    // tree into a ring.
    if (!view || isDescendantOf(view.get())) {
        LogError("A view cannot be put into itself, and nothing not at all");
        return;
    }
    // The argument may refer to an entry of the very list that is changed below, so a reference of
    // our own keeps the view alive.
    const Ref<UIView> added = view;
    const bool isMove = added->superview_ == this;
    if (isMove) {
        // Taking the view out shifts those behind it. In A B C, moving B to index 3 becomes index
        // 2 and gives A C B.
        index -= subviews_.indexOf(added) < index;
        subviews_.removeOne(added);
    } else {
        added->willMoveToSuperview(this);
        if (added->superview_) added->superview_->detach(added.get());
    }

    // The hooks above may have changed the list, and callers may pass any index.
    index = std::clamp(index, 0, int(subviews_.size()));
    subviews_.insert(index, added);
    // Layers without a view keep their place among those of the subviews.
    if (index + 1 < subviews_.size())
        layer_->insertSublayer(added->layer_, layer_->sublayers().indexOf(subviews_[index + 1]->layer_));
    else
        layer_->addSublayer(added->layer_);
    // A move within the same superview changes order alone, so no hooks run.
    if (isMove) return;

    const QColor tintBefore = added->tintColor();
    added->superview_ = this;
    if (added->tintColor() != tintBefore) added->tellOfTint();
    // detach() leaves window_ alone, so a view that changes superviews inside one window gets no
    // window hooks.
    if (added->window_ != window_) added->setWindow(window_);
    if (added->placedByConstraints) layoutInputsChanged(NewStructure);
    setNeedsLayout();
    added->didMoveToSuperview();
    didAddSubview(added.get());
}

void UIView::insertSubviewAbove(const Ref<UIView>& view, const UIView* sibling) {
    // An unknown sibling puts the view in front here, and at the back in insertSubviewBelow().
    const int index = indexOf(sibling);
    insertSubview(view, index < 0 ? subviews_.size() : index + 1);
}

void UIView::insertSubviewBelow(const Ref<UIView>& view, const UIView* sibling) {
    insertSubview(view, std::max(0, indexOf(sibling)));
}

int UIView::indexOf(const UIView* subview) const {
    for (int index = 0; index < subviews_.size(); ++index) {
        if (subviews_[index] == subview) return index;
    }
    return -1;
}

void UIView::exchangeSubviews(int first, int second) {
    // The order matters for the two steps below. Exchanging 1 and 3 in A B C D first gives A D B
    // C, then B goes in at 4, corrected to 3: A D C B.
    if (first > second) std::swap(first, second);
    if (first < 0 || second >= subviews_.size() || first == second) return;
    const Ref<UIView> lower = subviews_[first], upper = subviews_[second];
    insertSubview(upper, first);
    insertSubview(lower, second + 1);
}

void UIView::bringSubviewToFront(UIView* view) {
    if (view && view->superview_ == this) insertSubview(view, subviews_.size());
}

void UIView::removeFromSuperview() {
    if (!superview_) return;
    willMoveToSuperview(nullptr);
    // The hook may have removed the view already.
    if (!superview_) return;
    superview_->detach(this);
    setWindow(nullptr);
    didMoveToSuperview();
}

// Cuts the view out of list, layers and constraints but leaves its window to the caller, who
// either sets null or moves the view on.
void UIView::detach(UIView* view) {
    willRemoveSubview(view);
    const Ref<UIView> removed = view;
    // Constraints between what goes and what stays go too.
    for (UIView* ancestor = this; ancestor; ancestor = ancestor->superview_) {
        // A constraint is held by this view or one further up, so all ancestors are searched, each
        // through a copy because removeConstraint() changes the list. This needs superview_ still
        // set, as isDescendantOf() climbs by it.
        for (const Ref<NSLayoutConstraint>& constraint : QList(ancestor->constraints_)) {
            const auto isRemoved = [view](UIView* item) { return item && item->isDescendantOf(view); };
            if (isRemoved(constraint->firstItem()) || isRemoved(constraint->secondItem()))
                ancestor->removeConstraint(constraint.get());
        }
    }
    if (view->placedByConstraints) layoutInputsChanged(NewStructure);
    subviews_.removeOne(removed);
    view->layer_->removeFromSuperlayer();
    view->superview_ = nullptr;
}

void UIView::removeAllSubviews() {
    // Asks the list afresh each time, since the hooks may remove further views.
    while (!subviews_.isEmpty())
        subviews_.last()->removeFromSuperview();
}

bool UIView::isDescendantOf(const UIView* view) const {
    const UIView* ancestor = this;
    while (ancestor && ancestor != view)
        ancestor = ancestor->superview_;
    return ancestor && view;
}

// Searches depth first, a view before its subviews. Tags start at 0, so 0 finds the first untagged
// view.
UIView* UIView::viewWithTag(int tag) {
    if (tag_ == tag) return this;
    for (const Ref<UIView>& view : subviews_) {
        if (UIView* found = view->viewWithTag(tag)) return found;
    }
    return nullptr;
}

// The will-hooks still see the old window and the did-hooks the new one. Subviews change in
// between, so didMoveToWindow() reaches them before their superview.
void UIView::setWindow(UIWindow* window) {
    if (window_ == window) return;
    UIViewController* controller = controller_;
    if (!window && isFirstResponder()) resignFirstResponder();
    willMoveToWindow(window);
    // The pointer turns into a bool there: true for coming onto a window, false for leaving.
    if (controller) controller->viewWillMove(window);
    window_ = window;
    if (!window) layer_->removeAllAnimations();
    for (const Ref<UIView>& view : QList(subviews_))
        view->setWindow(window);
    didMoveToWindow();
    if (controller) controller->viewDidMove();
}

UIResponder* UIView::nextResponder() const {
    // The controller itself goes on to this view's superview, so the chain skips nobody.
    if (controller_) return controller_;
    return superview_;
}

// Touches

UIView* UIView::hitTest(const QPointF& point, const UIEvent* event) {
    // Such a view takes the touch itself without asking its subviews, even when interaction is off
    // or it is transparent.
    if (isSwallowingTouches(*this) && !isHidden()) return pointInside(point, event) ? this : nullptr;
    if (isHidden() || !interactionEnabled || alpha() < 0.01 || layer_->isMovingWithoutTouches())
        return nullptr;
    if (!pointInside(point, event)) return nullptr;
    // Front to back, so the view seen on top wins. Parts of subviews outside this view's touch
    // area are never reached, as pointInside() has been asked first.
    for (int index = subviews_.size() - 1; index >= 0; --index) {
        UIView* view = subviews_[index].get();
        if (UIView* hit = view->hitTest(view->convertPointFromSuperview(point), event)) return hit;
    }
    return this;
}

QPointF UIView::convertPointFromSuperview(const QPointF& point) const {
    return layer_->transformToSuperlayer().inverted().map(point);
}

bool UIView::pointInside(const QPointF& point, const UIEvent*) const {
    // The right and bottom edges lie outside: a width of 100 from 0 takes 0 but not 100, so
    // neighbours do not share an edge. An outset of 12 on both sides widens 0 to 20 into -12 to
    // 32.
    const QRectF area = isHidden() ? bounds() : bounds().marginsAdded(touchOutsets);
    return point.x() >= area.left() && point.x() < area.right() && point.y() >= area.top() &&
           point.y() < area.bottom();
}

void UIView::addGestureRecognizer(const Ref<UIGestureRecognizer>& recognizer) {
    if (!recognizer || recognizer->view_ == this) return;
    // Keeps the recognizer alive while its former view drops it; a recognizer belongs to one view
    // at a time.
    const Ref<UIGestureRecognizer> added = recognizer;
    if (added->view_) added->view_->removeGestureRecognizer(added.get());
    added->view_ = this;
    gestureRecognizers_.append(added);
}

void UIView::removeGestureRecognizer(UIGestureRecognizer* recognizer) {
    if (!recognizer || recognizer->view_ != this) return;
    const Ref<UIGestureRecognizer> removed = recognizer;
    gestureRecognizers_.removeOne(removed);
    // Switched off and on while view_ is still set; it leaves enabled, whatever it was before.
    recognizer->setEnabled(false);
    recognizer->setEnabled(true);
    recognizer->view_ = nullptr;
}

void UIView::endEditing(bool) {
    // A first responder that is no view gives null here and is left alone. The argument changes
    // nothing.
    auto* view = qobject_cast<UIView*>(firstResponder());
    if (view && view->isDescendantOf(this)) view->resignFirstResponder();
}

#include "moc_UIView.cpp"
