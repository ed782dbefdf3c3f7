/*
 * Describes invoices and the requests that fetch and change them. InvoiceContent holds just the
 * content, which can be ticked as an option; Invoice adds who it is for and the id that
 * deleteInvoiceWithCartId needs. The two query requests parse lists of one or the other, and the
 * edits return only a task to wait for.
 */
#pragma once

#include "app/ZQ50UI/Options/OptionGroup.h"
#include "app/ZQFramework/Network/ZQRequest.h"
#include "platform/core/AsyncTask.h"

// What an invoice is issued for.
class InvoiceContent : public ZQModel, public ZQCheckableTableViewCellViewModel {
    Q_OBJECT
    OPTION_ITEM
    FIELD(QString, invoice_content)
    Q_PROPERTY(QString invoiceContent READ invoiceContent)
public:
    QString invoiceContent() const { return invoice_content; }
};

// One that the user has had before.
class Invoice : public InvoiceContent {
    Q_OBJECT
    FIELD(QString, cust_id)
    JSON_FIELD(QString, invoice_id, "id")
    FIELD(QString, invoice_category)
    FIELD(QString, invoice_tel)
    FIELD(QString, invoice_title) // to whom it is made out
public:
    // Returns a separate object with the same id, title and other Invoice fields.
    Ref<Invoice> withContent(const QString& content) const;
};

// Its entries are contents alone, without id or title.
class GetInvoiceRequest : public ZQ50Request {
    Q_OBJECT
    JSON_FIELD(QList<Ref<InvoiceContent>>, invoice, "data.invoice?")
};

// Its entries are whole invoices, so each can be copied with withContent.
class QueryInvoiceRequest : public ZQ50Request {
    Q_OBJECT
    JSON_FIELD(QList<Ref<Invoice>>, invoice, "data.invoice?")
};

namespace ZQ50API {
AsyncTask<Ref<GetInvoiceRequest>> getInvoiceWithCartId(const QString& cartId);
AsyncTask<Ref<QueryInvoiceRequest>> queryInvoiceWithStatus(int status); // 1 or 2
AsyncTask<> addInvoiceWithCartId(const QString& cartId, const QString& title, const QString& content,
                                 const QString& orderSequenceId);
AsyncTask<> cancelInvoiceWithCartId(const QString& cartId, const QString& orderSequenceId);
AsyncTask<> deleteInvoiceWithCartId(const QString& cartId, const QString& invoiceId);
}
