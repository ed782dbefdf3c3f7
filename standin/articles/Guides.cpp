/*
 * Publishes a member's guide as an article of type Guide, after checking its words, its books and
 * its channel, and answers with the reward and the new id.
 */
#include "standin/Topic.h"
#include "standin/articles/Articles.h"
#include "standin/posts/Publishing.h"
#include "standin/wallet/Wallet.h"

namespace standin {
STANDIN_ACTION(publishStrategy) {
    const qint64 user = call.member();
    const QString title = call.text("title"), content = call.text("content");
    refuseForbiddenWords(title + '\n' + content);
    QStringList books;
    // Empty parts are not skipped here: an empty mediaIds gives one part that reads as 0, finds no
    // book and is refused. One unknown id refuses the whole guide before anything is stored.
    for (const QString& id : call.text("mediaIds").split(',')) {
        if (!world.find("books", id.toLongLong())) refuse(Status::Gone, "只能推荐书城里有的书");
        books << QString::number(id.toLongLong());
    }
    // Without cId the guide goes to the user's channel with the lowest id.
    const qint64 channel = call.has("cId")
                               ? call.ownRow("channels", "cId").number("id")
                               : world.number("SELECT min(id) FROM channels WHERE userId = ?", {user});
    const qint64 guide = publish(call, "articles",
                                 {{"type", int(ArticleType::Guide)},
                                  {"channelId", channel},
                                  {"userId", user},
                                  {"title", title},
                                  {"content", content},
                                  {"books", books.join(',')}});
    return joined(rewardOnce(call, 10, 5, "发布攻略"), {{"digestId", QString::number(guide)}});
}
}
