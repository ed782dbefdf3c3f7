#pragma once

#include "app/Cart/Carts/CartContentController.h"
#include "app/ZQ50API/Wallet/Purchase.h"

// The e-book cart, which is paid with bells. The same checks serve both of its modes.
class EBookCartController : public CartContentController {
    Q_OBJECT
public:
    Signal<CellViewModels> tableViewDataSourceSignal() override {
        return cellViewModelsOf(cart.get(), "cartModels");
    }
    void buildData() override;
    void loadData(const QVariant& cursor) override;
    void setEditing(const bool& editing) override;
    void handleTableCellEvent(const CellEvent& event) override;

private:
    void selectAll(bool checked);
    void selectAllFullPromotionEBook(bool checked);
    void finishPaying(const QList<Ref<Products>>& books, const Ref<PurchaseRequest>& purchase);
    void loadAnew(); // with the user's choice
    AsyncTask<> removeFromCart(const QStringList& mediaIds);

    Q_SLOT void pay();
    Q_SLOT void deleteSelected();
    Q_SLOT void collectSelected();
};
