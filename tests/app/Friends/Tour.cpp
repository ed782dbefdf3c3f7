/*
 * Leads each friend and gift page through its states and draws a picture of each one. The steps
 * build on each other, so a state can be drawn only after the taps before it.
 */
#include "tests/app/support/Tour.h"

#include "app/Shared/Gifts/ZQMediaPacketHandler.h"
#include "tests/app/Friends/FriendsTest.h"

TOUR_STOP_F(FriendsTest, ZQBookFriendViewController) {
    signInAs(lin);
    open("xib://ZQBookFriendViewController");
    draw("guide");
    // The guide was not marked as seen here, so it lies over the page until this tap.
    tap({187, 260});
    draw();
    tap("搜索我的书友");
    draw("search");
    type("书");
    draw("found");
    type("呆子");
    draw("nobody");
}

TOUR_STOP_F(FriendsTest, ZQAddFriendFromNearPersonPageController) {
    // The contacts must be there before the search that lists them.
    giveContacts();
    openFriendsOf(lin);
    tap("添加书友");
    draw();
    tap("搜索昵称或手机号");
    type("10");
    draw("contacts");
    tap("老周");
    draw("found");
}

TOUR_STOP_F(FriendsTest, ZQSendBookViewController) {
    signInAs(lin);
    open("sb://SendBook/ZQSendBookViewController");
    for (const char* title : {"红楼梦", "呐喊", "浮生六记"})
        tap(title);
    draw();
    tap("确定");
    draw("confirm");
    tap("赠送");
    see("赠送给");
    draw("share");
}

TOUR_STOP_F(FriendsTest, ZQSelectMediaPacketBooksViewController) {
    signInAs(lin);
    ZQMediaPacketHandler::handleMediaPackt(hansPacket);
    see("拆开");
    draw("packet");
    tap("拆开");
    tap("金银岛");
    draw();
    // This book is already owned, so the tap brings up a notice instead of a selection; 金银岛 alone
    // is claimed afterwards.
    tap("白鲸");
    draw("owned");
    tap("知道了");
    tap("领取赠书");
    draw("received");
}

TOUR_STOP_F(FriendsTest, ZQMediaPacketDetailViewController) {
    signInAs(lin);
    open("sb://SendBook/ZQMediaPacketDetailViewController", {{"mediaPacketId", hansPacket}});
    draw();
    tap("我的赠书");
    tap("送出的书");
    draw("given");
}
