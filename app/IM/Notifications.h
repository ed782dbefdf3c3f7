#pragma once

#include <QString>

// The gift that a chat asked for is packed; the object is its ShareInfo, "receiver" the ChatPartner if known.
inline const QString SendBookInIMNotification = "SendBookInIMNotification";
// Books of a gift were taken; with "cover", "count" and "packetId".
inline const QString ReceiveBookSuccessNotification = "ReceiveBookSuccessNotification";
