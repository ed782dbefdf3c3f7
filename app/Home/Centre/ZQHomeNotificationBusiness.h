#pragma once

#include "app/ZQFramework/Business/ZQBusiness.h"
#include "platform/ui/UIViewController.h"

// The rows of the notification centre: one for each list of messages, then one for each chat.
class ZQHomeNotificationBusiness : public ZQBusiness {
    Q_OBJECT
public:
    struct List {
        QString title;
        QString icon;
        QString group;
        Ref<UIViewController> (*makePage)();
    };
    static const QList<List>& lists(); // in the order of their rows

    void loadNotificationData();
};
