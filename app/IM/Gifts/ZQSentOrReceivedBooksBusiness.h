#pragma once

#include "app/ZQ50API/Friends/MySendBooks.h"
#include "app/ZQFramework/Business/ZQBusiness.h"

// The books that the user gave, or was given, twenty at a time.
class ZQSentOrReceivedBooksBusiness : public ZQSupportPagingBusiness {
    Q_OBJECT
    OBSERVED(std::optional<quint64>, totalCount, setTotalCount) // none before an answer
public:
    enum Type : unsigned { Given = 0, Received = 1 };

    Type businessType = Given;
    QList<Ref<ZQGiftBookItem>> books;

    AsyncTask<> loadData(const QVariant& cursor);
};
