#pragma once

#include "platform/core/Timer.h"
#include "platform/ui/UIImage.h"
#include "platform/ui/UIPageControl.h"
#include "platform/ui/components/CarouselView.h"

// Pictures from the web that fill the view in turn, round and round, with a dot for each at the lower right.
class BannerView : public UIView, public CarouselViewDelegate {
    Q_OBJECT
    Q_PROPERTY(UIImage placeholderImage MEMBER placeholderImage)
    Q_PROPERTY(double autoScrollTimeInterval MEMBER autoScrollTimeInterval)
    Q_PROPERTY(UIPageControl* pageControl READ pageControl CONSTANT)
public:
    BannerView() : BannerView(QRectF()) {}
    explicit BannerView(const QRectF& frame);

    // These hold from the next addresses on.
    UIImage placeholderImage;
    double autoScrollTimeInterval = 3; // 0: only a finger moves it

    void setImageURLs(const QStringList& addresses);
    UIPageControl* pageControl() const { return dots.get(); }
    Q_SIGNAL void itemSelected(int index);

    void layoutSubviews() override;
    void didMoveToWindow() override { restartTimer(); }

private:
    int numberOfItemsInCarousel(CarouselView*) override { return addresses.size(); }
    Ref<UIView> carouselViewForItem(CarouselView*, int index, const Ref<UIView>& reusableView) override;
    void carouselDidSelectItem(CarouselView*, int index) override { emit itemSelected(index); }
    void carouselCurrentItemDidChange(CarouselView*) override;
    void restartTimer();

    const Ref<CarouselView> carousel = make<CarouselView>();
    const Ref<UIPageControl> dots = make<UIPageControl>();
    QStringList addresses;
    Ref<Timer> timer;
};
