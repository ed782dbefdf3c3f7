#include "standin/addresses/Addresses.h"

#include "standin/Topic.h"
#include "standin/users/People.h"

namespace standin {
STANDIN_TABLE(addresses,
              "id INTEGER PRIMARY KEY, userId INTEGER, name TEXT, mobile TEXT, tel TEXT DEFAULT '', "
              "provinceId INTEGER, cityId INTEGER, townId INTEGER DEFAULT 0, quarterId INTEGER DEFAULT 0, "
              "street TEXT, postcode TEXT, isDefault INTEGER DEFAULT 0, created INTEGER")

STANDIN_SEED(addresses, regions, users) {
    const struct {
        qint64 user;
        const char *name, *mobile, *town, *street, *postcode;
        bool isDefault;
    } seeded[] = {{People::lin, "林晚晴", "13800001001", "静安区", "梧桐路88弄6号302室", "200040", true},
                  {People::lin, "林母", "13900002002", "南开区", "海棠里12号楼2门501", "300100", false},
                  {People::zhou, "周远山", "13700001002", "西城区", "槐树胡同19号", "100032", true}};
    for (const auto& address : seeded) {
        const qint64 town = world.number("SELECT id FROM regions WHERE name = ?", {address.town});
        world.insert("addresses", {{"userId", address.user},
                                   {"name", address.name},
                                   {"mobile", address.mobile},
                                   {"provinceId", town / 100 / 100},
                                   {"cityId", town / 100},
                                   {"townId", town},
                                   {"street", address.street},
                                   {"postcode", address.postcode},
                                   {"isDefault", int(address.isDefault)}});
    }
}

namespace {
// The list and the detail name the regions differently.
QJsonObject addressJson(World& world, const Row& address, const QString& nameSuffix) {
    QJsonObject json{{"custId", address.text("userId")}, {"custAddressId", address.text("id")},
                     {"country" + nameSuffix, "中国"},   {"countryId", "9000"},
                     {"addrDetail", address["street"]},  {"shipMan", address["name"]},
                     {"shipMb", address["mobile"]},      {"shipTel", address["tel"]},
                     {"shipZip", address["postcode"]},   {"status", 1}};
    for (const QString level : {"province", "city", "town", "quarter"}) {
        const qint64 region = address.number(qPrintable(level + "Id"));
        json[level + nameSuffix] = regionName(world, region);
        if (region) json[level + "Id"] = QString::number(region);
    }
    return json;
}

QVariantMap columnsOfAddress(Call& call) {
    if (!call.has("mobile") && !call.has("tel")) refuse(Status::BadParameter, "请填写联系电话");
    return {{"userId", call.member()},
            {"name", call.text("receiverName").trimmed()},
            {"mobile", call.text("mobile", "")},
            {"tel", call.text("tel", "")},
            {"provinceId", call.row("regions", "provinceId").number("id")},
            {"cityId", call.row("regions", "cityId").number("id")},
            {"townId", call.number("regionId", 0)},
            {"quarterId", call.number("quarterId", 0)},
            {"street", call.text("addressDetail")},
            {"postcode", call.text("postcode").trimmed()},
            {"isDefault", 0}};
}

void makeDefault(Call& call, qint64 address) {
    call.world.run("UPDATE addresses SET isDefault = (id = ?) WHERE userId = ?", {address, call.member()});
}
}

QString regionName(World& world, qint64 region) {
    return region ? world.text("SELECT name FROM regions WHERE id = ?", {region}) : "";
}

QString addressLine(World& world, const Row& address) {
    QStringList parts;
    for (const char* level : {"provinceId", "cityId", "townId", "quarterId"})
        parts << regionName(world, address.number(level));
    if (parts[1].startsWith(parts[0])) parts.removeFirst();
    return parts.join("") + address.text("street");
}

Row defaultAddressOf(World& world, qint64 user) {
    return world.row("SELECT * FROM addresses WHERE userId = ? AND isDefault", {user});
}

STANDIN_ACTION(getCustAddress) {
    const Rows all = world.rows("SELECT * FROM addresses WHERE userId = ? ORDER BY isDefault DESC, id DESC",
                                {call.viewer()});
    QJsonObject answer{
        {"address", call.list(all, [&](const Row& each) { return addressJson(world, each, ""); })},
        {"num", all.size()}};
    if (const Row usual = defaultAddressOf(world, call.viewer()))
        answer["default"] = QJsonObject{{"custAddressId", usual.text("id")}};
    return answer;
}

STANDIN_ACTION(getCustAddressInfo) {
    const Row address = call.ownRow("addresses", "custAddressId");
    const QJsonObject detail =
        joined(addressJson(world, address, "Name"), {{"isDefault", address.flag("isDefault")},
                                                     {"isValidAddress", true},
                                                     {"pickUpId", ""},
                                                     {"pickUpTownId", ""},
                                                     {"useTimes", 0}});
    return {{"addressInfo", QJsonObject{{"addresses", QJsonArray{detail}}}}};
}

STANDIN_ACTION(addCustAddress) {
    const qint64 address = call.make("addresses", columnsOfAddress(call));
    if (call.number("isDefault", 0)) makeDefault(call, address);
    return {};
}

STANDIN_ACTION(modifyCustAddress) {
    const qint64 address = call.ownRow("addresses", "custAddressId").number("id");
    world.update("addresses", address, columnsOfAddress(call));
    if (call.number("isDefault", 0)) makeDefault(call, address);
    return {};
}

STANDIN_ACTION(defaultCustAddress) {
    makeDefault(call, call.ownRow("addresses", "custAddressId").number("id"));
    return {};
}

STANDIN_ACTION(deleteCustAddress) {
    world.remove("addresses", call.ownRow("addresses", "custAddressId").number("id"));
    return {};
}
}
