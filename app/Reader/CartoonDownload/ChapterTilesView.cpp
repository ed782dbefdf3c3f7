/*
 * Wires a grid of chapter tiles to the download manager, and sizes and fills the tiles. A subclass
 * supplies showState, which runs once at the end of the wiring and again at each changed signal of
 * the manager. The manager has to be set, with its book, before the grid asks for sizes, since the
 * number of columns depends on that book.
 */
#include "app/Reader/CartoonDownload/ChapterTilesView.h"

#include "app/Reader/CartoonDownload/ZQCartoonDownloadCell.h"

namespace {
constexpr double tileGap = 19, tileHeight = 30;
}

void ChapterTilesView::setDownloadManager(const Ref<ZQCartoonDownloadManager>& manager) {
    downloadManager = manager;
    flowLayout().setMinimumLineSpacing(tileGap);
    flowLayout().setMinimumInteritemSpacing(tileGap);
    collectionView->registerNib("ZQCartoonDownloadCell", "Cell");
    collectionView->setDataSource(this);
    collectionView->setDelegate(this);
    connect(manager.get(), &ZQCartoonDownloadManager::changed, this, &ChapterTilesView::showState);
    showState();
}

UICollectionViewFlowLayout& ChapterTilesView::flowLayout() const {
    return static_cast<UICollectionViewFlowLayout&>(*collectionView->collectionViewLayout());
}

QSizeF ChapterTilesView::sizeForItem(UICollectionView* grid, UICollectionViewFlowLayout* layout,
                                     const NSIndexPath&) {
    const int columns = downloadManager->book()->landscapeMode ? 6 : 3;
    // Rounded down, so that the columns and the gaps between them never need more than the row
    // has. A grid 375 wide with insets of 15 leaves 345; three columns give (345 - 38) / 3 =
    // 102.33, so 102.
    const double room = grid->width() - layout->sectionInset().left() - layout->sectionInset().right();
    return {std::floor((room - (columns - 1) * tileGap) / columns), tileHeight};
}

Ref<UICollectionViewCell> ChapterTilesView::tileFor(const Ref<ZQOutline>& chapter, bool myDownload) {
    const Ref<UICollectionViewCell> tile = collectionView->dequeueReusableCell("Cell");
    static_cast<ZQCartoonDownloadCell&>(*tile).setOutline(chapter, myDownload);
    return tile;
}

#include "moc_ChapterTilesView.cpp"
