/*
 * Declares the WeChat payment service, which leaves the handling of tasks to KitPayment.
 */
#pragma once

#include "app/Services/Purchases/Pay/KitPayment.h"
#include "platform/services/WeChatKit.h"

class WxPayMetadata;

// Pays through WeChat. A success is the kit's return key.
class WxPayService : public KitPayment {
public:
    static WxPayService& defaultService();

    AsyncTask<QVariant> payWithOrderData(const PayableOrder& order) override;
    bool available() const override { return WeChatKit::isInstalled(); }
    // False when the link holds no payment response or no payment waits for one.
    bool handleOpenURL(const QUrl& link);

private:
    WxPayService();
    void callVendor(const WxPayMetadata& metadata, const QString& amount);
    void onResp(const WeChatKit::PayResponse& response);
};
