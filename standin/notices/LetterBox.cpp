/*
 * Stores pushed messages and serves them to the letter box. push packs the type, target and
 * picture into one JSON text, which getLetterBoxMsg hands out unopened as customContent. The other
 * actions count openings and note which user a push channel belongs to.
 */
#include "standin/notices/LetterBox.h"

#include "standin/Topic.h"
#include "standin/books/Books.h"
#include "standin/channels/Channels.h"
#include "standin/pictures/Pictures.h"

#include <QJsonDocument>

namespace standin {
// A userId of 0 in `pushes` addresses everybody.
STANDIN_TABLE(pushes, "id INTEGER PRIMARY KEY, userId INTEGER, title TEXT, description TEXT, content TEXT, "
                      "openings INTEGER DEFAULT 0, created INTEGER")
STANDIN_TABLE(pushChannels, "channelId TEXT PRIMARY KEY, pushUserId TEXT, userId INTEGER")

qint64 push(World& world, const Push& message, qint64 time) {
    // Only a book repeats its target in subId: a book with target "12" gets "12" in both id and
    // subId, while a channel's subId stays empty.
    const QJsonObject target{{"type", message.type},
                             {"id", message.target},
                             {"subId", message.type == "book" ? message.target : ""},
                             {"img", message.picture}};
    // A time of 0 stands for now; the seeds below pass earlier times.
    return world.insert("pushes", {{"userId", message.user},
                                   {"title", message.title},
                                   {"description", message.description},
                                   {"content", QString(QJsonDocument(target).toJson(QJsonDocument::Compact))},
                                   {"created", time ? time : world.now()}});
}

// None of these names a user, so all four go to everybody. The last takes its cover from the
// book's row, which must be there by then.
STANDIN_SEED(pushes, books, channels) {
    push(world,
         {"notice", "", "阅读进度可以同步了",
          "登录同一个账号，进度、书签和笔记都会跟着你走。换一台设备，也能从上次读到的那一页继续。"},
         world.daysAgo(6));
    push(world,
         {"channel", QString::number(Channels::classics), "频道推荐：砚秋读经典",
          "退休教师陈砚秋，每周陪你读一篇古文。", pictureAddress("bamboo", {300, 300})},
         world.daysAgo(3));
    push(world,
         {"subject", served("/media/h5/zqreader50/special-page.html") + "?stId=SCGF", "灯下读诗",
          "从《诗经》到宋词，挑一本放在枕边。", pictureAddress("lamplight")},
         world.daysAgo(1));
    push(world,
         {"book", QString::number(Books::journeyWest), "本周好书《西游记》",
          "九九八十一难，每一难都值得再读一遍。", coverOf(world.get("books", Books::journeyWest))},
         world.hoursAgo(3));
}

STANDIN_ACTION(getLetterBoxMsg) {
    // `time` is an open lower bound, so passing the time of the newest message held brings only
    // later ones. When more than reqNum fit, the oldest are left out. A caller without an account
    // sees only what went to everybody.
    const Rows pushes = world.rows(
        "SELECT * FROM pushes WHERE userId IN (0, ?) AND created > ? ORDER BY created DESC LIMIT ?",
        {call.viewer(), call.number("time", 0), call.numberIn("reqNum", 1, 100)});
    return {{"messageList", call.list(pushes, [](const Row& each) {
                 return QJsonObject{{"title", each["title"]},
                                    {"description", each["description"]},
                                    {"isBroadcast", each.flag("userId") ? "0" : "1"},
                                    {"customContent", each["content"]},
                                    {"time", each["created"]},
                                    {"planId", each["id"]}};
             })}};
}

STANDIN_ACTION(getOpenNotification) {
    // An id that no push has changes no row, and the answer is the same.
    world.run("UPDATE pushes SET openings = openings + 1 WHERE id = ?", {call.number("planId", 0)});
    return {};
}

STANDIN_ACTION(getUpdateNotification) {
    // The channel is the key, so a later report replaces the earlier one: after another user signs
    // in on the same channel, it belongs to that user alone.
    world.replace("pushChannels", {{"channelId", call.text("extChannelId")},
                                   {"pushUserId", call.text("extUserId")},
                                   {"userId", call.viewer()}});
    return {};
}
}
