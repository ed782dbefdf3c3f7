#include "app/ZQ50API/PersonalInfo.h"

#include "app/ZQFramework/Store/ZQDatabaseManager.h"

#include <QUuid>

RECORD(ZQPersonalInfoModel, .database = ZQDatabaseManager::getUsingDBHelper)

AsyncTask<Ref<ZQPersonalInfoRequest>> ZQ50API::fetchPersonalInfo(const QString& rewardIcon) {
    const auto param =
        ZQNetworkParam::paramForAPI("getUser", {{"selfType", "0"}, {"rewardIcon", rewardIcon}});
    param->setIdentifier(QUuid::createUuid().toString()); // several parts of the start ask at the same time
    return ZQAPI::loadWithParam<ZQPersonalInfoRequest>(param);
}

#include "moc_PersonalInfo.cpp"
