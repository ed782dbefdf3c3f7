#pragma once

#include "platform/core/Subscription.h"
#include "platform/ui/UIPanGestureRecognizer.h"
#include "platform/ui/UIView.h"

#include <map>

class CarouselView;

// How an item is shown, from its own size in the carousel's middle. Deeper items, below 0, lie behind.
struct CarouselPlace {
    double shift = 0;
    double scale = 1;
    double depth = 0;
};

class CarouselViewDelegate {
public:
    virtual ~CarouselViewDelegate() = default;
    virtual int numberOfItemsInCarousel(CarouselView*) = 0;
    // In its own size; that of the first is the carousel's itemWidth.
    virtual Ref<UIView> carouselViewForItem(CarouselView*, int index, const Ref<UIView>& reusableView) = 0;
    // The offset counts items from the middle. Unless said otherwise they stand side by side.
    virtual CarouselPlace carouselPlaceForOffset(CarouselView* carousel, double offset);
    virtual void carouselDidSelectItem(CarouselView*, int /*index*/) {} // before it is brought to the middle
    virtual void carouselCurrentItemDidChange(CarouselView*) {}
};

// A row of items that a finger moves sideways, and that comes to rest with one of them in the middle.
class CarouselView : public UIView {
    Q_OBJECT
public:
    CarouselView() : CarouselView(QRectF()) {}
    explicit CarouselView(const QRectF& frame);

    Weak<CarouselViewDelegate> delegate;
    int numberOfVisibleItems = 7;
    bool wraps = false;         // the first item follows the last
    bool pagingEnabled = false; // a swipe moves on by one item at most
    bool scrollEnabled = true;
    double bounceDistance = 1; // in items, beyond the ends
    double scrollSpeed = 1;    // of the items, by that of the finger

    void reloadData();
    double itemWidth() const { return itemWidth_; }
    int currentItemIndex() const { return indexAt(qRound(limited(position, 0))); }
    double offsetForItemAtIndex(int index) const; // from the middle, the shorter way round
    void scrollToItemAtIndex(int index, bool animated);
    bool isDragging() const { return dragging; }

    void layoutSubviews() override;
    bool gestureRecognizerShouldBegin(UIGestureRecognizer* recognizer) override;

private:
    int indexAt(int slot) const { return count > 0 ? (slot % count + count) % count : 0; }
    double limited(double wanted, double beyond) const;
    void setPosition(double next);
    void glideTo(double goal);
    void showItems();
    void panned();
    void tapped(const QPointF& point);

    Ref<UIPanGestureRecognizer> pan;
    std::map<int, Ref<UIView>> items; // in sight, by slot; slots count on beyond the ends when it wraps
    QList<Ref<UIView>> spare;
    int count = 0;
    double itemWidth_ = 0;
    double position = 0; // the slot in the middle
    double dragStart = 0;
    bool dragging = false;
    Subscription glide;
};
