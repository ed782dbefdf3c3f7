#pragma once

#include "app/ZQ50API/Signin.h"
#include "app/ZQFramework/Business/ZQBusiness.h"

// The daily sign-in.
class ZQSigninBusiness : public ZQBusiness {
    Q_OBJECT
    OBSERVED(Ref<ZQSigninModel>, signinModel, setSigninModel)
    OBSERVED(Ref<ZQCheckSigninStateModel>, stateModel, setStateModel)
public:
    AsyncTask<> signin();           // tells the user why it failed
    AsyncTask<> checkSigninState(); // fails silently
};
