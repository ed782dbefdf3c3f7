#include "app/UserCenter/PersonalInfo/ZQPersonalInfoBusiness.h"

#include "app/ZQ50API/People/TheirsPersonalInfo.h"

AsyncTask<> ZQPersonalInfoBusiness::getPersonalInfo() {
    return ask(ZQ50API::fetchPersonalInfo("1"), "user")
        .then(this, [this](const Ref<ZQPersonalInfoRequest>& answer) { setPersonalInfoRequest(answer); });
}

AsyncTask<> ZQTheirsGetUserInfoBusiness::getPersonalInfoWithPubId(const QString& pubId) {
    return ask(ZQ50API::fetchTheirsPersonalInfo(pubId), "user")
        .then(this, [this](const Ref<ZQTheirsPersonalInfoRequest>& answer) {
            setModel(QVariant::fromValue(answer->model));
        });
}

#include "moc_ZQPersonalInfoBusiness.cpp"
