/*
 * Serves a post's own page and lets it be marked or deleted. Each action gets the post through
 * postAskedFor, which refuses if it is gone. Marking is for the master of the bar, deleting also
 * for the writer.
 */
#include "standin/Topic.h"
#include "standin/activities/Activities.h"
#include "standin/bars/Bars.h"
#include "standin/comments/Comments.h"
#include "standin/messaging/Notices.h"
#include "standin/posts/Posts.h"

namespace standin {
STANDIN_TABLE(postReads, "postId INTEGER, userId INTEGER, created INTEGER, PRIMARY KEY (postId, userId)")

namespace {
Row postAskedFor(Call& call) {
    constexpr int postWasDeleted = 25027;
    const Row post = call.world.find("posts", call.number("mediaDigestId"));
    if (!post) refuse(postWasDeleted, "贴子已被删除");
    return post;
}

// Who asks again soon, as the page does after a vote, is still reading.
void countRead(Call& call, qint64 post) {
    World& world = call.world;
    const qint64 reader = call.viewer();
    // Reader 0 never matches, so such reads all count. For others the 30 minutes run from the last
    // counted read, as a repeat returns before the row is replaced.
    if (world.has("SELECT 1 FROM postReads WHERE postId = ? AND userId = ? AND userId AND created > ?",
                  {post, reader, world.minutesAgo(30)}))
        return;
    world.replace("postReads", {{"postId", post}, {"userId", reader}});
    world.run("UPDATE posts SET browseCount = browseCount + 1 WHERE id = ?", {post});
}

bool isMasterOver(Call& call, const Row& post) {
    return masterOf(call.world, post.number("barId")) == call.member();
}
}

STANDIN_ACTION(queryArticleInfoV2) {
    // Counted before the post is read, so the page already includes this visit.
    countRead(call, call.number("mediaDigestId"));
    return {{"article", postPageJson(call, postAskedFor(call))},
            {"systemDate", QString::number(world.now())}};
}

STANDIN_ACTION(topAndWonderful) {
    const Row post = postAskedFor(call);
    if (!isMasterOver(call, post)) refuse(Status::Forbidden, "只有吧主可以这样做");
    world.update("posts", post.number("id"), markAskedFor(call));
    // The row was read before the update and still holds the old marks.
    tellOfMarkedPost(call, post);
    return {};
}

STANDIN_ACTION(delArticle) {
    const Row post = postAskedFor(call);
    const qint64 id = post.number("id");
    if (post.number("userId") != call.member() && !isMasterOver(call, post))
        refuse(Status::Forbidden, "不能删除别人的贴子");
    // What hangs on the post is removed with it, or it would be left pointing to nothing.
    world.remove("posts", id);
    removeActivityOfPost(world, id);
    world.run("DELETE FROM comments WHERE targetId = ?", {id});
    world.run("DELETE FROM praises WHERE targetId = ?", {id});
    world.run("DELETE FROM storeUps WHERE type = 'post' AND targetId = ?", {id});
    return {{"mediaDigestId", id}};
}
}
