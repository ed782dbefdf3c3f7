#include "app/ZQ50API/Home/LetterBox.h"

#include "app/ZQFramework/Network/ZQAPI.h"

AsyncTask<Ref<ZQAPNSRequest>> ZQ50API::fetchAPNSNotifications(const QVariant& time, int pageSize) {
    return ZQAPI::get<ZQAPNSRequest>("getLetterBoxMsg", {{"time", time.toString()}, {"reqNum", pageSize}});
}

AsyncTask<Ref<ZQ50Request>> ZQ50API::getOpenNotification(const QString& planId) {
    return ZQAPI::get<ZQ50Request>("getOpenNotification", {{"planId", planId}});
}

#include "moc_LetterBox.cpp"
