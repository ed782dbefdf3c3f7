/*
 * Walks through the first run and the prompts of a start and draws each screen under a name. The
 * order matters, as every tap or swipe acts on the screen that the step before has left.
 */
#include "tests/app/support/Tour.h"

#include "app/Common/Welcome.h"
#include "app/Home/Advert/LaunchInfoBusiness.h"
#include "app/Start/VipValidationObserver.h"
#include "app/Start/ZQRate.h"
#include "app/UserCenter/Sign/SignLocalNotification.h"

TOUR_STOP(FirstRun) {
    // Has to be set before launch(), which then begins with the guide.
    Welcome::isWanted = true;
    launch();
    for (const char* page : {"guide1", "guide2", "guide3"}) {
        draw(page);
        swipe(leftwards);
    }
    tap("诗词歌赋");
    tap("外国名著");
    draw("tags");
    tap("下一步");
    draw("shelf");
    LaunchInfoBusiness::loadLaunchView();
    draw("advert");
}

// What may be asked right after the start.
TOUR_STOP(StartPrompts) {
    setNow({QDate::currentDate(), QTime(12, 0)}); // nobody is asked at night
    launch();
    // Six openings are noted at once so that the rating is due.
    for (int opening = 0; opening < 6; ++opening)
        ZQRate::addOpenTimeToCacheArray();
    ZQRate::decideWhetherShowRateViewOrSendFreeBookPackage();
    draw("rating");
    // Each prompt is put away before the next, so that no picture shows two.
    tap("下次再说");
    make<VipValidationObserver>()->showVipValidationDialogWithMessage(
        "您的VIP已到期，续费享受无限畅读带来的乐趣吧！");
    draw("vip");
    tap("以后再买");
    SignLocalNotification::shareInstance().showSignLocalNotification();
    draw("sign");
}
