#pragma once

#include <QVariantMap>

#include <optional>

// The file of a home's secrets: service, then account, then secret. Only the user can read it.
namespace KeychainFile {
QString path();
std::optional<QVariantMap> read(); // nothing when it is there but can't be read
bool write(const QString& path, const QVariantMap& secrets);
}
