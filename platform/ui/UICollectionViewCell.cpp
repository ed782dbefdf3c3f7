/*
 * Stacks a background, a selected background and the content in one cell, all as large as its
 * bounds, and passes touches on to the collection view around it. The collection decides what a
 * touch means and answers through setHighlighted and setSelected, which both end in showSelection.
 */
#include "platform/ui/UICollectionViewCell.h"

#include "platform/core/Classes.h"
#include "platform/ui/UICollectionView.h"

REGISTER_CLASS(UICollectionReusableView)
REGISTER_CLASS(UICollectionViewCell)

UICollectionViewCell::UICollectionViewCell(const QRectF& frame)
    : UICollectionReusableView(frame), content(make<UIView>()) {
    addSubview(content);
}

// Searched for at each call, so there is no pointer to keep in step when the cell changes its
// parent.
UICollectionView* UICollectionViewCell::collectionView() const {
    for (UIView* view = superview(); view; view = view->superview()) {
        if (auto* collection = qobject_cast<UICollectionView*>(view)) return collection;
    }
    return nullptr;
}

void UICollectionViewCell::setBackgroundView(const Ref<UIView>& view) {
    if (background) background->removeFromSuperview();
    background = view;
    if (view) insertSubview(view, 0);
}

void UICollectionViewCell::setSelectedBackgroundView(const Ref<UIView>& view) {
    if (selectedBackground) selectedBackground->removeFromSuperview();
    selectedBackground = view;
    // Index 1 is just above the background; without a background it goes to the very bottom. A
    // background set later is inserted at 0 and so still ends up below.
    if (view) insertSubview(view, background ? 1 : 0);
    // Gives a view set on an already selected cell the right visibility at once.
    showSelection();
}

void UICollectionViewCell::layoutSubviews() {
    for (const Ref<UIView>& view : {background, selectedBackground, content})
        if (view) view->setFrame(bounds());
    UICollectionReusableView::layoutSubviews();
}

void UICollectionViewCell::setSelected(bool isSelected) {
    selected = isSelected;
    showSelection();
}

void UICollectionViewCell::setHighlighted(bool isHighlighted) {
    highlighted = isHighlighted;
    showSelection();
}

void UICollectionViewCell::showSelection() {
    // Either flag is enough, so the view appears during the press, before the item is selected.
    if (selectedBackground) selectedBackground->setHidden(!selected && !highlighted);
}

void UICollectionViewCell::touchesBegan(const UITouches& touches, const UIEvent& event) {
    UICollectionView* collection = collectionView();
    collection ? collection->pressCell(*this) : UIView::touchesBegan(touches, event);
}

void UICollectionViewCell::touchesEnded(const UITouches& touches, const UIEvent& event) {
    UICollectionView* collection = collectionView();
    if (!collection) return UIView::touchesEnded(touches, event);
    // The place of the first touch decides; lifting the finger outside the cell ends the press
    // without a tap.
    collection->releaseCell(*this, pointInside(touches.first()->locationInView(this)));
}

void UICollectionViewCell::touchesCancelled(const UITouches& touches, const UIEvent& event) {
    UICollectionView* collection = collectionView();
    // Reported as outside, which takes the highlight away and selects nothing.
    collection ? collection->releaseCell(*this, false) : UIView::touchesCancelled(touches, event);
}

#include "moc_UICollectionViewCell.cpp"
