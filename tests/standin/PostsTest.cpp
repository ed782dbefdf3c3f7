/*
 * Checks the JSON made of posts, comments and votes, mostly by calling the functions that write it
 * instead of going through an action. The fixture makes a call on behalf of a viewer, since marks
 * such as a praise or a vote depend on who looks, while counts do not. Some tests change rows in
 * between and write the same post again.
 */
#include "standin/posts/Posts.h"
#include "standin/comments/Comments.h"
#include "tests/standin/Seller.h"

namespace standin {
namespace {
struct Community : Seller {
    // Takes the function that writes the row, such as postJson or commentJson. Viewer 0 sends no
    // token, so the row is written as for somebody who is not signed in.
    QJsonValue written(QJsonObject (*write)(Call&, const Row&), const Row& row, qint64 viewer = 0) {
        ServerRequest request;
        if (viewer) request.parameters["token"] = seller.tokenOf(viewer);
        Call call(world, request);
        return write(call, row);
    }
    QJsonValue post(qint64 id, qint64 viewer = 0) {
        // Reads the row anew at each call, so changes made by a test are seen.
        return written(postJson, world.get("posts", id), viewer);
    }
};

// Both queries look for offenders, and no row reads as "". The first finds posts whose writer is
// no member of the bar, the second a user with more votes than the post allows, such as 3 where
// the maximum is 2.
TEST_F(Community, TheSeedKeepsTheRulesOfBarsAndVotes) {
    EXPECT_EQ(world.text("SELECT id FROM posts WHERE NOT EXISTS (SELECT 1 FROM barMembers "
                         "WHERE barId = posts.barId AND userId = posts.userId)"),
              "");
    EXPECT_EQ(world.text("SELECT postId FROM votes JOIN posts ON posts.id = postId "
                         "GROUP BY postId, votes.userId HAVING count(*) > maxSelectionCount"),
              "");
    for (const Row& each : world.rows("SELECT * FROM posts"))
        EXPECT_FALSE(written(postJson, each)["barName"].toString().isEmpty());
}

TEST_F(Community, CountsAreThoseOfTheWorldAndMarksTheViewersOwn) {
    const QJsonValue before = post(Posts::rules, People::xu);
    const Target target{TargetSource::Post, Posts::rules};
    EXPECT_TRUE(addPraise(world, target, People::xu));
    // A second praise by the same user is refused and must not raise the count, which is why one
    // more is expected below.
    EXPECT_FALSE(addPraise(world, target, People::xu));
    addComment(world, target, People::xu, "记下了");
    // A comment on another post, which would show if comments were counted without regard to their
    // target.
    addComment(world, {TargetSource::Post, Posts::discussed}, People::xu, "另一篇");

    const QJsonValue after = post(Posts::rules, People::xu);
    EXPECT_EQ(after["praiseNum"].toInt(), before["praiseNum"].toInt() + 1);
    EXPECT_EQ(after["commentNum"].toInt(), before["commentNum"].toInt() + 1);
    EXPECT_EQ(after["isPraise"].toInt(), 1);
    EXPECT_EQ(post(Posts::rules)["isPraise"].toInt(), 0);
}

TEST_F(Community, AVoteTellsItsOptionsAndWhoChoseThem) {
    const QJsonValue vote = post(Posts::imageVote, People::lin), info = vote["voteInfo"];
    EXPECT_EQ(vote["type"].toInt(), PostType::ImageVote);
    EXPECT_EQ(info["hasVote"].toInt(), 1);
    // Votes are counted by option, so a user who chose two adds 2 to the total, while hasVote of
    // the whole stays a plain 1.
    int votes = 0, own = 0;
    for (const QJsonValue item : info["items"].toArray()) {
        votes += item["voteCount"].toInt();
        own += item["hasVote"].toInt();
        EXPECT_TRUE(item["imageUrl"].toString().endsWith(".jpg"));
    }
    EXPECT_EQ(votes, info["voteCount"].toInt());
    EXPECT_EQ(own, 2);
    EXPECT_EQ(post(Posts::wordVote, People::lin)["voteInfo"]["hasVote"].toInt(), 0);

    EXPECT_FALSE(info["users"].toArray().isEmpty());
    // The names of the voters go once the vote is anonymous.
    world.update("posts", Posts::imageVote, {{"isAnonymous", true}});
    EXPECT_TRUE(post(Posts::imageVote)["voteInfo"]["users"].toArray().isEmpty());
}

TEST_F(Community, WhatIsDeletedTakesNoComments) {
    const QVariantMap comment{
        {"targetSource", TargetSource::Post}, {"targetId", Posts::discussed}, {"content", "好"}};
    // The same comment passes while the post is there, so the later refusal can only come from its
    // removal.
    EXPECT_EQ(status("addComment", comment, People::xu), 0);
    world.remove("posts", Posts::discussed);
    EXPECT_EQ(status("addComment", comment, People::xu), Status::Gone);
}

TEST_F(Community, OnlyAReplyToAReplyNamesWhomItAnswers) {
    const auto add = [&](qint64 user, const Row& answered) {
        return world.get("comments",
                         addComment(world, {TargetSource::Post, Posts::discussed}, user, "是", answered));
    };
    // Each answers the one before, so they must be made in this order.
    const Row top = add(People::gu, {}), reply = add(People::ye, top), further = add(People::su, reply);
    EXPECT_EQ(written(commentJson, top)["commentParentId"].toString(), "0");
    EXPECT_EQ(written(commentJson, reply)["replyId"].toString(), "0");
    const QJsonValue json = written(commentJson, further, People::shen);
    // Threads have two levels: the parent is the top comment even for an answer to a reply, and
    // replyId holds the user who is answered.
    EXPECT_EQ(json["commentParentId"].toString(), top.text("id"));
    EXPECT_EQ(json["replyId"].toString(), QString::number(People::ye));
    EXPECT_EQ(json["nickName2"].toString(), "叶知秋");
    EXPECT_TRUE(json["isHaveAllPermission"].toBool());
    EXPECT_FALSE(json["isPostCreator"].toBool());
    // The mark belongs to the viewer, not to the comment: the same row gives false for shen and
    // true for lin.
    EXPECT_TRUE(written(commentJson, further, People::lin)["isPostCreator"].toBool());
}

TEST_F(Community, WhatAWriterTypesIsNoMarkupOnThePostsPage) {
    // Each line becomes a paragraph with its markup escaped. The quote in the picture's name would
    // end the src attribute if it stayed as it is.
    world.update("posts", Posts::rules, {{"content", "<b>一</b>\n二"}, {"pictures", "a\".jpg"}});
    EXPECT_EQ(written(postPageJson, world.get("posts", Posts::rules))["content"].toString(),
              "<p>&lt;b&gt;一&lt;/b&gt;</p><p>二</p><p><img src=\"a&quot;.jpg\"/></p>");
}
}
}
