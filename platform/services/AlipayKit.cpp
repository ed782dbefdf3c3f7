/*
 * Takes the bill and the seller's address out of the signed order, lets Checkout settle the
 * payment, and sends the outcome back as a link, which resultInLink takes apart again.
 */
#include "platform/services/AlipayKit.h"

#include "platform/services/Checkout.h"

#include <QRegularExpression>
#include <QUrlQuery>

namespace {
// The last one of that name: a subject may hold anything.
QString fieldOfOrder(const QString& order, const QString& name) {
    // The greedy start finds the last match, even past line breaks: &subject="a"&subject="b" gives
    // b. The leading & means that the order's very first field isn't found. Without a match the
    // result is empty.
    return QRegularExpression("^.*&" + name + "=\"([^\"]*)\"", QRegularExpression::DotMatchesEverythingOption)
        .match(order)
        .captured(1);
}
}

void AlipayKit::payOrder(const QString& signedOrder, const QString& scheme) {
    using enum Checkout::Outcome;
    const Checkout::Bill bill{"支付宝", fieldOfOrder(signedOrder, "subject"),
                              fieldOfOrder(signedOrder, "total_fee")};
    QUrl notice(fieldOfOrder(signedOrder, "notify_url"));
    // This replaces any query of the address. Hex keeps the order's own & and = from splitting the
    // parameter.
    notice.setQuery("order=" + QString::fromLatin1(signedOrder.toUtf8().toHex()));
    Checkout::decideAndNotify(bill, notice).then(nullptr, [scheme](Checkout::Outcome outcome) {
        if (outcome == Silent) return;
        // Paid gives 9000, cancelled 6001 and failed 4000.
        const int status = outcome == Paid ? 9000 : outcome == Cancelled ? 6001 : 4000;
        Checkout::answer(QUrl(QString("%1://safepay?resultStatus=%2").arg(scheme).arg(status)));
    });
}

QVariantMap AlipayKit::resultInLink(const QUrl& link) {
    const QUrlQuery query(link);
    return {{"resultStatus", query.queryItemValue("resultStatus")},
            {"memo", query.queryItemValue("memo", QUrl::FullyDecoded)}};
}
