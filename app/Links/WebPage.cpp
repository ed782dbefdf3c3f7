/*
 * Hands title and address to the web page, and asks for the bottom view only when it sells VIP.
 */
#include "app/Links/WebPage.h"

#include "app/ZQFramework/Route/ZQRoute.h"

void openWebPage(const WebLink& page) {
    QVariantMap parameters{{"pageTitle", page.title}, {"pageURL", page.address}};
    if (page.sellsVip) parameters["needConfigBottomView"] = true;
    ZQRoute::route().pushViewWithURL("xib://ZQ50InteractiveWebViewController", parameters);
}
