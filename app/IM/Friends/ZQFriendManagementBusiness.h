#pragma once

#include "app/Common/LocationFix.h"
#include "app/ZQFramework/Business/ZQBusiness.h"

// The readers near the phone, page by page, as rows of ZQNearPeopleCell.
class ZQFriendManagementBusiness : public ZQSupportPagingAndHeaderBusiness {
    Q_OBJECT
public:
    ZQFriendManagementBusiness();

    AsyncTask<> getRecommendBookFriendWithStart(const QVariant& start);

private:
    const Ref<LocationFix> fix = make<LocationFix>();
};
