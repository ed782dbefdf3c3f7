/*
 * Reminds a user that his VIP has ended and remembers which end he was told of, so a later
 * membership with another end brings a new reminder.
 */
#include "standin/Topic.h"
#include "standin/shelf/Vip.h"

namespace standin {
STANDIN_TABLE(vipReminders, "userId INTEGER PRIMARY KEY, ended INTEGER")

// Once for each membership that has run out.
STANDIN_ACTION(vipPopup) {
    const qint64 user = call.viewer(), ended = vipEnd(world, user);
    const qint64 told = world.number("SELECT ended FROM vipReminders WHERE userId = ?", {user});
    // An end of 0 or less brings no reminder either.
    if (ended <= 0 || ended > world.now() || ended == told) refuse(1, "没有需要提醒的会员");
    world.run("INSERT OR REPLACE INTO vipReminders VALUES (?, ?)", {user, ended});
    return QJsonObject{{"popupMessage", "您的VIP已到期，续费享受无限畅读带来的乐趣吧！"}};
}
}
