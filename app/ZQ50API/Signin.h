#pragma once

#include "app/ZQFramework/Network/ZQAPI.h"

// The daily sign-in, which earns points.
class ZQSigninModel : public ZQModel {
    Q_OBJECT
    FIELD(qint64, continueDays)
    FIELD(QString, tips)     // to show now
    FIELD(QString, nextTips) // on the button from now on
};

class ZQCheckSigninStateModel : public ZQModel {
    Q_OBJECT
    FIELD(qint64, isSign) // 1: today already
    FIELD(qint64, continueDays)
    FIELD(QString, nextTips) // on the button
};

class ZQSigninRequest : public ZQ50Request {
    Q_OBJECT
    JSON_FIELD(Ref<ZQSigninModel>, model, "data")
};

class ZQCheckSigninStateRequest : public ZQ50Request {
    Q_OBJECT
    JSON_FIELD(Ref<ZQCheckSigninStateModel>, model, "data")
};

namespace ZQ50API {
AsyncTask<Ref<ZQSigninRequest>> signin();
AsyncTask<Ref<ZQCheckSigninStateRequest>> checkSigninState();
}
