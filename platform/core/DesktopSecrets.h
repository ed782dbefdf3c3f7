#pragma once

#include <QByteArray>

#include <optional>

// The desktop's secret store, in which the keychain has one item. Its library is loaded on first use.
namespace DesktopSecrets {
std::optional<QByteArray> read(const QByteArray& item); // nothing also when the store is locked or absent
bool write(const QByteArray& item, const QString& label, const QByteArray& content);
}
