/*
 * Remembers orders until the server has recorded them, and repeats that request until it gets
 * through. expect stores an order under the current owner's key, claim and claimExpected send it,
 * and settleClaim removes it after success or once it has been refused at too great an age. The
 * stored map survives a restart; claimedOrders lasts for one run.
 */
#include "app/Services/Purchases/Pay/OrderBells.h"

#include "app/Common/Owner.h"
#include "app/Common/UserInfo.h"
#include "app/Services/Purchases/Notifications.h"
#include "app/ZQ50API/Order/Payment.h"
#include "app/ZQFramework/Network/NetworkReturn.h"
#include "app/ZQFramework/Network/ServersTime.h"
#include "platform/core/Log.h"
#include "platform/core/NotificationCenter.h"
#include "platform/core/UserDefaults.h"

#include <QSet>

namespace {
constexpr double longestUnpaid = 2 * 24 * 3600; // seconds; the server cancels an unpaid order before that

QString expectedKey() { return Owner::key("ordersWithBells"); }
QVariantMap expectedOrders() { return UserDefaults::standard().dictionary(expectedKey()); } // since when

void forget(const QString& orderId) {
    QVariantMap orders = expectedOrders();
    if (orders.remove(orderId)) UserDefaults::standard().set(expectedKey(), orders);
}

// Keeps a repeated claim from storing an order again that has already been settled.
QSet<QString>& claimedOrders() {
    static auto* claimed = new QSet<QString>; // outlives the program
    return *claimed;
}

void settleClaim(const QString& orderId, const Error& refusal) {
    if (!refusal) {
        claimedOrders() << orderId;
        forget(orderId);
        return NotificationCenter::shared().post(refreshBellsNotification);
    }
    LogInfo("recordOrder %1: %2", orderId, refusal.text());
    const double since = expectedOrders()[orderId].toDouble();
    // A refusal by the server drops the order once 172800 seconds have passed; another failure,
    // such as a lost connection, keeps it whatever its age.
    if (refusal.domain == ZQAPI::domain && serversTime() - since > longestUnpaid) forget(orderId);
}

void claimUntilItWorks(const QString& orderId) {
    askUntilItWorks([orderId] {
        // They have come meanwhile, or wait for their owner's next login.
        if (!expectedOrders().contains(orderId)) return AsyncTask<>::withValue({});
        return ZQ50API::recordOrder(orderId).continueWith(nullptr, [orderId](const AsyncTask<>& claim) {
            if (!claim.isCancelled()) settleClaim(orderId, claim.takeError());
            return claim;
        });
    });
}
}

void OrderBells::expect(const QString& orderId) {
    QVariantMap orders = expectedOrders();
    orders[orderId] = serversTime();
    UserDefaults::standard().set(expectedKey(), orders);
    UserDefaults::standard().synchronize();
}

void OrderBells::claim(const QString& orderId) {
    if (claimedOrders().contains(orderId)) return;
    // Stamps the order anew, so its age counts from the claim and not from the start of the
    // payment.
    expect(orderId);
    claimUntilItWorks(orderId);
}

void OrderBells::claimExpected() {
    if (!UserInfo::isUserLogin()) return;
    // keys() is a list apart, which a claim that settles meanwhile can't disturb.
    for (const QString& orderId : expectedOrders().keys())
        claimUntilItWorks(orderId);
}
