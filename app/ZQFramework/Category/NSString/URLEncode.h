#pragma once

#include <QString>
#include <QVariantMap>

QString CFURLEncodeString(const QString& text); // fit to be a value in a web address
inline QString CFURLDecodeString(const QString& text) {
    return QString::fromUtf8(QByteArray::fromPercentEncoding(text.toUtf8()));
}
// Fit to be a web address: what has a meaning there stays.
QString URLEncodeString(const QString& address);
inline QString URLDecodeString(const QString& text) { return CFURLDecodeString(text); }

// What stands behind the "?" of a web address, or in a text of only such fields.
QVariantMap parameters(const QString& address);
