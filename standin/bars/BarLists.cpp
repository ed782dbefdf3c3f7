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

STANDIN_ACTION(isBarMember) {
    const int standing = standingIn(world, call.row("bars", "barId").number("id"), call.viewer());
    return {{"isBarMember", standing != Standing::Stranger}};
}
}
