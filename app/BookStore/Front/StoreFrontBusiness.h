#pragma once

#include "app/ZQFramework/Business/ZQBusiness.h"

struct StoreTab {
    QString title;
    QString page;       // an address, or a path on the host of the web pages
    int searchType = 0; // a SearchKind
};

// The store's tabs. Their block reads {"tabs": [{"title": "精选", "page": "store/featured.html"}, …]}; a tab
// may have a "searchType" too.
class StoreFrontBusiness : public ZQBusiness {
    Q_OBJECT
public:
    AsyncTask<QList<StoreTab>> loadTabs(); // a block without tabs is a fault of the server
};
