/*
 * Describes what a payment needs from the server, one answer type for each of the two services.
 * The Alipay answer brings account details and keys, the WeChat Pay answer a sign with its
 * nonceStr and timeStamp. Apart from the base class they have only partnerId in common, so code
 * for one can't take the other.
 */
#pragma once

#include "app/ZQFramework/Network/ZQAPI.h"

// What the server has prepared for a payment through Alipay.
class AliPayMetadata : public ZQ50Request {
    Q_OBJECT
    JSON_FIELD(QString, accountId, "data.accountId?")
    JSON_FIELD(QString, accountName, "data.accountName?")
    JSON_FIELD(QString, partnerId, "data.partnerId?")
    JSON_FIELD(QString, paymentId, "data.paymentId?")
    JSON_FIELD(QString, privateKey, "data.privateKey?") // PKCS #8 in Base64; never stored or logged
    JSON_FIELD(QString, publicKey, "data.publicKey?")
    JSON_FIELD(QString, returnUrl, "data.returnUrl?")
};

// The same for WeChat Pay.
class WxPayMetadata : public ZQ50Request {
    Q_OBJECT
    JSON_FIELD(QString, nonceStr, "data.nonceStr?")
    JSON_FIELD(QString, packageValue, "data.packageValue?")
    JSON_FIELD(QString, partnerId, "data.partnerId?")
    JSON_FIELD(QString, prepayId, "data.prepayId?")
    JSON_FIELD(QString, sign, "data.sign?")
    JSON_FIELD(QString, timeStamp, "data.timeStamp?")
};

namespace ZQ50API {
// The total is rounded to two decimals when it is sent: 9.999 goes out as "10.00".
AsyncTask<Ref<AliPayMetadata>> getAliPayMetadataWithOrderID(const QString& orderId, double totalPrice,
                                                            const QString& orderInfo, bool isPaperBook);
// Takes the same arguments as the Alipay call, in the same order, so one caller can choose between
// the two.
AsyncTask<Ref<WxPayMetadata>> getWxPayMetadataWithOrderID(const QString& orderId, double totalPrice,
                                                          const QString& orderInfo, bool isPaperBook);
}
