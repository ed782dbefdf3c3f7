/*
 * Asks "getUser" about somebody else: selfType is "1" here, where fetchPersonalInfo sends "0" for
 * the user.
 */
#include "app/ZQ50API/People/TheirsPersonalInfo.h"

AsyncTask<Ref<ZQTheirsPersonalInfoRequest>> ZQ50API::fetchTheirsPersonalInfo(const QString& pubId) {
    return ZQAPI::get<ZQTheirsPersonalInfoRequest>(
        "getUser", {{"selfType", "1"}, {"pubId", pubId}, {"rewardIcon", "0"}});
}

#include "moc_TheirsPersonalInfo.cpp"
