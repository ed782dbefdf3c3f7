/*
 * Turns one person's deed into a custom message for the person it concerns. For comments, praise
 * and marked posts the writing is looked up by its id, the deed and its doer are put into JSON,
 * and tellAnother drops the message when the receiver is also the doer. tellOfFollower gets both
 * people as ids, without a call, and sends directly.
 */
#include "standin/messaging/Notices.h"

#include "standin/articles/Articles.h"
#include "standin/messaging/Custom.h"
#include "standin/users/Users.h"

namespace standin {
namespace {
// A post or an article.
struct Writing {
    bool isPost = false;
    qint64 author = 0;
    qint64 source = 0;
    QJsonObject json;

    // The event "comment" becomes "bar_post_comment" for a post and "article_post_comment" for an
    // article.
    QString type(const QString& event) const { return (isPost ? "bar_post_" : "article_post_") + event; }
    QString noun() const { return isPost ? "贴子" : "文章"; }
};

// Callers have only an id, so posts are searched first and articles only when no post has it. The
// result is empty when neither has. The content is an extract of at most 100 characters.
std::optional<Writing> writingWithId(World& world, qint64 id) {
    const Row post = world.find("posts", id), row = post ? post : world.find("articles", id);
    if (!row) return std::nullopt;
    return Writing{
        bool(post),
        row.number("userId"),
        post ? qint64(TargetSource::Post) : targetOfArticle(row.number("type"), id).source,
        {{"mediaDigestId", id}, {"title", row["title"]}, {"content", row.text("content").left(100)}}};
}

QJsonObject toldCommentJson(Call& call, const Row& comment) {
    QJsonObject json{{"commentId", comment.text("id")},
                     {"targetId", comment.text("targetId")},
                     {"targetSource", comment.text("targetSource")},
                     {"content", comment["content"]},
                     {"nickName1", "匿名书友"}};
    // An anonymous comment ends here: the message carries the general name and nothing by which
    // the receiver could find the writer, neither id nor picture.
    if (comment.flag("isAnonymous")) return json;
    const QJsonObject writer = userJson(call.world, comment.number("userId"));
    return joined(json, {{"nickName1", writer["nickName"]},
                         {"commentImg", writer["custImg"]},
                         {"userId", writer["pubCustId"]},
                         {"userBaseInfo", writer}});
}

void tellAnother(Call& call, qint64 user, const QString& type, const QJsonObject& fields) {
    // A user of 0 stands for nobody. The doer is the member who makes the call.
    if (user && user != call.member()) sendCustom(call.world, user, type, fields);
}
}

void tellOfFollower(World& world, qint64 followed, qint64 follower) {
    const QJsonObject person =
        joined(userJson(world, follower), {{"imAccount", imAccountOf(follower)},
                                           {"relationShip", relationOf(world, followed, follower)},
                                           {"createDateLong", QString::number(world.now())}});
    sendCustom(world, followed, "book_friend", {{"content", "关注了你"}, {"bookFriend", person}});
}

void tellOfComment(Call& call, qint64 id) {
    const Row comment = call.world.get("comments", id);
    const auto writing = writingWithId(call.world, comment.number("targetId"));
    // A comment on anything but a post or an article tells nobody.
    if (!writing) return;
    QJsonObject fields{{"content", comment["content"]},
                       {"articleVo", writing->json},
                       {"commentVo", toldCommentJson(call, comment)}};
    const Row answered = call.world.find("comments", comment.number("replyCommentId"));
    // A comment that answers no other goes to the author of the writing. One that does goes only
    // to the person answered: if B answers A's comment under C's post, A gets
    // "bar_post_comment_reply" and C gets nothing.
    if (!answered) return tellAnother(call, writing->author, writing->type("comment"), fields);
    // What was answered, and by whom.
    fields["replyCommentVo"] =
        joined(toldCommentJson(call, answered),
               {{"userId", toldCommentJson(call, comment).value("userId").toString()}});
    // The "userId" set within replyCommentVo is that of the new comment's writer, not of the one
    // answered, and is an empty text when the new comment is anonymous.
    tellAnother(call, answered.number("userId"), writing->type("comment_reply"), fields);
}

void tellOfPraise(Call& call, qint64 target) {
    const auto writing = writingWithId(call.world, target);
    if (!writing) return;
    const QJsonObject person = userJson(call.world, call.member());
    // The one who praises goes out twice: whole in praiseVo, and in commentVo as name and picture
    // under the keys that comments use.
    const QJsonObject praise{{"targetId", target},
                             {"targetSource", writing->source},
                             {"encyptUserId", person["pubCustId"]},
                             {"userBaseInfo", person}};
    tellAnother(
        call, writing->author, writing->type("prize"),
        {{"content", "赞了你的" + writing->noun()},
         {"articleVo", writing->json},
         {"praiseVo", praise},
         {"commentVo", QJsonObject{{"nickName1", person["nickName"]}, {"commentImg", person["custImg"]}}}});
}

void tellOfMarkedPost(Call& call, const Row& post) {
    const QString action = call.text("actionType");
    // Other actions on a post are passed over in silence. Below, "top" becomes "bar_post_top" and
    // "wonderful" becomes "bar_post_best".
    if (action != "top" && action != "wonderful") return;
    // The post must still be in its table, since its writing is used without a test for an empty
    // result.
    tellAnother(call, post.number("userId"), action == "top" ? "bar_post_top" : "bar_post_best",
                {{"content", action == "top" ? "置顶了你的贴子" : "把你的贴子设为精华"},
                 {"article", writingWithId(call.world, post.number("id"))->json},
                 {"barHost", userJson(call.world, call.member())}});
}
}
