/*
 * Builds two lists for invoices: saved titles with the possible contents under each, and the
 * contents alone. getInvoiceList fills invoiceTitles and titleGroup, and showInvoiceList makes
 * rows from them; it has to run again after a tap, since contents are listed only under the
 * checked title. The choices live in the option groups, where chosenInvoice and selectedInvoice
 * read them. Adding or removing an invoice only asks the server and leaves both lists as they are.
 */
#include "app/Cart/Order/CheckoutRows.h"
#include "app/Cart/Order/OrderBusiness.h"

namespace {
Ref<ExpandableModel> titleOption(const QString& title) {
    const auto option = make<ExpandableModel>();
    option->invoiceTitle = title;
    return option;
}

// Used when the first query finds no invoice, so that this title can still be picked. Its content
// stays unset, so only the order can say which content to choose under it.
Ref<Invoice> invoiceForOneself() {
    const auto invoice = make<Invoice>();
    invoice->invoice_category = "1";
    invoice->invoice_title = "个人";
    return invoice;
}

// Each title once, with all contents. The order's own content is chosen under its title, and under any other
// the one with which that was saved.
QList<Ref<ExpandableModel>> titlesOf(const QList<Ref<Invoice>>& invoices,
                                     const QList<Ref<InvoiceContent>>& contents, const OrderList& order) {
    QList<Ref<ExpandableModel>> titles;
    QStringList seen;
    for (const Ref<Invoice>& saved : invoices) {
        // The first invoice with a title wins: saved A with content x and then A with content y
        // give one entry A, with x as its saved content.
        if (seen.contains(saved->invoice_title)) continue;
        seen << saved->invoice_title;
        const auto title = titleOption(saved->invoice_title);
        for (const Ref<InvoiceContent>& content : contents)
            title->items << saved->withContent(content->invoice_content);
        const QString wanted =
            saved->invoice_title == order.invoiceTitle ? order.invoiceContent : saved->invoice_content;
        title->itemGroup = CheckoutRows::choiceAmong(
            title->items, [&](const Invoice& item) { return item.invoice_content == wanted; });
        titles << title;
    }
    return titles;
}
}

AsyncTask<> OrderBusiness::getInvoiceList(const Ref<OrderList>& order) {
    const auto contents = ask(ZQ50API::getInvoiceWithCartId(cartID), "invoice contents");
    const auto first = ask(ZQ50API::queryInvoiceWithStatus(1), "invoices 1");
    const auto second = ask(ZQ50API::queryInvoiceWithStatus(2), "invoices 2");
    // All three answers are needed: if one fails, the rest is skipped and the previous list stays.
    return contents.then(this, [first](const auto&) { return first; })
        .then(this, [second](const auto&) { return second; })
        .then(this, [=, this](const auto&) {
            QList<Ref<Invoice>> personal = first.result()->invoice;
            if (personal.isEmpty()) personal << invoiceForOneself();
            // The entry for no invoice has no items and must stay first, because
            // lacksInvoiceContent recognises it by its place.
            invoiceTitles = {titleOption("不开发票")};
            // Repeated titles are dropped within each list only, so one that is in both appears
            // twice.
            for (const QList<Ref<Invoice>>& saved : {personal, second.result()->invoice})
                invoiceTitles += titlesOf(saved, contents.result()->invoice, *order);
            // Entries without items are passed over, so the order's title cannot match the first
            // entry by its text.
            titleGroup = CheckoutRows::choiceAmong(invoiceTitles, [&](const ExpandableModel& title) {
                return !title.items.isEmpty() && title.invoiceTitle == order->invoiceTitle;
            });
            showInvoiceList();
        });
}

void OrderBusiness::showInvoiceList() {
    using namespace CheckoutRows;
    CellViewModels rows;
    for (const Ref<ExpandableModel>& title : invoiceTitles) {
        rows << row("InvoiceTitleCell", title);
        if (title->checked()) rows << rowsFor("InvoiceContentCell", title->items);
    }
    setInvoiceListViewModels(block(rows) << row("NewInvoiceCell"));
}

Invoice* OrderBusiness::chosenInvoice() const {
    const auto* title = titleGroup->selectedOption<ExpandableModel>();
    // Each title has its own group of contents, so the answer is null both without a title and
    // without a content under it.
    return title ? title->itemGroup->selectedOption<Invoice>() : nullptr;
}

bool OrderBusiness::lacksInvoiceContent() const {
    const auto* title = titleGroup->selectedOption<ExpandableModel>();
    // The first entry is asked for only once a title is chosen, so this also works before the list
    // is loaded, when it is empty.
    return title && title != invoiceTitles.first().get() && !chosenInvoice();
}

AsyncTask<> OrderBusiness::getInvoiceContentTypeList() {
    // Cleared before asking, so that no old choice or row is left while the answer is awaited or
    // if it fails.
    contentGroup = make<OptionGroup>();
    setInvoiceContenTypeViewModels({});
    return ask(ZQ50API::getInvoiceWithCartId(cartID), "invoice contents")
        .then(this, [this](const Ref<GetInvoiceRequest>& answer) {
            using namespace CheckoutRows;
            // The test accepts every content: the order's own content plays no part in this list.
            contentGroup = choiceAmong(answer->invoice, [](const InvoiceContent&) { return true; });
            setInvoiceContenTypeViewModels(block(rowsFor("InvoiceContentCell", answer->invoice)));
        });
}

InvoiceContent* OrderBusiness::selectedInvoice() const {
    return contentGroup->selectedOption<InvoiceContent>();
}

AsyncTask<> OrderBusiness::addInvoiceWithTitle(const QString& title, const QString& content,
                                               const OrderList& order) {
    return ask(ZQ50API::addInvoiceWithCartId(cartID, title, content, order.orderSequenceId));
}

AsyncTask<> OrderBusiness::removeInvoice(const OrderList& order) {
    return ask(ZQ50API::cancelInvoiceWithCartId(cartID, order.orderSequenceId));
}
