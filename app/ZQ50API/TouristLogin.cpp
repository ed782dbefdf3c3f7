/*
 * Posts the password and the device's serial number to the chosen host; the answer's data holds
 * the token and userPubId of the guest.
 */
#include "app/ZQ50API/TouristLogin.h"

AsyncTask<Ref<ZQTouristLoginRequest>>
ZQ50API::touristLoginWithHost(const QString& host, const QString& password, const QString& deviceSerialNo) {
    const auto param = ZQNetworkParam::paramWithHost(
        host, "touristsLogin", {{"passWord", password}, {"deviceSerialNo", deviceSerialNo}});
    return ZQAPI::postWithParam<ZQTouristLoginRequest>(param);
}

#include "moc_TouristLogin.cpp"
