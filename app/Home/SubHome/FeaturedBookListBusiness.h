#pragma once

#include "app/ZQFramework/Business/ZQBusiness.h"

// The book lists of a column, twenty at a time.
class FeaturedBookListBusiness : public ZQSupportPagingBusiness {
    Q_OBJECT
    OBSERVED(QString, title, setTitle) // the column's name
public:
    AsyncTask<> fetchBookListWithBookCode(const QString& code, const QVariant& begin);
};
