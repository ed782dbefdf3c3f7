#include "standin/Topic.h"
#include "standin/books/Presales.h"
#include "standin/checkout/Flow.h"

namespace standin {
// `days`: how long a parcel takes to a province.
STANDIN_TABLE(regions, "id INTEGER PRIMARY KEY, parentId INTEGER, name TEXT, days INTEGER DEFAULT 0")

namespace {
constexpr qint64 china = 9000;

// A region's id is that of its parent with two more digits.
void addRegionsBelow(World& world, qint64 parent, const QJsonValue& below) {
    qint64 id = parent * 100;
    for (const QString& name :
         below.isObject() ? below.toObject().keys() : below.toVariant().toStringList()) {
        world.insert("regions", {{"id", ++id}, {"parentId", parent}, {"name", name}});
        addRegionsBelow(world, id, below[name]);
    }
}

// The farther away, the smaller the warehouse that serves it.
qint64 stockFor(const Row& book, qint64 days) {
    const qint64 stock = book.number("stock");
    return days <= 2 ? stock : days <= 6 ? (stock + days - 1) / days : 0;
}

// Of the way of shipping with which a checkout begins.
QString postageText() {
    return QString("运费%1元，满%2元包邮").arg(yuan(shipWays[0].fee)).arg(yuan(Settlement::freeShippingFrom));
}

QJsonObject stockAddressJson(Call& call) {
    QJsonObject address{{"cust_id", QString::number(call.viewer())},
                        {"country_id", QString::number(china)},
                        {"country_name", "中国"},
                        {"status", 1}};
    for (const char* key : {"addr_id", "ship_name", "ship_mb", "ship_address", "ship_zip", "shipTel"})
        address[key] = "";
    for (const QString level : {"province", "city", "town", "quarter"}) {
        const Row region = call.world.find("regions", call.number(level + "Id", 0));
        address[level + "_id"] = region ? region.text("id") : "";
        address[level + "_name"] = region ? region.text("name") : "";
    }
    return address;
}
}

STANDIN_SEED(regions) {
    qint64 id = 110;
    for (const QJsonValue province : topicJson("addresses/regions.json").toArray()) {
        world.insert("regions", {{"id", ++id},
                                 {"parentId", china},
                                 {"name", province["name"].toString()},
                                 {"days", province["days"].toInt()}});
        addRegionsBelow(world, id, province["below"]);
    }
}

STANDIN_ACTION(getAddressList) {
    const Rows regions =
        world.rows("SELECT CAST(id AS TEXT) AS id, name, '1' AS is_cod, '0' AS is_cod_pos, "
                   "'0' AS is_pick_up, '' AS zip_format FROM regions WHERE parentId = ? ORDER BY 1",
                   {call.number("parentId")});
    return {{"regions", call.list(regions)}};
}

STANDIN_ACTION(getPaperMediaStock) {
    const Row book = call.row("books", "productId");
    const qint64 presale = presaleArrival(world, book);
    if (!call.has("provinceId")) return {{"stockQuantity", book["stock"]}, {"isPresale", int(presale > 0)}};
    const qint64 days = call.row("regions", "provinceId").number("days"), stock = stockFor(book, days);
    const QJsonObject promise{{"overOrderTime", "3小时"},
                              {"sendDate", world.inDays(days)},
                              {"shipType", "1"},
                              {"shipTypeName", "普通快递"}};
    return {{"defaultAddress", stockAddressJson(call)},
            {"stockQuantity", stock},
            {"displayStatus", 0},
            {"isPresale", int(presale > 0)},
            {"presaleSendTime", presale},
            {"isSend", int(stock > 0 || presale)},
            {"postageDes", postageText()},
            {"sendDateList", stock > 0 ? QJsonArray{promise} : QJsonArray()}};
}
}
