/*
 * Keeps the id of the monthly channel in the user defaults, fed by a server request. A shared
 * record loads the user's channel books again whenever the account or the network changes.
 */
#include "app/Services/Library/Monthly/MonthlyChannelRecord.h"

#include "app/ZQFramework/Network/NetworkReturn.h"
#include "app/ZQFramework/Notifications.h"
#include "platform/core/NotificationCenter.h"
#include "platform/core/UserDefaults.h"

namespace {
const QString monthlyChannelKey = "MonthlyChannelId", usualMonthlyChannel = "612";
}

QString MonthlyChannelBusiness::channelId() { return UserDefaults::standard().string(monthlyChannelKey); }

AsyncTask<> MonthlyChannelBusiness::getChannelHallId() {
    // Runs after a failure too, so that an id is stored in either case.
    return ZQ50API::getChannelHallId().continueWith(
        this, [](const AsyncTask<Ref<ChannelHallIdRequest>>& answer) {
            // A failed request falls back on the id stored earlier, and an empty one on the usual
            // channel.
            const QString id = answer.succeeded() ? answer.result()->channelHallId : channelId();
            UserDefaults::standard().set(monthlyChannelKey, id.isEmpty() ? usualMonthlyChannel : id);
        });
}

MonthlyChannelRecord& MonthlyChannelRecord::shareInstance() {
    static auto* record = ::new MonthlyChannelRecord; // outlives the program
    return *record;
}

MonthlyChannelRecord::MonthlyChannelRecord() {
    for (const QString& change :
         {UserDidLoginNotification, UserDidLogoutNotification, NetworkDidReturnNotification})
        NotificationCenter::shared().addObserver(this, change, [this](const Notification&) {
            // Logging out also lands here; without a token nothing is requested.
            if (!ZQNetworkParam::token().isEmpty()) loadGetUserChannelBookListJSON();
        });
}

#include "moc_MonthlyChannelRecord.cpp"
