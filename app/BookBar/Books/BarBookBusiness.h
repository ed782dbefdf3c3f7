#pragma once

#include "app/ZQFramework/Business/ZQBusiness.h"

// The model becomes the rows of a bar's books, all on one page.
class BarBookBusiness : public ZQSupportPagingBusiness {
    Q_OBJECT
public:
    AsyncTask<> loadBarBookWithabarId(const QString& barId);
};
