#pragma once

#include "platform/core/Command.h"
#include "platform/ui/UICollectionView.h"
#include "platform/ui/UIPageControl.h"

// Cards of plans (PlanCards.h) in an endless row, one in sight. It moves only under the finger.
class BookShelfCycleScrollView : public UIView,
                                 public UICollectionViewDataSource,
                                 public UICollectionViewDelegate {
    Q_OBJECT
public:
    explicit BookShelfCycleScrollView(const QRectF& frame = {});

    const Ref<UICollectionView> mainView = make<UICollectionView>();
    const Ref<UIPageControl> pageControl = make<UIPageControl>();
    Ref<Command> selectedCommand; // of all cards

    // Other plans than before begin at their first card.
    void setItemsArray(const QVariantList& items);
    int totalItemsCount() const;
    void setContentOffSet(const QPointF& offset); // of the grid around it

    void layoutSubviews() override;
    int numberOfItemsInSection(UICollectionView*, int) override { return totalItemsCount(); }
    Ref<UICollectionViewCell> cellForItem(UICollectionView*, const NSIndexPath& path) override;
    void didSelectItem(UICollectionView*, const NSIndexPath& path) override;
    void scrollViewDidScroll(UIScrollView*) override;
    void scrollViewDidEndDecelerating(UIScrollView*) override;

private:
    int indexInMiddle() const;
    void moveToItem(int index);

    QVariantList itemsArray;
    bool needsResetOffSet = false;
    double gridOffset = 0;
};
