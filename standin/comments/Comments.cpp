/*
 * Stores comments, replies and praises in two tables, and turns a stored comment into the JSON of
 * an answer. newComment works out where a reply belongs in its group, and addComment merges in
 * further columns and inserts the row. The counts and the look for an earlier praise go by the
 * target's id and leave its source aside. commentJson depends on who asks, since viewersRights
 * adds what the viewer may do to the data of the comment and its writer.
 */
#include "standin/comments/Comments.h"

#include "standin/Topic.h"
#include "standin/bars/Bars.h"
#include "standin/users/Users.h"

namespace standin {
// A reply has its group's top comment as `parentId`. `replyUserId` is set only in a reply to a reply.
// `pictures` are addresses joined with ";".
STANDIN_TABLE(comments, "id INTEGER PRIMARY KEY, targetSource INTEGER, targetId INTEGER, userId INTEGER, "
                        "content TEXT, pictures TEXT DEFAULT '', parentId INTEGER DEFAULT 0, "
                        "replyCommentId INTEGER DEFAULT 0, replyUserId INTEGER DEFAULT 0, "
                        "isTop INTEGER DEFAULT 0, isWonderful INTEGER DEFAULT 0, "
                        "isAnonymous INTEGER DEFAULT 0, deviceType TEXT DEFAULT '', created INTEGER")
STANDIN_TABLE(praises, "id INTEGER PRIMARY KEY, targetSource INTEGER, targetId INTEGER, userId INTEGER, "
                       "created INTEGER, UNIQUE (targetSource, targetId, userId)")
STANDIN_POSSESSION(praises)

namespace {
// The post is looked up when the request has a token and the comment belongs to a post. Otherwise
// `post` is an empty row, and `post &&` makes both rights false before a column is read, which
// would be a fault in an empty row.
QJsonObject viewersRights(Call& call, const Row& comment) {
    const qint64 viewer = call.viewer();
    const bool isOnPost = comment.number("targetSource") == TargetSource::Post;
    const Row post = viewer && isOnPost ? call.world.find("posts", comment.number("targetId")) : Row();
    return {{"isPostCreator", post && post.number("userId") == viewer},
            {"isHaveAllPermission", post && masterOf(call.world, post.number("barId")) == viewer},
            {"isHaveNoPermission", false}};
}
}

// Groups are one level deep: an answer to a reply joins the reply's group and doesn't open one of
// its own. Say comment 5 has the reply 8 by user 3. An answer to 5 gets parentId 5, replyCommentId
// 5 and replyUserId 0; an answer to 8 gets parentId 5, replyCommentId 8 and replyUserId 3.
QVariantMap newComment(Target target, qint64 user, const QString& content, const Row& answered) {
    QVariantMap columns{
        {"targetSource", target.source}, {"targetId", target.id}, {"userId", user}, {"content", content}};
    // A top comment leaves the reply columns to the table's defaults, which are 0.
    if (!answered) return columns;
    // Without this, a reply could land in a group that belongs to another target, and would be
    // counted for a target where its parent isn't found.
    if (answered.number("targetId") != target.id) refuse(Status::BadParameter, "要回复的评论不在这里");
    const bool answersReply = answered.flag("parentId");
    columns["parentId"] = answered.number(answersReply ? "parentId" : "id");
    columns["replyCommentId"] = answered.number("id");
    columns["replyUserId"] = answersReply ? answered.number("userId") : 0;
    return columns;
}

qint64 addComment(World& world, Target target, qint64 user, const QString& content, const Row& answered,
                  const QVariantMap& more) {
    QVariantMap columns = newComment(target, user, content, answered);
    // A column that stands in both takes its value from `more`.
    columns.insert(more);
    return world.insert("comments", columns);
}

qint64 commentCount(World& world, Target target) {
    return world.number("SELECT count(*) FROM comments WHERE targetId = ?", {target.id});
}

QJsonObject commentJson(Call& call, const Row& comment) {
    const QJsonObject writer = userJson(call.world, comment.number("userId"));
    QJsonObject json{{"commentId", comment.text("id")},
                     {"commentParentId", comment.text("parentId")},
                     {"replyCommentId", comment.text("replyCommentId")},
                     {"replyId", "0"},
                     {"targetId", comment.text("targetId")},
                     {"targetSource", comment.text("targetSource")},
                     {"content", comment.text("content")},
                     {"imagesUrls", comment.text("pictures")},
                     {"userId", writer["pubCustId"]},
                     {"commentImg", writer["custImg"]},
                     {"nickName1", writer["nickName"]},
                     {"nickName2", ""},
                     {"userBaseInfo", writer},
                     {"createDate", comment.text("created")},
                     {"lastModifiedDate", comment.text("created")},
                     {"deviceType", comment.text("deviceType")},
                     {"isAnonymous", comment["isAnonymous"]},
                     {"isTop", comment["isTop"]},
                     {"isWonderful", comment["isWonderful"]},
                     {"isDelete", 0},
                     {"status", 1},
                     {"up", 0},
                     {"remark", ""}};
    // In a top comment and in a direct reply `replyUserId` is 0, and "replyId" and "nickName2"
    // keep the values set above. In a reply to a reply, joined overwrites both and adds the
    // answered user.
    if (comment.flag("replyUserId")) {
        const QJsonObject answered = userJson(call.world, comment.number("replyUserId"));
        json = joined(json, {{"replyId", answered["pubCustId"]},
                             {"nickName2", answered["nickName"]},
                             {"replyUserBaseInfo", answered}});
    }
    return joined(json, viewersRights(call, comment));
}

// Gives one column with its new value: "top" gives isTop 1, "cancelTop" gives isTop 0. Unknown
// actions are refused before the last line, so a 0 for isWonderful there can come from
// "cancelWonderful" alone.
QVariantMap markAskedFor(Call& call) {
    const QString action = call.text("actionType");
    if (action == "top" || action == "cancelTop") return {{"isTop", int(action == "top")}};
    if (action != "wonderful" && action != "cancelWonderful") refuse(Status::BadParameter, "没有这种操作");
    return {{"isWonderful", int(action == "wonderful")}};
}

// Looks before it inserts, as the table's UNIQUE has room for one row per source, target and user.
// The look is stricter than that: a praise of the same target under another source counts as well.
bool addPraise(World& world, Target target, qint64 user) {
    if (hasPraised(world, target, user)) return false;
    world.insert("praises", {{"targetSource", target.source}, {"targetId", target.id}, {"userId", user}});
    return true;
}

bool hasPraised(World& world, Target target, qint64 user) {
    return world.has("SELECT 1 FROM praises WHERE targetId = ? AND userId = ?", {target.id, user});
}

qint64 praiseCount(World& world, Target target) {
    return world.number("SELECT count(*) FROM praises WHERE targetId = ?", {target.id});
}
}
