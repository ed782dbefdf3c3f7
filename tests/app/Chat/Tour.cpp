/*
 * Brings chat and sharing pages into well-filled states by signing in, exchanging messages and
 * tapping, and draws them on the way.
 */
#include "tests/app/support/Tour.h"

#include "tests/app/Chat/Chatter.h"

TOUR_STOP_F(Chatter, ZQChatViewController) {
    signInAs(lin);
    openChatWith(zhou);
    comes(zhou, lin, "最近在读什么？");
    say("还在读《红楼梦》，刚到黛玉葬花那一回，舍不得往下翻。");
    comes(zhou, lin, sharedBook(), "Share");
    comes(zhou, lin, "[读书]");
    // Stopped before the last message, so that the picture also shows one that could not be sent.
    stopServer();
    say("好");
    draw();
    tap("表情");
    tap("更多");
    draw("faces");
    tap("举报");
    tap("广告");
    draw("report");
}

TOUR_STOP_F(Chatter, ChatWithGifts) {
    signInAs(lin);
    openChatWith(han);
    const QJsonValue cover = sharedBook().value("imageUrl");
    comes(han, lin, QJsonObject{{"id", "7001"}, {"message", "路上读完的，转送给你"}, {"coverUrl", cover}},
          "Book");
    tap("赠书");
    tap("红楼梦");
    tap("确定");
    tap("赠送");
    // Names the receiver directly in the database, for the newest packet. It must run after 赠送 has
    // made that packet, or max(id) finds another or none.
    seller.world().run("UPDATE packetBooks SET receiverId = ? WHERE packetId = (SELECT max(id) FROM packets)",
                       {han});
    comes(han, lin, QJsonObject{{"notifyType", 1}, {"imageUrl", cover}, {"number", 1}}, "Notify");
    comes(han, lin, "谢谢！");
    tap("表情");
    tap("[喜欢]");
    tap({360, 80});
}

TOUR_STOP_F(Chatter, ZQKXShareViewController) {
    signInAs(lin);
    shareBookFromItsPage();
    draw();
    tap("搜索书友");
    draw("search");
    type("瑶");
    tap("沈书瑶");
    draw("card");
}
