#pragma once

#include "app/ZQFramework/Business/ZQBusiness.h"

// One page of the bars that the user has created or joined; each replaces the one before.
class MyBarListBusiness : public ZQSupportPagingBusiness {
public:
    AsyncTask<> loadMyBarListAtPageIndex(int pageIndex) { return load(pageIndex + 1, ""); }
    AsyncTask<> loadMyBarListWithSearchString(const QString& text) { return load(1, text); }

private:
    AsyncTask<> load(int pageNo, const QString& barName);
};
