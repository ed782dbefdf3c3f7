#pragma once

#include "app/ZQFramework/Business/ZQBusiness.h"

// Makes rows of the modules that the server puts on the sub-home. Its model holds them all.
class SubHomeBusiness : public ZQBusiness {
    Q_OBJECT
public:
    AsyncTask<> fetchNewDiscoverData();
};
