/*
 * Hashes the UTF-8 bytes of a text with MD5 and writes the 16 bytes as hexadecimal.
 */
#pragma once

#include <QCryptographicHash>
#include <QString>

// 32 lower-case hexadecimal digits.
inline QString md5Digest(const QString& text) {
    return QString::fromLatin1(QCryptographicHash::hash(text.toUtf8(), QCryptographicHash::Md5).toHex());
}
