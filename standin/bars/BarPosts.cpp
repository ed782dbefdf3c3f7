/*
 * Lists the posts of a bar and takes new ones. The list has two uses: with a barId it pages
 * through the bar by time, without one it gives a few posts for a book's page. Sharing stores the
 * post through publish, which also handles revisions, and announces it only when it is new.
 */
#include "standin/Topic.h"
#include "standin/bars/Bars.h"
#include "standin/notices/Updates.h"
#include "standin/posts/Posts.h"
#include "standin/posts/Publishing.h"
#include "standin/reading/ReadBook.h"

namespace standin {
namespace {
// For a book's page: the bar that its editions share, with its best posts.
QJsonObject bestPostsOfBook(Call& call) {
    const Row bar = barOfBook(call.world, readBookId(call, "objectId"));
    if (!bar) return {};
    // Here isTop sorts ascending, so pinned posts come last and appear only when the bar has fewer
    // than three others. Among the rest the wonderful ones lead, then the most viewed.
    const Rows posts = call.world.rows("SELECT * FROM posts WHERE barId = ? "
                                       "ORDER BY isTop, isWonderful DESC, browseCount DESC LIMIT 3",
                                       {bar.number("id")});
    return {{"barInfo", barJson(call, bar)}, {"articleList", call.list(posts, postJson)}};
}
}

// The pinned posts lead the first page; the others follow by the time of their last change.
STANDIN_ACTION(queryArticleListV2) {
    if (!call.has("barId")) return bestPostsOfBook(call);
    // A post never changed, with changed null or 0, counts by its creation. The time 0 asks for
    // the first page; a later page passes a time and gets only unpinned posts before it, so the
    // pinned ones aren't repeated.
    const Rows posts =
        world.rows("SELECT *, coalesce(nullif(changed, 0), created) AS latest FROM posts "
                   "WHERE barId = ?1 AND (?2 = 0 OR (NOT isTop AND latest < ?2)) "
                   "ORDER BY isTop DESC, latest DESC, id DESC LIMIT 50",
                   {call.row("bars", "barId").number("id"), call.number("lastModifiedDateMsec", 0)});
    return {{"articleList", call.list(posts, postJson)}, {"systemDate", QString::number(world.now())}};
}

STANDIN_ACTION(shareToBar) {
    const qint64 user = call.member();
    refuseForbiddenWords(call.text("content", ""));
    QVariantMap post{{"barId", call.row("bars", "barId").number("id")},
                     {"userId", user},
                     {"type", call.numberIn("articleType", PostType::SharedBook, 50)},
                     {"title", call.text("title", "")},
                     {"content", call.text("content", "")},
                     {"pictures", call.text("imgUrls", "")},
                     {"changed", world.now()}};
    // The optional fields enter the map only when they were sent; otherwise the columns are not
    // mentioned to publish at all.
    if (call.has("saleID")) post["saleId"] = call.number("saleID");
    for (const char* field : {"shareSourceId", "bookType", "sourceChannelId", "targetSource",
                              "specialTopicName", "specialTopicUrl"})
        if (call.has(field)) post[field] = call.text(field);
    const qint64 id = publish(call, "posts", post);
    // A revision is not announced a second time.
    if (!call.isRevision()) tellOfPost(world, id);
    return {{"mediaDigestId", QString::number(id)}};
}
}
