#pragma once

#include <QVariantMap>

// The service that counts what happens in the application. On this machine it tells the log.
namespace Analytics {
void event(const QString& name, const QVariantMap& attributes = {});
}
