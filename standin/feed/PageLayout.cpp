#include "standin/Topic.h"
#include "standin/activities/Activities.h"
#include "standin/bars/Bars.h"
#include "standin/books/Books.h"
#include "standin/channels/Channels.h"
#include "standin/feed/Feed.h"
#include "standin/pictures/Pictures.h"
#include "standin/posts/Posts.h"

#include <QDateTime>
#include <QJsonDocument>

// The sub-home. Its banners and tags stand in subHome.json.
namespace standin {
namespace {
QJsonObject layoutModule(Call& call, const QString& action, const QJsonObject& data) {
    const QJsonObject answer{
        {"status", QJsonObject{{"code", 0}}}, {"systemDate", call.world.now()}, {"data", data}};
    return {{"actionName", action},
            {"entityCode", data["columnCode"].toString(action)},
            {"type", "action"},
            {"isReturnData", 1},
            {"data", answer}};
}

QJsonObject bannerBlock(const QJsonArray& seeded) {
    QJsonArray banners;
    for (const QJsonValue banner : seeded)
        banners << joined(banner.toObject(),
                          {{"coverPic", pictureAddress(banner["scene"].toString(), {750, 300})}});
    const QByteArray text = QJsonDocument(QJsonObject{{"banner", banners}}).toJson(QJsonDocument::Compact);
    return {{"block", QString::fromUtf8(text)}};
}

QJsonObject channelColumn(Call& call) {
    const Rows channels =
        call.world.rows("SELECT * FROM channels WHERE id != ? ORDER BY id LIMIT 8", {Channels::monthly});
    return {{"columnCode", "expertChannels"},
            {"columnType", 1},
            {"channelList", call.list(channels, channelJson)}};
}

QJsonObject activityColumn(Call& call) {
    const Rows posts = call.world.rows("SELECT posts.* FROM posts JOIN activities ON postId = posts.id "
                                       "ORDER BY endTime <= ?1, startTime > ?1, posts.id LIMIT 2",
                                       {call.world.now()});
    return {
        {"columnCode", Activities::column}, {"columnType", 4}, {"activityList", call.list(posts, postJson)}};
}

QJsonObject homeSquare(Call& call) {
    const Rows bars = call.world.rows("SELECT * FROM bars ORDER BY id LIMIT 7");
    const QJsonObject module{{"barModuleId", Bars::popularModule}, {"moduleName", "热门书吧"}};
    return {{"squareInfo",
             QJsonArray{QJsonObject{{"module", module}, {"barContent", call.list(bars, barJson)}}}}};
}

QJsonObject reviewedBookJson(Call& call, const Row& post) {
    const Row book = call.world.get("books", post.number("saleId"));
    return {{"mediaType", book["mediaType"]},
            {"productId", book["id"]},
            {"mediaId", book["id"]},
            {"saleId", book["id"]},
            {"title", book["title"]},
            {"subTitle", ""},
            {"descs", book.text("descs")},
            {"authorName", book.text("author")},
            {"publisher", ""},
            {"coverPic", coverOf(book)}};
}

QJsonObject bookReviews(Call& call) {
    const Rows posts = call.world.rows(
        "SELECT * FROM posts WHERE saleId IN (SELECT id FROM books) ORDER BY browseCount DESC, id LIMIT 4");
    const QJsonObject module{
        {"showNum", posts.size()}, {"moduleName", "精选书评"}, {"barModuleId", 6203}, {"type", 0}};
    return {{"BookReviewList", QJsonArray{QJsonObject{{"module", module},
                                                      {"articleContent", call.list(posts, postJson)},
                                                      {"bookInfo", call.list(posts, reviewedBookJson)}}}}};
}
}

STANDIN_ACTION(pageLayoutDetail) {
    call.beside["currentDate"] = QDateTime::fromMSecsSinceEpoch(world.now()).toString("yyyy-MM-dd HH:mm:ss");
    if (call.text("layoutCode") != "HMPG") return {{"list", QJsonArray()}};
    const QJsonValue page = topicJson("feed/subHome.json");
    const QJsonObject tags{{"columnCode", "homeTags"}, {"columnType", 3}, {"taglinkList", page["tags"]}};
    return {{"list", QJsonArray{layoutModule(call, "block", bannerBlock(page["banners"].toArray())),
                                layoutModule(call, "column", tags),
                                layoutModule(call, "column", bookListColumnJson(call, 0, 3)),
                                layoutModule(call, "column", channelColumn(call)),
                                layoutModule(call, "column", activityColumn(call)),
                                layoutModule(call, "queryHomeSquare", homeSquare(call)),
                                layoutModule(call, "queryBookReview", bookReviews(call))}}};
}
}
