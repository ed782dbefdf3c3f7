#pragma once

#include "app/ZQFramework/Business/ZQBusiness.h"

class BookFriendMoment;

// What the users whom the reader follows have published, newest first.
class DiscoverBookFriendMomentsBusiness : public ZQSupportPagingBusiness {
    Q_OBJECT
public:
    static QString cellNameFor(const BookFriendMoment& moment);

    // The cursor is the time of the last moment. Any page without moments gives the error emptyResult.
    AsyncTask<> getBookFriendMoments(const QVariant& cursor);
};
