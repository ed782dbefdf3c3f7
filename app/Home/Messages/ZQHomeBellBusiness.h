#pragma once

#include "app/Home/Messages/HomeMessageListBusiness.h"

// The system messages, and the rewards among them.
class ZQHomeBellBusiness : public HomeMessageListBusiness {
    Q_OBJECT
public:
    void loadBellData() { load("bell", cellOfMessage); }
    static QString cellOfMessage(const ZQHomeMsgDBModel& message);

    static void receiveBellWithPushModel(const Ref<ZQHomeMsgDBModel>& message); // offers its reward, once
    static AsyncTask<> receiveBellWithActivityId(const QString& activityId,
                                                 const QString& type); // shows the result
};
