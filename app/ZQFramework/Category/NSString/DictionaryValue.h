#pragma once

#include <QVariant>

// JSON in and out.
QVariant dictionaryValue(const QString& text); // invalid when the text is no JSON

namespace NSString {
QString stringValueWithJson(const QVariant& object); // indented; null for what JSON can't say
}
