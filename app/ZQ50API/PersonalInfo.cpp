/*
 * Ties the user's record to its database and fetches the user's own profile.
 */
#include "app/ZQ50API/PersonalInfo.h"

#include "app/ZQFramework/Store/ZQDatabaseManager.h"

// The function itself is given here, not the database it returns.
RECORD(ZQPersonalInfoModel, .database = ZQDatabaseManager::getUsingDBHelper)

AsyncTask<Ref<ZQPersonalInfoRequest>> ZQ50API::fetchPersonalInfo(const QString& rewardIcon) {
    return ZQAPI::get<ZQPersonalInfoRequest>("getUser", {{"selfType", "0"}, {"rewardIcon", rewardIcon}});
}

#include "moc_PersonalInfo.cpp"
