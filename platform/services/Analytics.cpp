#include "platform/services/Analytics.h"

#include "platform/core/Log.h"

void Analytics::event(const QString& name, const QVariantMap& attributes) {
    LogInfo("event %1 %2", name, attributes);
}
