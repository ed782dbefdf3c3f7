#pragma once

#include <QByteArray>
#include <QString>

#include <optional>

// Bytes as text. What is no Base64 text decodes to nothing; a foreign letter in it counts as zero bits.
namespace Base64 {
QString encode(const QByteArray& bytes);
std::optional<QByteArray> decode(const QString& text);
}
