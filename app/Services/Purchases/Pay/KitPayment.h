#pragma once

#include "app/Services/Purchases/Notifications.h"
#include "app/ZQ50API/Cart/PayableOrder.h"
#include "app/ZQ50UI/Widgets/ZQHUD.h"
#include "platform/core/NotificationCenter.h"

// What the two services share: the server prepares a payment, a kit makes it, and one is under way at a time.
class KitPayment : public ZQPayVendor {
protected:
    explicit KitPayment(const QString& domain) : domain(domain) {}

    template <typename Metadata, typename HandOver>
    AsyncTask<QVariant> start(const AsyncTask<Metadata>& preparation, HandOver callVendor) {
        fail(-1, "订单支付失败");
        payment = AsyncTask<QVariant>();
        const auto isStopped = std::make_shared<bool>(false);
        payment.onStop([=] {
            *isStopped = true;
            preparation.stop();
        });
        preparation.continueWith(nullptr, [=, mine = payment, this](const auto& prepared) mutable {
            if (*isStopped) mine.cancel();
            if (mine.isCompleted()) return;
            if (!prepared.succeeded())
                return void(prepared.error() ? mine.fail(prepared.takeError()) : mine.cancel());
            ZQHUD::hideHUDWithAnimated(true);
            handedOver = mine;
            callVendor(*prepared.result());
        });
        return payment;
    }
    bool waitsForKit() const { return !handedOver.isCompleted(); }
    // Through copies: whoever waits for the task may start the next payment.
    void complete(const QVariant& result) {
        AsyncTask(payment).complete(result);
        NotificationCenter::shared().post(OrderPaidNotification);
    }
    void fail(int code, const QString& message) { AsyncTask(payment).fail({domain, code, message}); }

private:
    const QString domain;
    AsyncTask<QVariant> payment = AsyncTask<QVariant>::cancelled();
    AsyncTask<QVariant> handedOver = AsyncTask<QVariant>::cancelled();
};
