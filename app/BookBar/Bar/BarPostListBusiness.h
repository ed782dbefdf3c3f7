#pragma once

#include "app/ZQFramework/Business/ZQBusiness.h"

// The posts of a bar, page by page. The cursor is the time at which the last one was changed.
class BarPostListBusiness : public ZQSupportPagingBusiness {
    Q_OBJECT
    OBSERVED(QString, systemDate, setSystemDate) // of the last answer; later pages are asked for with it
public:
    BarPostListBusiness() { promptsWhenEmpty = false; }

    AsyncTask<> loadDataWithBarId(const QString& barId, const QString& objectId,
                                  const QVariant& lastModifiedDateMsec);
};
