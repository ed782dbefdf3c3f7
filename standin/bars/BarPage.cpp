#include "standin/Topic.h"
#include "standin/bars/Bars.h"
#include "standin/reading/ReadBook.h"

namespace standin {
STANDIN_ACTION(queryBarInfoV2) {
    constexpr int noSuchBar = 25045;
    const Row bar = call.has("barId") ? world.find("bars", call.number("barId"))
                                      : world.row("SELECT * FROM bars WHERE bookId = ? AND bookId != 0",
                                                  {readBookId(call, "objectId")});
    if (!bar) refuse(noSuchBar, "书吧不存在");
    return {{"bar", barJson(call, bar)}};
}
}
