/*
 * Fills the renewal popup from an offer and reports which way the user picks. setModel turns the
 * offer into a list of tiles, and the collection view then asks cellForItem and sizeForItem for
 * them by position. A tap goes through select, which sends out the position as the choice, so the
 * order of the list is what gives a choice its meaning.
 */
#include "app/Services/Purchases/Purchase/BorrowRenewOptionsView.h"

#include "app/ZQ50API/Wallet/Borrow.h"
#include "platform/core/Classes.h"
#include "platform/core/Properties.h"
#include "platform/ui/UICollectionViewFlowLayout.h"

REGISTER_CLASS(BorrowRenewCell)
REGISTER_CLASS(BorrowRenewOptionsView)

void BorrowRenewOptionsView::awakeFromNib() {
    AlertContentView::awakeFromNib();
    optionsView->registerNib("BorrowRenewCell", "BorrowRenewCell");
    optionsView->setDataSource(this);
    optionsView->setDelegate(this);
}

void BorrowRenewOptionsView::setModel(const QVariant& model) {
    AlertContentView::setModel(model);
    const auto offer = refIn<GetBorrowRenewOptionsRequest>(model.toList().value(0));
    if (!offer) return;
    const bool hasGoldPrice = offer->offersTwoPrices();
    // A second model must start from an empty list: the gold button's number is the size of this
    // list, so leftover tiles would shift it.
    options.clear();
    for (const auto& rule : std::as_const(offer->options))
        options << Option{rule->borrowDuration(), rule->cost()};
    // Buying comes after the renewals. With three renewals it is choice 3, and the gold button,
    // which has no tile, is choice 4.
    options << Option{"直接购买", hasGoldPrice ? QString("%1铃铛(银铃铛优先)").arg(offer->totalPrice)
                                               : QString("%1铃铛").arg(offer->payable)};
    balanceLabel->setText(offer->account->balance());
    optionsView->reloadData();
    optionsBoxHeight->setConstant(optionsViewHeight());

    lblGoldBuyTitle->setText("直接购买");
    lblGoldBuyBellAmount->setText(QString("%1铃铛").arg(offer->payable));
    goldBuyView->setHidden(!hasGoldPrice);
    optionBoxToBottomConstraint->setConstant(hasGoldPrice ? -75 : -15);
}

double BorrowRenewOptionsView::optionsViewHeight() const {
    // Two tiles share a row, and an odd one takes a row of its own: 5 options make 3 rows and 3 *
    // 60 - 10 = 170. From the fourth row on the height stays at 230.
    return std::min<qsizetype>((options.size() + 1) / 2, 4) * 60 - 10;
}

Ref<UICollectionViewCell> BorrowRenewOptionsView::cellForItem(UICollectionView*, const NSIndexPath& path) {
    const auto made = optionsView->dequeueReusableCell("BorrowRenewCell");
    const auto* cell = qobject_cast<BorrowRenewCell*>(made.get());
    cell->durationLabel->setText(options[path.row].borrowDuration);
    cell->costLabel->setText(options[path.row].cost);
    return made;
}

QSizeF BorrowRenewOptionsView::sizeForItem(UICollectionView*, UICollectionViewFlowLayout* layout,
                                           const NSIndexPath&) {
    const double gaps =
        layout->minimumInteritemSpacing() + layout->sectionInset().left() + layout->sectionInset().right();
    // Rounded down, so that two tiles and their gaps never exceed the width; otherwise the layout
    // would put one in a row.
    return {std::floor((optionsView->width() - gaps) / 2), layout->itemSize().height()};
}

void BorrowRenewOptionsView::select(int index) {
    emit chosen(index);
    dismiss();
}

#include "moc_BorrowRenewOptionsView.cpp"
