/*
 * Signs the user in for the day with a POST; checking the state is a GET.
 */
#include "app/ZQ50API/Signin.h"

AsyncTask<Ref<ZQSigninRequest>> ZQ50API::signin() { return ZQAPI::post<ZQSigninRequest>("signin"); }

AsyncTask<Ref<ZQCheckSigninStateRequest>> ZQ50API::checkSigninState() {
    return ZQAPI::get<ZQCheckSigninStateRequest>("getSigninState");
}

#include "moc_Signin.cpp"
