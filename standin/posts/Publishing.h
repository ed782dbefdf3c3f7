#pragma once

#include <QVariantMap>

namespace standin {
class Call;

// Refuses a text that has one of them, such as "代开发票", and names them as "isIllegalWords".
void refuseForbiddenWords(const QString& text);

// Call::make for what others can answer, praise, vote on or join. Once they have, a changed version takes the
// place of nothing, and stands beside it.
qint64 publish(Call& call, const QString& table, const QVariantMap& columns);
}
