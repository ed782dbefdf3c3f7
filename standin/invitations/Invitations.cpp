#include "standin/Topic.h"
#include "standin/wallet/Wallet.h"

namespace standin {
STANDIN_TABLE(invitations, "userId INTEGER PRIMARY KEY, inviterId INTEGER, device TEXT, created INTEGER")

STANDIN_ACTION(getActivityByActivitycode) {
    const bool runs = call.text("activityCode") == "laxin_1002_ios";
    return {
        {"activityInfo", QJsonObject{{"activityStatus", int(runs)}, {"attachAccountActivityId", "1002"}}}};
}

STANDIN_ACTION(getPubIdNumByToken) { return {{"pubIdNum", QString::number(call.member())}}; }

STANDIN_ACTION(userAttendActivityRewardV2) {
    const qint64 user = call.member(), inviter = call.row("users", "pubIdNum").number("id");
    const QString device = call.text("permanentId", "");
    if (inviter == user) refuse(Status::BadParameter, "不能领取自己发出的邀请");
    if (world.has("SELECT 1 FROM invitations WHERE userId = ?", {user}))
        refuse(100034, "这个账号已经领取过了");
    if (!device.isEmpty() && world.has("SELECT 1 FROM invitations WHERE device = ?", {device}))
        refuse(100046, "这台设备已经领取过了");
    world.insert("invitations", {{"userId", user}, {"inviterId", inviter}, {"device", device}});
    giveBells(world, user, Bell::Silver, 300, "好友邀请礼");
    giveBells(world, inviter, Bell::Silver, 200, "邀请好友");
    return {{"prizesInfo", "300 银铃铛已放入你的钱包"}};
}
}
