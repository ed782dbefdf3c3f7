/*
 * Stores feedback and changes to a user's profile, and reports experience, level and reading
 * figures. Nothing of the figures is kept here: they are computed on request from the user's row,
 * the books he owns, his reading times and his follows.
 */
#include "standin/reading/ReadingTimes.h"
#include "standin/users/Users.h"
#include "standin/web/Markup.h"

// What users tell of themselves, and what the seller tells them of their doings.
namespace standin {
STANDIN_TABLE(feedback, "id INTEGER PRIMARY KEY, userId INTEGER, content TEXT, created INTEGER")

STANDIN_ACTION(addFeedback) {
    world.insert("feedback", {{"userId", call.viewer()}, {"content", call.text("content")}});
    return {};
}

// Only the fields that are in the request change, and the answer is the profile as it is
// afterwards.
STANDIN_ACTION(updateUser) {
    const qint64 user = call.member();
    if (call.has("nickName")) {
        // Spaces are trimmed and runs of them made one before the checks, so a name of blanks
        // counts as empty, and two names can't differ by extra spaces alone.
        const QString name = call.text("nickName").simplified();
        if (name.isEmpty() || name.size() > 20) refuse(Status::BadParameter, "昵称不符合要求");
        // The user himself is left out, or sending the present name again would be refused.
        if (world.has("SELECT 1 FROM users WHERE nickName = ? AND id != ?", {name, user}))
            refuse(Status::BadParameter, "这个昵称已经有人使用了");
        world.update("users", user, {{"nickName", name}});
    }
    if (call.has("introduct"))
        world.update("users", user, {{"introduction", call.text("introduct").trimmed()}});
    if (call.has("custImg")) {
        // Only a picture that is served from here is accepted, so it has to be uploaded first.
        if (!call.text("custImg").startsWith(served("/"))) refuse(Status::BadParameter, "请先上传头像");
        world.update("users", user, {{"avatar", call.text("custImg")}});
    }
    return {{"userInfo", profileJson(world, user)}};
}

// The records come in pages that go on from `lastId`, compared with the alias `experienceId`. The
// level follows from the total in the user's row, not from a sum of these records; its two bounds
// let the reader see the progress within it.
STANDIN_ACTION(getExperienceList) {
    const qint64 user = call.user(), experience = world.get("users", user).number("experience");
    const Page page = call.pageBefore(
        "SELECT id AS experienceId, amount AS experience, reason, "
        "packetId AS mediaPacketId, created AS creationDate FROM experienceRecords WHERE userId = ?",
        {user}, {.key = "lastId", .column = "experienceId"});
    const int level = levelOf(experience);
    return {{"level", level},
            {"experience", experience},
            {"levelBegin", experienceForLevel(level)},
            {"levelEnd", experienceForLevel(level + 1)},
            {"experienceList", call.list(page.rows)}};
}

STANDIN_PATH(readingHistory, "/html/media/h5/zqreader50/yueli2016/yueli2016.html") {
    // Without `pubCustId` it is the page of whoever opens it.
    const Row user = world.get("users", call.number("pubCustId", call.user())); // whose link was shared
    const qint64 id = user.number("id");
    const Rows books =
        world.rows("SELECT books.* FROM books JOIN ownedBooks ON bookId = books.id "
                   "WHERE userId = ? AND relationType != 9999 ORDER BY ownedBooks.created DESC",
                   {id});
    const auto line = [](const QString& name, qint64 number, const QString& unit) {
        return QString("<tr><td>%1<td>%2 %3").arg(name).arg(number).arg(unit);
    };
    // The first day counts: who joined today has been here for 1 day, who joined yesterday for 2.
    // The number of books is that of the whole list, though only the six newest covers are shown.
    const QString figures =
        line("来到这里", world.today() - World::dayOf(user.number("created")) + 1, "天") +
        line("藏书", books.size(), "本") + line("读书", daysRead(world, id), "天") +
        line("共读了", minutesRead(world, id), "分钟") +
        line("书友", world.number("SELECT count(*) FROM follows WHERE userId = ?", {id}), "位") +
        line("等级", levelOf(user.number("experience")), "级");
    const QString name = user.text("nickName"), motto = "读过的书，都会成为你的一部分";
    // The link names the user of the page, so those who open it see his figures and not their own.
    const QJsonObject share{{"shareUrl", served(call.request.path) + "?pubCustId=" + pubId(id)},
                            {"shareDesc", motto}};
    return markup::page(
        "阅历数据",
        markup::hero("topic", id == call.user() ? "我的阅历" : name + "的阅历", motto) +
            markup::section("一路走来", "<table>" + figures + "</table>") +
            (books.isEmpty() ? "" : markup::section("最近收藏", markup::covers(books.mid(0, 6)))),
        markup::atOnce("getShareInfo", share));
}
}
