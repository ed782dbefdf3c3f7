/*
 * Shows a source's books in a strip that scrolls sideways by pages. setModel subscribes to the
 * source's list, and each change sets the number of pages and reloads the strip. The collection
 * then asks back for counts, cells and sizes, which are worked out from the source on the spot.
 * Without a source there are no items, so the methods for single items can use it unchecked.
 */
#include "app/Shared/AlsoView/AlsoViewCell.h"

#include "app/ZQ50UI/Bind/UIViewBind.h"
#include "platform/core/Classes.h"

REGISTER_CLASS(AlsoViewCell)
REGISTER_CLASS(AlsoViewBookCell)

namespace {
constexpr int booksOfPage = 3;
}

void AlsoViewCell::awakeFromNib() {
    ZQ50BindableTableViewCell::awakeFromNib();
    collectionView->setDataSource(this);
    collectionView->setDelegate(this);
}

void AlsoViewCell::setModel(const QVariant& model) {
    ZQ50BindableTableViewCell::setModel(model);
    const auto next = refIn<AlsoViewCellDataSource>(model);
    // The same source again changes nothing, which keeps the reader's place in the strip.
    if (next == source) return;
    source = next;
    // Ends the watch on the former source, whose later changes would otherwise still reload this
    // strip.
    books.cancel();
    collectionView->setContentOffset({0, 0});
    if (!source) return collectionView->reloadData();
    books = observe(source.get(), "bookModels", this, [this](const QVariant&) {
        pageControl->setNumberOfPages(pageCount());
        collectionView->reloadData();
    });
}

int AlsoViewCell::pageCount() const {
    // Rounds up: 8 books give (8 + 2) / 3 = 3 pages, thus 9 places with the last one empty.
    return source ? (source->bookModels().size() + booksOfPage - 1) / booksOfPage : 0;
}

// Empty places fill the last page, so that it stands like the others.
int AlsoViewCell::numberOfItemsInSection(UICollectionView*, int) { return pageCount() * booksOfPage; }

Ref<UICollectionViewCell> AlsoViewCell::cellForItem(UICollectionView*, const NSIndexPath& path) {
    const Ref<UICollectionViewCell> cell = collectionView->dequeueReusableCell("Book");
    // For an empty place value() gives null, which show() takes as a sign to hide the content.
    static_cast<AlsoViewBookCell&>(*cell).show(source->bookModels().value(path.row), source->bShowAuthor);
    return cell;
}

QSizeF AlsoViewCell::sizeForItem(UICollectionView*, UICollectionViewFlowLayout*, const NSIndexPath&) {
    return {collectionView->width() / booksOfPage, collectionView->height()};
}

// Refuses the empty places: with 8 books, row 8 has none behind it.
bool AlsoViewCell::shouldHighlightItem(UICollectionView*, const NSIndexPath& path) {
    return path.row < source->bookModels().size();
}

void AlsoViewCell::didSelectItem(UICollectionView*, const NSIndexPath& path) {
    notifyEvent(0, Ref(this), path.row);
}

void AlsoViewCell::scrollViewDidScroll(UIScrollView*) {
    // Before layout the width is 0 and can't divide. Afterwards the nearest page counts: offset
    // 500 at width 320 is 1.56, so page 2.
    if (collectionView->width() > 0)
        pageControl->setCurrentPage(qRound(collectionView->contentOffset().x() / collectionView->width()));
}

void AlsoViewBookCell::show(const Ref<AlsoViewBookModel>& book, bool withAuthor) {
    // Set for a book as well as for null, because a reused cell may have been hidden as an empty
    // place.
    contentView()->setHidden(!book);
    authorLabel->setHidden(!withAuthor);
    if (!book) return;
    for (const auto& view : bindViews)
        updateWithModel(view.get(), book);
}

#include "moc_AlsoViewCell.cpp"
