/*
 * Lays items out around a position counted in slots, which may lie between two of them. Dragging,
 * gliding and jumping all go through setPosition(), which calls showItems() and reports a new
 * current item. showItems() keeps views just for the slots in reach and offers the others to the
 * delegate for reuse. When the carousel wraps, slots run on past the count, and indexAt() gives
 * the item for a slot.
 */
#include "platform/ui/components/CarouselView.h"

#include "platform/core/Classes.h"
#include "platform/ui/UITapGestureRecognizer.h"
#include "platform/ui/animation/AnimationClock.h"

REGISTER_CLASS(CarouselView)

namespace {
constexpr double carouselGlideTime = 0.4;
constexpr double carouselMomentum = 0.2; // seconds for which a flick's speed counts
}

CarouselPlace CarouselViewDelegate::carouselPlaceForOffset(CarouselView* carousel, double offset) {
    // An offset of -1 at an item width of 300 lies 300 to the left.
    return {offset * carousel->itemWidth(), 1, 0};
}

CarouselView::CarouselView(const QRectF& frame) : UIView(frame) {
    pan = make<UIPanGestureRecognizer>(this, [this](UIGestureRecognizer&) { panned(); });
    addGestureRecognizer(pan);
    addGestureRecognizer(make<UITapGestureRecognizer>(
        this, [this](UIGestureRecognizer& tap) { tapped(tap.locationInView(this)); }));
}

void CarouselView::reloadData() {
    const int current = currentItemIndex();
    glide.cancel();
    for (const auto& [slot, view] : std::exchange(items, {}))
        view->removeFromSuperview();
    // Views from before the reload must not be offered for reuse.
    spare.clear();
    count = delegate ? delegate->numberOfItemsInCarousel(this) : 0;
    // Stays at the same item where it can: at item 4, with 3 items left, it goes to 2.
    position = std::clamp(current, 0, std::max(0, count - 1));
    if (count == 0) return;
    // The first view is made ahead of the rest, because its width must be known before showItems()
    // places anything.
    const Ref<UIView> first = delegate->carouselViewForItem(this, currentItemIndex(), nullptr);
    itemWidth_ = first->width();
    items[qRound(position)] = first;
    addSubview(first);
    showItems();
}

double CarouselView::offsetForItemAtIndex(int index) const {
    // The shorter way round: from 4 to 0 among 5 items is 1, not -4.
    return wraps && count > 0 ? std::remainder(index - position, count) : index - position;
}

void CarouselView::scrollToItemAtIndex(int index, bool animated) {
    double offset = offsetForItemAtIndex(index);
    // With two items, from 1 to 0 would give -1; turned round, the carousel keeps going forward.
    if (wraps && offset * 2 == -count) offset = -offset; // either way is as long
    const double goal = limited(std::round(position + offset), 0);
    if (animated) return glideTo(goal);
    glide.cancel();
    setPosition(goal);
}

double CarouselView::limited(double wanted, double beyond) const {
    // Of 5 items with 1 beyond, positions from -1 to 5 are allowed; a wrapping carousel has no
    // ends.
    return wraps ? wanted : std::clamp(wanted, -beyond, std::max(0, count - 1) + beyond);
}

void CarouselView::setPosition(double next) {
    const int before = currentItemIndex();
    position = next;
    showItems();
    if (delegate && currentItemIndex() != before) delegate->carouselCurrentItemDidChange(this);
}

void CarouselView::glideTo(double goal) {
    AnimationClock& clock = AnimationClock::shared();
    glide.cancel();
    glide = clock.everyFrame(this, [this, goal, from = position, start = clock.now()](double now) {
        const bool isOver = AnimationClock::shared().finishesAtOnce() || now - start >= carouselGlideTime;
        // Fast at first, then slower: after half the time an eighth of the way is left. At the end
        // it is exactly 0, so the position meets the goal without rounding errors.
        const double left = isOver ? 0 : std::pow(1 - (now - start) / carouselGlideTime, 3);
        setPosition(goal + (from - goal) * left);
        if (isOver) glide.cancel();
    });
}

void CarouselView::layoutSubviews() {
    UIView::layoutSubviews();
    showItems();
}

void CarouselView::showItems() {
    if (!delegate || count == 0) return;
    // When wrapping, no more slots than items, or one item would be shown twice.
    const double reach = (wraps ? std::min(numberOfVisibleItems, count) : numberOfVisibleItems) / 2.0;
    // The lower end is left out and the upper one included, which gives just the wanted number: 2
    // visible items at position 0 are slots 0 and 1.
    const int first = int(limited(std::floor(position - reach) + 1, 0));
    const int last = int(limited(std::floor(position + reach), 0));
    std::erase_if(items, [&](const auto& item) {
        if (item.first >= first && item.first <= last) return false;
        item.second->removeFromSuperview();
        spare << item.second;
        return true;
    });
    for (int slot = first; slot <= last; slot++) {
        // A new slot gets an empty entry here, which is filled below, if possible with a view that
        // has just left.
        Ref<UIView>& view = items[slot];
        if (!view) {
            view = delegate->carouselViewForItem(this, indexAt(slot),
                                                 spare.isEmpty() ? nullptr : spare.takeLast());
            addSubview(view);
        }
        const CarouselPlace place = delegate->carouselPlaceForOffset(this, slot - position);
        view->setCenter(bounds().center() + QPointF(place.shift, 0));
        view->setTransform(QTransform::fromScale(place.scale, place.scale));
        view->layer()->setZPosition(place.depth);
    }
}

// A finger that goes up or down is left to the list around.
bool CarouselView::gestureRecognizerShouldBegin(UIGestureRecognizer* recognizer) {
    if (recognizer != pan.get()) return true;
    const QPointF moved = pan->translationInView(this);
    // panned() divides by the item width, so it must not be 0.
    return scrollEnabled && count > 0 && itemWidth_ > 0 && std::abs(moved.x()) >= std::abs(moved.y());
}

void CarouselView::panned() {
    if (pan->state() == UIGestureRecognizer::Began) {
        glide.cancel();
        dragStart = position;
    }
    // Negative, as a finger going left moves to higher slots: 150 points at a width of 300 and
    // speed 1 are half an item.
    const double itemsAPoint = -scrollSpeed / itemWidth_;
    // Counted from the start of the drag, because the translation is the whole way so far.
    setPosition(limited(dragStart + pan->translationInView(this).x() * itemsAPoint, bounceDistance));
    dragging = pan->state() < UIGestureRecognizer::Ended;
    if (dragging) return;
    // A flick at -900 points a second and the same width adds 0.6: from 1.2 it goes to 2.
    double goal = std::round(position + pan->velocityInView(this).x() * itemsAPoint * carouselMomentum);
    // With paging it comes to rest at one of the two slots beside the position, however fast the
    // flick.
    if (pagingEnabled) goal = std::clamp(goal, std::floor(position), std::ceil(position));
    glideTo(limited(goal, 0));
}

void CarouselView::tapped(const QPointF& point) {
    auto hit = items.end();
    for (auto item = items.begin(); item != items.end(); ++item) {
        if (!item->second->frame().contains(point)) continue;
        // Where items overlap, the one in front is hit; at equal depth the lower slot.
        if (hit == items.end() || item->second->layer()->zPosition() > hit->second->layer()->zPosition())
            hit = item;
    }
    if (hit == items.end()) return;
    const int slot = hit->first;
    // Goes to the slot, not to the index, so a wrapping carousel moves to the very view that was
    // tapped. The selection is reported without waiting for the glide.
    if (scrollEnabled && slot != position) glideTo(slot);
    if (delegate) delegate->carouselDidSelectItem(this, indexAt(slot));
}

#include "moc_CarouselView.cpp"
