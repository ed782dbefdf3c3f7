#pragma once

#include <QVariantMap>

class ShareInfo;

// A share as the content of a chat message.
struct ShareMessage {
    explicit ShareMessage(ShareInfo& info); // a route without a target source gets one

    int moduleType;
    QVariantMap content;
};
