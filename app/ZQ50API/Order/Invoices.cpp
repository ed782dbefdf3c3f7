/*
 * Sends an order's invoice requests to the server and makes copies of an invoice under another
 * content. Each request goes through one helper, which hands the action and its parameters both to
 * the network call and to the cache key. The two queries return the parsed answer, while the
 * adding, cancelling and deleting calls drop it with withoutValue.
 */
#include "app/ZQ50API/Order/Invoices.h"

#include "app/ZQ50API/CacheKeys.h"

namespace {
// The default Answer spares the edits from naming a type, as they don't read the answer. The key
// is made from the very map that is sent, so a parameter added to a call reaches its key as well.
template <typename Answer = ZQ50Request>
auto askAboutInvoice(const QString& action, const QVariantMap& parameters) {
    return ZQAPI::get<Answer>(action, parameters, ZQ50API::cacheKeyOf(action, parameters));
}
}

// The result is a new object, so the invoice this is called on keeps its old content. Fields are
// copied by hand: one added to Invoice must be added here too, or it stays at its default in the
// copy.
Ref<Invoice> Invoice::withContent(const QString& content) const {
    const auto copy = make<Invoice>();
    copy->cust_id = cust_id;
    copy->invoice_id = invoice_id;
    copy->invoice_category = invoice_category;
    copy->invoice_tel = invoice_tel;
    copy->invoice_title = invoice_title;
    copy->invoice_content = content;
    return copy;
}

AsyncTask<Ref<GetInvoiceRequest>> ZQ50API::getInvoiceWithCartId(const QString& cartId) {
    return askAboutInvoice<GetInvoiceRequest>("getInvoice", {{"cartId", cartId}});
}

AsyncTask<Ref<QueryInvoiceRequest>> ZQ50API::queryInvoiceWithStatus(int status) {
    return askAboutInvoice<QueryInvoiceRequest>("queryInvoice", {{"invoiceStatus", status}});
}

AsyncTask<> ZQ50API::addInvoiceWithCartId(const QString& cartId, const QString& title, const QString& content,
                                          const QString& orderSequenceId) {
    return askAboutInvoice("submitInvoice", {{"cartId", cartId},
                                             {"invoiceTitle", title},
                                             {"invoiceContent", content},
                                             {"order_sequence_id", orderSequenceId}})
        .withoutValue();
}

AsyncTask<> ZQ50API::cancelInvoiceWithCartId(const QString& cartId, const QString& orderSequenceId) {
    return askAboutInvoice("cancelInvoice", {{"cartId", cartId}, {"order_sequence_id", orderSequenceId}})
        .withoutValue();
}

AsyncTask<> ZQ50API::deleteInvoiceWithCartId(const QString& cartId, const QString& invoiceId) {
    return askAboutInvoice("deleteInvoice", {{"cartId", cartId}, {"invoiceId", invoiceId}}).withoutValue();
}

#include "moc_Invoices.cpp"
