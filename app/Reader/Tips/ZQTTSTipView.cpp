/*
 * Plays a short scene that ends by itself: play() sends out halos one after the other behind the
 * headphones, and its timer then calls shrink(), which moves them into the target's frame and
 * dismisses the view.
 */
#include "app/Reader/Tips/ZQTTSTipView.h"

#include "platform/core/Queue.h"

ZQTTSTipView::ZQTTSTipView(const Ref<UIView>& animateToView)
    : animateToView(animateToView),
      headphoneView(make<UIImageView>(UIImage::imageNamed("earphone_night_big"))) {
    dismissWhenTouchesEnded = autoDismiss = false;
    headphoneView->setContentMode(ScaleAspectFit);
}

void ZQTTSTipView::play(UIView* view) {
    constexpr double radius = 120;
    showInView(view);
    // Halo k starts after k seconds and lasts one, so two fill the 2 seconds before the timer
    // fires.
    for (int pulse = 0; pulse < duration; ++pulse) {
        const auto halo = make<UIView>(QRectF(0, 0, 2 * radius, 2 * radius));
        halo->setCenter(bounds().center());
        halo->setCornerRadius(radius);
        halo->setBackgroundColor(QColor(35, 144, 236));
        halo->setTransform(QTransform::fromScale(0.1, 0.1));
        addSubview(halo);
        animate(1, pulse, CurveEaseOut, [&] {
            halo->setTransform({});
            halo->setAlpha(0);
        });
    }
    headphoneView->setCenter(bounds().center());
    addSubview(headphoneView);
    mainQueueAfter(duration, this, [this] { shrink(); });
}

void ZQTTSTipView::shrink() {
    animate(
        0.5,
        [this] { headphoneView->setFrame(animateToView->convertRectToView(animateToView->bounds(), this)); },
        [self = Ref<ZQTTSTipView>(this)](bool) { self->dismiss(); });
}

#include "moc_ZQTTSTipView.cpp"
