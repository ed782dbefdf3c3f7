/*
 * Tests two example pages: an alert whose answer shows as a tip that goes by itself, and a page
 * that recovers through 刷新 once its server is back.
 */
#include "app/Examples/ExamplePopupsController.h"
#include "standin/StandIn.h"
#include "tests/app/support/AppTest.h"

using Examples = AppTest;

TEST_F(Examples, AnAlertIsAnsweredAndATipGoesByItself) {
    open("sb://Examples/ExamplePopupsController");
    top<ExamplePopupsController>();
    tap("确认框");
    see("移出书架");
    tap("取消");
    dontSee("移出书架");
    EXPECT_EQ(hud(), "选择了取消");
    seeGo("选择了取消");
    goBack();
    see("唐诗三百首");
}

TEST_F(Examples, APageComesBackWithItsServer) {
    seller.setReply("block", {{{"block", R"({"msg": "今晚维护"})"}}});
    // The server stops before the page opens, so the page's first load fails and 连接失败 shows.
    stopServer();
    open("sb://Examples/ExamplePromptController");
    see("连接失败");
    startServer();
    tap("刷新");
    see("今晚维护");
}
