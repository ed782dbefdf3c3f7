#pragma once

#include "app/ZQ50API/PersonalInfo.h"
#include "app/ZQFramework/Business/ZQBusiness.h"

// What the server knows of the current user, and what it offers for telling more.
class ZQPersonalInfoBusiness : public ZQBusiness {
    Q_OBJECT
    OBSERVED(Ref<ZQPersonalInfoRequest>, personalInfoRequest, setPersonalInfoRequest)
public:
    AsyncTask<> getPersonalInfo();
    // Sets "nickName", "introduct" or "custImg" at the server, and then in the shared user.
    AsyncTask<> change(const QString& field, const QString& value);
};

// The same of somebody else. The model is a ZQTheirsPersonalInfoModel.
class ZQTheirsGetUserInfoBusiness : public ZQBusiness {
    Q_OBJECT
public:
    AsyncTask<> getPersonalInfoWithPubId(const QString& pubId);
};
