#include "app/Home/HomeController.h"

#include "app/Common/Welcome.h"
#include "app/Home/Advert/LaunchInfoBusiness.h"
#include "platform/core/Classes.h"

REGISTER_CLASS(HomeController)

// The view is loaded only when the tab is chosen, which would be too late for the advert.
void HomeController::awakeFromNib() {
    EmptyTabController::awakeFromNib();
    if (Welcome::isWanted) mainQueue(this, LaunchInfoBusiness::loadLaunchView);
}

#include "moc_HomeController.cpp"
