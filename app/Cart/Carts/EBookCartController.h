#pragma once

#include "app/Cart/Carts/CartContentController.h"
#include "app/ZQ50API/Wallet/Purchase.h"

// The e-book cart, which is paid with bells. Its edit mode begins with the checks for paying, and "完成"
// takes them over from it; deleting and collecting leave them as they were.
class EBookCartController : public CartContentController {
    Q_OBJECT
public:
    Signal<CellViewModels> tableViewDataSourceSignal() override {
        return cellViewModelsOf(cart.get(), "cartModels");
    }
    void buildData() override;
    void loadData(const QVariant& cursor) override;
    void viewWillAppear(bool animated) override;
    void setEditing(const bool& editing) override;
    void handleTableCellEvent(const CellEvent& event) override;

private:
    void selectAll(bool checked);
    void selectAllFullPromotionEBook(bool checked);
    void finishPaying(const QList<Ref<Products>>& books, const Ref<PurchaseRequest>& purchase);
    AsyncTask<> removeFromCart(const QStringList& mediaIds);

    Q_SLOT void pay();
    Q_SLOT void deleteSelected();
    Q_SLOT void collectSelected();
};
