#include "tests/app/support/Tour.h"
#include "app/ZQFramework/Route/ZQRoute.h"
#include "standin/users/People.h"
#include "tests/app/support/SeenTips.h"
#include "tests/app/support/WebHands.h"

// Its contact sheet is the picture of the README: docs/screens.png.
TOUR_STOP(Velmora) {
    SeenTips::markGuides();
    signInAs(standin::People::lin);
    tap("首页");
    draw("home");
    tap("书城");
    inPage::see("主编推荐");
    draw("store");
    tap("书架");
    draw("shelf");
    tap("发现");
    tap("每日一文");
    draw("discover");
    goBack();
    tap("我的");
    draw("me");

    const auto visit = [this](const QString& name, const QString& link, const QVariantMap& parameters) {
        open(link, parameters);
        draw(name);
        goBack();
    };
    visit("book", "sb://BookStore/BookDetailController",
          {{"saleOrProductID", "1900000003"}, {"mediaID", "1900000003"}, {"bookType", 2}});
    visit("bar", "xib://ZQBookBarViewController", {{"barID", "5001"}});
    visit("channel", "sb://BookStore/ChannelDetailController", {{"channelID", "602"}});
    visit("orders", "code://MyBoughtBookController", {{"pageIndex", 1}});

    ZQRoute::route().popToBookShelf();
    tap({70, 360});
    for (int page = 0; page < 5; ++page)
        tap({350, 333});
    draw("reader");
}
