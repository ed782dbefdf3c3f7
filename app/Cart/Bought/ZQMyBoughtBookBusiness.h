#pragma once

#include "app/ZQ50API/Cart/PaperOrder.h"
#include "app/ZQFramework/Business/ZQBusiness.h"

// What the user has bought. An object serves one page; its model becomes that page's rows.
class ZQMyBoughtBookBusiness : public ZQSupportPagingBusiness {
    Q_OBJECT
    OBSERVED(std::optional<qint64>, totalCount, setTotalCount) // of a list; none before an answer
    FIELD(Ref<PaperBookDetailOrderList>, order)                // of an order's page
    FIELD(Ref<PaperBookLogisticsRequest>, logistics)           // its track; null when that could not be had
public:
    AsyncTask<> loadMyBoughtEBookData(const QVariant& cursor);
    AsyncTask<> loadMyBoughtPaperBookData(const QVariant& cursor);
    AsyncTask<> loadEBookOrderDetailWithOrderId(const QString& boughtId);
    AsyncTask<> loadPaperBookOrderDetailWithOrderId(const QString& orderId);
    AsyncTask<QString> loadStatusOfOrder(const QString& orderId);

    // The facts are "companyName", "orderId" and "logisticsStatus".
    AsyncTask<> loadTrack(const QVariantMap& orderFacts);
    void showTrack(const QVariantMap& orderFacts, const PaperBookLogisticsRequest& answer);
};
