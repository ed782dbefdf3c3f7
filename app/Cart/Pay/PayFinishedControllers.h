#pragma once

#include "app/Cart/Order/CheckoutController.h"
#include "app/Cart/Pay/PayCenterBusiness.h"
#include "app/ZQ50API/Wallet/Purchase.h"
#include "app/ZQ50UI/Widgets/ZQ50ExpandableHeaderView.h"

class AlsoViewBookModel;

// The end of a purchase: what was bought, a button to the store and another, and more books to look at.
class PayResultController : public CheckoutController {
    Q_OBJECT
public:
    Signal<CellViewModels> tableViewDataSourceSignal() override;
    void buildData() override;

protected:
    virtual void showWhatWasBought() = 0;
    virtual void willOpenBook(const AlsoViewBookModel&, int /*index*/) {}
    PayCenterBusiness& payCenterBusiness() const { return static_cast<PayCenterBusiness&>(*business); }

private:
    void handleRowEvent(const ZQ50TableViewCellViewModel& row, const CellEvent& event) override;
};

// sb://Cart/PayFinishedController: for an "order" of paper books.
class PayFinishedController : public PayResultController {
    Q_OBJECT
    FIELD(Ref<Object>, order) // a PayableOrderExt
    FIELD(Ref<ZQ50ExpandableHeaderView>, headerView)
public:
    Schemes schemes() const override;
    void buildUI() override;
    void loadData(const QVariant& cursor) override;

private:
    void showWhatWasBought() override;
    const PayableOrderExt* payable() const { return dynamic_cast<const PayableOrderExt*>(order.get()); }
};

// sb://Cart/EbookPayFinishedController: for e-books that were paid with bells.
class EbookPayFinishedController : public PayResultController {
    Q_OBJECT
    FIELD(Ref<PurchaseRequest>, puechaseInfo)
public:
    Schemes schemes() const override { return {{"puechaseInfo", {Scheme::Required, "PurchaseRequest"}}}; }
    void loadData(const QVariant&) override { showLoading(payCenterBusiness().getPayResult(puechaseInfo)); }

private:
    void showWhatWasBought() override;
    void willOpenBook(const AlsoViewBookModel& book, int index) override;
};
