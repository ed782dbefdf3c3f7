#pragma once

#include "app/ZQFramework/Network/ZQRequest.h"
#include "platform/core/AsyncTask.h"

// The advert for the start, and where a tap on it leads.
class ZQLaunchInfoModel : public ZQModel {
    Q_OBJECT
    FIELD(quint64, endTime) // milliseconds since 1970
    FIELD(QString, imagePath)
    FIELD(qint64, newImageVersion)
    JSON_FIELD(QString, gotoTitle, "?")
    JSON_FIELD(QString, gotoImg, "?")       // the address of a web page
    JSON_FIELD(QString, gotoProductId, "?") // "book type,sale id,media id"
    JSON_FIELD(QString, gotoChannelCode, "?")
    JSON_FIELD(QString, gotoBarCode, "?")
    JSON_FIELD(QString, gotoColumnCode, "?")
    JSON_FIELD(QString, gotoActivityColumnCode, "?")
};

class LaunchInfoRequest : public ZQ50Request {
    Q_OBJECT
    JSON_FIELD(Ref<ZQLaunchInfoModel>, launchInfoModel, "data")
};

namespace ZQ50API {
AsyncTask<Ref<LaunchInfoRequest>> fetchLaunchInfo();
}
