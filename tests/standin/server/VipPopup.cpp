#include "tests/standin/server/StandIn.h"

// Nobody's membership ends soon.
STANDIN_ACTION(vipPopup, [](StandIn&, const ServerRequest&) {
    return StandIn::Reply{{}, 1, "没有需要提醒的会员"};
})
