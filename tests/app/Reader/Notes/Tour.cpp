/*
 * Walks a reader through selecting text, underlining, writing a note and resuming a synced
 * position, with draw() called at chosen moments. The steps in a stop depend on their order: a
 * menu tap acts on the selection made just before it.
 */
#include "tests/app/support/Tour.h"

#include "platform/core/network/Reachability.h"
#include "platform/ui/animation/AnimationClock.h"
#include "standin/StandIn.h"
#include "standin/users/People.h"
#include "tests/app/Reader/Notes/BookAndPen.h"

TOUR_STOP_F(BookAndPen, ZQNoteMenuViewController) {
    ZQGlobal::setIsAlreadyShowDoLineTip(false);
    read();
    Finger finger;
    finger.press(placeOf("家乡"));
    // The finger stays down for half a second, so the press becomes a long one, and "loupe" is
    // drawn before lift() ends that state.
    AnimationClock::shared().advance(0.5);
    draw("loupe");
    finger.lift();
    pass(6);
    dragHandle(selection().tagHeader, {middle, placeOf("船上")});
    draw();
    tap("划线");
    draw("colors");
}

TOUR_STOP_F(BookAndPen, ZQWriteNoteViewController) {
    read();
    underline("月亮");
    longPress(placeOf("家乡"));
    dragHandle(selection().tagHeader, {middle, placeOf("船上")});
    tap("笔记");
    type("夜航船上的乡愁，写得安静。让人想起“江月何年初照人”。");
    draw();
    tap("保存");
    tap("查看笔记");
    draw("pop-up");
    tap(lowerRight);
    tapBarButton(bottom().categoryBtn);
    tap("笔记");
    longPress("月亮");
    draw("list");
}

TOUR_STOP_F(BookAndPen, ZQCorrectErrorViewController) {
    read();
    longPress(placeOf("月亮"));
    tap("纠错");
}

TOUR_STOP_F(BookAndPen, UIReferenceLibraryViewController) {
    read();
    longPress(placeOf("月亮"));
    tap("字典");
}

TOUR_STOP_F(BookAndPen, ReaderSync) {
    const QJsonObject progress{{"chaptersIndex", 3}, {"characterIndex", 0}, {"clientOperateTime", 1.79e9}};
    // The reply and the network state are both set before readAs(), so the book opens with them
    // already in force.
    seller.setReply("getBookCloudSyncReadProgressInfo", {.data = {{"bookReadingProgress", progress}}});
    launch();
    Reachability::shared().pretend(Reachability::Mobile4G);
    readAs(standin::People::lin);
    draw("mobile-data");
    tap("使用");
    draw("position");
}
