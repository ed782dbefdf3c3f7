/*
 * Builds the home feed and the column of guides with books from articles and their channels.
 * `feedOfUser` decides which articles a user sees, and both the page and the count of new ones use
 * it, so the two agree. Each article then goes through `feedItemJson`, which puts together its
 * card, its channel and its author. The seed fills the articles along with two side tables, one
 * for unusual cards and one for articles that only subscribers see. `custRmRecord` adds to the
 * removals that the query leaves out.
 */
#include "standin/feed/Feed.h"

#include "standin/Topic.h"
#include "standin/articles/ListedArticles.h"
#include "standin/books/Books.h"
#include "standin/channels/Channels.h"
#include "standin/pictures/Pictures.h"
#include "standin/users/Users.h"

#include <QDateTime>

#include <span>

namespace standin {
// For cards that are not the usual one. `pictures` holds three addresses, joined by commas.
STANDIN_TABLE(feedCards, "id INTEGER PRIMARY KEY, cardType INTEGER, pictures TEXT")
// The others are recommended to everybody.
STANDIN_TABLE(articlesForFollowers, "id INTEGER PRIMARY KEY")
STANDIN_TABLE(feedRemovals,
              "userId INTEGER, articleId INTEGER, created INTEGER, PRIMARY KEY (userId, articleId)")
STANDIN_POSSESSION(feedRemovals)

namespace {
// These numbers are stored in `feedCards` and sent as `cardType`, so their order must stay.
enum CardType { TextCard, SideCard, BigCard, ThreePicturesCard };

// An article passes when its channel exists, the user hasn't removed it, and it is either for
// everybody or from a channel the user subscribes to. ?1 stands for the same user in both places,
// so the query takes one value.
const QString feedOfUser = "SELECT * FROM articles WHERE channelId IN (SELECT id FROM channels) "
                           "AND id NOT IN (SELECT articleId FROM feedRemovals WHERE userId = ?1) "
                           "AND (id NOT IN (SELECT id FROM articlesForFollowers) "
                           "OR channelId IN (SELECT channelId FROM channelSubscribers WHERE userId = ?1))";

// The seller keeps figures that nothing here has a use for.
QJsonObject zeros(const QString& keys) {
    // "isDel mediaId" gives an object with both keys set to 0.
    QJsonObject all;
    for (const QString& key : keys.split(' '))
        all[key] = 0;
    return all;
}

QJsonObject cardLookJson(World& world, const Row& article) {
    const Row card = world.find("feedCards", article.number("id"));
    // Without a row of its own, an article shows its picture at the side, or text alone when it
    // has none.
    if (!card) return {{"cardType", article.text("picture").isEmpty() ? TextCard : SideCard}};
    QJsonObject look{{"cardType", card["cardType"]}};
    int number = 0;
    // Three addresses become smallPic1Path to smallPic3Path. A big card is stored with an empty
    // list, and skipping empty parts keeps that from becoming one blank picture.
    for (const QString& picture : card.text("pictures").split(',', Qt::SkipEmptyParts))
        look[QString("smallPic%1Path").arg(++number)] = picture;
    return look;
}

QJsonObject cardJson(Call& call, const Row& article, qint64 author) {
    constexpr int byCardType = 1;
    // Texts and counts are taken from the ordinary list entry, so the feed shows the same ones
    // under other names.
    const QJsonObject listed = listedArticleJson(call, article);
    const QJsonValue name = call.world.get("users", author)["nickName"], created = article["created"];
    // The local day of publishing, sent below in three forms: its first millisecond, a number of
    // eight digits and an ISO text.
    const QDate day = QDateTime::fromMSecsSinceEpoch(article.number("created")).date();
    const QJsonObject card{
        {"id", article["id"]},
        {"type", article.number("type") == ArticleType::Guide ? int(ArticleType::Guide) : byCardType},
        {"title", listed["title"]},
        {"cardTitle", listed["title"]},
        {"cardRemark", listed["remark"]},
        {"pic1Path", listed["pic1Path"]},
        {"bookNames", listed["bookNames"]},
        {"bookIds", article.text("books")},
        {"author", name},
        {"authorList", QJsonArray{QJsonObject{{"authorId", author}, {"name", name}}}},
        {"creatorCustId", author},
        {"clickCnt", listed["browseCount"]},
        {"replyCnt", listed["commentCount"]},
        {"topCnt", listed["praiseCount"]},
        {"isPraise", listed["isPraise"]},
        {"isShow", 1},
        {"isHomepageToAll", int(!call.world.find("articlesForFollowers", article.number("id")))},
        {"isSupportReward", 1},
        {"createDate", created},
        {"createTime", created},
        {"lastUpdateDate", created},
        {"showStartDate", created},
        {"showStartDateYmd", day.startOfDay().toMSecsSinceEpoch()},
        {"showStartDateYmdLong", day.toString("yyyyMMdd").toLongLong()},
        {"showStartDateYmdString", day.toString(Qt::ISODate)}};
    return joined(joined(card, cardLookJson(call.world, article)),
                  zeros("isDel isPaperBook makeType mediaId sortPage weight"));
}

QJsonObject firstBookListJson(World& world, const Row& channel) {
    // The list with the lowest id. A channel without one still sends all the keys, with empty
    // texts and `isShow` 0.
    const Row list =
        world.row("SELECT * FROM bookLists WHERE channelId = ? ORDER BY id", {channel.number("id")});
    return {{"booklistId", list ? list.text("id") : ""},
            {"name", list ? list.text("title") : ""},
            {"brief", list ? list.text("description") : ""},
            {"imageUrl", channel["icon"]},
            {"isShow", int(bool(list))}};
}

QJsonObject feedChannelJson(Call& call, const Row& channel) {
    const qint64 id = channel.number("id"), owner = channel.number("userId");
    // Counts every article of the channel, also those that the user removed or may not see, so it
    // can exceed what the feed shows.
    const qint64 articles = call.world.number("SELECT count(*) FROM articles WHERE channelId = ?", {id});
    const QJsonObject more{{"brief", channel["description"]},
                           {"description", channel["description"]},
                           {"custId", owner},
                           {"ownerId", owner},
                           {"channelOwner", QJsonObject{{"ownerId", owner}, {"status", 1}, {"type", 2}}},
                           {"isMine", int(owner == call.viewer())},
                           {"articlesNum", articles},
                           {"digestNum", articles},
                           {"bookList", firstBookListJson(call.world, channel)},
                           {"channelMonthlyStrategies", QJsonArray()},
                           {"auditResult", ""},
                           {"createDate", channel["created"]},
                           {"modifyDate", channel["created"]}};
    return joined(joined(channelJson(call, channel), more),
                  zeros("applyTimes booklistNum booksNum booksPrice currentMonthlyNum isCompleted isRead "
                        "isSupportReward modifyTimes monthlyType pageStatus shelfStatus status "
                        "totalBooksSoldNum totalBooksSoldPrice totalMonthlyNum totalMonthlyPrice"));
}

void seedFeedArticle(World& world, const QJsonValue& article) {
    // Scenes become picture addresses and titles become book ids. An article that names a book is
    // stored as a guide, any other as a channel article.
    QStringList pictures, books;
    for (const QJsonValue scene : article["scenes"].toArray())
        pictures << pictureAddress(scene.toString());
    for (const QJsonValue title : article["books"].toArray())
        books << QString::number(bookTitled(world, title.toString()));
    const qint64 id = article["id"].toInteger();
    const Target target = targetOfArticle(books.isEmpty() ? ArticleType::Channel : ArticleType::Guide, id);
    // The views follow from the id, so they are the same in every fresh world: 260 plus 0 to 22
    // times 149. For id 5, 185 % 23 is 1, which gives 409.
    world.insert("articles", {{"id", id},
                              {"type", books.isEmpty() ? ArticleType::Channel : ArticleType::Guide},
                              {"channelId", article["channel"].toInt()},
                              {"title", article["title"].toString()},
                              {"content", article["content"].toString()},
                              {"picture", pictures.value(0, "")},
                              {"views", 260 + id * 37 % 23 * 149},
                              {"books", books.isEmpty() ? "" : books.join(',')},
                              {"created", world.daysAgo(article["daysAgo"].toDouble())}});
    // Exactly three scenes make the card with three pictures; with any other number the first one,
    // if there is one, is the article's only picture.
    if (pictures.size() == 3)
        world.insert("feedCards",
                     {{"id", id}, {"cardType", ThreePicturesCard}, {"pictures", pictures.join(',')}});
    if (article["isForFollowers"].toBool()) world.insert("articlesForFollowers", {{"id", id}});
    // An article with three scenes must not be marked big as well: the second row with the same id
    // would break the primary key and stop the seed.
    if (article["isBig"].toBool())
        world.insert("feedCards", {{"id", id}, {"cardType", BigCard}, {"pictures", ""}});
    // Between 2 and 8 people praise an article: for id 5, 15 % 7 is 1, so the last 3 of the list
    // do. The list must therefore have at least 8.
    for (const qint64 person : std::span(People::all).last(2 + id * 3 % 7))
        addPraise(world, target, person);
}
}

STANDIN_SEED(feed, articles, channelPages, books) {
    for (const QJsonValue article : topicJson("feed/articles.json").toArray())
        seedFeedArticle(world, article);
}

QJsonObject feedItemJson(Call& call, const Row& article) {
    // `get` refuses the whole answer when the channel is gone, which is why both queries that lead
    // here ask for existing channels only.
    const Row channel = call.world.get("channels", article.number("channelId"));
    const qint64 author = authorOfArticle(call.world, article);
    return {{"digest", cardJson(call, article, author)},
            {"channel", feedChannelJson(call, channel)},
            {"user", userJson(call.world, author)}};
}

QJsonObject bookListColumnJson(Call& call, qint64 start, qint64 end) {
    // All guides are read, since `total` needs their number, but only the page is turned into
    // JSON. Removals and the limit to subscribers play no part in this column.
    const Rows lists =
        call.world.rows("SELECT * FROM articles WHERE type = ? AND books != '' AND channelId IN "
                        "(SELECT id FROM channels) ORDER BY created DESC",
                        {int(ArticleType::Guide)});
    // A negative length would make `mid` take everything up to the end, so an end before the start
    // is turned into an empty page.
    const Rows page = lists.mid(start, std::max<qint64>(end - start, 0));
    return {
        {"digestList", call.list(page, feedItemJson)},
        {"columnCode", bookListColumn},
        {"columnType", 0},
        {"columnEndTime", 0},
        {"name", "精选书单"},
        {"icon", ""},
        {"tips", ""},
        {"count", page.size()},
        {"total", lists.size()},
        {"systemDate", QString::number(call.world.now())},
        {"currentDate", QDateTime::fromMSecsSinceEpoch(call.world.now()).toString("yyyy-MM-dd HH:mm:ss")}};
}

STANDIN_ACTION(homePageDetail) {
    const Page page = call.pageBefore(feedOfUser, {call.viewer()}, {.key = "time", .column = "created"});
    return {{"digestList", call.list(page.rows, feedItemJson)}, {"systemDate", world.now()}};
}

STANDIN_ACTION(homePageRemind) {
    // SQLite numbers the plain question mark after the highest one before it, so it becomes ?2 and
    // takes the time.
    return {{"newArticleCount", world.number("SELECT count(*) FROM (" + feedOfUser + ") WHERE created > ?",
                                             {call.viewer(), call.number("time")})}};
}

STANDIN_ACTION(custRmRecord) {
    // User and article together are the key, so removing the same article twice only renews the
    // row, where an insert would fail.
    world.replace("feedRemovals",
                  {{"userId", call.user()}, {"articleId", call.row("articles", "dataId").number("id")}});
    return {};
}
}
