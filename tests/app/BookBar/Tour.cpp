#include "tests/app/support/Tour.h"

#include "standin/bars/Bars.h"

TOUR_STOP(MoreBarListController) {
    open("code://MoreBarListController",
         {{"barModuleId", standin::Bars::popularModule}, {"cellType", 2}, {"vcTitle", "热门书吧"}});
    draw();
    goBack();
    open("code://MoreBarListController", {{"barModuleId", 1}, {"vcTitle", "新建书吧"}});
    draw("empty");
}
