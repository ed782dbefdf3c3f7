#pragma once

#include "app/ZQ50API/Discover/DiscoverActions.h"
#include "app/ZQFramework/Business/ZQBusiness.h"

class DiscoverBusiness : public ZQBusiness {
    Q_OBJECT
    OBSERVED(Ref<DiscoverListRequest>, requestModel, setRequestModel) // the last answer
public:
    AsyncTask<Ref<DiscoverListRequest>> getNoReadCount();
};
