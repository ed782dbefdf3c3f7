#pragma once

#include "app/Cart/Carts/CartBusiness.h"
#include "app/Cart/Order/CheckoutController.h"
#include "app/Cart/Order/OrderBusiness.h"

// sb://Cart/OrderController: the order that a cart would make, to be changed and submitted.
class OrderController : public CheckoutController {
    Q_OBJECT
    FIELD(QString, cartID)
    FIELD(Ref<CartBusiness>, cartBusiness) // none when a book is bought at once
    FIELD(Ref<UIButton>, submitButton)
    FIELD(Ref<UILabel>, totalLabel)
public:
    Schemes schemes() const override;
    void buildData() override;
    void buildUI() override;
    void loadData(const QVariant& cursor) override;
    ZQPromptMetadata promptMetadataForError(int code) override;

private:
    void handleRowEvent(const ZQ50TableViewCellViewModel& row, const CellEvent& event) override;
    void pickAddress();
    void pickDelivery(const QVariant& order);
    void pickInvoice(const Ref<OrderList>& order);
    void pickDiscount();
    void switchCredits(bool use);

    Q_SLOT void submit();
    bool promptLackProducts(); // whether there are any
    void buyAvailableProducts(const QList<Ref<ProductList>>& lacking);
    void finishSubmitting(const AsyncTask<bool>& submission);

    Ref<OrderBusiness> orderBusiness;
};
