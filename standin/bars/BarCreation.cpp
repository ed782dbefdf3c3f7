/*
 * Founds bars and lets their masters change them, and offers the tags and pictures to choose from.
 * A repeated founding may revise the bar that the same user made before; the call carries that bar
 * in made, and the checks leave it out so that it doesn't clash with itself. Nothing is written
 * until all checks have passed. The bar comes first, then its tags, then the founder's membership,
 * as the latter two need its id.
 */
#include "standin/Topic.h"
#include "standin/bars/Bars.h"
#include "standin/pictures/Pictures.h"
#include "standin/posts/Publishing.h"
#include "standin/reading/ReadBook.h"
#include "standin/users/Users.h"

namespace standin {
namespace {
void tagNewBar(World& world, qint64 bar, const QString& tags) {
    for (const QString& name : tags.split(',', Qt::SkipEmptyParts)) {
        const qint64 known = world.number("SELECT id FROM tags WHERE name = ?", {name});
        // A tag not known by exactly this name is created on the way, so its id is there for the
        // link.
        world.replace("barTags",
                      {{"tagId", known ? known : world.insert("tags", {{"name", name}})}, {"barId", bar}});
    }
}

qint64 foundBar(Call& call) {
    World& world = call.world;
    const qint64 user = call.member(), book = call.has("objectId") ? readBookId(call, "objectId") : 0;
    const QString name = call.text("barName"), brief = call.text("barDesc");
    if (!mayCreateBars(world.get("users", user))) refuse(Status::Forbidden, "你还不能创建书吧");
    // This has to come before the checks for name and book. Once made is cleared, the earlier bar
    // counts as any other: asking again with its name is refused, while a new name founds a second
    // bar.
    if (world.has("SELECT 1 FROM barMembers WHERE barId = ? AND userId != ?", {call.made.id, user}))
        call.made = {}, call.earlier = {}; // it is others' bar, too, and stays as it is
    if (world.has("SELECT 1 FROM bars WHERE name = ? AND id != ?", {name, call.made.id}))
        refuse(Status::BadParameter, "这个吧已经存在了");
    if (const Row known = barOfBook(world, book); known && known.number("id") != call.made.id)
        refuse(Status::BadParameter, "这本书已经有书吧了");
    refuseForbiddenWords(name + '\n' + brief);

    const qint64 bar = call.make(
        "bars",
        {{"name", name}, {"brief", brief}, {"picture", call.text("barImgUrl", "")}, {"bookId", book}});
    world.run("DELETE FROM barTags WHERE barId = ?", {bar}); // an earlier version's
    tagNewBar(world, bar, call.text("tags", ""));
    // A revised bar already has its founder as master; going on would enter the membership again.
    if (call.isRevision()) return bar;
    world.insert("barMembers", {{"barId", bar}, {"userId", user}, {"status", Standing::Master}});
    world.run("UPDATE users SET barOwnerLevel = max(barOwnerLevel, 1) WHERE id = ?", {user});
    return bar;
}
}

STANDIN_ACTION(createBar) {
    enum { Create = 1, ChangeBrief, ChangePicture };
    const qint64 action = call.numberIn("actionType", Create, ChangePicture);
    // Founding is the only action that needs no barId; the other two are for the bar's master
    // alone.
    if (action == Create) return {{"barId", foundBar(call)}};

    const qint64 bar = call.row("bars", "barId").number("id");
    if (masterOf(world, bar) != call.member()) refuse(Status::Forbidden, "只有吧主才能修改");
    if (action == ChangeBrief) {
        refuseForbiddenWords(call.text("barDesc"));
        world.update("bars", bar, {{"brief", call.text("barDesc")}});
    } else {
        world.update("bars", bar, {{"picture", call.text("barImgUrl")}});
    }
    return {};
}

STANDIN_ACTION(getRecommendTagList) {
    return {{"tagInfoVoList",
             call.list(world.rows(
                 "SELECT id AS tagId, name AS tagName, 1 AS tagType, 1 AS isRecommend, "
                 "created AS createTime, created AS lastModifiedTime FROM tags WHERE isRecommended"))}};
}

STANDIN_ACTION(queryBarDefImg) {
    QJsonArray pictures;
    // The same eight scenes are offered each time, in this order, at 750 by 600.
    for (const char* scene :
         {"shelf", "lamplight", "tea", "lotus", "bamboo", "lighthouse", "town", "balloon"})
        pictures << pictureAddress(scene, {750, 600});
    return {{"barDefImg", pictures}};
}
}
