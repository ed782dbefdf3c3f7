#pragma once

#include "platform/core/Subscription.h"
#include "platform/ui/UILabel.h"
#include "platform/ui/UIWindow.h"

// The daily reminder while the application is in front: a banner that leads to the sign-in page.
class SignLocalNotification : public Object {
    Q_OBJECT
    FIELD(Ref<UILabel>, textLabel)
public:
    static SignLocalNotification& shareInstance();

    void showSignLocalNotification();
    Q_SLOT void openSignPage();

private:
    void hide();

    Ref<UIWindow> window;
    Subscription leaving;
};
