/*
 * Gives gift pages a common grid: cell size, margins and spacing are settled here, and subclasses
 * supply the items. They build their cells with bookCell and may count the chosen books in the
 * title with showChoice.
 */
#include "app/IM/Gifts/GiftGridViewController.h"

#include "app/IM/Gifts/ZQMySendBooksViewController.h"
#include "app/ZQFramework/Route/ZQRoute.h"

namespace {
constexpr QSizeF giftBookSize(84, 165);
constexpr double giftGridMargin = 15;
}

void GiftGridViewController::buildUI() {
    ZQViewController::buildUI();
    // A page may have no bar background, hence the check.
    if (UIView* bar = navigationBarBackground()) bar->setBackgroundColor(giftColor);
    collectionView->registerNib(ZQCloudShelfBookCell::identifier, ZQCloudShelfBookCell::identifier);
    collectionView->setDataSource(this);
    collectionView->setDelegate(this);
}

void GiftGridViewController::mySendBooksBtnClicked() {
    ZQRoute::route().pushView(make<ZQMySendBooksViewController>());
}

QSizeF GiftGridViewController::sizeForItem(UICollectionView*, UICollectionViewFlowLayout*,
                                           const NSIndexPath&) {
    return giftBookSize;
}

UIEdgeInsets GiftGridViewController::insetForSection(UICollectionView*, UICollectionViewFlowLayout*, int) {
    return makeInsets(giftGridMargin, giftGridMargin, giftGridMargin, giftGridMargin);
}

double GiftGridViewController::minimumInteritemSpacingForSection(UICollectionView* grid,
                                                                 UICollectionViewFlowLayout*, int) {
    // Shares what three covers and the margins leave between the two gaps: at a width of 375 that
    // is (375 - 30 - 252) / 2 = 46.5. Below 282 it would turn negative.
    return (grid->bounds().width() - 2 * giftGridMargin - 3 * giftBookSize.width()) / 2;
}

Ref<ZQCloudShelfBookCell> GiftGridViewController::bookCell(const QString& title, const QString& cover,
                                                           std::optional<bool> isChosen) {
    const auto reused = collectionView->dequeueReusableCell(ZQCloudShelfBookCell::identifier);
    const Ref cell(static_cast<ZQCloudShelfBookCell*>(reused.get()));
    cell->showBook(title, cover);
    cell->selectedIndicatorImgName = "gouxuan";
    // Cells are reused, so the mark is set anew for each book. An absent isChosen hides it, while
    // false shows it unchecked.
    cell->setEditing(true);
    cell->setIsSelected(isChosen.value_or(false));
    cell->selectedIndicator->setHidden(!isChosen.has_value());
    return cell;
}

void GiftGridViewController::showChoice(qsizetype count, const QString& titleWithoutChoice) {
    // Three books give "已选择3本"; none gives the plain title.
    setTitle(count ? QString("已选择%1本").arg(count) : titleWithoutChoice);
}

#include "moc_GiftGridViewController.cpp"
