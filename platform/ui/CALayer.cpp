/*
 * Holds the tree of layers, their set values and the values that animations put on show. A setter
 * stores its value and calls markDirty(), which flags the layers above and asks the screen for a
 * frame. Animations write to shownValues instead, and shown() prefers an entry there to the
 * member, so the set value survives underneath. Sublayers and mask are held by Ref, but
 * superlayer_ is a plain pointer that has to be cleared by hand whenever the tie is cut.
 */
#include "platform/ui/CALayer.h"

#include "platform/ui/UIScreen.h"
#include "platform/ui/UIView.h"
#include "platform/ui/animation/AnimationClock.h"
#include "platform/ui/animation/Interpolation.h"
#include "platform/ui/animation/LayerAnimator.h"
#include "platform/ui/drawing/LayerPicture.h"
#include "platform/ui/drawing/LayerRenderer.h"

#include <QPainter>

CALayer::CALayer() = default;

CALayer::~CALayer() {
    // Sublayers and mask may live on through other Refs, so their plain pointers back to this
    // layer are cleared before it goes.
    LayerAnimator::shared().remove(this);
    for (const Ref<CALayer>& layer : sublayers_)
        layer->superlayer_ = nullptr;
    if (mask_) mask_->superlayer_ = nullptr;
}

// Place

QTransform CALayer::placing(const QPointF& position, const QRectF& bounds,
                            const QTransform& transform) const {
    // The anchor point is a part of the size, turned here into the layer's coordinates. With
    // bounds of 100 by 50 at the origin, an anchor of (0.5, 0.5) is (50, 25), and position (200,
    // 100) moves the layer by (150, 75).
    const QPointF anchor(bounds.x() + anchorPoint_.x() * bounds.width(),
                         bounds.y() + anchorPoint_.y() * bounds.height());
    if (transform.isIdentity())
        return QTransform::fromTranslate(position.x() - anchor.x(), position.y() - anchor.y());
    // Qt applies the left factor first: the anchor goes to the origin, is transformed there, then
    // goes to the position. Turning and scaling thus leave the anchor in place.
    return QTransform::fromTranslate(-anchor.x(), -anchor.y()) * transform *
           QTransform::fromTranslate(position.x(), position.y());
}

QTransform CALayer::transformToSuperlayer() const { return placing(position_, bounds_, transform_); }

QTransform CALayer::shownTransformToSuperlayer() const {
    return placing(shown("position", position_), shown("bounds", bounds_), shown("transform", transform_));
}

// For a turned layer this is the upright rectangle around it, by the set values and not those on
// show.
QRectF CALayer::frame() const { return transformToSuperlayer().mapRect(bounds_); }

// Works back from the wanted frame to a size and a position; the transform and the bounds' origin
// stay as they are. At scale 2 with a centred anchor, a 200 by 100 frame at (10, 10) gives bounds
// of 100 by 50. Their transformed corner is (-100, -50) from the anchor, so the position becomes
// (110, 60).
void CALayer::setFrame(const QRectF& frame) {
    QSizeF size = frame.size();
    QPointF corner(-anchorPoint_.x() * size.width(), -anchorPoint_.y() * size.height());
    if (!transform_.isIdentity()) {
        // A size has no place, so the translation is taken out before inverting. A transform that
        // cannot be inverted, such as scale 0, leaves the frame's size unchanged.
        const QTransform turned = transform_ * QTransform::fromTranslate(-transform_.dx(), -transform_.dy());
        if (turned.isInvertible()) size = turned.inverted().mapRect(QRectF({}, size)).size();
        corner = QPointF(-anchorPoint_.x() * size.width(), -anchorPoint_.y() * size.height());
        // Here the full transform is used, translation included, because it shifts the corner and
        // the position has to make up for that.
        corner = transform_.mapRect(QRectF(corner, size)).topLeft();
    }
    setBounds({bounds_.topLeft(), size});
    setPosition(frame.topLeft() - corner);
}

void CALayer::setBounds(const QRectF& bounds) {
    // Compared before change() overwrites the old bounds. Moving just the origin is marked as
    // Scrolled, without Look or Place.
    const bool isResized = bounds.size() != bounds_.size();
    change("bounds", bounds_, bounds, isResized ? Look | Place : Scrolled);
}

void CALayer::setPosition(const QPointF& position) { change("position", position_, position, Place); }
void CALayer::setAnchorPoint(const QPointF& anchor) { change("anchorPoint", anchorPoint_, anchor, Place); }
void CALayer::setTransform(const QTransform& transform) { change("transform", transform_, transform, Place); }
// Clamped before the comparison, so setting 1.5 on an opaque layer changes nothing.
void CALayer::setOpacity(qreal opacity) { change("opacity", opacity_, std::clamp(opacity, 0.0, 1.0), Place); }

void CALayer::setZPosition(qreal zPosition) {
    // The exchange stores the new value and hands back the old one for the comparison. It bypasses
    // change(), so an animation block does not set this in motion.
    if (std::exchange(zPosition_, zPosition) != zPosition) markDirty(Place);
}

void CALayer::setHidden(bool hidden) {
    if (std::exchange(hidden_, hidden) != hidden) markDirty(Place);
}

// Looks

void CALayer::setMasksToBounds(bool masks) {
    if (std::exchange(masksToBounds_, masks) != masks) markDirty(Look | Place);
}

void CALayer::setBackgroundColor(const QColor& color) { change("backgroundColor", backgroundColor_, color); }
void CALayer::setCornerRadius(qreal radius) { change("cornerRadius", cornerRadius_, std::max(0.0, radius)); }
void CALayer::setBorderColor(const QColor& color) { change("borderColor", borderColor_, color); }
void CALayer::setBorderWidth(qreal width) { change("borderWidth", borderWidth_, std::max(0.0, width)); }
void CALayer::setShadowColor(const QColor& color) {
    change("shadowColor", shadowColor_, color, Look | Place);
}
void CALayer::setShadowOpacity(qreal opacity) {
    change("shadowOpacity", shadowOpacity_, opacity, Look | Place);
}
void CALayer::setShadowOffset(const QSizeF& offset) {
    change("shadowOffset", shadowOffset_, offset, Look | Place);
}
void CALayer::setShadowRadius(qreal radius) { change("shadowRadius", shadowRadius_, radius, Look | Place); }
void CALayer::setShadowPath(const QPainterPath& path) {
    change("shadowPath", shadowPath_, path, Look | Place);
}

void CALayer::setContents(const QImage& contents) {
    // Stored without a comparison, which for images can mean going through the pixels; setting an
    // equal picture still marks the look.
    contents_ = contents;
    markDirty(Look);
}

void CALayer::setContentsGravity(Gravity gravity) {
    contentsGravity_ = gravity;
    markDirty(Look);
}

void CALayer::setMask(const Ref<CALayer>& mask) {
    if (mask_ == mask) return;
    if (mask_) mask_->superlayer_ = nullptr;
    // A layer has one superlayer, so the new mask first leaves its old place, be it a list of
    // sublayers or another layer's mask.
    if (mask) mask->removeFromSuperlayer();
    mask_ = mask;
    if (mask_) mask_->superlayer_ = this;
    markDirty(Look | Place);
}

// The tree

void CALayer::addSublayer(const Ref<CALayer>& layer) { insertSublayer(layer, sublayers_.size()); }

void CALayer::insertSublayer(const Ref<CALayer>& layer, int index) {
    // The argument may refer to an entry of the very list that the removal below changes, so a Ref
    // of its own keeps the layer alive.
    const Ref<CALayer> added = layer;
    // Taking out a layer that stands lower in this list shifts the rest down. Moving A to index 2
    // in A, B, C becomes index 1 in B, C and gives B, A, C: still right before C.
    if (added->superlayer_ == this && sublayers_.indexOf(added) < index) --index;
    added->removeFromSuperlayer();
    sublayers_.insert(std::clamp(index, 0, int(sublayers_.size())), added);
    added->superlayer_ = this;
    added->markDirty(Look | Place);
}

void CALayer::removeFromSuperlayer() {
    if (!superlayer_) return;
    // The superlayer may hold the last Ref, and dropping that would destroy this object in the
    // middle of the method.
    const Ref<CALayer> self = this;
    CALayer* from = std::exchange(superlayer_, nullptr);
    if (from->mask_ == this) {
        from->mask_ = nullptr;
        from->markDirty(Look | Place);
        return;
    }
    // Called while the layer still stands in the superlayer's list, though its superlayer_ is
    // already null.
    LayerRenderer::leaveBehind(*this, *from);
    from->sublayers_.removeOne(self);
    from->markDirty(Descendant);
}

// Reaching this base version shows that no override has taken over the drawing. The flag notes it,
// and setNeedsDisplay() clears it.
void CALayer::drawInContext(QPainter&, const QRectF&) { paintsNothing = true; }

void CALayer::setNeedsDisplay() {
    paintsNothing = false;
    markDirty(Look);
}

void CALayer::setNeedsDisplayInRect(const QRectF& rect) {
    // A rectangle around the whole bounds counts as a full repaint. A smaller one goes to the
    // renderer, and the layer gets Descendant instead of Look.
    if (rect.contains(bounds_)) return setNeedsDisplay();
    paintsNothing = false;
    LayerRenderer::repaint(*this, rect);
    markDirty(Descendant);
}

void CALayer::render(QPainter& painter) const { LayerRenderer::draw(painter, *this); }

// The way up stops where a frame is already asked for.
void CALayer::markDirty(int what) {
    // A mask has no look of its own on the screen: its change is handed on as a change of the
    // layer that it masks.
    if (superlayer_ && superlayer_->mask_ == this) return superlayer_->markDirty(Look | Place);
    dirty |= what;
    CALayer* top = this;
    while (top->superlayer_) {
        top = top->superlayer_;
        if (top->dirty & Descendant) return;
        top->dirty |= Descendant;
    }
    UIScreen::mainScreen().needsFrame();
}

// Animations

void CALayer::addAnimation(const Ref<CAAnimation>& animation, const QString& key) {
    // Removing the animation of the same key drops its entry and may call its completion, so the
    // new one is held by a separate Ref first.
    const Ref<CAAnimation> added = animation;
    if (!key.isEmpty()) removeAnimation(key);
    const double now = AnimationClock::shared().now();
    animations.push_back(std::make_unique<RunningAnimation>(RunningAnimation{added, key, now}));
    // Without a delay the first value goes on show at once, not at a later tick. A delayed
    // animation leaves the set value visible unless it asks to show early.
    if (added->delay <= 0 || added->showsFirstValueEarly) added->show(*this, added->partAt(0));
    LayerAnimator::shared().add(this);
}

CAAnimation* CALayer::animationForKey(const QString& key) const {
    for (const auto& running : animations) {
        if (running->key == key) return running->animation.get();
    }
    return nullptr;
}

// Ends the first animation with this key. Shown values are cleared when no animation is left,
// since they are not kept apart by animation.
void CALayer::removeAnimation(const QString& key) {
    for (size_t index = 0; index < animations.size(); ++index) {
        if (animations[index]->key != key) continue;
        const Ref<CAAnimation> removed = animations[index]->animation;
        animations.erase(animations.begin() + index);
        if (animations.empty()) clearShownValues();
        // The completion is taken out before it is called, so it cannot run twice. It may change
        // the list of animations, which is why nothing touches the list afterwards.
        if (removed->completion) std::exchange(removed->completion, nullptr)(false);
        return;
    }
}

void CALayer::removeAllAnimations() {
    // The list is emptied before completions run, so they find a layer at rest and may start new
    // animations on it.
    const auto removed = std::exchange(animations, {});
    if (removed.empty()) return;
    clearShownValues();
    // Has to come before the completions: an animation started by one of them registers the layer
    // again, and a later removal would undo that.
    LayerAnimator::shared().remove(this);
    for (const auto& running : removed) {
        if (running->animation->completion) std::exchange(running->animation->completion, nullptr)(false);
    }
}

bool CALayer::isMovingWithoutTouches() const {
    return std::any_of(animations.begin(), animations.end(),
                       [](const auto& running) { return running->animation->blocksTouches; });
}

namespace {
// These keys move or fade the layer as a whole, so a change of them needs Place but not Look.
bool movesWhole(const QByteArray& key) { return key == "position" || key == "transform" || key == "opacity"; }

// Sets a part of a transform, such as "scale.x".
QTransform withPart(const QTransform& transform, const QByteArray& part, double value) {
    // The transform is taken apart, one part replaced and the rest put together again. Plain
    // "scale" sets both axes, and an unknown part changes none.
    TransformParts parts(transform);
    if (part == "translation.x") parts.moveX = value;
    if (part == "translation.y") parts.moveY = value;
    if (part.startsWith("rotation")) parts.rotation = value;
    if (part == "scale" || part == "scale.x") parts.scaleX = value;
    if (part == "scale" || part == "scale.y") parts.scaleY = value;
    return parts.transform();
}
}

bool CALayer::isAnimatingLook() const {
    for (auto value = shownValues.constBegin(); value != shownValues.constEnd(); ++value) {
        if (!movesWhole(value.key())) return true;
    }
    return false;
}

// A layer that comes back to the screen is new to it.
void CALayer::forgetPictures() {
    picture = nullptr;
    for (const Ref<CALayer>& layer : sublayers_)
        layer->forgetPictures();
}

// Looks for a value on show first, then works out parts of the transform or position. What remains
// is read as a Qt property, so names declared by subclasses work too; an unknown name gives an
// invalid QVariant.
QVariant CALayer::shownValue(const QByteArray& key) const {
    const auto value = shownValues.constFind(key);
    if (value != shownValues.constEnd()) return *value;
    if (key.startsWith("transform.")) {
        const TransformParts parts(shown("transform", transform_));
        if (key.endsWith("translation.x")) return parts.moveX;
        if (key.endsWith("translation.y")) return parts.moveY;
        if (key.contains("rotation")) return parts.rotation;
        return key.endsWith(".y") ? parts.scaleY : parts.scaleX;
    }
    if (key == "position.x") return shown("position", position_).x();
    if (key == "position.y") return shown("position", position_).y();
    return property(key);
}

void CALayer::setShownValue(const QByteArray& key, const QVariant& value) {
    // A part is merged into the transform on show and stored under "transform". Animations of
    // "transform.scale" and "transform.rotation" can therefore run together, each building on the
    // other's latest value.
    if (key.startsWith("transform."))
        return setShownValue("transform",
                             withPart(shown("transform", transform_), key.mid(10), value.toDouble()));
    if (key.startsWith("position.")) {
        QPointF position = shown("position", position_);
        (key.endsWith('x') ? position.rx() : position.ry()) = value.toDouble();
        return setShownValue("position", position);
    }
    shownValues.insert(key, value);
    markDirty(movesWhole(key) ? Place : Look | Place);
}

void CALayer::clearShownValues() {
    if (shownValues.isEmpty()) return;
    // Worked out before the values are cleared, as their keys tell whether the look has to be
    // painted again.
    int what = Place;
    for (auto value = shownValues.constBegin(); value != shownValues.constEnd(); ++value) {
        if (!movesWhole(value.key())) what |= Look;
    }
    shownValues.clear();
    markDirty(what);
}

#include "moc_CALayer.cpp"
