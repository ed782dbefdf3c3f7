/*
 * Describes another user in two parts, the relation to them and their own data, as "getUser"
 * answers. fetchTheirsPersonalInfo delivers a request object whose model holds both parts.
 */
#pragma once

#include "app/ZQFramework/Network/ZQAPI.h"

// Another user, as somebody to talk to.
class ZQImUserInfo : public ZQModel {
    Q_OBJECT
    FIELD(QString, custImg)
    FIELD(qint64, gender)
    JSON_FIELD(QString, imAccount, "?")
    FIELD(QString, introduct)
    FIELD(QString, nickName)
    FIELD(QString, pubCustId)
    FIELD(qint64, relationShip)
    FIELD(QString, barOwnerLevel)
    FIELD(QString, channelOwner)
};

// barOwnerLevel and channelOwner are strings in which "0" means no, so a test for an empty string
// would take "0" for a yes.
class ZQTheirsUserInfo : public ZQModel {
    Q_OBJECT
    FIELD(bool, createBar)
    FIELD(QString, pubCustId)
    FIELD(QString, custImg)
    FIELD(qint64, gender)
    FIELD(QString, introduct)
    FIELD(qint64, level)
    FIELD(QString, nickName)
    FIELD(qint64, bookFriend)
    FIELD(qint64, experience)
    FIELD(qint64, goldNum)
    FIELD(qint64, goldNumIos)
    FIELD(qint64, silverNum)
    FIELD(qint64, silverNumIos)
    FIELD(qint64, integral) // points
    FIELD(QString, nickNameAll)
    FIELD(QString, barOwnerLevel) // "0": none
    FIELD(QString, channelOwner)  // not "0": runs a channel
};

// The two parts repeat some fields, such as nickName and custImg. imUser is read from the key
// "relation", not from its own name.
class ZQTheirsPersonalInfoModel : public ZQModel {
    Q_OBJECT
    JSON_FIELD(Ref<ZQImUserInfo>, imUser, "relation")
    FIELD(Ref<ZQTheirsUserInfo>, userInfo)
};

// The answer of "getUser" about somebody else.
class ZQTheirsPersonalInfoRequest : public ZQ50Request {
    Q_OBJECT
    JSON_FIELD(Ref<ZQTheirsPersonalInfoModel>, model, "data")
};

namespace ZQ50API {
AsyncTask<Ref<ZQTheirsPersonalInfoRequest>> fetchTheirsPersonalInfo(const QString& pubId);
}
