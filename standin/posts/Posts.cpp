/*
 * Keeps the table of posts and turns its rows into JSON. postJson builds the common fields and
 * adds those of an activity, a vote or a shared thing, depending on the type. listedPostJson and
 * postPageJson both start from its result, so a field added there reaches lists and pages alike.
 */
#include "standin/posts/Posts.h"

#include "standin/Topic.h"
#include "standin/activities/Activities.h"
#include "standin/bars/Bars.h"
#include "standin/collections/StoreUps.h"
#include "standin/comments/Comments.h"
#include "standin/posts/Votes.h"
#include "standin/users/Users.h"

namespace standin {
// `content` is plain text, `pictures` are addresses joined with ",". The columns from `shareSourceId` on tell
// what a post shares, those from `deadline` on are a vote's.
STANDIN_TABLE(posts, "id INTEGER PRIMARY KEY, barId INTEGER, userId INTEGER, type INTEGER DEFAULT 33, "
                     "title TEXT DEFAULT '', content TEXT DEFAULT '', pictures TEXT DEFAULT '', "
                     "isTop INTEGER DEFAULT 0, isWonderful INTEGER DEFAULT 0, isResolve INTEGER DEFAULT 0, "
                     "browseCount INTEGER DEFAULT 0, created INTEGER, changed INTEGER, "
                     "shareSourceId TEXT, saleId INTEGER, bookType INTEGER, sourceChannelId INTEGER, "
                     "targetSource INTEGER, specialTopicName TEXT, specialTopicUrl TEXT, "
                     "deadline INTEGER DEFAULT 0, isAnonymous INTEGER DEFAULT 0, "
                     "maxSelectionCount INTEGER DEFAULT 0, voteArticleType INTEGER DEFAULT 0")

namespace {
// Counted in Unicode code points, not in the UTF-16 units of QString.
constexpr size_t remarkLength = 60;

// Skipping empty parts matters: an empty column would otherwise give one picture without address.
QStringList picturesOf(const Row& post) { return post.text("pictures").split(',', Qt::SkipEmptyParts); }

// 0 is a post without pictures, 1 one with pictures and words, 2 one of pictures alone.
int cardTypeOf(const Row& post) {
    if (picturesOf(post).isEmpty()) return 0;
    return post.text("title").isEmpty() && post.text("content").isEmpty() ? 2 : 1;
}

// Line breaks and runs of spaces become single spaces first. The cut is made in UTF-32, so it
// can't split a character outside the basic plane. A text of 60 characters stays whole; one of 61
// keeps 60 at most and gets the ellipsis.
QString remarkOf(const Row& post) {
    const std::u32string text = post.text("content").simplified().toStdU32String();
    const QString beginning = QString::fromStdU32String(text.substr(0, remarkLength));
    return text.size() > remarkLength ? beginning.trimmed() + "…" : beginning;
}

// Columns with empty text are left out, so a post that shares nothing adds no fields.
QJsonObject sharedFields(const Row& post) {
    QJsonObject fields;
    for (const char* column : {"shareSourceId", "saleId", "bookType", "sourceChannelId", "targetSource",
                               "specialTopicName", "specialTopicUrl"})
        if (!post.text(column).isEmpty()) fields[column] = post[column];
    return fields;
}
}

QJsonObject postJson(Call& call, const Row& post) {
    World& world = call.world;
    const qint64 id = post.number("id"), bar = post.number("barId"), viewer = call.viewer();
    // A bar without a master gives 0, which is sent as an empty text rather than as an id.
    const qint64 master = masterOf(world, bar);
    const Target target{TargetSource::Post, id};
    // The time of the last change falls back to that of creation when the post has none.
    const QJsonObject json{{"mediaDigestId", id},
                           {"type", post["type"]},
                           {"postType", post["type"]},
                           {"cardType", cardTypeOf(post)},
                           {"barId", post.text("barId")},
                           {"barName", world.text("SELECT name FROM bars WHERE id = ?", {bar})},
                           {"barHostCustId", master ? pubId(master) : ""},
                           {"userBaseInfo", userJson(world, post.number("userId"))},
                           {"title", post.text("title")},
                           {"content", post.text("content")},
                           {"cardRemark", remarkOf(post)},
                           {"imgList", QJsonArray::fromStringList(picturesOf(post))},
                           {"createDateLong", post["created"]},
                           {"lastModifiedDateMsec", post[post.flag("changed") ? "changed" : "created"]},
                           {"isTop", post["isTop"]},
                           {"isWonderful", post["isWonderful"]},
                           {"isResolve", post["isResolve"]},
                           {"browseCount", post["browseCount"]},
                           {"commentNum", commentCount(world, target)},
                           {"praiseNum", praiseCount(world, target)},
                           {"isPraise", int(hasPraised(world, target, viewer))},
                           {"isStoreUp", int(isStoredUp(world, viewer, "post", id))}};
    // Returns before the choice below, so an activity carries neither vote fields nor shared ones.
    if (post.number("type") == PostType::Activity)
        return joined(json, {{"planActivityInfo", activityJson(call, activityOfPost(world, id))}});
    // A vote's sharing columns are not sent, even if they are filled.
    return joined(json, isVote(post) ? voteFields(call, post) : sharedFields(post));
}

QJsonObject listedPostJson(Call& call, const Row& post) {
    QJsonObject json = postJson(call, post);
    // At most three, named smallPic1Path to smallPic3Path; the full list remains in imgList.
    const QStringList pictures = picturesOf(post).mid(0, 3);
    for (int index = 0; index < pictures.size(); index++)
        json[QString("smallPic%1Path").arg(index + 1)] = pictures[index];
    // The count is lifted out of voteInfo, which voteFields has put into the JSON above.
    if (isVote(post)) json["voteCount"] = json.value("voteInfo")["voteCount"];
    // Counts are copied from the JSON under their second names, which saves asking the database
    // again and keeps both equal.
    return joined(json, {{"digestId", post.text("id")},
                         {"postId", post.text("id")},
                         {"from", "书吧"},
                         {"barImgUrl",
                          call.world.text("SELECT picture FROM bars WHERE id = ?", {post.number("barId")})},
                         {"remark", remarkOf(post)},
                         {"isDel", 0},
                         {"isShow", 1},
                         {"commentCount", json.value("commentNum")},
                         {"praiseCount", json.value("praiseNum")}});
}

QJsonObject postPageJson(Call& call, const Row& post) {
    QString body;
    // Each line that isn't empty becomes a paragraph. It is escaped first, so a "<" typed by a
    // user shows as that character and doesn't open a tag.
    for (const QString& paragraph : post.text("content").split('\n', Qt::SkipEmptyParts))
        body += "<p>" + paragraph.toHtmlEscaped() + "</p>";
    // Escaping covers quotation marks too, which would otherwise end the attribute early.
    for (const QString& picture : picturesOf(post))
        body += "<p><img src=\"" + picture.toHtmlEscaped() + "\"/></p>";
    // The HTML takes the place of the plain content that postJson has set.
    return joined(postJson(call, post), {{"content", body}});
}
}
