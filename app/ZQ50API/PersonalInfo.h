#pragma once

#include "app/ZQFramework/Network/ZQAPI.h"

// What the community knows of a user.
class ZQPersonalInfoModel : public ZQModel {
    Q_OBJECT
    JSON_FIELD(QString, pubCustId, "?")
    JSON_FIELD(QString, custId, "?")
    JSON_FIELD(QString, displayId, "?")
    JSON_FIELD(QString, nickName, "?")
    JSON_FIELD(QString, nickNameAll, "?") // as it is shown
    JSON_FIELD(QString, custImg, "?")     // the avatar's address
    JSON_FIELD(QString, introduct, "?")
    JSON_FIELD(QString, honor, "?")
    JSON_FIELD(QString, level, "?")
    JSON_FIELD(QString, barOwnerLevel, "?")
    JSON_FIELD(QString, channelOwner, "?") // not "0": owns a channel
    JSON_FIELD(QString, goldNumIos, "?")
    JSON_FIELD(QString, silverNumIos, "?")
    JSON_FIELD(qint64, gender, "?")
    JSON_FIELD(qint64, experience, "?")
    JSON_FIELD(qint64, integral, "?") // points
    JSON_FIELD(bool, createBar, "?")
};

class ZQPersonalInfoRequest : public ZQ50Request {
    Q_OBJECT
    JSON_FIELD(Ref<ZQPersonalInfoModel>, model, "data.userInfo")
    // "0" when nothing is offered for giving this.
    JSON_FIELD(QString, rewardHead, "data.rewardHead?")
    JSON_FIELD(QString, rewardNickName, "data.rewardNickName?")
    JSON_FIELD(QString, rewardIntroduct, "data.rewardIntroduct?")
};

namespace ZQ50API {
// Of whom the request's token belongs to.
AsyncTask<Ref<ZQPersonalInfoRequest>> fetchPersonalInfo(const QString& rewardIcon = "0");
}
