#pragma once

#include "app/ZQFramework/Network/ZQAPI.h"

class ZQLoginRequest : public ZQ50Request {
    Q_OBJECT
    JSON_FIELD(QString, token, "data.token")
    JSON_FIELD(QString, userPubId, "data.userPubId")
    JSON_FIELD(QString, unbindNum, "data.unbindNum?")
    JSON_FIELD(QString, uniqueKey, "data.uniqueKey?")
    JSON_FIELD(QString, displayId, "data.user.displayId")
    JSON_FIELD(QString, userName, "data.user.userName?")
    JSON_FIELD(QString, nickName, "data.user.nickName?")
    JSON_FIELD(QString, headportrait, "data.user.headportrait?")
    JSON_FIELD(QString, email, "data.user.email?")
    JSON_FIELD(QString, phone, "data.user.phone?")
    JSON_FIELD(QString, registerDate, "data.user.registerDate?")
    JSON_FIELD(QString, vipType, "data.user.vipType?")
};

namespace ZQ50API {
AsyncTask<Ref<ZQLoginRequest>> login(const QString& account, const QString& password);
}
