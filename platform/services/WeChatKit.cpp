/*
 * Turns a payment request into a question that Checkout puts to the user, and the outcome into a
 * link in the form that responseInLink() reads. The two halves share only the scheme and the names
 * of the link's fields.
 */
#include "platform/services/WeChatKit.h"

#include "platform/services/Checkout.h"

#include <QUrlQuery>

namespace WeChatKit {
namespace {
const QString returnScheme = "zqrd-wechat";
bool isHere = true;
}

bool registerApp(const QString& appID, const QString&) { return !appID.isEmpty(); }
bool isInstalled() { return isHere; }
void setInstalled(bool installed) { isHere = installed; }

bool sendRequest(const PayRequest& request) {
    using enum Checkout::Outcome;
    if (request.prepayId.isEmpty() || request.sign.isEmpty()) return false;
    QUrl notice(request.package);
    // This replaces any query that the seller's address already had.
    notice.setQuery(QUrlQuery{{"partnerId", request.partnerId},
                              {"prepayId", request.prepayId},
                              {"nonceStr", request.nonceStr},
                              {"timeStamp", QString::number(request.timeStamp)},
                              {"sign", request.sign}});
    Checkout::decideAndNotify({"微信支付", "图书订单", request.amount}, notice)
        .then(nullptr, [key = request.prepayId](Checkout::Outcome outcome) {
            if (outcome == Silent) return;
            // Paid gives 0, Cancelled -2 and any other outcome -1. Silent has already left, so it
            // sends no link at all.
            const int code = outcome == Paid ? 0 : outcome == Cancelled ? -2 : -1;
            Checkout::answer(
                QUrl(QString("%1://pay?ret=%2&returnKey=%3").arg(returnScheme).arg(code).arg(key)));
        });
    return true;
}

std::optional<PayResponse> responseInLink(const QUrl& link) {
    const QUrlQuery query(link);
    bool hasCode = false;
    const int code = query.queryItemValue("ret").toInt(&hasCode);
    // A link without a whole number in "ret" isn't an answer, even with the right scheme and host.
    // "ret=-2&returnKey=k" gives errCode -2, an empty errStr and returnKey "k".
    if (link.scheme() != returnScheme || link.host() != "pay" || !hasCode) return std::nullopt;
    return PayResponse{code, query.queryItemValue("errStr", QUrl::FullyDecoded),
                       query.queryItemValue("returnKey")};
}
}
