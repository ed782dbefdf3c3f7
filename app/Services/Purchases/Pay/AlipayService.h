/*
 * Declares the Alipay payment service, which takes its handling of tasks from KitPayment and adds
 * the signed order text and the reading of result links.
 */
#pragma once

#include "app/Services/Purchases/Pay/KitPayment.h"

#include <QUrl>

class AliPayMetadata;

// Pays through Alipay. A success has "order-id" and "order-time".
class AlipayService : public KitPayment {
public:
    static AlipayService& defaultService();

    AsyncTask<QVariant> payWithOrderData(const PayableOrder& order) override;
    bool available() const override { return true; }
    // True for a link in this service's scheme, also when no payment waits for it.
    bool handleOpenURL(const QUrl& link);

    static QString generateOrderDescription(const QString& name, double amount,
                                            const AliPayMetadata& metadata);

private:
    AlipayService() : KitPayment("pay.alipay") {}
    void callVendor(const QString& description, const QString& privateKey);
    void processPayResult(const QVariantMap& result);
};
