#pragma once

#include <QVariantMap>

// Who hears that sending has failed sends again, though perhaps only the answer was lost. What must not be
// made or paid twice therefore carries a "requestId", and its repetition the same one; the server then
// answers as it did the first time:
//     ZQAPI::post<ZQ50Request>("addFeedback", withRequestId({{"content", content}}))
QVariantMap withRequestId(QVariantMap parameters);

namespace RequestIds {
void takeAnswer(const QVariantMap& parameters, const QByteArray& body); // the same again is now a new request
void forget(const QVariantMap& parameters);                             // it has been undone meanwhile
}
