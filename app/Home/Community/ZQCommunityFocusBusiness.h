#pragma once

#include "app/ZQFramework/Business/ZQBusiness.h"

// What the people whom the user follows have published, as feed rows.
class ZQCommunityFocusBusiness : public ZQSupportPagingBusiness {
    Q_OBJECT
public:
    AsyncTask<> getBookFriendMoments(const QVariant& createDateLong); // those before; null: the newest
    void showSignedOut();
};
