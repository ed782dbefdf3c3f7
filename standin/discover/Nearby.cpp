/*
 * Lists readers by their distance from a given point. Positions come from two tables:
 * `whereabouts`, which `nearbySearch` fills for callers with a token, and `strangers`, which is
 * seeded once around a fixed place. `nearbyClearLocation` blanks a caller's position, and the
 * search skips blank ones until the next search with a token sets it again.
 */
#include "standin/Topic.h"
#include "standin/pictures/Pictures.h"
#include "standin/users/Users.h"

#include <cmath>

// Readers near a place: the people of `whereabouts`, and strangers who are known for nothing else.
namespace standin {
// The search joins this table with SELECT * under userId, lat and lng, so the columns have to keep
// this order.
STANDIN_TABLE(strangers, "userId INTEGER PRIMARY KEY, lat REAL, lng REAL")

STANDIN_SEED(strangers, users) {
    const QStringList names =
        QString("半夏 青禾 阿树 南风 白鹭洲 拾光 木棉 北窗 小鹿 云归 松间 麦冬 晚舟 一苇 栗子 听蝉 "
                "山有枢 豆蔻 老槐 未名 橘颂 初霁 竹杖 慢半拍 海棠 归雁 灯芯 苔痕 清和 长亭 微澜 谷雨")
            .split(' ');
    const QStringList mottos{"通勤路上读完了四十本", "", "周末在图书馆三楼靠窗",
                             "书比人先到家",         "", "睡前半小时，雷打不动",
                             "想找人换书看"};
    for (int number = 0; number < names.size(); ++number) {
        // The 32 names get the ids 1101 to 1132, far below those that `newId` gives.
        const qint64 id = 1101 + number;
        world.insert("users", {{"id", id},
                               {"account", QString("reader%1@example.com").arg(id)},
                               {"nickName", names[number]},
                               {"avatar", pictureAddress(number + 3, {240, 240})},
                               {"gender", number % 9 == 8 ? -1 : number % 2},
                               {"introduction", mottos[number % mottos.size()]},
                               {"experience", 40 + number * 37},
                               {"created", world.daysAgo(30 + number * 9)}});
        // Each one stands further out and one radian further round than the last: number 0 is
        // 0.0006 degrees away, number 10 is 0.0076 and number 31 about 0.068.
        const double away = 0.0006 + number * number * 0.00007;
        world.insert("strangers", {{"userId", id},
                                   {"lat", 39.9087 + away * std::sin(number)},
                                   {"lng", 116.3975 + away * std::cos(number)}});
    }
}

// Who asks with an account can be found there from now on.
STANDIN_ACTION(nearbySearch) {
    constexpr double kilometresADegree = 111.2, radiansADegree = 0.017453;
    const double lat = call.text("lat").toDouble(), lng = call.text("lng").toDouble();
    if (call.has("token"))
        world.run("INSERT INTO whereabouts (userId, lat, lng) VALUES (?1, ?2, ?3) "
                  "ON CONFLICT DO UPDATE SET lat = ?2, lng = ?3",
                  {call.member(), lat, lng});
    // Degrees of longitude shrink with the cosine of the latitude, so their squared difference is
    // multiplied by its square. Sorting by the squared distance gives the same order as the
    // distance itself, and the id settles ties so that pages don't overlap.
    const Rows readers = world.rows(
        "SELECT users.*, (lat - ?1) * (lat - ?1) + (lng - ?2) * (lng - ?2) * ?3 AS square FROM users JOIN "
        "(SELECT userId, lat, lng FROM whereabouts UNION ALL SELECT * FROM strangers) ON userId = id "
        "WHERE lat NOT NULL AND id != ?4 ORDER BY square, id LIMIT ?5 OFFSET ?6",
        {lat, lng, std::pow(std::cos(lat * radiansADegree), 2), call.viewer(), call.numberIn("limit", 1, 100),
         call.number("start")});
    return {
        {"nearbyList", call.list(readers, [&](const Row& reader) {
             // The root is in degrees of latitude: a square of 0.0001 is 0.01 degrees, sent as
             // "1.11" kilometres.
             return QJsonObject{
                 {"userId", pubId(reader.number("id"))},
                 {"thumb", reader["avatar"]},
                 {"nickname", reader["nickName"]},
                 {"gender", reader.text("gender")},
                 {"distance", QString::number(std::sqrt(reader.real("square")) * kilometresADegree, 'f', 2)},
                 {"introduct", reader["introduction"]}};
         })}};
}

STANDIN_ACTION(nearbyClearLocation) {
    // The row stays with NULL in it, which the search leaves out.
    world.run("UPDATE whereabouts SET lat = NULL, lng = NULL WHERE userId = ?", {call.member()});
    return {};
}
}
