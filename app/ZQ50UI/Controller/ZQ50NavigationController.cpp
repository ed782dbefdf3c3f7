#include "app/ZQ50UI/Controller/ZQ50NavigationController.h"

#include "app/ZQFramework/Category/UIImage/Factory.h"
#include "platform/core/Classes.h"

REGISTER_CLASS(ZQ50NavigationController)

void ZQ50NavigationController::viewDidLoad() {
    UINavigationController::viewDidLoad();
    UINavigationBar* bar = navigationBar();
    bar->setTitleTextAttributes(
        {{NSFontAttributeName, QVariant::fromValue(UIFont::fontWithName("FZLTHK--GBK1-0", 18))},
         {NSForegroundColorAttributeName, QColor(Qt::white)}});
    bar->setTintColor(Qt::white);
    bar->setBarTintColor(Qt::transparent);
    bar->setShadowImage(imageWithColor(Qt::transparent));
    bar->setBackIndicatorImage(UIImage::imageNamed("icon_back"));
}

bool ZQ50NavigationController::shouldAutorotate() {
    return !topViewController() || topViewController()->shouldAutorotate();
}

UIInterfaceOrientationMask ZQ50NavigationController::supportedInterfaceOrientations() {
    return topViewController() ? topViewController()->supportedInterfaceOrientations()
                               : UINavigationController::supportedInterfaceOrientations();
}

#include "moc_ZQ50NavigationController.cpp"
