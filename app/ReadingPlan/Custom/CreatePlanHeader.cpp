/*
 * Keeps a header inside the content of a scrolling list and lets it be pulled back into sight by a
 * handle. putInto() has to come first, because the other steps use the list it stores. show() adds
 * or removes the strip of books, which changes the header's height and the list's top inset
 * together. From then on followScrolling() decides whether the header rests at the top of the
 * content or waits above the visible edge, and placeHandle() moves handle and header as one.
 */
#include "app/ReadingPlan/Custom/CreatePlanHeader.h"

#include "platform/core/Classes.h"
#include "platform/ui/UINib.h"

REGISTER_CLASS(CreatePlanHeader)

void CreatePlanHeader::awakeFromNib() {
    planInfoView = UINib::view<CreatePlanPlanInfoView>("CreatePlanPlanInfoView");
    addSubview(planInfoView);
    // The card has a fixed height and no bottom constraint, so it keeps its size when the header
    // grows for the strip.
    NSLayoutConstraint::activate(
        {planInfoView->topAnchor() == topAnchor(), planInfoView->leftAnchor() == leftAnchor(),
         planInfoView->rightAnchor() == rightAnchor(), planInfoView->heightAnchor() == cardHeight});
}

// The list has to be in a superview already: its width is taken from there, and the handle is
// later inserted there.
void CreatePlanHeader::putInto(UICollectionView* view) {
    list = view;
    setFrame({0, 0, list->superview()->width(), cardHeight});
    // Cells that the list adds later would otherwise be drawn over the header.
    layer()->setZPosition(std::numeric_limits<float>::max());
    list->addSubview(this);
    connect(list, &UIScrollView::contentOffsetChanged, this, &CreatePlanHeader::followScrolling);
    takeHeight(cardHeight);
}

void CreatePlanHeader::show(const PlanChoice& choice) {
    planInfoView->setSelectItems(choice.selectedTrians);
    if (choice.selectedTrians.isEmpty()) return removeStrip();
    if (!selectedView) addStrip();
    selectedView->show(choice);
}

void CreatePlanHeader::addStrip() {
    selectedView = UINib::view<CreatePlanSelectedView>("CreatePlanSelectedView");
    connect(selectedView.get(), &CreatePlanSelectedView::bookDeleted, this, &CreatePlanHeader::bookDeleted);
    addSubview(selectedView);
    // The strip fills what the card leaves of the full height: 270 - 100 = 170.
    NSLayoutConstraint::activate({selectedView->topAnchor() == planInfoView->bottomAnchor(),
                                  selectedView->leftAnchor() == leftAnchor(),
                                  selectedView->rightAnchor() == rightAnchor(),
                                  selectedView->heightAnchor() == fullHeight - cardHeight});
    takeHeight(fullHeight);
    // The list may already be scrolled past the header when the first book is chosen; the handle
    // then has to appear without waiting for another scroll.
    followScrolling();
}

void CreatePlanHeader::removeStrip() {
    if (!selectedView) return;
    // selectedView is null before the height changes, so a scroll caused by the new inset makes
    // followScrolling() return at once.
    std::exchange(selectedView, nullptr)->removeFromSuperview();
    removeHandle();
    setY(0);
    takeHeight(cardHeight);
}

void CreatePlanHeader::takeHeight(double height) {
    setFrame({0, y(), width(), height});
    // The cells start 15 below the header: at 115 with the card alone, at 285 with the strip.
    static_cast<UICollectionViewFlowLayout*>(list->collectionViewLayout())
        ->setSectionInset(makeInsets(height + 15, 10, 10, 4));
}

void CreatePlanHeader::followScrolling() {
    if (!selectedView) return;
    // Up to 270 part of the header is still in sight and it scrolls like any content. Beyond that
    // it is parked above the edge, and each further scroll also folds a pulled-down header back,
    // as placeHandle(0) is called again.
    if (list->contentOffset().y() < fullHeight) {
        removeHandle();
        return setY(0);
    }
    if (!dragView) addHandle();
    placeHandle(0);
}

void CreatePlanHeader::addHandle() {
    dragView = make<CreatePlanDragView>(width());
    // The handle goes beside the list and not into it, so that it stays put while the content
    // scrolls.
    list->superview()->insertSubviewAbove(dragView, list);
    connect(dragView.get(), &CreatePlanDragView::viewDidDraging, this, &CreatePlanHeader::pullBy);
    connect(dragView.get(), &CreatePlanDragView::viewDidEndDraging, this, [this](double distance) {
        // Half the height, 135, decides. Pulled down by 150 it opens, by 100 it springs back;
        // pushed up by 100 it stays open, by 150 it closes.
        slide(distance > 0 ? distance >= fullHeight / 2 : distance > -fullHeight / 2);
    });
    connect(dragView.get(), &CreatePlanDragView::imageViewDidTaped, this, [this] {
        // A tap counts only at either end of the way, where it moves the handle to the other end.
        if (dragView->y() == 0 || dragView->y() == fullHeight) slide(dragView->y() == 0);
    });
}

void CreatePlanHeader::removeHandle() {
    if (dragView) std::exchange(dragView, nullptr)->removeFromSuperview();
}

void CreatePlanHeader::pullBy(double distance) {
    // Keeps the handle between closed and open: at 250, a move of 40 ends at 270.
    placeHandle(std::clamp(dragView->y() + distance, 0.0, fullHeight));
}

void CreatePlanHeader::slide(bool opens) {
    UIView::animate(0.3, [&] { placeHandle(opens ? fullHeight : 0); });
}

void CreatePlanHeader::placeHandle(double y) {
    dragView->setY(y);
    // The header is placed in content coordinates and the handle in those of the list's superview.
    // At offset 400, y = 0 puts the header at 130 to 400, just above the visible edge, and y = 270
    // puts its top at 400, right at the edge. Its lower edge meets the handle as long as the list
    // starts at its superview's top.
    setY(list->contentOffset().y() + y - fullHeight);
}

#include "moc_CreatePlanHeader.cpp"
