#include "tests/app/support/Tour.h"

#include "app/Common/Welcome.h"
#include "app/Home/Advert/LaunchInfoBusiness.h"

TOUR_STOP(FirstRun) {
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
