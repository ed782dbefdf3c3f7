#pragma once

#include "app/ZQFramework/Controller/ZQNavigationController.h"
#include "platform/ui/UIImageView.h"

#include <functional>

// The stored advert over the whole screen and its bars, for five seconds. A tap opens its target.
class LaunchView : public UIImageView {
    Q_OBJECT
public:
    static void showCustomLaunchImage();
    static void afterwards(const std::function<void()>& step); // at once when there is no advert
    static void giveWay();                                     // to what was opened from outside

    LaunchView();

private:
    void dismissSelf();
    void goToModule();

    const QVariantMap advert; // to which the picture belongs; a newer one may come meanwhile
    QList<std::function<void()>> stepsAfterwards;
};
