/*
 * Draws the notice pages for the tour. Each stop signs somebody in, fills the letter box or the
 * world, opens its pages through routes and taps, and calls draw on the way: with a name for the
 * pages beside it, without one for the page the stop is named after.
 */
#include "tests/app/support/Tour.h"

#include "app/Home/Rewards/ZQActivityHandler.h"
#include "standin/books/Books.h"
#include "standin/messaging/Custom.h"
#include "standin/notices/Updates.h"
#include "tests/app/Notices/Notified.h"

TOUR_STOP_F(Notified, ZQHomeNotificationViewController) {
    signInAs(lin);
    fetchWholeLetterBox();
    standin::World& world = seller.world();
    // The post comes first because both answers need its id.
    const qint64 post = linPosts("重读《葬花吟》，才懂得那句“他年葬侬知是谁”");
    answers(zhou, post, "我也喜欢这一回。");
    answers(shen, post, "不妨和第七十回的《桃花行》对着读，前后的心境全在里面了。");
    for (const qint64 person : {xu, shen, su})
        follows(person, lin);
    seller.ask("addBookFriend", {{"friendPubId", shen}}, lin);
    seller.ask("publishArticle", {{"barId", 5001}, {"title", "大观园里的四季"}}, shen);
    standin::tellOfChapter(world, standin::Books::scholars, lin);
    standin::tellOfChapter(world, standin::Books::mirrorFlowers, lin);
    standin::tellOfBookList(world, 6501, lin);
    standin::tellOfBookList(world, 6502, lin);
    standin::sendChat(world, shen, lin, "周末的共读别忘了");
    standin::sendChat(world, zhou, lin, "最近在读什么？");
    // Must follow all that was sent above, since it brings what the server keeps to the phone
    // before the shelf is drawn.
    receiveAllAs(lin);
    open("sb://BookShelf");
    draw("shelf");
    tap("通知");
    draw();
    const QList<QStringList> lists{{"小铃铛", "system"},    {"回复我的", "replies"}, {"赞过我的", "praises"},
                                   {"新的书友", "friends"}, {"书籍追更", "serials"}, {"书单更新", "lists"}};
    for (const QStringList& list : lists) {
        tap(list[0]);
        draw(list[1]);
        // Returns to the centre, where the next list's row can be tapped.
        goBack();
    }
    open("sb://Home/ZQHomeBookBarViewController");
    swipe({300, 100}, {-150, 0});
    draw("bars");
}

TOUR_STOP_F(Notified, ZQHomeReceiveBellResultViewController) {
    signInAs(lin);
    fetchWholeLetterBox();
    open("sb://BookShelf");
    ZQActivityHandler::checkIfHasActivity();
    see("立即领取");
    draw("offer");
    // Closing leaves the reward unclaimed, so that its message further down can still offer the
    // claim that leads to the result page.
    tap("关闭");
    open("sb://Home/ZQHomeBellViewController");
    tap("阅读进度可以同步了");
    draw("notice");
    goBack();
    tap("读书节送铃铛");
    tap("立即领取");
    draw();
}

TOUR_STOP_F(Notified, ZQFollowBooksViewController) {
    signInAs(su);
    open("xib://ZQFollowBooksViewController");
    tap("镜花缘");
    draw();
    open("xib://ZQFollowBooksManagerViewController");
    draw("manager");
}
