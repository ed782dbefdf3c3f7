#include "standin/Topic.h"
#include "standin/articles/Articles.h"
#include "standin/books/Books.h"
#include "standin/channels/Channels.h"
#include "standin/collections/StoreUps.h"
#include "standin/pictures/Pictures.h"
#include "standin/users/Users.h"
#include "standin/wallet/Wallet.h"

#include <QDateTime>

// The two columns, and the page of an article.
namespace standin {
STANDIN_TABLE(tips,
              "id INTEGER PRIMARY KEY, userId INTEGER, articleId INTEGER, bells INTEGER, created INTEGER")

Row articleWithId(World& world, qint64 id) {
    constexpr int deleted = 22001;
    const Row article = world.find("articles", id);
    if (!article) refuse(deleted, "文章已经被删除");
    return article;
}

QJsonObject authorJson(World& world, const Row& article) {
    const Row book = booksOfArticle(world, article).value(0);
    if (book && article.number("type") == ArticleType::EarlyChapters)
        return {{"authorId", book.text("authorId")}, {"name", book["author"]}};
    const qint64 author = authorOfArticle(world, article);
    return {{"authorId", pubId(author)}, {"name", world.get("users", author)["nickName"]}};
}

namespace {
QJsonObject cardFields(Call& call, const Row& article) {
    const Target target = targetOfArticle(article.number("type"), article.number("id"));
    return {{"cardTitle", article["title"]},
            {"cardRemark", remarkOfArticle(article)},
            {"cardType", article.text("picture").isEmpty() ? 0 : 1 + (article.number("id") + 1) % 3},
            {"pic1Path", article["picture"]},
            {"authorList", QJsonArray{authorJson(call.world, article)}},
            {"isPraise", int(hasPraised(call.world, target, call.viewer()))},
            {"topCnt", praiseCount(call.world, target)}};
}

qint64 commentsOn(World& world, const Row& article) {
    return commentCount(world, targetOfArticle(article.number("type"), article.number("id")));
}

QJsonObject columnCardJson(Call& call, const Row& article) {
    const int id = article.number("id");
    const QDateTime day = QDateTime::fromMSecsSinceEpoch(article.number("created")).date().startOfDay();
    return joined(cardFields(call, article), {{"id", id},
                                              {"smallPic1Path", article["picture"]},
                                              {"smallPic2Path", pictureAddress(id % 100 + 30)},
                                              {"smallPic3Path", pictureAddress(id % 100 + 61)},
                                              {"reviewCnt", article["views"]},
                                              {"replyCnt", commentsOn(call.world, article)},
                                              {"showStartDateYmdLong", day.toMSecsSinceEpoch()},
                                              {"sortPage", article["created"]}});
}

QJsonObject presentedBookJson(const Row& book) {
    return {{"bookName", book["title"]},
            {"bookAuthor", book["author"]},
            {"bookImgUrl", coverOf(book)},
            {"editorRecommend", book["recommandWords"]},
            {"isPaperBook", int(book.number("mediaType") == MediaType::Paper)},
            {"mediaType", book.text("mediaType")},
            {"saleId", book.text("id")},
            {"productId", book.text("id")}};
}

QJsonObject digestJson(Call& call, const Row& article) {
    const qint64 id = article.number("id");
    QJsonObject json{{"digestId", id},
                     {"type", article["type"]},
                     {"cardUrl", QString("article/body?id=%1").arg(id)},
                     {"showStartDate", article["created"]},
                     {"clickCnt", article["views"]},
                     {"reviewCnt", commentsOn(call.world, article)},
                     {"alreayMark", isStoredUp(call.world, call.viewer(), "article", id)},
                     {"isSupportReward", int(article.flag("channelId"))},
                     {"mood", 0}};
    if (const Row book = booksOfArticle(call.world, article).value(0))
        json = joined(json, {{"mediaId", book.text("id")}, {"ebookInfo", presentedBookJson(book)}});
    return joined(cardFields(call, article), json);
}

bool mayDeleteArticle(World& world, const Row& article, qint64 user) {
    const qint64 type = article.number("type");
    if (type != ArticleType::Channel && type != ArticleType::Guide) return false;
    return authorOfArticle(world, article) == user ||
           world.has("SELECT 1 FROM channels WHERE id = ? AND userId = ?",
                     {article.number("channelId"), user});
}

QJsonObject relatedJson(Call& call, const Row& article) {
    return {{"digestId", article.text("id")},
            {"digestTitle", article["title"]},
            {"digestDescription", remarkOfArticle(article)},
            {"digestPic", article["picture"]},
            {"digestAuthor", authorJson(call.world, article)["name"]},
            {"digestContent", ""},
            {"digestType", article.text("type")},
            {"sourceId", article.flag("channelId") ? article.text("channelId") : ""},
            {"sourceName", sourceOfArticle(call.world, article)},
            {"flag", 0},
            {"hits", article["views"]}};
}

// Every key that a price must have, whatever the kind of book.
QJsonObject pricedSaleJson(Call& call, const Row& book) {
    QJsonObject media{{"productId", book.text("id")},
                      {"content", ""},
                      {"promotionId", ""},
                      {"paperWordCnt", book.text("wordCnt")}};
    for (const char* key :
         {"salePrice", "lowestPrice", "originalPrice", "displayStatus", "hasEbook", "isAuthorized",
          "isSupportCod", "supportSevenDays", "stockQuantity", "stockStatus"})
        media[key] = 0;
    media = joined(joined(media, bookJson(call, book)), {{"isFull", book["isSoldWhole"]}});
    return joined(saleJson(call, book),
                  {{"isSupportFullBuy", book["isSoldWhole"]}, {"mediaList", QJsonArray{media}}});
}
}

STANDIN_ACTION(getDiscoveryHomePageInfo) {
    const auto newSince = [&](int type, const QString& time) {
        return world.number("SELECT count(*) FROM articles WHERE type = ? AND created > ?",
                            {type, call.number(time)});
    };
    return {{"fpHasNew", newSince(ArticleType::PageTurn, "lastFPRequestTime")},
            {"qxdHasNew", newSince(ArticleType::EarlyChapters, "lastQXDRequestTime")}};
}

STANDIN_ACTION(getDigestHomePageList) {
    const Page page = call.pageBefore("SELECT * FROM articles WHERE type = ?", {call.numberIn("type", 1, 2)},
                                      {.key = "sortPage", .column = "created"});
    return {{"digestList", call.list(page.rows, columnCardJson)}, {"hasNext", page.hasMore}};
}

STANDIN_ACTION(getDigestDetail) {
    const qint64 id = call.number("digestId"), viewer = call.viewer();
    world.run("UPDATE articles SET views = views + 1 WHERE id = ?", {id});
    const Row article = articleWithId(world, id);
    const int follows = isSubscriber(world, article.number("channelId"), viewer);
    QJsonObject answer{{"digestDetail", digestJson(call, article)},
                       {"canBeDel", int(mayDeleteArticle(world, article, viewer))},
                       {"subscribe", follows},
                       {"userBaseInfo", userJson(world, authorOfArticle(world, article))}};
    if (const Row channel = world.find("channels", article.number("channelId")))
        answer["channel"] = QJsonObject{{"channelId", channel.text("id")},
                                        {"channelTitle", channel["title"]},
                                        {"channelDesc", channel["description"]},
                                        {"channelIcon", channel["icon"]},
                                        {"subscribe", follows},
                                        {"isOwner", channel.number("userId") == viewer}};
    return answer;
}

// Those about the same book first, then its neighbours in the channel or column.
STANDIN_ACTION(recommendarticle) {
    const Row article = articleWithId(world, call.number("id"));
    const Rows related =
        world.rows("SELECT * FROM articles WHERE id != ?1 ORDER BY books != '' AND books = ?2 DESC, "
                   "channelId = ?3 AND (channelId OR type = ?4) DESC, abs(created - ?5) LIMIT 3",
                   {article.number("id"), article.text("books"), article.number("channelId"),
                    article.number("type"), article.number("created")});
    return {{"articles", call.list(related, relatedJson)}};
}

STANDIN_ACTION(getMediaPrice) {
    Rows books;
    for (const QJsonValue asked : call.json("mediaMsg").toArray())
        books << world.get("books", asked["productId"].toString().toLongLong());
    return {{"saleList", call.list(books, pricedSaleJson)}};
}

// It costs the points that publishing earns, as far as they are still there.
STANDIN_ACTION(deleteDigest) {
    const qint64 user = call.member(), id = call.number("digestId");
    if (!mayDeleteArticle(world, articleWithId(world, id), user))
        refuse(Status::Forbidden, "不能删除别人的文章");
    world.remove("articles", id);
    world.run("DELETE FROM storeUps WHERE type = 'article' AND targetId = ?", {id});
    const qint64 points = std::min<qint64>(5, pointsOf(world, user));
    if (points > 0) takePoints(world, user, points, "删除文章");
    return {{"experience", 0}, {"integral", -points}, {"praise", 0}};
}

STANDIN_ACTION(reward) {
    constexpr int tooFewBells = 15801;
    const qint64 user = call.member(), bells = call.numberIn("cons", 1, 999'999);
    const Row article = articleWithId(world, call.number("digestId"));
    if (authorOfArticle(world, article) == user) refuse(Status::Forbidden, "不能打赏自己的文章");
    const qint64 author = authorOfArticle(world, article);
    if (call.isRevision() && world.get("tips", call.made.id).number("bells") == bells) return {}; // is paid
    if (bellsOf(world, user).gold < bells) refuse(tooFewBells, "金铃铛余额不足");
    takeBells(world, user, Bell::Gold, bells, "打赏文章");
    giveBells(world, author, Bell::Silver, bells, "文章获得打赏");
    call.made = {
        "tips",
        world.insert("tips", {{"userId", user}, {"articleId", article.number("id")}, {"bells", bells}})};
    return {};
}
}
