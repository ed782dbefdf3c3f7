#pragma once

#include "app/ZQ50API/Book/BookRecords.h"
#include "platform/core/AsyncTask.h"

class EBookDetailRequest : public ZQ50Request {
    Q_OBJECT
    JSON_FIELD(Ref<SaleEntity>, saleEntity, "data.mediaSale?")
};

class PaperBookDetailRequest : public ZQ50Request {
    Q_OBJECT
    JSON_FIELD(Ref<PaperBookModel>, bookModel, "data.media?")
};

// A null text is not sent.
namespace ZQ50API {
AsyncTask<Ref<EBookDetailRequest>>
loadEBookDetailWithSaleID(const QString& saleID, const QString& mediaID = {}, const QString& channelID = {},
                          const QString& orderSource = {}, const QVariantMap& buryPointDict = {});
AsyncTask<Ref<PaperBookDetailRequest>> loadPBookDetailWithProductID(const QString& productID,
                                                                    const QString& channelID = {});
AsyncTask<QVariant> fetchClickCountInfoWithMediaID(const QString& mediaID); // for RawAnswer
}
