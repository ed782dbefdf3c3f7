/*
 * Publishes votes, takes the choices of users and lists who voted, and seeds the vote of the
 * activity. A new vote is checked completely before the post is stored, and its options follow
 * under the id the post got. Choosing and listing both start at votePost, which turns away posts
 * of other types, and then rely on the rules in Votes.h for votes left and for anonymity.
 */
#include "standin/Topic.h"
#include "standin/notices/Updates.h"
#include "standin/posts/Posts.h"
#include "standin/posts/Publishing.h"
#include "standin/posts/Votes.h"
#include "standin/users/People.h"
#include "standin/users/Users.h"
#include "standin/wallet/Wallet.h"

namespace standin {
namespace {
// Options that were left blank don't count.
QList<QJsonValue> filledOptions(const QJsonValue& vote) {
    // An image vote needs a picture for each option and any other type a text, so the caller has
    // to check the type first. The limits apply to what is left: twelve options with three blank
    // ones are nine and pass.
    const char* needed = vote["type"].toInt() == PostType::ImageVote ? "imageUrl" : "itemDesc";
    QList<QJsonValue> options;
    for (const QJsonValue option : vote["items"].toArray())
        if (!option[needed].toString().isEmpty()) options << option;
    if (options.size() < 2 || options.size() > 10) refuse(Status::BadParameter, "投票需要2到10个选项");
    return options;
}

// Other types of posts have no options, so both actions below get their post here.
Row votePost(Call& call) {
    const Row post = call.row("posts", "mediaDigestId");
    if (!isVote(post)) refuse(Status::BadParameter, "这不是投票贴");
    return post;
}
}

STANDIN_ACTION(publishVoteArticle) {
    const qint64 user = call.member();
    const QJsonValue vote = call.json("param");
    const int type = vote["type"].toInt();
    const qint64 duration = vote["validateMilliSeconds"].toInteger();
    if ((type != PostType::ImageVote && type != PostType::WordVote) || duration <= 0)
        refuse(Status::BadParameter, "投票的类型或有效期不对");
    const QList<QJsonValue> options = filledOptions(vote);
    // Title and content must stay the first two, for they are read back as texts[0] and texts[1]
    // when the post is stored.
    QStringList texts{vote["title"].toString(""), vote["content"].toString("")};
    for (const QJsonValue& option : options)
        texts << option["itemDesc"].toString();
    // The line breaks keep the end of one text and the start of the next from forming a word
    // together. This has to come before anything is stored.
    refuseForbiddenWords(texts.join('\n'));

    // The deadline arrives as a duration and is kept as a point in time. The selection limit is
    // held between 1 and the number of filled options: with four of them, 0 becomes 1 and 9
    // becomes 4.
    const qint64 post =
        publish(call, "posts",
                {{"barId", world.get("bars", vote["barId"].toString().toLongLong()).number("id")},
                 {"userId", user},
                 {"type", type},
                 {"title", texts[0]},
                 {"content", texts[1]},
                 {"changed", world.now()},
                 {"deadline", world.now() + duration},
                 {"isAnonymous", vote["isAnonymous"].toInt()},
                 {"maxSelectionCount", qBound(1, vote["maxSelectionCount"].toInt(), int(options.size()))}});
    // A revision can keep the id of the post, and without this its old options would be listed
    // next to the new ones.
    for (const char* table : {"voteItems", "votes"}) // an earlier version's
        world.run(QString("DELETE FROM %1 WHERE postId = ?").arg(table), {post});
    // Options are listed by id, so the order of insertion is the order that readers see.
    for (const QJsonValue& option : options)
        world.insert("voteItems", {{"postId", post},
                                   {"text", option["itemDesc"].toString("")},
                                   {"picture", option["imageUrl"].toString("")}});
    // A changed version isn't announced a second time.
    if (!call.isRevision()) tellOfPost(world, post);
    return joined(rewardOnce(call, 5, 2, "发起投票"), {{"mediaDigestId", QString::number(post)}});
}

// The conditions on the whole vote come first, then each option is checked and stored in turn. A
// vote ends at its deadline, not after it.
STANDIN_ACTION(vote) {
    const qint64 user = call.member();
    const Row post = votePost(call);
    const qint64 id = post.number("id");
    const QList<qint64> items = call.numbers("itemsIds");
    if (post.number("deadline") <= world.now()) refuse(Status::Forbidden, "投票已结束");
    if (votesLeft(world, post, user) == 0) refuse(Status::Forbidden, "您已经投过票了");
    // A post without a limit, or with 0, allows one option.
    if (items.size() > qMax<qint64>(post.number("maxSelectionCount"), 1))
        refuse(Status::BadParameter, "选项太多了");
    for (const qint64 item : items) {
        // An option of another post would otherwise be counted under this one.
        if (world.get("voteItems", item).number("postId") != id) refuse(Status::BadParameter, "没有这个选项");
        // Earlier options of the same request are stored by now, so one that is sent twice is
        // refused here too. In a daily vote it also stops a user from choosing on a later day what
        // he chose before.
        if (world.has("SELECT 1 FROM votes WHERE itemId = ? AND userId = ?", {item, user}))
            refuse(Status::Forbidden, "您已经投过这个选项了");
        world.insert("votes", {{"postId", id}, {"itemId", item}, {"userId", user}});
    }
    const bool hasDraw = post.flag("voteArticleType");
    // Asked again after the insertions, so the number already takes this vote into account. The
    // draw goes only with posts that have `voteArticleType`.
    return {{"lastVoteCount", votesLeft(world, post, user)},
            {"lotteryUrl", hasDraw ? served("/posts/draw.html") : ""},
            {"title", hasDraw ? "投票抽好书" : ""}};
}

// Each voter is listed once with the time of his last vote, even if he chose several options or
// came back on other days. The rule on anonymity is the one voteFields uses, so the list can't
// show what the post hides.
STANDIN_ACTION(queryVoteUsers) {
    const Row post = votePost(call);
    if (!showsVoters(post, call.viewer())) refuse(Status::Forbidden, "这是匿名投票");
    const Page page = call.pageByNumber("SELECT userId, max(created) AS time FROM votes WHERE postId = ? "
                                        "GROUP BY userId ORDER BY max(id) DESC",
                                        {post.number("id")}, {"pageNo"});
    const auto voter = [&](const Row& vote) {
        return QJsonObject{{"custId", pubId(vote.number("userId"))},
                           {"userBaseInfo", userJson(world, vote.number("userId"))},
                           {"voteTime", vote["time"]}};
    };
    return {{"userCount", page.total}, {"users", call.list(page.rows, voter)}};
}

// The fixed id lets other code find this post, and `voteArticleType` gives it the daily count of
// votesLeft. The bar must exist before, as it is looked up by name.
STANDIN_SEED(activityVote, posts) {
    world.insert("posts", {{"id", activityVote},
                           {"barId", world.number("SELECT id FROM bars WHERE name = '推理小说'")},
                           {"userId", People::gu},
                           {"type", PostType::WordVote},
                           {"title", "年度名侦探评选"},
                           {"content", "每人每天可以投两票，投完还能参加抽奖。"},
                           {"browseCount", 860},
                           {"created", world.daysAgo(20)},
                           {"changed", world.daysAgo(20)},
                           {"deadline", world.inDays(40)},
                           {"maxSelectionCount", 1},
                           {"voteArticleType", 1}});
    // These votes are three days old, so they use up none of today's, but each voter is barred
    // from the option he has here.
    const QList<std::pair<QString, QList<qint64>>> options{
        {"福尔摩斯", {People::gu, People::lu, People::su, People::chen, People::han}},
        {"布朗神父", {People::shen, People::ye}},
        {"杜宾", {People::zhou}},
        {"包拯", {People::tang, People::jiang}}};
    for (const auto& [text, voters] : options) {
        const qint64 item = world.insert("voteItems", {{"postId", activityVote}, {"text", text}});
        for (const qint64 voter : voters)
            world.insert("votes", {{"postId", activityVote},
                                   {"itemId", item},
                                   {"userId", voter},
                                   {"created", world.daysAgo(3)}});
    }
}
}
