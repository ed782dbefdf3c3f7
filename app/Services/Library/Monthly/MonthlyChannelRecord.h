#pragma once

#include "app/Services/Library/Monthly/ZQMonthlyPaymentBusiness.h"

class MonthlyChannelBusiness : public ZQBusiness {
    Q_OBJECT
public:
    static QString channelId(); // null until it has been asked for
    AsyncTask<> getChannelHallId();
};

// Keeps fresh what is known of the channel whose books are read for a monthly price: its id, and the local
// copy of the user's books from it, also when the user changes.
class MonthlyChannelRecord : public Object {
    Q_OBJECT
public:
    static MonthlyChannelRecord& shareInstance();

    void searchChannelId() { business->getChannelHallId(); }
    AsyncTask<> loadGetUserChannelBookListJSON() {
        return monthlyPaymentBusiness->loadGetUserChannelBookListJSON();
    }

private:
    MonthlyChannelRecord();

    const Ref<MonthlyChannelBusiness> business = make<MonthlyChannelBusiness>();
    const Ref<ZQMonthlyPaymentBusiness> monthlyPaymentBusiness = make<ZQMonthlyPaymentBusiness>();
};
