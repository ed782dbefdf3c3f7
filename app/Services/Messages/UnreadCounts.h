#pragma once

#include "app/ZQFramework/Business/ZQBusiness.h"

// How many messages wait to be read. It counts anew when messages come or go and when the user changes.
class UnreadCounts : public ZQBusiness {
    Q_OBJECT
    OBSERVED(int, barUpdates, setBarUpdates)
    OBSERVED(int, notifications, setNotifications)
public:
    static UnreadCounts& shared();

    void countAnew();

private:
    UnreadCounts();
};
