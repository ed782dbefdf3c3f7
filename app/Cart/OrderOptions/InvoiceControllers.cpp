/*
 * Changes the invoice of an order on two pages that share one OrderBusiness. The picker chooses no
 * invoice or an earlier title, and can push the editor for a new title. Both save through
 * applyInvoice, which adds or removes the invoice and then emits edited for the order page. The
 * editor doesn't close itself: it emits saved, and the picker takes both pages off the stack.
 */
#include "app/Cart/OrderOptions/InvoiceControllers.h"

#include "app/Services/Posting/FormDraft.h"
#include "app/ZQ50UI/Widgets/Waiting.h"
#include "app/ZQ50UI/Widgets/ZQHUD.h"
#include "app/ZQFramework/Business/Sending.h"
#include "app/ZQFramework/Route/ZQRoute.h"
#include "platform/core/Classes.h"
#include "platform/ui/UINavigationController.h"

REGISTER_CLASS(InvoicePickerController)
REGISTER_CLASS(InvoiceEditController)

Schemes InvoiceController::schemes() const {
    Schemes all = OrderOptionController::schemes();
    all.insert("order", {Scheme::Required, "OrderList"});
    return all;
}

AsyncTask<> InvoiceController::applyInvoice(const QString& title, const QString& content) {
    // One empty value is enough to remove the invoice: a title with no content isn't sent as half
    // an invoice.
    const AsyncTask<> change = title.isEmpty() || content.isEmpty()
                                   ? orderBusiness().removeInvoice(*order)
                                   : orderBusiness().addInvoiceWithTitle(title, content, *order);
    return keepWhile(this, coverScreenWhile(this, change)).then(this, [this](Nothing) {
        emit orderBusiness().edited();
    });
}

// The picker

Signal<CellViewModels> InvoicePickerController::tableViewDataSourceSignal() {
    // Clears what an earlier visit left in the shared business before the table is bound to it.
    orderBusiness().setInvoiceListViewModels({});
    return cellViewModelsOf(business.get(), "invoiceListViewModels");
}

void InvoicePickerController::loadData(const QVariant&) {
    showContent(orderBusiness().getInvoiceList(order).continueWithError(nullptr, [](const AsyncTask<>& load) {
        constexpr int invoiceServiceDown = 12015, serverFault = 200;
        // Only code 12015 is exchanged, for an "invoice" error with code 200; other failures pass
        // through unchanged.
        return load.error().code == invoiceServiceDown ? AsyncTask<>::withError({"invoice", serverFault})
                                                       : load;
    }));
}

void InvoicePickerController::handleRowEvent(const ZQ50TableViewCellViewModel& row, const CellEvent& event) {
    if (event.number == CellEvent::Selected) return;
    if (row.reuseIdentifier == "NewInvoiceCell") return openNewInvoice();
    // Any other row's event counts as an edit, even one that ends on the same choice.
    hasEdit = true;
    if (row.reuseIdentifier == "InvoiceTitleCell") orderBusiness().showInvoiceList();
}

void InvoicePickerController::openNewInvoice() {
    const auto editor = make<InvoiceEditController>();
    editor->order = order;
    // With the same business, the editor's edited signal reaches the order page as the picker's
    // own does.
    editor->business = business;
    connect(editor.get(), &InvoiceEditController::saved, this, [this] {
        if (!navigationController()) return; // left meanwhile
        const auto& stack = navigationController()->viewControllers();
        // Counts from the picker to the top: in a stack of order page, picker and editor, 3 - 1 =
        // 2 pages go.
        ZQRoute::route().popViews(int(stack.size() - stack.indexOf(this)));
    });
    ZQRoute::route().pushView(editor);
}

void InvoicePickerController::save() {
    // Without an edit there is nothing to send, so the order keeps the invoice it has.
    if (!hasEdit) return ZQRoute::route().popView(this);
    if (orderBusiness().lacksInvoiceContent()) return void(ZQHUD::alertWithMessage("请选择发票内容"));
    // Null means that no invoice is wanted, and the two empty strings then make applyInvoice
    // remove it.
    const Invoice* chosen = orderBusiness().chosenInvoice();
    (chosen ? applyInvoice(chosen->invoice_title, chosen->invoice_content) : applyInvoice({}, {}))
        .then(this, [this](Nothing) { ZQRoute::route().popView(this); });
}

// The new invoice

void InvoiceEditController::buildUI() {
    InvoiceController::buildUI();
    keepEdit(Draft::of("invoiceTitleDraft"), *invoiceTitleFiled);
}

Signal<CellViewModels> InvoiceEditController::tableViewDataSourceSignal() {
    return cellViewModelsOf(business.get(), "invoiceContenTypeViewModels");
}

void InvoiceEditController::loadData(const QVariant&) {
    const AsyncTask<> load = orderBusiness().getInvoiceContentTypeList();
    // Sets the button at once, for the time of the load, and again below when the content types
    // are there.
    updateSaveButton();
    showContent(load.then(this, [this](Nothing) { updateSaveButton(); }));
}

void InvoiceEditController::updateSaveButton() {
    saveButtonItem->setEnabled(!invoiceTitleFiled->text().trimmed().isEmpty() &&
                               orderBusiness().selectedInvoice());
}

void InvoiceEditController::save() {
    // An enabled button stands for a title that isn't blank and a selected content, which is
    // dereferenced below.
    if (!saveButtonItem->isEnabled()) return;
    invoiceTitleFiled->resignFirstResponder();
    applyInvoice(invoiceTitleFiled->text(), orderBusiness().selectedInvoice()->invoice_content)
        .then(this, [this](Nothing) { emit saved(); });
}

#include "moc_InvoiceControllers.cpp"
