#pragma once

#include "app/Cart/OrderOptions/OrderOptionController.h"
#include "platform/ui/UITextField.h"

// Both pages change the invoice of an "order".
class InvoiceController : public OrderOptionController {
    Q_OBJECT
    FIELD(Ref<OrderList>, order)
    FIELD(Ref<UIBarButtonItem>, saveButtonItem)
public:
    Schemes schemes() const override;

protected:
    AsyncTask<> applyInvoice(const QString& title, const QString& content); // without either: none
};

// sb://Cart/InvoicePickerController: no invoice, or one with a title that the user has had before.
class InvoicePickerController : public InvoiceController {
    Q_OBJECT
public:
    Signal<CellViewModels> tableViewDataSourceSignal() override;
    void loadData(const QVariant& cursor) override;

private:
    void handleRowEvent(const ZQ50TableViewCellViewModel& row, const CellEvent& event) override;
    void openNewInvoice();
    Q_SLOT void save();

    bool hasEdit = false;
};

// sb://Cart/InvoiceEditController: one with a new title. The picker closes it once it is saved.
class InvoiceEditController : public InvoiceController {
    Q_OBJECT
    FIELD(Ref<UITextField>, invoiceTitleFiled)
public:
    Q_SIGNAL void saved();
    void buildUI() override;
    Signal<CellViewModels> tableViewDataSourceSignal() override;
    void loadData(const QVariant& cursor) override;

private:
    Q_SLOT void updateSaveButton();
    Q_SLOT void save();
};
