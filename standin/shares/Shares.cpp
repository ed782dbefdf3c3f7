/*
 * Records a share the phone reports and pays experience and points for the early ones of a day.
 * The row goes in first and the day's rows are counted after it, so that the count includes the
 * share just made.
 */
#include "standin/Topic.h"
#include "standin/wallet/Wallet.h"

namespace standin {
STANDIN_TABLE(shares, "id INTEGER PRIMARY KEY, userId INTEGER, shareType INTEGER, sourceId TEXT, "
                      "sourceName TEXT, channel TEXT, day INTEGER, created INTEGER")
STANDIN_POSSESSION(shares)

// The first three shares of a day earn something.
STANDIN_ACTION(shareGiveExperience) {
    const QJsonObject share = call.json("experienceInfo").toArray().at(0).toObject();
    if (share.isEmpty()) refuse(Status::NotFound, "没有分享的内容");
    world.insert("shares", {{"userId", call.user()},
                            {"shareType", share["shareType"].toInt()},
                            {"sourceId", share["sourceId"].toString()},
                            {"sourceName", share["sourceName"].toString()},
                            {"channel", share["channel"].toString()},
                            {"day", world.today()}});
    // The third share counts 3 and still earns; the fourth counts 4 and gets zeros, though its row
    // stays.
    if (world.number("SELECT count(*) FROM shares WHERE userId = ? AND day = ?",
                     {call.user(), world.today()}) > 3)
        return {{"experience", 0}, {"integral", 0}};
    constexpr int bookGift = 19;
    // A gift earns the same 5 and 2, but under its own label and with the sourceId handed on.
    if (share["shareType"].toInt() != bookGift) return reward(world, call.user(), 5, 2, "分享");
    return reward(world, call.user(), 5, 2, "赠书", share["sourceId"].toString());
}
}
