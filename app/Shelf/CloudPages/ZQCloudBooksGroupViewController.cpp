/*
 * Shows one group's books in a panel that serves two uses. Normally a tap goes the cloud shelf's
 * usual way for a book; while editing it goes to the delegate, which owns the selection, and the
 * cell is then redrawn from the delegate's answer.
 */
#include "app/Shelf/CloudPages/ZQCloudBooksGroupViewController.h"

#include "platform/core/Classes.h"

REGISTER_CLASS(ZQCloudBooksGroupViewController)

Ref<ZQCloudBooksGroupViewController>
ZQCloudBooksGroupViewController::withGroup(const ZQCloudBooksGroup& group) {
    const auto panel = make<ZQCloudBooksGroupViewController>();
    // The group must be there before buildUI, which takes the title from it.
    panel->booksGroup = group;
    return panel;
}

void ZQCloudBooksGroupViewController::buildUI() {
    CloudGridViewController::buildUI();
    setTitle(booksGroup.categoryName);
    groupNameTextField->setText(title());
}

Ref<UICollectionViewCell> ZQCloudBooksGroupViewController::cellForItem(UICollectionView*,
                                                                       const NSIndexPath& path) {
    const ZQCloudBook& book = *booksGroup.books[path.row];
    const auto cell = boundCell(book);
    cell->setEditing(isEditing);
    // Outside editing, or without a delegate, no book is shown as ticked.
    cell->setIsSelected(isEditing && delegate && delegate->isBookSelected(book));
    return cell;
}

void ZQCloudBooksGroupViewController::didTapItem(int item) {
    if (!isEditing) return tapCloudBook(*booksGroup.books[item], item);
    if (!delegate) return;
    delegate->didSelectBookWhileEditing(*booksGroup.books[item]);
    // Asks again after the toggle, since the delegate decides whether the book is now ticked.
    shownCell(item).setIsSelected(delegate->isBookSelected(*booksGroup.books[item]));
}

#include "moc_ZQCloudBooksGroupViewController.cpp"
