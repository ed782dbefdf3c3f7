#include "app/Discover/DiscoverBusiness.h"

#include "app/Common/ZQ50AppSettings.h"
#include "platform/core/Log.h"

#include <QDateTime>

AsyncTask<Ref<DiscoverListRequest>> DiscoverBusiness::getNoReadCount() {
    // Who never read a column has seen all that is in it until now.
    ZQ50AppSettings& settings = ZQ50AppSettings::settings();
    const QString now = QString::number(QDateTime::currentMSecsSinceEpoch());
    if (settings.qxdTime.isEmpty() || settings.fpTime.isEmpty()) {
        if (settings.qxdTime.isEmpty()) settings.qxdTime = now;
        if (settings.fpTime.isEmpty()) settings.fpTime = now;
        settings.save();
    }
    const auto task = ZQ50API::getDiscoveryHomePageInfo(settings.qxdTime, settings.fpTime);
    task.continueWith(this, [this](const AsyncTask<Ref<DiscoverListRequest>>& task) {
        if (const auto answer = task.result())
            setRequestModel(answer);
        else if (task.error())
            LogInfo("%1", task.error());
    });
    return task;
}

#include "moc_DiscoverBusiness.cpp"
