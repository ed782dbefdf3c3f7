/*
 * Shows plans as cards in a paged row that seems endless, because the items are repeated many
 * times and the row starts in the middle. setItemsArray stores and reloads the items, and the next
 * layout fits the cards to the view and chooses the position. Scrolling keeps the page dot in
 * step, and a scroll that comes to rest at either end jumps back to the middle. The grid's offset
 * is kept, so that cards made later get it too.
 */
#include "app/Shelf/Plans/BookShelfCycleScrollView.h"

#include "app/Services/Plans/PlanProgress.h"
#include "app/Shelf/Plans/PlanCards.h"
#include "app/ZQ50API/Plan/PlanRecords.h"
#include "platform/core/Classes.h"
#include "platform/core/Properties.h"
#include "platform/ui/input/TapStop.h"

REGISTER_CLASS(BookShelfCycleScrollView)

namespace {
// Must stay even: 3 items make 300 cells, and the middle one, 150, is then item 0 again.
constexpr int carouselRounds = 100;

QString cardFor(const QVariant& item) {
    // What is neither a recommended plan nor one of the user's own, such as the join count, gets
    // the join card.
    if (refIn<PlanDetail>(item)) return "BFRecommendPlanCollectionCell";
    return refIn<ZQReadPlanProgress>(item) ? "BFCycleCollectionViewCell" : "BFCycleJoinCell";
}

qint64 firstPlanIdOf(const QVariantList& items) {
    const auto plan = refIn<Object>(items.value(0));
    // An empty list, or one that begins with the bare join count, counts as plan 0.
    return plan ? plan->property("planId").toLongLong() : 0;
}

UICollectionViewFlowLayout& flowOf(const UICollectionView& cards) {
    return static_cast<UICollectionViewFlowLayout&>(*cards.collectionViewLayout());
}
}

BookShelfCycleScrollView::BookShelfCycleScrollView(const QRectF& frame) : UIView(frame) {
    flowOf(*mainView).setScrollDirection(UICollectionViewFlowLayout::Horizontal);
    flowOf(*mainView).setMinimumLineSpacing(0);
    for (const char* card : {"BFRecommendPlanCollectionCell", "BFCycleCollectionViewCell", "BFCycleJoinCell"})
        mainView->registerNib(card, card);
    mainView->setBackgroundColor(Qt::transparent);
    mainView->setClipsToBounds(false);
    mainView->setPagingEnabled(true);
    mainView->bounces = mainView->showsHorizontalScrollIndicator = mainView->showsVerticalScrollIndicator =
        false;
    mainView->directionalLockEnabled = true;
    setTurnedByArrows(*mainView);
    mainView->setDataSource(this);
    mainView->setDelegate(this);
    addSubview(mainView);

    pageControl->setHidesForSinglePage(true);
    pageControl->setCurrentPageIndicatorTintColor({255, 96, 96, 128});
    pageControl->setPageIndicatorTintColor({181, 181, 181, 128});
    pageControl->setUserInteractionEnabled(false);
    addSubview(pageControl);
}

void BookShelfCycleScrollView::setItemsArray(const QVariantList& items) {
    // With the same number of items and the same first plan the row stays where it is, so a new
    // join count doesn't throw the user back. The |= keeps a reset that no layout has carried out
    // yet.
    needsResetOffSet |=
        items.size() != itemsArray.size() || firstPlanIdOf(items) != firstPlanIdOf(itemsArray);
    itemsArray = items;
    mainView->setScrollEnabled(items.size() > 1);
    pageControl->setNumberOfPages(int(items.size()));
    mainView->reloadData();
    setNeedsLayout();
}

int BookShelfCycleScrollView::totalItemsCount() const {
    return int(itemsArray.size()) * (itemsArray.size() > 1 ? carouselRounds : 1);
}

void BookShelfCycleScrollView::setContentOffSet(const QPointF& offset) {
    gridOffset = offset.y();
    for (UICollectionViewCell* card : mainView->visibleCells())
        static_cast<BFBasePlanCollectionViewCell*>(card)->pinBackground(gridOffset);
}

void BookShelfCycleScrollView::layoutSubviews() {
    UIView::layoutSubviews();
    // Leaves before the reset flag is cleared, so the reset waits for a layout with a real size.
    if (size().isEmpty()) return;
    // Worked out before the frame changes, since indexInMiddle needs the old width that the offset
    // belongs to. At a new size the card in sight is kept; -1 leaves the offset alone.
    const int index = std::exchange(needsResetOffSet, false) || mainView->width() <= 0 ? totalItemsCount() / 2
                      : mainView->size() != size()                                     ? indexInMiddle()
                                                                                       : -1;
    flowOf(*mainView).setItemSize(size());
    mainView->setFrame(bounds());
    // Comes after setFrame, because moveToItem multiplies by the new width.
    if (index >= 0) moveToItem(index);
    pageControl->setSize({pageControl->sizeForNumberOfPages(int(itemsArray.size())).width(), 8});
    pageControl->setCenter({width() / 2, height() - 13});
}

int BookShelfCycleScrollView::indexInMiddle() const {
    // Rounds to the nearest card: an offset of 500 at a width of 320 is 1.56 cards and gives 2.
    return mainView->width() > 0 ? int(mainView->contentOffset().x() / mainView->width() + 0.5) : 0;
}

void BookShelfCycleScrollView::moveToItem(int index) {
    mainView->setContentOffset({index * mainView->width(), 0}, false);
    // Called directly, so that the page dot doesn't depend on the offset having changed.
    scrollViewDidScroll(mainView.get());
}

Ref<UICollectionViewCell> BookShelfCycleScrollView::cellForItem(UICollectionView*, const NSIndexPath& path) {
    // With 3 items row 151 is item 1. An empty list has no cells, so this never divides by zero.
    const QVariant item = itemsArray[path.row % itemsArray.size()];
    const Ref<UICollectionViewCell> cell = mainView->dequeueReusableCell(cardFor(item));
    auto& card = static_cast<BFBasePlanCollectionViewCell&>(*cell);
    card.selectedCommand = selectedCommand;
    card.setModel(item);
    card.pinBackground(gridOffset);
    return cell;
}

void BookShelfCycleScrollView::didSelectItem(UICollectionView*, const NSIndexPath& path) {
    mainView->deselectItem(path, false);
    auto* card = static_cast<BFBasePlanCollectionViewCell*>(mainView->cellForItem(path));
    // The last item is the join count, whose card answers to its button and not to a tap on the
    // card. With 3 items row 152 is item 2 and is passed over.
    if (card && path.row % itemsArray.size() < itemsArray.size() - 1)
        card->report(BFBasePlanCollectionViewCell::CardTapped);
}

void BookShelfCycleScrollView::scrollViewDidScroll(UIScrollView*) {
    if (!itemsArray.isEmpty()) pageControl->setCurrentPage(indexInMiddle() % int(itemsArray.size()));
}

// From either end back to the same card in the middle.
void BookShelfCycleScrollView::scrollViewDidEndDecelerating(UIScrollView*) {
    // With 3 items cell 0 goes to 150, both item 0, and cell 299 goes to 149, both item 2.
    if (indexInMiddle() == 0)
        moveToItem(totalItemsCount() / 2);
    else if (indexInMiddle() == totalItemsCount() - 1)
        moveToItem(totalItemsCount() / 2 - 1);
}

#include "moc_BookShelfCycleScrollView.cpp"
