#pragma once

#include <QRegularExpression>

// Whether an id that comes from a server may become the name of a file.
inline bool isPlainName(const QString& name) {
    static const QRegularExpression plain(R"(\A[A-Za-z0-9_-][A-Za-z0-9_.-]*\z)");
    return plain.match(name).hasMatch();
}
