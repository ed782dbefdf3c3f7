#pragma once

#include "app/ZQFramework/Business/ZQBusiness.h"

// The members of a bar, page by page; on its page the master comes first.
class BarMemberListBusiness : public ZQSupportPagingBusiness {
    Q_OBJECT
public:
    AsyncTask<> loadBarMemberListDataWithBarId(const QString& barId, const QVariant& pagesLoaded);
};
