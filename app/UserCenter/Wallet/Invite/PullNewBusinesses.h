#pragma once

#include "app/ZQ50API/Wallet/PullNew.h"
#include "app/ZQFramework/Business/ZQBusiness.h"

// The campaign in which users invite their friends.
class ActivityInfoOfPullNewUserBusiness : public ZQBusiness {
    Q_OBJECT
public:
    using Texts = Ref<ActivityOfPullNewBlockModel>;

    AsyncTask<Ref<ActivityOfPullNewRequest>> checkPullNewUserActivityInfo();
    AsyncTask<Texts> fetchPullNewUserActivityInfo(); // null when the server has none, or senseless ones
    AsyncTask<Ref<PrizeForPullNewRequest>> receivePullNewActivityReward(const QString& activityId,
                                                                        const QString& pubIdNum);
    static void convertReturnMark(ActivityOfPullNewBlockModel& texts);
};

class FetchPubIdNumBusiness : public ZQBusiness {
    Q_OBJECT
public:
    AsyncTask<Ref<UserPubIdNumRequest>> fetchPubIdNumWithToken(const QString& token) {
        return ask(ZQ50API::fetchPubIdNumWithToken(token));
    }
};

// The text that a user sends to a friend, and that the friend's application finds on the pasteboard.
namespace Invitation {
QString text(const QString& pubIdNum);
QString inviterIn(const QString& text); // empty for any other text
}
