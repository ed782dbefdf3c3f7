#pragma once

#include "app/ZQFramework/Network/ZQAPI.h"

// A user's account at the instant-messaging service.
class ZQIMAccountModel : public ZQModel {
    Q_OBJECT
    JSON_FIELD(QString, appCode, "?")
    JSON_FIELD(QString, creationDate, "?")
    JSON_FIELD(QString, custId, "pubCustId?")
    JSON_FIELD(QString, id_Im, "id?")
    FIELD(QString, imAccount)
    FIELD(QString, imPwd)
    JSON_FIELD(QString, lastModifyDate, "?")
    JSON_FIELD(QString, userName, "?")
};

class ZQIMAccountRequest : public ZQ50Request {
    Q_OBJECT
    JSON_FIELD(Ref<ZQIMAccountModel>, imAccountModel, "data.imUser")
};

namespace ZQ50API {
// The token is that of a user who is not yet the current one.
AsyncTask<Ref<ZQIMAccountRequest>> createIMAccountWithCustId(const QString& custId,
                                                             const QString& token = {});
}
