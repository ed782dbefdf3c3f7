/*
 * Fills the out-of-stock pop-up with one row for each book and fits the list's height to them.
 */
#include "app/Cart/Order/StockOutItemContentView.h"

#include "platform/core/Classes.h"

REGISTER_CLASS(StockOutItemContentView)

void StockOutItemContentView::setModel(const QVariant& model) {
    constexpr double rowHeight = 30, least = 100, most = 360; // a longer list scrolls
    AlertContentView::setModel(model);
    CellViewModels rows;
    for (const QVariant& item : model.toList())
        rows << ZQ50TableViewCellViewModel::modelWithNib("StockOutItemCell", item, rowHeight);
    // 2 books need 60 and get 100, 5 get 150, 20 need 600 and get 360.
    listHeight->setConstant(std::clamp(rows.size() * rowHeight, least, most));
    proxy = make<ZQ50TableViewProxy>(tableView.get(), Signal<CellViewModels>::just(rows), rowHeight, nullptr);
}

#include "moc_StockOutItemContentView.cpp"
