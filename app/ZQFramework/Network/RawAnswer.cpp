/*
 * Splits an answer into status code, message and data without filling a model, and makes an error
 * of any status but 0. Constructing one from an answer with an expired login already posts the
 * logout notification.
 */
#include "app/ZQFramework/Network/RawAnswer.h"

#include "app/ZQFramework/Network/Refusals.h"
#include "app/ZQFramework/Network/ZQAPI.h"
#include "app/ZQFramework/Notifications.h"
#include "platform/core/NotificationCenter.h"

#include <QJsonDocument>

// The initializer of data reads whole, which works because whole is declared first.
RawAnswer::RawAnswer(const QVariant& json) : whole(json.toMap()), data(whole.value("data").toMap()) {
    const QVariantMap status = whole.value("status").toMap();
    bool isNumber = false;
    // A code that is missing or no number leaves the optional empty. That counts as not accepted,
    // whereas a plain 0 would mean success.
    if (const int number = status.value("code").toInt(&isNumber); isNumber) code = number;
    message = status.value("message").toString();
    if (code == Refusal::LoginExpired) NotificationCenter::shared().post(UserNeedLogoutNotification);
}

RawAnswer::RawAnswer(const Ref<ZQNetworkingResult>& result)
    : RawAnswer(QJsonDocument::fromJson(result->responseData).toVariant()) {}

Error RawAnswer::refusal(const QString& withoutMessage) const {
    return {ZQAPI::domain, code.value_or(-1), message.isEmpty() ? withoutMessage : message};
}

AsyncTask<RawAnswer> RawAnswer::outcome() const {
    return isAccepted() ? AsyncTask<RawAnswer>::withValue(*this) : AsyncTask<RawAnswer>::withError(refusal());
}
