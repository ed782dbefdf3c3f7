#include "platform/services/Analytics.h"

#include "platform/core/Log.h"

void Analytics::start(const QString& /*appKey*/, const QString& channel) {
    LogDebug("counting for the channel %1", channel);
}

void Analytics::event(const QString& name, const QVariantMap& attributes) {
    LogInfo("event %1 %2", name, attributes);
}
