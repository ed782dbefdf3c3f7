/*
 * Lists the kinds of search as cells of a collection view and reports the chosen one by its row.
 * SearchKind::titles gives both the number of cells and their texts. The row goes out unchanged as
 * the kind, so the order of the titles has to match the kinds' numbers.
 */
#include "app/Search/Header/SearchBookTypeController.h"

#include "app/Services/Search/SearchKinds.h"
#include "platform/core/Classes.h"

REGISTER_CLASS(SearchBookTypeCell)
REGISTER_CLASS(SearchBookTypeController)

void SearchBookTypeController::buildUI() {
    ZQViewController::buildUI();
    noCareAD = true;
    view()->setBackgroundColor(Qt::transparent);
    collectionView->setDataSource(this);
    collectionView->setDelegate(this);
}

int SearchBookTypeController::numberOfItemsInSection(UICollectionView*, int) {
    return SearchKind::titles.size();
}

Ref<UICollectionViewCell> SearchBookTypeController::cellForItem(UICollectionView*, const NSIndexPath& path) {
    const Ref<UICollectionViewCell> cell = collectionView->dequeueReusableCell("SearchBookTypeCell");
    // The reuse identifier has to yield a SearchBookTypeCell, whose label is set directly.
    qobject_cast<SearchBookTypeCell*>(cell.get())->lblType->setText(SearchKind::titles[path.row]);
    return cell;
}

void SearchBookTypeController::didSelectItem(UICollectionView*, const NSIndexPath& path) {
    if (selectBlock) selectBlock(path.row);
}

#include "moc_SearchBookTypeController.cpp"
