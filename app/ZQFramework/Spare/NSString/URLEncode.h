#pragma once

#include <QString>
#include <QVariantMap>

inline QString CFURLDecodeString(const QString& text) {
    return QString::fromUtf8(QByteArray::fromPercentEncoding(text.toUtf8()));
}
inline QString URLDecodeString(const QString& text) { return CFURLDecodeString(text); }

// What stands behind the "?" of a web address, or in a text of only such fields.
QVariantMap parameters(const QString& address);
