#include "platform/services/Sharing.h"

#include "platform/core/Log.h"

void Sharing::start(const QString& /*appKey*/) {}

void Sharing::registerPlatform(const QString& name, const QString& /*appID*/, const QString& /*secret*/,
                               const QString& /*returnAddress*/) {
    LogDebug("%1 isn't on this machine", name);
}

bool Sharing::handleOpenURL(const QUrl& /*link*/) { return false; }
