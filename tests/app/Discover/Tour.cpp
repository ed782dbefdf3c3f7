/*
 * Walks through the Discover pages as a reader would, calling draw at the states worth keeping.
 * Steps find their targets mostly by the text on the screen, so each one depends on the page that
 * the steps before it left open. Pages that need a reader sign in before they are opened.
 */
#include "tests/app/support/Tour.h"

#include "tests/app/Discover/Discoverer.h"

using standin::People::lin;

TOUR_STOP_F(Discoverer, DiscoverController) {
    open("sb://Discover");
    draw();
    tap("频道");
    see("红楼夜话");
    draw("channels");
}

TOUR_STOP_F(Discoverer, DiscoverChapterListController) {
    enter("每日一文");
    draw();
    see("芸娘的荷花茶");
    draw("more");
    goBack();
    tap("新书试读");
    draw("early");
    drawOnDesk("desk");
}

TOUR_STOP_F(Discoverer, DiscoverDetailViewController) {
    signInAs(lin);
    read(880304);
    draw();
    see("看了这本书的人还看了");
    draw("end");
    scrollToEnd();
    draw("comments");
    tap("打赏");
    draw("tip");
    // The first step back leaves what 打赏 opened, the second leaves book 880304, and then the next
    // book is read.
    goBack();
    goBack();
    read(880309);
    draw("guide");
    see("我也要写攻略");
    draw("guide-end");
    see("举报");
    draw("replies");
}

TOUR_STOP_F(Discoverer, DiscoverBookFriendMomentsController) {
    signInAs(lin);
    enter("书友圈");
    draw();
    for (const char* name : {"2", "3"}) {
        // The drag starts at y 600 and goes up by 520 to y 80, so the finger stays on the screen
        // while later rows come up.
        drag({20, 600}, {0, -520});
        draw(name);
    }
    scrollToEnd();
    see("大观园里，你最想遇上哪个场景？");
    draw("votes");
}

TOUR_STOP_F(Discoverer, DiscoverNearbyController) {
    signInAs(lin);
    enter("附近的人");
    see("半夏");
    draw();
    scrollToEnd();
    drag({187, 200}, {0, 440}); // rows that have come back
    drawOnDesk("desk");
}

TOUR_STOP_F(Discoverer, ZQShakeViewController) {
    signInAs(lin);
    enter("摇一摇");
    draw();
    shake();
    draw("book");
    tap("领取");
    // Time stands still in a test unless pass moves it, so the four seconds between the two shakes
    // have to be asked for.
    pass(4);
    shake();
    draw("bells");
}
