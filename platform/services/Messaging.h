#pragma once

#include <QString>

// The service that carries messages between users. On this machine nobody is connected to it.
namespace Messaging {
void start(const QString& appKey, const QString& pushCertificate);
void removeAllConversations();
}
