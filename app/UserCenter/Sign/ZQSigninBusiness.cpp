/*
 * Sends the two sign-in requests and stores the model of each answer before the returned task
 * completes, so a caller's continuation can read it.
 */
#include "app/UserCenter/Sign/ZQSigninBusiness.h"

#include "app/ZQFramework/Business/Sending.h"

AsyncTask<> ZQSigninBusiness::signin() {
    return sendOnce(*this, "signin", ZQ50API::signin).then(this, [this](const Ref<ZQSigninRequest>& answer) {
        setSigninModel(answer->model);
    });
}

AsyncTask<> ZQSigninBusiness::checkSigninState() {
    return ask(ZQ50API::checkSigninState(), "state")
        .then(this, [this](const Ref<ZQCheckSigninStateRequest>& answer) { setStateModel(answer->model); });
}

#include "moc_ZQSigninBusiness.cpp"
