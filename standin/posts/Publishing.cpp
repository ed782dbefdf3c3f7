/*
 * Puts a user's writing into the tables. publishArticle refuses empty posts and forbidden words
 * before anything is stored, then writes through publish, which decides whether a repeated call
 * may still change the earlier row.
 */
#include "standin/posts/Publishing.h"

#include "standin/Topic.h"
#include "standin/activities/Activities.h"
#include "standin/notices/Updates.h"
#include "standin/posts/Posts.h"
#include "standin/wallet/Wallet.h"

namespace standin {
void refuseForbiddenWords(const QString& text) {
    constexpr int forbiddenWords = 25038;
    QStringList words{"代开发票", "刷单", "盗版"};
    // Keeps the words that do occur, so the refusal names all of them at once.
    words.removeIf([&](const QString& word) { return !text.contains(word); });
    if (!words.isEmpty())
        refuse(forbiddenWords, "内容含有敏感词，请修改后再发表", {{"isIllegalWords", words.join(';')}});
}

qint64 publish(Call& call, const QString& table, const QVariantMap& columns) {
    // Only what others did counts as an answer: replies for a comment; comments, praises, votes
    // and joined activities for a post.
    const char* const answers =
        table == "comments" ? "SELECT 1 FROM comments WHERE ?1 IN (parentId, replyCommentId) AND userId != ?2"
                            : "SELECT 1 FROM comments WHERE targetId = ?1 AND userId != ?2 "
                              "UNION SELECT 1 FROM praises WHERE targetId = ?1 AND userId != ?2 "
                              "UNION SELECT 1 FROM votes WHERE postId = ?1 AND userId != ?2 "
                              "UNION SELECT 1 FROM activityMembers JOIN activities ON "
                              "activityId = activities.id WHERE postId = ?1 AND userId != ?2";
    // Once others have answered, the earlier row is forgotten, so that call.make writes a new one
    // and the answered text stays as they saw it.
    if (call.isRevision() && call.world.has(answers, {call.made.id, call.viewer()}))
        call.made = {}, call.earlier = {};
    return call.make(table, columns);
}

STANDIN_ACTION(publishArticle) {
    const qint64 user = call.member();
    const QString title = call.text("title", ""), content = call.text("content", "");
    const QString pictures = call.text("imgUrls", "");
    if ((title + content + pictures).isEmpty()) refuse(Status::BadParameter, "贴子不能是空的");
    // The line break keeps the end of the title and the start of the content from forming a
    // forbidden word together.
    refuseForbiddenWords(title + '\n' + content);
    const qint64 post = publish(call, "posts",
                                {{"barId", call.row("bars", "barId")["id"]},
                                 {"userId", user},
                                 {"title", title},
                                 {"content", content},
                                 {"pictures", pictures},
                                 {"changed", world.now()}});
    if (call.number("articleType", 0) == PostType::Activity) publishActivity(call, post);
    // A revised post isn't announced a second time.
    if (!call.isRevision()) tellOfPost(world, post);
    return joined(rewardOnce(call, 5, 2, "发贴"), {{"mediaDigestId", QString::number(post)}});
}
}
