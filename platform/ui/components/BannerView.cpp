/*
 * Shows pictures in a carousel, with page dots above it and a timer that moves it on. The view is
 * the delegate of its carousel: it supplies the picture views and, when the current item changes,
 * moves the dot and starts the timer afresh.
 */
#include "platform/ui/components/BannerView.h"

#include "platform/core/Classes.h"
#include "platform/ui/UIImageView.h"

REGISTER_CLASS(BannerView)

namespace {
constexpr double dotsMargin = 10;
constexpr double dotsHeight = 24;
}

BannerView::BannerView(const QRectF& frame) : UIView(frame) {
    setClipsToBounds(true);
    carousel->delegate = this;
    carousel->numberOfVisibleItems = 2;
    carousel->pagingEnabled = true;
    addSubview(carousel);
    dots->setHidesForSinglePage(true);
    // Lets touches on the dots through to the pictures.
    dots->setUserInteractionEnabled(false);
    addSubview(dots);
}

void BannerView::setImageURLs(const QStringList& newAddresses) {
    addresses = newAddresses;
    // Set before the reload, which already lays out by wraps.
    carousel->wraps = carousel->scrollEnabled = addresses.size() > 1;
    carousel->reloadData();
    dots->setNumberOfPages(addresses.size());
    // Called by hand, since reloadData() does not report the current item.
    carouselCurrentItemDidChange(carousel.get());
    setNeedsLayout();
}

void BannerView::layoutSubviews() {
    UIView::layoutSubviews();
    const double dotsWidth = dots->sizeForNumberOfPages(addresses.size()).width();
    dots->setFrame({width() - dotsMargin - dotsWidth, height() - dotsHeight, dotsWidth, dotsHeight});
    // The pictures take their size from the bounds when they are made, so a new size needs a
    // reload, and the same size must not cause one.
    if (carousel->frame() == bounds()) return;
    carousel->setFrame(bounds());
    carousel->reloadData();
}

Ref<UIView> BannerView::carouselViewForItem(CarouselView*, int index, const Ref<UIView>& reusableView) {
    // The cast holds because all views of this carousel are made here.
    const Ref<UIImageView> picture =
        reusableView ? Ref(static_cast<UIImageView*>(reusableView.get())) : make<UIImageView>(bounds());
    picture->setContentMode(ScaleAspectFill);
    picture->setClipsToBounds(true);
    picture->setImageWithURL(addresses[index], placeholderImage);
    return picture;
}

void BannerView::carouselCurrentItemDidChange(CarouselView*) {
    dots->setCurrentPage(carousel->currentItemIndex());
    restartTimer();
}

// Each picture stays for a whole interval, also one that a finger has brought.
void BannerView::restartTimer() {
    // Emptied before the early return below, so no ended timer stays behind. Outside a window none
    // runs; didMoveToWindow() comes here again.
    if (timer) std::exchange(timer, nullptr)->invalidate();
    if (!window() || addresses.size() < 2 || autoScrollTimeInterval <= 0) return;
    timer = Timer::every(autoScrollTimeInterval, this, [this](Timer&) {
        if (carousel->isDragging()) return;
        // After the last of three pictures, index 2, comes 0, which the wrapping carousel reaches
        // by one step forward.
        carousel->scrollToItemAtIndex((carousel->currentItemIndex() + 1) % addresses.size(), true);
    });
}

#include "moc_BannerView.cpp"
