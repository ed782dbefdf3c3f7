/*
 * Searches books, articles and channels and checks which are found and which come first. Where the
 * seeded world does not settle the matter, a test adds or changes rows so that a hit can have just
 * one cause.
 */
#include "tests/standin/Seller.h"

namespace standin {
struct Finding : Seller {
    QStringList titles(QVariantMap parameters) {
        // Fills in 0 and 20 where the caller gave no range; a range that was given is put back
        // unchanged.
        parameters.insert({{"start", parameters.value("start", 0)}, {"end", parameters.value("end", 20)}});
        QStringList all;
        for (const QJsonValue book : data("searchMedia", parameters)["searchMediaPaperList"].toArray())
            all << book["title"].toString();
        return all;
    }
};

TEST_F(Finding, BooksAreFoundByTitleFirstAndNarrowedDown) {
    // value(0) gives an empty string if nothing was found, where an index would run past the list.
    EXPECT_EQ(titles({{"keyword", "西游记"}, {"stype", "media"}}).value(0), "西游记");
    EXPECT_EQ(titles({{"keyword", "鲁迅"}, {"stype", "media"}, {"cat_path", "SWSB"}}),
              QStringList{"朝花夕拾"});
    // The end is not included: 3 to 5 gives two books, the fourth and fifth of the full list.
    EXPECT_EQ(titles({{"keyword", "文"}, {"start", 3}, {"end", 5}}), titles({{"keyword", "文"}}).mid(3, 2));
    // The quote and the percent sign must be taken as plain text; as part of the query they would
    // match every book.
    EXPECT_TRUE(titles({{"keyword", "%' OR 1 --"}}).isEmpty());
    EXPECT_NE(status("searchMedia", {{"keyword", "文"}, {"start", 0}, {"end", 5}, {"rankType", 9}}), 0);
}

TEST_F(Finding, ArticlesAreFoundByTheirAuthorAfterThoseWithTheNameInTheirTitle) {
    // Neither title nor content has the name; this article can be found through its writer alone.
    const qint64 own =
        world.insert("articles", {{"type", 3}, {"title", "晨读"}, {"content", "早"}, {"userId", People::gu}});
    world.insert("articles",
                 {{"type", 3}, {"title", "记顾南舟"}, {"content", "他"}, {"userId", People::lin}});
    const QJsonArray found =
        data("searchDigest", {{"keyword", "顾南舟"}, {"start", 0}, {"end", 50}})["searchDigestList"]
            .toArray();
    EXPECT_EQ(found[0]["digestTitle"], "记顾南舟");
    // Its place is left open, as other articles may stand between the two.
    EXPECT_TRUE(std::ranges::any_of(
        found, [&](const QJsonValue& each) { return each["digestId"] == QString::number(own); }));
}

TEST_F(Finding, AChannelIsFoundByWhoeverWritesForIt) {
    // Hides the fixture's titles, which searches for books.
    const auto titles = [&](const QString& word) {
        QStringList found;
        for (const QJsonValue each :
             data("searchChannel", {{"keyword", word}, {"start", 0}, {"end", 50}})["searchChannelList"]
                 .toArray())
            found << each["title"].toString();
        return found;
    };
    const qint64 channel = world.number("SELECT min(id) FROM channels");
    const QString title = world.get("channels", channel).text("title");
    EXPECT_EQ(titles(title).value(0), title);
    // A new name that occurs nowhere else. With his articles deleted and the channels given to
    // lin, nothing ties him to a channel, until one article does.
    world.update("users", People::gu, {{"nickName", "无名氏甲"}});
    world.run("DELETE FROM articles WHERE userId = ?", {People::gu});
    world.run("UPDATE channels SET userId = ?", {People::lin});
    EXPECT_EQ(titles("无名氏甲"), QStringList());
    world.insert("articles",
                 {{"type", 3}, {"title", "晨读"}, {"channelId", channel}, {"userId", People::gu}});
    EXPECT_EQ(titles("无名氏甲"), QStringList{title});
}
}
