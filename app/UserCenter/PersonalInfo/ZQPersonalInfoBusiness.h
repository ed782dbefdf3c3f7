#pragma once

#include "app/ZQ50API/PersonalInfo.h"
#include "app/ZQFramework/Business/ZQBusiness.h"

// What the server knows of the current user, and what it offers for telling more.
class ZQPersonalInfoBusiness : public ZQBusiness {
    Q_OBJECT
    OBSERVED(Ref<ZQPersonalInfoRequest>, personalInfoRequest, setPersonalInfoRequest)
public:
    AsyncTask<> getPersonalInfo();
};

// The same of somebody else. The model is a ZQTheirsPersonalInfoModel.
class ZQTheirsGetUserInfoBusiness : public ZQBusiness {
    Q_OBJECT
public:
    AsyncTask<> getPersonalInfoWithPubId(const QString& pubId);
};
