/*
 * Reads the profile of the current user or of somebody else, and changes single fields of one's
 * own. The two reads publish their answers through their business, as its request or its model. A
 * change goes instead into the shared UserInfo and the database, after the server has accepted it.
 */
#include "app/UserCenter/PersonalInfo/ZQPersonalInfoBusiness.h"

#include "app/Common/UserInfo.h"
#include "app/ZQ50API/People/Profile.h"
#include "app/ZQ50API/People/TheirsPersonalInfo.h"
#include "app/ZQFramework/Business/Sending.h"

AsyncTask<> ZQPersonalInfoBusiness::getPersonalInfo() {
    return ask(ZQ50API::fetchPersonalInfo("1"), "user")
        .then(this, [this](const Ref<ZQPersonalInfoRequest>& answer) { setPersonalInfoRequest(answer); });
}

AsyncTask<> ZQPersonalInfoBusiness::change(const QString& field, const QString& value) {
    const auto send = [&] { return ZQ50API::updatePersonalInfo({{field, value}}); };
    // The null context lets an accepted change be stored even when this business is already gone.
    return sendOnce(*this, field, send).then(nullptr, [](const Ref<ZQPersonalInfoRequest>& answer) {
        const Ref<ZQPersonalInfoModel> info = answer->model;
        // Another user may have signed in meanwhile, whose data must not be overwritten with this
        // answer.
        if (!UserInfo::isMe(info->pubCustId)) return;
        UserInfo& user = UserInfo::sharedInstance();
        // The shared user is filled first, since dbSaveUserinfo below stores it as it then stands.
        user.personalInfo = info;
        user.nickName = info->nickNameAll;
        user.headportrait = info->custImg;
        UserInfo::dbSavePersonalInfo(*info);
        UserInfo::dbSaveUserinfo(user);
        UserInfo::updateUserHeadImageWithImageUrl(info->custImg);
    });
}

AsyncTask<> ZQTheirsGetUserInfoBusiness::getPersonalInfoWithPubId(const QString& pubId) {
    return ask(ZQ50API::fetchTheirsPersonalInfo(pubId), "user")
        .then(this, [this](const Ref<ZQTheirsPersonalInfoRequest>& answer) {
            setModel(QVariant::fromValue(answer->model));
        });
}

#include "moc_ZQPersonalInfoBusiness.cpp"
