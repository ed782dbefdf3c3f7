#pragma once

#include <QVariantMap>

// Who hears that sending has failed sends again, though perhaps only the answer was lost. What must not be
// made or paid twice is therefore a deed with a "requestId", which it keeps until the server has done it: the
// server then answers as it did the first time, or changes what it has made (standin/README.md).
//     ZQAPI::get<ZQ50Request>("giveMediaGive", withRequestId({{"mediaIds", ids}}, "gift " + ids))
//
// - What was written has the id of its draft: give it along as the parameter "requestId". The same words,
//   written once more within an hour, are the same deed as long as there is no answer.
// - Other deeds go by a name, which leaves out what may be changed before the next try.
// - A deed without either goes by all that it says, and only for an hour: later it is meant anew.
// Each is its user's own.
QVariantMap withRequestId(QVariantMap parameters, const QString& deed = {});

namespace RequestIds {
void setUser(const QString& pubId); // whose deeds follow
QString make();
void takeAnswer(const QVariantMap& parameters, const QByteArray& body); // the same again is now a new request
void end(const QString& id); // also with a place behind "-": it is done, though no answer has come
void forget(const QVariantMap& parameters);      // it has been undone meanwhile
void forgetThoseNamed(const QString& beginning); // the user has seen what became of them
}
