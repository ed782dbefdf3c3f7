/*
 * Writes each call to the log and keeps no state: an event's beginning and end are separate lines,
 * and no length is worked out.
 */
#include "platform/services/Analytics.h"

#include "platform/core/Log.h"

void Analytics::start(const QString& /*appKey*/, const QString& channel) {
    LogDebug("counting for the channel %1", channel);
}

void Analytics::event(const QString& name, const QVariantMap& attributes) {
    LogInfo("event %1 %2", name, attributes);
}

void Analytics::beginEvent(const QString& name) { LogDebug("event %1 begins", name); }

void Analytics::endEvent(const QString& name) { LogDebug("event %1 ends", name); }
