#pragma once

#include "app/ZQFramework/Network/ZQAPI.h"

class ZQTouristLoginModel : public ZQModel {
    Q_OBJECT
    FIELD(QString, token)
    FIELD(QString, userPubId)
    JSON_FIELD(QString, isTourist, "isTourst") // as a number; not 0 means a guest
};

class ZQTouristLoginRequest : public ZQ50Request {
    Q_OBJECT
    JSON_FIELD(Ref<ZQTouristLoginModel>, loginModel, "data")
};

namespace ZQ50API {
// Signs a guest in, whom the server knows by the device's number. Without a host the API's is asked.
AsyncTask<Ref<ZQTouristLoginRequest>> touristLoginWithHost(const QString& host, const QString& password,
                                                           const QString& deviceSerialNo);
}
