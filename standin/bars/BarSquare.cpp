/*
 * Answers a request for the square and seeds the modules it shows. The "moduleLocation" of the
 * request chooses between posts and bars, and whatever is not "hotArticle" leads to the bars.
 * There each row of barModules becomes a module with its bars from barModuleBars, and a module of
 * tags that has no row is put among them. The two modules of posts have no rows either.
 */
#include "standin/Topic.h"
#include "standin/bars/Bars.h"
#include "standin/posts/Posts.h"

namespace standin {
namespace {
QJsonObject squareModuleJson(qint64 id, const QString& name, qint64 templateNo = 0) {
    return {{"barModuleId", id}, {"moduleName", name}, {"templateNo", templateNo}};
}

QJsonObject squareBarsJson(Call& call, const Row& module) {
    // How many bars a module shows goes by its template: 2 for template 4, 6 for template 6 and 3
    // for the rest, so "一起读书" with template 5 shows at most 3.
    static const QMap<qint64, int> barsByTemplate{{4, 2}, {6, 6}};
    const qint64 id = module.number("id"), look = module.number("templateNo");
    const Rows bars =
        call.world.rows("SELECT * FROM bars WHERE id IN "
                        "(SELECT barId FROM barModuleBars WHERE moduleId = ?) ORDER BY id LIMIT ?",
                        {id, barsByTemplate.value(look, 3)});
    return {{"module", squareModuleJson(id, module.text("name"), look)},
            {"barContent", call.list(bars, barJson)}};
}

QJsonArray squareOfBars(Call& call) {
    QJsonArray modules = call.list(call.world.rows("SELECT * FROM barModules ORDER BY id"), squareBarsJson);
    const Rows tags =
        call.world.rows("SELECT id AS barModuleTagId, name AS tagName FROM tags WHERE isRecommended");
    // The tags come third, or last when there are fewer than two modules, since inserting past the
    // end of the array would pad it with nulls.
    modules.insert(
        std::min<qsizetype>(2, modules.size()),
        QJsonObject{{"module", squareModuleJson(6100, "热门标签")}, {"tagContent", call.list(tags)}});
    return modules;
}

QJsonArray squareOfPosts(Call& call) {
    const auto module = [&](qint64 id, const QString& name, bool areBest) {
        const Rows posts = call.world.rows(
            "SELECT * FROM posts WHERE NOT isTop AND isWonderful = ? ORDER BY browseCount DESC, id LIMIT 40",
            {areBest});
        return QJsonObject{{"module", squareModuleJson(id, name)},
                           {"articleContent", call.list(posts, postJson)}};
    };
    return {module(6201, "精华推荐", true), module(6202, "大家都在聊", false)};
}
}

STANDIN_SEED(barSquare, bars) {
    const auto add = [&](qint64 id, const QString& name, int templateNo, const QString& tag) {
        world.insert("barModules", {{"id", id}, {"name", name}, {"templateNo", templateNo}});
        // The bars are copied from the tag at seeding, so a tag given to a bar later does not
        // bring it into the module.
        world.run(
            "INSERT INTO barModuleBars SELECT ?, barId FROM barTags JOIN tags ON id = tagId WHERE name = ?",
            {id, tag});
    };
    add(6002, "诗词之美", 6, "诗词");
    add(6003, "一起读书", 5, "读书");
    add(6004, "推理与科幻", 3, "悬疑");
    add(6005, "远方的故事", 4, "外国");
    add(6006, "陪孩子读", 1, "亲子");
    // The key of barModuleBars admits a pair once, so this bar must not also carry the tag "悬疑".
    world.insert("barModuleBars", {{"moduleId", 6004}, {"barId", Bars::science}});
}

STANDIN_ACTION(squareV2) {
    return {{"squareInfo",
             call.text("moduleLocation") == "hotArticle" ? squareOfPosts(call) : squareOfBars(call)}};
}
}
