#pragma once

#include <QVariantMap>

// The services that count what happens in the application. On this machine they tell the log.
namespace Analytics {
void start(const QString& appKey, const QString& channel); // once for each service
void event(const QString& name, const QVariantMap& attributes = {});
// An event whose length counts.
void beginEvent(const QString& name);
void endEvent(const QString& name);
}
