#include "app/ZQ50API/Signin.h"

AsyncTask<Ref<ZQSigninRequest>> ZQ50API::signin() {
    return ZQAPI::postWithParam<ZQSigninRequest>(ZQNetworkParam::paramForAPI("signin"));
}

AsyncTask<Ref<ZQCheckSigninStateRequest>> ZQ50API::checkSigninState() {
    return ZQAPI::loadWithParam<ZQCheckSigninStateRequest>(ZQNetworkParam::paramForAPI("getSigninState"));
}

#include "moc_Signin.cpp"
