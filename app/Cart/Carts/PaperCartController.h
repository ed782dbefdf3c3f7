#pragma once

#include "app/Cart/Carts/CartContentController.h"

class TextStepper;

// The paper cart. Checks and counts show at once, and jump back when the server refuses them.
class PaperCartController : public CartContentController {
    Q_OBJECT
public:
    Signal<CellViewModels> tableViewDataSourceSignal() override {
        return cellViewModelsOf(cart.get(), "pbookCartModels");
    }
    void buildData() override;
    void loadData(const QVariant& cursor) override;
    void viewWillDisappear(bool animated) override;
    void setEditing(const bool& editing) override;
    void handleTableCellEvent(const CellEvent& event) override;

    void noteSeen(); // somebody looks at it

private:
    bool isInFront();
    void toggle(const Ref<Product>& product);
    void selectAll(bool checked);
    void changeCount(const Ref<Product>& product, TextStepper& stepper);
    void tellRefusal(const Error& refusal);
    void sendWaitingCounts();
    AsyncTask<> beforeSettling(const AsyncTask<>& change);
    void offerGiftsAbove(int row);
    void openOrder(QStringList gifts); // the names of those that were to come with it
    void swapGift(const ExchangeGiftHeaderCellViewModel& offer, const Ref<Gift>& newGift);

    Q_SLOT void settle();
    Q_SLOT void deleteSelected();
    Q_SLOT void collectSelected();

    bool isLoaded = false;
    AsyncTask<> changesUnderWay = AsyncTask<>::withValue({});
};
