#include "tests/app/support/Tour.h"

TOUR_STOP(ExampleListController) { open("sb://Examples/ExampleListController"); }
TOUR_STOP(ExampleSectionsController) { open("sb://Examples/ExampleSectionsController"); }
TOUR_STOP(ExamplePagerController) { open("sb://Examples/ExamplePagerController"); }
TOUR_STOP(ExampleTabsController) { open("sb://Examples/ExampleTabsController"); }

TOUR_STOP(ExamplePromptController) {
    open("sb://Examples/ExamplePromptController");
    draw();
    goBack();
    stopServer();
    open("sb://Examples/ExamplePromptController");
    draw("offline");
}

TOUR_STOP(ExampleHUDController) {
    open("sb://Examples/ExampleHUDController");
    tap("结果");
    draw("result");
    tap("长提示");
    draw("tip");
    seeGo("网络已经断开");
    tap("加载中");
    draw("loading");
}

TOUR_STOP(ExamplePopupsController) {
    open("sb://Examples/ExamplePopupsController");
    tap("确认框");
    draw("alert");
    tap("取消");
    seeGo("选择了");
    tap("选项表");
    draw("sheet");
    tap("取消");
    seeGo("选择了");
    tap("面板");
    draw("panel");
}
