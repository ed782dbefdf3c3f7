#include "platform/services/Messaging.h"

#include "platform/core/Log.h"

void Messaging::start(const QString& /*appKey*/, const QString& /*pushCertificate*/) {
    LogDebug("the messaging service isn't connected");
}

void Messaging::removeAllConversations() {}
