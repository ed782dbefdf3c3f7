#include "tests/app/support/Tour.h"
#include "app/ZQ50UI/Input/ZDAlertView.h"

TOUR_STOP(ExampleSectionsController) { open("sb://Examples/ExampleSectionsController"); }
TOUR_STOP(ExamplePagerController) { open("sb://Examples/ExamplePagerController"); }
TOUR_STOP(ExampleTabsController) { open("sb://Examples/ExampleTabsController"); }

TOUR_STOP(ExamplePromptController) {
    open("sb://Examples/ExamplePromptController");
    draw();
    goBack();
    // The page is left before the server stops and opened afresh after it, so the "offline"
    // picture comes from a visit that had no server from its start.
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

TOUR_STOP(ExampleWidgetsController) { open("sb://Examples/ExampleWidgetsController"); }

TOUR_STOP(ExampleFormController) {
    open("sb://Examples/ExampleFormController");
    draw();
    for (const auto& [row, picture] :
         {std::pair{"活动名称", "name"}, {"活动简介", "introduction"}, {"目标人数", "inputAlert"}}) {
        // What a row opens has to be closed with 取消 before the next row can be tapped; 活动名称, for
        // instance, is drawn as "name" and then cancelled.
        tap(row);
        draw(picture);
        tap("取消");
    }
    type("写几句给书友的话", "书要一起读才有意思。每天一章，读完到吧里聊几句，三十天后我们再选下一本。");
    tap("完成");
    draw("warning");
    make<ZDAlertView>("要离开这个活动吗？", "",
                      ZDAlertView::Items{{"保存草稿"}, {"直接离开"}, {"取消", {}, true}})
        ->show();
    draw("columnAlert");
    tap("取消");
    tap("共读的书");
    draw("slideIn");
}

TOUR_STOP(MyReadingListController) {
    open("sb://Examples/ExampleMyListsController");
    tap("三个列表");
    draw();
    goBack();
    tap("两个列表");
    tap("纸书");
    draw("two");
    goBack();
    tap("一个列表");
    draw("one");
}

TOUR_STOP(ExampleCoverController) {
    open("sb://Examples/ExampleCoverController");
    tap("更换封面");
    draw("sources");
    tap("从默认图片中选择");
    tap({187, 130});
    draw("defaults");
    tap("完成");
    draw();
}
