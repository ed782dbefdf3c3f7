#include "standin/Topic.h"
#include "standin/bars/Bars.h"

namespace standin {
// The bars of a module of the square, or of a tag.
STANDIN_ACTION(moreBarList) {
    const Page page =
        call.pageByNumber("SELECT * FROM bars WHERE id IN ("
                          "    SELECT barId FROM barModuleBars WHERE moduleId = ?1"
                          "    UNION SELECT barId FROM barTags WHERE tagId = ?1) ORDER BY id",
                          {call.number("barModuleId")}, {.key = "pageNo", .size = 50, .first = 0});
    return {{"barList", call.list(page.rows, barJson)}};
}

STANDIN_ACTION(queryBarList) {
    const QString name = call.text("barName");
    const Rows found =
        world.rows("SELECT * FROM bars WHERE instr(name, ?) ORDER BY length(name), id", {name});
    return {{"barList", call.list(found, barJson)},
            {"isExist", world.has("SELECT 1 FROM bars WHERE name = ?", {name})}};
}

// The type is 1 for the bars of which the user is the master, 2 for the others, 3 for all; the latest first.
STANDIN_ACTION(myBarList) {
    const Page page = call.pageByNumber(
        "SELECT bars.* FROM bars JOIN barMembers ON barId = bars.id WHERE userId = ?1 AND instr(name, ?2) "
        "AND "
        "(?3 = 3 OR (?3 = 1) = (status = ?4)) ORDER BY barMembers.created DESC, bars.id",
        {call.user(), call.text("barName", ""), call.numberIn("type", 1, 3), Standing::Master},
        {.key = "pageNo", .size = 20});
    return {{"barList", call.list(page.rows, barJson)}, {"barCnt", page.total}};
}

STANDIN_ACTION(isBarMember) {
    const int standing = standingIn(world, call.row("bars", "barId").number("id"), call.viewer());
    return {{"isBarMember", standing != Standing::Stranger}};
}
}
