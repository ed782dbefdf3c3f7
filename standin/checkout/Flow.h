#pragma once

#include "standin/checkout/Settlement.h"

// A settlement as answers tell of it.
namespace standin {
QJsonObject flowJson(const Settlement& order, const QString& id = ""); // it has an id once it is placed
// With the fields of its kind that mean nothing in this world (blanks.json).
QJsonObject withBlanks(const QString& kind, const QJsonObject& json);
inline double yuan(qint64 fen) { return fen / 100.0; }
}
