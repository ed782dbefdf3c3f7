/*
 * Does what the cells of books and groups have in common: the mark for choosing, the long press,
 * the dimming under a touch and the picture's shadow.
 */
#include "app/Shelf/Page/ShelfItemCell.h"

void ShelfItemCell::showChoice(bool isChoosing, bool isChosen) {
    selectedIndicator->setHidden(!isChoosing);
    selectedIndicator->setImage(UIImage::imageNamed(isChosen ? "iphone_bookshelf_selected_book"
                                                             : "iphone_bookshelf_unselected_book"));
}

void ShelfItemCell::longPressed(UIGestureRecognizer* press) {
    const auto handler = longPressHandler; // it may give this cell to another item
    // The recognizer reports further states of the same press, so only its beginning counts.
    if (press->state() == UIGestureRecognizer::Began && handler) handler();
}

void ShelfItemCell::setHighlighted(bool isHighlighted) {
    UICollectionViewCell::setHighlighted(isHighlighted);
    bookView->setAlpha(isHighlighted ? 0.75 : 1);
}

void ShelfItemCell::layoutSubviews() {
    UICollectionViewCell::layoutSubviews();
    // Gives the picture its final size first, because the shadow is cut to its bounds.
    contentView()->layoutIfNeeded();
    QPainterPath outline;
    // One point in at the left, top and right, level at the bottom: a picture of 100 by 140 gets
    // an outline of 98 by 139.
    outline.addRect(bookView->bounds().adjusted(1, 1, -1, 0));
    bookView->setShadowPath(outline);
}

#include "moc_ShelfItemCell.cpp"
