#pragma once

#include <QString>

struct WebLink {
    QString title = {};
    QString address = {};
    bool sellsVip = false; // has the buttons of the page about VIP
};
void openWebPage(const WebLink& page);
