#pragma once

#include <QList>
#include <QString>

class UIViewController;

// What a web page hands to the share pop-up.
struct WebShare {
    enum ModuleType { Recommendation = 11, Page = 15, VipPage = 21 };

    ModuleType moduleType;
    QString title;
    QString summary;
    QString imageURL;
    QString link; // as the page or its caller gave it: never the loaded address, which holds the token

    QList<int> closedChannels = {}; // ShareChannels that don't take it

    void showOver(UIViewController& page) const;
};
