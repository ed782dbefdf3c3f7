#pragma once

#include "app/ZQFramework/Business/ZQBusiness.h"

class VipMembershipRequest : public ZQ50Request {
    Q_OBJECT
    JSON_FIELD(bool, isMember, "data.isMember")
    JSON_FIELD(qint64, monthlyEndTime, "data.monthlyEndTime") // in milliseconds since 1970
public:
    qint64 daysLeft() const; // a begun one counts
    QString summary() const;
};

struct VipOffer {
    QString productId; // in the phone's store
    int days = 0;
    int price = 0; // in cents
};

// What a membership costs. The block reads {"offers": [{"productId": …, "days": 30, "price": 1800}, …]}.
class BuyVipBusiness : public ZQBusiness {
    Q_OBJECT
public:
    struct Terms {
        Ref<VipMembershipRequest> membership;
        QList<VipOffer> offers;
        QString rules; // of a renewal, for a member
    };

    AsyncTask<Ref<VipMembershipRequest>> loadMembership();
    AsyncTask<Terms> loadTerms();
};
