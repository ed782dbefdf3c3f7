/*
 * Places covers of a fixed size side by side, three to the width of the collection view, so that
 * paging sideways shows the next three.
 */
#include "app/ReadingPlan/Custom/ReadPlanCustomLayout.h"

#include "platform/core/Classes.h"
#include "platform/ui/UICollectionView.h"

REGISTER_CLASS(ReadPlanCustomLayout)

QSizeF ReadPlanCustomLayout::collectionViewContentSize() const {
    const int pages = collectionView()->numberOfItemsInSection(0) > visibleCount ? 2 : 1;
    // Three covers make one page, four make two. The height of 0 leaves nothing to scroll
    // vertically.
    return {pages * collectionView()->width(), 0};
}

QList<ReadPlanCustomLayout::Attributes>
ReadPlanCustomLayout::layoutAttributesForElementsInRect(const QRectF&) const {
    QList<Attributes> all;
    for (int item = 0; item < collectionView()->numberOfItemsInSection(0); ++item)
        all << layoutAttributesForItem({0, item});
    return all;
}

ReadPlanCustomLayout::Attributes
ReadPlanCustomLayout::layoutAttributesForItem(const NSIndexPath& path) const {
    constexpr double left = 5, right = 10;
    const double width = collectionView()->width();
    // The space left over is split between the two gaps: at a width of 375 it is (375 - 15 - 294)
    // / 2 = 33.
    const double gap = (width - left - right - visibleCount * itemSize.width()) / 2;
    Attributes attributes;
    attributes.indexPath = path;
    // The integer division picks the page and the remainder the column. At a width of 375, row 4
    // is on page 1 in column 1, so x = 375 + 5 + 131 = 511.
    attributes.frame = {
        QPointF(path.row / visibleCount * width + left + path.row % visibleCount * (itemSize.width() + gap),
                0),
        itemSize};
    return attributes;
}

#include "moc_ReadPlanCustomLayout.cpp"
