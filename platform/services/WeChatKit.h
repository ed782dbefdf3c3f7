#pragma once

#include <QUrl>
#include <optional>

// The payment side of WeChat's client kit, played by Checkout. It answers with a link.
namespace WeChatKit {
struct PayRequest {
    QString partnerId;
    QString prepayId;
    QString package; // on this machine the address at which the seller hears of the payment
    QString nonceStr;
    quint32 timeStamp = 0;
    QString sign;
    QString amount; // in yuan; elsewhere the kit knows it by the prepayId
};

struct PayResponse {
    int errCode = 0;
    QString errStr;
    QString returnKey;
};

bool registerApp(const QString& appID, const QString& description);
bool isInstalled();
void setInstalled(bool installed);           // for tests
bool sendRequest(const PayRequest& request); // false: it is refused, and no answer comes
std::optional<PayResponse> responseInLink(const QUrl& link);
}
