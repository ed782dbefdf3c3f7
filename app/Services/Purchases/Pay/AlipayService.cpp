/*
 * Turns a prepared order into a signed text for Alipay's kit and reads the kit's answer.
 * payWithOrderData lets KitPayment's start ask the server for the payment's data; callVendor then
 * signs the description and hands it over. The outcome comes back as a link in the application's
 * own scheme, through handleOpenURL to processPayResult, which ends the task that start returned.
 */
#include "app/Services/Purchases/Pay/AlipayService.h"

#include "app/ZQ50API/Wallet/PayMetadata.h"
#include "platform/core/Log.h"
#include "platform/services/AlipayKit.h"

#include <openssl/evp.h>
#include <openssl/x509.h>

namespace {
const QString alipayScheme = "zqrd-alipay";

// RSA with SHA-1; empty when that can't be done.
QByteArray signatureOf(const QByteArray& text, const QString& privateKey) {
    const QByteArray der = QByteArray::fromBase64(privateKey.toLatin1());
    // d2i_AutoPrivateKey moves the pointer it is given, hence one of its own beside the array,
    // which must live until the key is read.
    const auto* bytes = reinterpret_cast<const uchar*>(der.constData());
    const std::unique_ptr<EVP_PKEY, decltype(&EVP_PKEY_free)> key(
        d2i_AutoPrivateKey(nullptr, &bytes, der.size()), EVP_PKEY_free);
    const std::unique_ptr<EVP_MD_CTX, decltype(&EVP_MD_CTX_free)> context(EVP_MD_CTX_new(), EVP_MD_CTX_free);
    // The key may parse as another kind, but callVendor names RSA as the sign_type.
    if (!key || !context || !EVP_PKEY_is_a(key.get(), "RSA")) return {};
    // An upper bound at first, 256 bytes for a 2048-bit key. EVP_DigestSign sets it to what it
    // wrote, and first(size) cuts to that.
    size_t size = EVP_PKEY_get_size(key.get());
    QByteArray signature(size, 0);
    const bool isSigned = EVP_DigestSignInit(context.get(), nullptr, EVP_sha1(), nullptr, key.get()) == 1 &&
                          EVP_DigestSign(context.get(), reinterpret_cast<uchar*>(signature.data()), &size,
                                         reinterpret_cast<const uchar*>(text.constData()), text.size()) == 1;
    return isSigned ? signature.first(size) : QByteArray();
}
}

AlipayService& AlipayService::defaultService() {
    static auto* service = new AlipayService; // outlives the program
    return *service;
}

AsyncTask<QVariant> AlipayService::payWithOrderData(const PayableOrder& order) {
    // Read once, so the server's preparation and the signed text name the same sum.
    const double amount = order.onlineAmount();
    return start(ZQ50API::getAliPayMetadataWithOrderID(order.orderID(), amount, order.orderInfo(),
                                                       order.isPaperBook()),
                 [this, amount, name = order.orderName()](const AliPayMetadata& metadata) {
                     callVendor(generateOrderDescription(name, amount, metadata), metadata.privateKey);
                 });
}

QString AlipayService::generateOrderDescription(const QString& name, double amount,
                                                const AliPayMetadata& metadata) {
    // An amount of 12.5 becomes total_fee="12.50". The signature covers the joined text exactly as
    // it stands, order of the fields included, so it must reach the kit unchanged.
    const std::pair<QString, QString> fields[] = {{"partner", metadata.partnerId},
                                                  {"seller_id", metadata.accountName},
                                                  {"out_trade_no", metadata.paymentId},
                                                  {"subject", name},
                                                  {"body", name},
                                                  {"total_fee", QString::number(amount, 'f', 2)},
                                                  {"notify_url", metadata.returnUrl},
                                                  {"payment_type", "1"},
                                                  {"_input_charset", "utf-8"},
                                                  {"it_b_pay", "30m"},
                                                  {"show_url", "m.alipay.example"}};
    QStringList pairs;
    for (const auto& [key, value] : fields)
        pairs << key + "=\"" + value + '"';
    return pairs.join('&');
}

void AlipayService::callVendor(const QString& description, const QString& privateKey) {
    const QByteArray signature = signatureOf(description.toUtf8(), privateKey);
    if (signature.isEmpty()) return fail(-1, "订单支付失败");
    // Base64 may hold +, / and =, which become %2B, %2F and %3D and so can't be mistaken for part
    // of the surrounding pairs.
    const QString encoded = QString::fromLatin1(signature.toBase64().toPercentEncoding());
    AlipayKit::payOrder(description + "&sign=\"" + encoded + "\"&sign_type=\"RSA\"", alipayScheme);
}

bool AlipayService::handleOpenURL(const QUrl& link) {
    if (link.scheme() != alipayScheme) return false;
    // Without a waiting payment the result is dropped, so a late answer can't end a payment that
    // is still being prepared.
    if (waitsForKit()) processPayResult(AlipayKit::resultInLink(link));
    return true;
}

void AlipayService::processPayResult(const QVariantMap& result) {
    static const QMap<int, QString> failures{
        {6001, "用户已取消"}, {6002, "网络连接出错"}, {4000, "订单支付失败"}};
    const int status = result["resultStatus"].toInt();
    if (status == 9000) {
        LogInfo("支付成功:%1", status);
        return complete(
            QVariantMap{{"order-id", ""}, {"order-time", QDateTime::currentSecsSinceEpoch() * 1000}});
    }
    if (!failures.contains(status)) LogInfo("unexcept value %1", status);
    // The kit's own memo wins over the table; 6001 without a memo gives "用户已取消". A missing
    // resultStatus reads as 0 and fails here too.
    const QString memo = result["memo"].toString();
    fail(status, memo.isEmpty() ? failures.value(status, "订单支付失败") : memo);
}
