#include "app/ZQ50API/Deeds.h"
#include "tests/app/MyLists/OwnLists.h"

using Publications = OwnLists;

TEST_F(Publications, ThreeTabsHaveTheirTotalsAndADeletedPostLeaves) {
    standin::World& world = seller.world();
    const qint64 now = world.now();
    // Each post is a little older than the one before it, so the first is the newest of the
    // twelve.
    for (int post = 1; post <= 12; post++)
        world.insert("posts", {{"barId", 5001},
                               {"userId", People::shen},
                               {"title", QString("第%1回").arg(post)},
                               {"content", "读后"},
                               {"created", now - post}});
    // Counted after the inserts, so it includes the twelve and whatever the user had posted
    // before.
    const qint64 posts = world.number("SELECT count(*) FROM posts WHERE userId = ?", {People::shen});
    // Articles belong to a channel and not directly to a user, hence the inner query. The type
    // tells the tabs apart: 3 for the first and 5 for the second.
    const auto ofChannel = [&](int type) {
        return world.text("SELECT count(*) FROM articles WHERE channelId IN (SELECT id FROM channels WHERE "
                          "userId = ?) AND type = ?",
                          {People::shen, type});
    };
    signInAs(People::shen);
    enter("发布");
    EXPECT_EQ(header(), "文章累计" + ofChannel(3));
    tap("攻略");
    EXPECT_EQ(header(), "文章累计" + ofChannel(5));
    tap("贴子");
    EXPECT_EQ(header(), QString("贴子累计%1").arg(posts));

    tap("第2回");
    tap("删除");
    tap("确定");
    // The total has to drop at once, before further pages are loaded and the rows are counted.
    EXPECT_EQ(header(), QString("贴子累计%1").arg(posts - 1));
    loadAllPages();
    EXPECT_EQ(listed("title").size(), posts - 1);
    EXPECT_FALSE(listed("title").contains("第2回"));

    // Without its whole first page the list goes on with the next one.
    list().loadData({});
    settle();
    // The loop runs over a copy of the ids, so rows may leave the list meanwhile. Each post is
    // deleted in the world before it is announced, or a reload could bring it back.
    for (const QString& id : listed("digestId")) {
        world.run("DELETE FROM posts WHERE id = ?", {id});
        Deeds::of(StoreUpType::post, id)->announceDeletion();
    }
    settle();
    EXPECT_FALSE(listed("title").isEmpty());
}

TEST_F(Publications, OnlyTheArticleThatWasDeletedLeaves) {
    signInAs(People::shen);
    enter("发布");
    const QStringList ids = listed("digestId");
    // Skips the four characters of 文章累计 and reads the number behind them.
    const int total = header().mid(4).toInt();
    // Of the four announcements one may take a row away: the first is of another type, the second
    // names an article that isn't listed, and the last repeats the third. The total therefore
    // falls by one and not by two.
    for (const auto& [type, id] : {std::pair(StoreUpType::post, ids.first()), // another thing with its id
                                   {StoreUpType::article, "1"},
                                   {StoreUpType::article, ids.first()},
                                   {StoreUpType::article, ids.first()}})
        Deeds::of(type, id)->announceDeletion();
    settle();
    EXPECT_EQ(listed("digestId"), ids.mid(1));
    EXPECT_EQ(header(), QString("文章累计%1").arg(total - 1));

    // Now the deletion starts on the page of the article itself, and the list behind it has to
    // follow.
    tap(listed("title").first());
    tap("删除文章");
    tap("确定");
    EXPECT_EQ(header(), QString("文章累计%1").arg(total - 2));
}

TEST_F(Publications, AHiddenArticleDoesNotOpenAndAStrangeThingHasNoRow) {
    // The answer holds two things: one that may not be shown and one with a postType that gets no
    // row.
    alterFirst("getPublishArticleAndPost", {{"selfType", 0}, {"pubType", "article"}}, People::shen,
               "publishList",
               {{{"isShow", 0}, {"title", "看不到"}},
                {{"barId", "5001"}, {"barName", ""}, {"barImgUrl", ""}, {"postType", 33}}});
    signInAs(People::shen);
    enter("发布");
    tap("看不到");
    // Reading the rows also proves that the tap opened no page, because listed() needs the list on
    // top.
    EXPECT_EQ(listed("title"), QStringList{"看不到"});
    EXPECT_FALSE(seller.requests("getPublishArticleAndPost").last().parameters.contains("pubId"));
}
