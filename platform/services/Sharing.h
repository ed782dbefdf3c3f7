#pragma once

#include <QUrl>

// The service through which items are shared on other platforms. There are none on this machine.
namespace Sharing {
void start(const QString& appKey);
// The platforms' own applications come back with a link.
void registerPlatform(const QString& name, const QString& appID, const QString& secret,
                      const QString& returnAddress);
bool handleOpenURL(const QUrl& link);
}
