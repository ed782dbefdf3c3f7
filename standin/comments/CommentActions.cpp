/*
 * Handles comments on posts and articles: listing, adding, deleting, marking and praising them,
 * and also takes reports. Comments and replies share one table, where a parentId of 0 marks a
 * comment that answers no other. Lists go out as groups, each a comment followed by its first
 * replies. Actions that change something check first and refuse by throwing, so notices and
 * rewards come only after the change has worked.
 */
#include "standin/Topic.h"
#include "standin/articles/Articles.h"
#include "standin/bars/Bars.h"
#include "standin/comments/Comments.h"
#include "standin/messaging/Notices.h"
#include "standin/posts/Publishing.h"
#include "standin/wallet/Wallet.h"

namespace standin {
STANDIN_TABLE(reports, "id INTEGER PRIMARY KEY, userId INTEGER, reportType TEXT, targetType TEXT, "
                       "targetId TEXT, targetContent TEXT, created INTEGER")

namespace {
constexpr int commentsOnAPage = 20;
constexpr int repliesOnAPage = 10;
// A negative LIMIT means no limit in SQLite.
constexpr int allReplies = -1;

Target targetAskedFor(Call& call) { return {call.number("targetSource"), call.number("targetId")}; }

// The oldest replies come first, so a limit cuts off the newest.
Rows repliesTo(World& world, qint64 comment, int most) {
    return world.rows("SELECT * FROM comments WHERE parentId = ? ORDER BY id LIMIT ?", {comment, most});
}

// The first page has all pinned comments, and never ends with one of them while there are others: its last
// comment is the cursor.
Rows commentsAfter(World& world, qint64 target, qint64 cursor) {
    // A cursor of 0 asks for the first page. Later pages leave out the pinned comments, which have
    // been sent already.
    const QString comments = "SELECT * FROM comments WHERE targetId = ? AND parentId = 0 AND ";
    const Rows pinned = cursor ? Rows() : world.rows(comments + "isTop ORDER BY id DESC", {target});
    // Pinned comments use up room on the first page: 3 of them leave 17 others, while 25 would
    // leave -5, which becomes 1 so that the page can end with an ordinary comment. The following
    // pages have 20, with ids below the cursor.
    return pinned + world.rows(comments + "NOT isTop AND (?2 = 0 OR id < ?2) ORDER BY id DESC LIMIT ?3",
                               {target, cursor, std::max(1, commentsOnAPage - int(pinned.size()))});
}

// The author of a post and the master of its bar look after its comments.
bool looksAfter(Call& call, const Row& comment) {
    const Row post = call.world.find("posts", comment.number("targetId"));
    const qint64 user = call.member();
    // An article is looked for first, and if there is one, its author alone decides.
    if (const Row article = call.world.find("articles", comment.number("targetId")))
        return authorOfArticle(call.world, article) == user;
    return post && (post.number("userId") == user || masterOf(call.world, post.number("barId")) == user);
}

// Comments have a status of their own for forbidden words, so the refusal is caught and thrown
// again with that number, keeping its message and data.
void refuseForbiddenComment(const QString& text) {
    constexpr int illegalWords = 40003;
    try {
        refuseForbiddenWords(text);
    } catch (const Refusal& refusal) {
        refuse(illegalWords, refusal.message, refusal.data);
    }
}

// The id is looked up in both tables whatever the source says; the source only chooses the
// wording.
void refuseIfDeleted(World& world, const Target& target) {
    if (world.find("posts", target.id) || world.find("articles", target.id)) return;
    refuse(Status::Gone, target.source == TargetSource::Post ? "贴子已被删除" : "文章已被删除");
}

QJsonObject storedCommentJson(Call& call, const Row& comment) {
    // Counts all replies, not just the ten that a list shows.
    const qint64 replies = repliesTo(call.world, comment.number("id"), allReplies).size();
    return joined(
        commentJson(call, comment),
        {{"commentNum", replies}, {"barlevel", 0}, {"channelowner", 0}, {"macAddr", ""}, {"ipAddr", ""}});
}
}

STANDIN_ACTION(getCommentListV2) {
    QJsonArray groups;
    for (const Row& comment : commentsAfter(world, call.number("targetId"), call.number("commentId", 0))) {
        // The comment must stand first in its group, as nothing else sets it apart from the
        // replies. The id of the last group's comment is the cursor for the next page.
        const Rows group = Rows{comment} + repliesTo(world, comment.number("id"), repliesOnAPage);
        groups.append(call.list(group, commentJson));
    }
    const QString now = QString::number(world.now());
    return {{"commentList", groups}, {"currentDate", now}, {"systemDate", now}};
}

STANDIN_ACTION(getCommentReplyList) {
    const Rows replies = repliesTo(world, call.row("comments", "commentId").number("id"), allReplies);
    return {{"commentReplyList", call.list(replies, commentJson)}};
}

STANDIN_ACTION(addComment) {
    const qint64 user = call.member();
    const Target target = targetAskedFor(call);
    refuseIfDeleted(world, target);
    const QString content = call.text("content");
    refuseForbiddenComment(content);

    const qint64 answeredId = call.number("replyCommentId", 0), parentId = call.number("commentParentId", 0);
    // The comment answered directly goes before the parent when both are given. With neither, both
    // ids are 0 and this is a comment of its own; an id that finds nothing is refused below.
    const Row answered = world.find("comments", answeredId ? answeredId : parentId);
    if ((answeredId || parentId) && !answered) refuse(Status::Gone, "要回复的评论已被删除");
    QVariantMap columns = newComment(target, user, content, answered);
    columns.insert({{"pictures", call.text("images", "")},
                    {"isAnonymous", int(call.number("isAnonymous", 0) != 0)},
                    {"deviceType", call.text("deviceType", "")}});
    const qint64 comment = publish(call, "comments", columns);
    // A revision of a comment is not announced again.
    if (!call.isRevision()) tellOfComment(call, comment);
    return joined(rewardOnce(call, 2, 1, "评论"),
                  {{"commentId", QString::number(comment)}, {"commentNum", commentCount(world, target)}});
}

STANDIN_ACTION(delComment) {
    const Row comment = call.row("comments", "commentId");
    // The writer is tested first, so whoever deletes a comment of their own needs no rights over
    // the post or article.
    if (comment.number("userId") != call.member() && !looksAfter(call, comment))
        refuse(Status::Forbidden, "不能删除别人的评论");
    // Replies go with their comment, since lists reach them only through it.
    world.run("DELETE FROM comments WHERE id = ?1 OR parentId = ?1", {comment.number("id")});
    return {};
}

STANDIN_ACTION(topAndWonderfulComment) {
    const Row comment = call.row("comments", "commentId");
    if (!looksAfter(call, comment)) refuse(Status::Forbidden, "只有楼主和吧主可以这样做");
    world.update("comments", comment.number("id"), markAskedFor(call));
    // The row is read again, because `comment` still holds the marks from before the update.
    return {{"commentVo", storedCommentJson(call, call.row("comments", "commentId"))},
            {"currentDate", QString::number(world.now())}};
}

STANDIN_ACTION(praiseComment) {
    constexpr int praisedBefore = 40010;
    const Target target = targetAskedFor(call);
    // Fails when this user has praised the target before, which keeps a repeated call from
    // bringing another notice and another reward.
    if (!addPraise(world, target, call.member())) refuse(praisedBefore, "您已赞过");
    tellOfPraise(call, target.id);
    return joined(reward(world, call.member(), 1, 0, "点赞"), {{"praise", praiseCount(world, target)}});
}

STANDIN_ACTION(addReport) {
    world.insert("reports", {{"userId", call.viewer()},
                             {"reportType", call.text("reportType")},
                             {"targetType", call.text("targetType")},
                             {"targetId", call.text("targetId")},
                             {"targetContent", call.text("targetContent", "")}});
    return {};
}
}
