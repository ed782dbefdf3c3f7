/*
 * Drives the app through its reading bars and pictures the screens on the way. A stop gets to its
 * screen by an address or by tapping from the bar square or a bar's page, signing in first where
 * the screen depends on the person. Names given to draw() tell apart the pictures of one stop, and
 * the unnamed call stands for its main view. Stops with BarVisitor share its helpers for opening
 * bars and for the steps of founding one.
 */
#include "tests/app/support/Tour.h"

#include "tests/app/BookBar/BarVisitor.h"

TOUR_STOP(MoreBarListController) {
    open("code://MoreBarListController",
         {{"barModuleId", standin::Bars::popularModule}, {"cellType", 2}, {"vcTitle", "热门书吧"}});
    draw();
    // The finger goes from 600 up to 200, and the next drag starts at that 200 and takes it 350
    // back down.
    drag({187, 600}, {0, -400});
    drag({187, 200}, {0, 350});
    drawOnDesk("desk");
    goBack();
    open("code://MoreBarListController", {{"barModuleId", 1}, {"vcTitle", "新建书吧"}});
    draw("empty");
}

TOUR_STOP_F(BarVisitor, ZQBookBarSquareViewController) {
    open("sb://Discover");
    draw("entrance");
    tap("书吧");
    draw("guide");
    tap({187, 500});
    draw();
    // Two drags of 520 points with a picture after each, so "pictures" shows what lies up to 1040
    // points below the start.
    for (const char* name : {"tags", "pictures"}) {
        drag({187, 640}, {0, -520});
        draw(name);
    }
    scrollToEnd();
    draw("end");
    tap("热贴");
    pass(0.5);
    draw("hot");
}

TOUR_STOP_F(BarVisitor, ZQBookBarViewController) {
    signInAs(People::lin);
    openBar(Bars::redChamber);
    tap(first<BarHeaderView>().titleImageView);
    draw();
    tap({187, 150});
    drag({187, 640}, {0, -500});
    tap("发贴");
    see("主题帖");
    draw("publish");
    tap({187, 150});
    // The brief goes straight into the seller's world, so it must be written before bar 5100 is
    // opened. Four times nineteen characters make 76, enough to show how a long brief is laid out.
    seller.world().update("bars", 5100,
                          {{"brief", QString("先读书，再说话；说得不对，就再读一遍。").repeated(4)}});
    openBar(5100);
    draw("empty");
    openBar(1);
    pass(4);
    draw("missing");
}

TOUR_STOP_F(BarVisitor, MemberListController) {
    openBar(Bars::redChamber);
    tap("成员：");
}

TOUR_STOP_F(BarVisitor, BarBookController) {
    openBar(Bars::redChamber);
    tap(barPage().navigationItem()->titleView());
}

TOUR_STOP_F(BarVisitor, ApplyBarMasterController) {
    signInAs(People::chen);
    openBar(Bars::journeyWest);
    tap("申请吧主");
}

TOUR_STOP_F(BarVisitor, CreateBarNameController) {
    signInAs(People::chen);
    openSquare();
    tap("创建书吧");
    // One character is typed and drawn before nameBar enters a full name and goes on, so the name
    // step is pictured too.
    type("读");
    draw();
    nameBar("晚明小品");
    draw("brief");
    describeBar();
    type("自定义标签", "闲书");
    tap("添加");
    tap("生活");
    draw("tags");
    tagBar();
    tap("从默认图片中选择");
    tap({100, 160});
    draw("default-pictures");
    tap("确定");
    draw("picture");
    tap("完成");
    draw("complete");
}

TOUR_STOP_F(BarVisitor, ShareToBarListController) {
    signInAs(People::lin);
    offerNote();
    tap("分享到书吧");
    draw();
    tap("搜索我的吧");
    draw("search");
    type("诗\n");
    tap("唐诗宋词");
    draw("card");
}
