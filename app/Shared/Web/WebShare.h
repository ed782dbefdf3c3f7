#pragma once

#include "app/Shared/Sharing/ShareChannel.h"
#include "app/ZQFramework/Route/ContentKind.h"

#include <QList>
#include <QString>

class UIViewController;

// What a web page hands to the share pop-up.
struct WebShare {
    ContentKind moduleType;
    QString title;
    QString summary;
    QString imageURL;
    QString link; // as the page or its caller gave it: never the loaded address, which holds the token

    QList<ShareChannel> closedChannels = {}; // that don't take it

    void showOver(UIViewController& page) const;
};
