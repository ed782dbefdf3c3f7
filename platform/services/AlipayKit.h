#pragma once

#include <QUrl>
#include <QVariantMap>

// Alipay's client kit, played by Checkout. It answers with a link of the scheme that it is given.
namespace AlipayKit {
void payOrder(const QString& signedOrder, const QString& scheme);
QVariantMap resultInLink(const QUrl& link); // "resultStatus" and "memo"
}
