#pragma once

#include "app/ZQFramework/Route/ContentKind.h"

#include <QVariantMap>

class ShareInfo;

// A share as the content of a chat message.
struct ShareMessage {
    explicit ShareMessage(ShareInfo& info); // a route without a target source gets one

    ContentKind moduleType;
    QVariantMap content;
};
