#pragma once

#include "app/ZQFramework/Business/ZQBusiness.h"

class CheckVipValidationRequest : public ZQ50Request {
    Q_OBJECT
    JSON_FIELD(QString, popupMessage, "data.popupMessage?")
};

class CheckVipValidationBusiness : public ZQBusiness {
    Q_OBJECT
public:
    // An error when there is nothing to remind the user of.
    AsyncTask<Ref<CheckVipValidationRequest>> checkWetherShowVipDialog() {
        return loadWithParam<CheckVipValidationRequest>(ZQNetworkParam::paramForAPI("vipPopup"));
    }
};
