/*
 * Has the collection prepare its layout anew; without a collection, nothing happens.
 */
#include "platform/ui/UICollectionViewLayout.h"

#include "platform/ui/UICollectionView.h"

void UICollectionViewLayout::invalidateLayout() {
    if (!view) return;
    view->isPrepared = false;
    view->setNeedsLayout();
}

#include "moc_UICollectionViewLayout.cpp"
