/*
 * Keeps the channels and their subscribers and describes a channel as JSON for the pages that show
 * one. The seed sets up four channels with owners and first subscribers. The number of subscribers
 * is counted from the rows on each request and not stored, so subscribing and leaving need no
 * second update.
 */
#include "standin/channels/Channels.h"

#include "standin/Topic.h"
#include "standin/pictures/Pictures.h"
#include "standin/shelf/Vip.h"
#include "standin/users/Users.h"

#include <span>

namespace standin {
// A channel row holds no count of its subscribers. The primary key of the second table allows one
// subscription per user and channel.
STANDIN_TABLE(channels, "id INTEGER PRIMARY KEY, userId INTEGER, title TEXT, description TEXT, icon TEXT, "
                        "created INTEGER")
STANDIN_TABLE(channelSubscribers,
              "channelId INTEGER, userId INTEGER, created INTEGER, PRIMARY KEY (channelId, userId)")
STANDIN_POSSESSION(channelSubscribers)

STANDIN_SEED(channels, users) {
    // `subscribers` is how many people from the start of People::all follow the channel, so it
    // must not exceed the length of that list: first() does not allow more than the span holds.
    const struct {
        qint64 id, owner;
        const char *title, *scene, *description;
        int subscribers;
    } seeded[] = {
        {Channels::redChamber, People::shen, "红楼夜话", "garden",
         "每周读一回《红楼梦》，说说大观园里的人情、饮食与诗。", 9},
        {Channels::classics, People::chen, "砚秋读经典", "bamboo",
         "一位退休语文教师的读书笔记：从《论语》到《史记》，再到鲁迅，把经典读慢一点。", 7},
        {Channels::editor, People::jiang, "编辑的书桌", "lamplight",
         "做书十年，只荐自己读过两遍的书。小说、散文与诗都有。", 10},
        {Channels::monthly, People::jiang, "VIP 畅读馆", "shelf",
         "会员专享的书房：经典好书随心读，每月上新。", 6},
    };
    for (const auto& channel : seeded) {
        world.insert("channels", {{"id", channel.id},
                                  {"userId", channel.owner},
                                  {"title", channel.title},
                                  {"description", channel.description},
                                  {"icon", pictureAddress(channel.scene, {300, 300})},
                                  {"created", world.daysAgo(400)}});
        // Each channel counts from the same start, so the smallest number here, 6, means that the
        // first six people follow all four channels.
        for (const qint64 person : std::span(People::all).first(channel.subscribers))
            world.insert("channelSubscribers", {{"channelId", channel.id}, {"userId", person}});
    }
}

qint64 subscriberCount(World& world, qint64 channel) {
    return world.number("SELECT count(*) FROM channelSubscribers WHERE channelId = ?", {channel});
}

bool isSubscriber(World& world, qint64 channel, qint64 user) {
    return world.has("SELECT 1 FROM channelSubscribers WHERE channelId = ? AND userId = ?", {channel, user});
}

// The answer depends on the viewer as well as the channel. Only the channel Channels::monthly can
// have isAllowMonthly and hasBoughtMonthly at 1, and the second also needs a VIP term of the
// viewer that ends later than now. Both are sent as 0 or 1, not as booleans.
QJsonObject channelJson(Call& call, const Row& channel) {
    const qint64 id = channel.number("id");
    const QJsonObject owner = userJson(call.world, channel.number("userId"));
    return {{"channelId", id},
            {"title", channel["title"]},
            {"descriptionField", channel["description"]},
            {"icon", channel["icon"]},
            {"owner", owner["nickName"]},
            {"ownerCustId", pubId(channel.number("userId"))},
            {"ownerType", 2},
            {"isAllowMonthly", int(id == Channels::monthly)},
            {"hasBoughtMonthly",
             int(id == Channels::monthly && vipEnd(call.world, call.viewer()) > call.world.now())},
            {"subNumber", subscriberCount(call.world, id)},
            {"userBaseInfo", owner}};
}
}
