#pragma once

#include "app/ZQFramework/Business/ZQBusiness.h"

// The bars that the user has created or joined, page by page.
class MyBarListBusiness : public ZQSupportPagingBusiness {
public:
    AsyncTask<> loadMyBarList(const QVariant& cursor, const QString& barName); // an empty name finds all

private:
    qsizetype shown = 0;
};
