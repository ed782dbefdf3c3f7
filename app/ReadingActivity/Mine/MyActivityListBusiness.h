#pragma once

#include "app/ZQFramework/Business/ZQBusiness.h"

// The user's reading activities, or those of a column. The cursor is the business's begin.
class MyActivityListBusiness : public ZQSupportPagingBusiness {
    Q_OBJECT
    OBSERVED(QString, vcTitle, setVcTitle) // the column's name

public:
    AsyncTask<> getMyActivityListWithPage(const QVariant& cursor);
    AsyncTask<> fetchMoreFeatureWithBookCode(const QString& columnCode, const QVariant& cursor);
};
