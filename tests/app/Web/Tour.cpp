/*
 * Opens the store's web pages, the rules for points, the VIP page and the page for recommending to
 * friends, and draws the states on the way. Each see or tap inside a page comes before the drawing
 * that depends on it.
 */
#include "tests/app/support/Tour.h"
#include "app/Services/WebPages/WebAddress.h"
#include "app/Services/WebPages/WebPageLinks.h"
#include "standin/users/People.h"
#include "tests/app/support/WebHands.h"

TOUR_STOP(ZQ50InteractiveWebViewController) {
    const auto show = [this](const QString& title, const QString& address) {
        open("xib://ZQ50InteractiveWebViewController", {{"pageTitle", title}, {"pageURL", address}});
    };
    show("精选", "store/featured.html");
    draw();
    inPage::tap("重读古典");
    see("分享");
    draw("topic");
    show("分类", "store/categories.html");
    draw("categories");
    show("排行", "store/ranking.html");
    draw("ranking");
    show("积分规则", WebAddress::pointsRules());
    draw("rules");
    WebPageLinks::openVipPage();
    see("开通VIP");
    inPage::see("会员都在读");
    draw("vip");
}

TOUR_STOP(ZQShareToFriendViewController) {
    signInAs(standin::People::lin);
    open("sb://Web/ZQShareToFriendViewController");
}
