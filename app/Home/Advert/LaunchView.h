#pragma once

#include "platform/ui/UIImageView.h"

// The stored advert over the whole screen and its bars, for five seconds. A tap opens its target.
class LaunchView : public UIImageView {
    Q_OBJECT
public:
    static void showCustomLaunchImage();

    LaunchView();

private:
    void dismissSelf();
    void goToModule();
};
