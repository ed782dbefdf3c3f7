/*
 * Starts tasks by hand, ties a HUD or a button to them, and ends them in a chosen order to see
 * what remains on screen. The wrappers are called for their effect on the page, while the test
 * keeps the task and decides when it completes, fails or is cancelled.
 */
#include "app/ZQ50UI/Widgets/Waiting.h"

#include "app/ZQ50UI/Widgets/ZQHUD.h"
#include "app/ZQFramework/Controller/ZQViewController.h"
#include "platform/ui/input/ByHand.h"
#include "tests/app/support/AppTest.h"

using Waits = AppTest;

TEST_F(Waits, TheHUDAndTheButtonWaitForTheLastTaskHoweverItEnds) {
    const auto page = push(make<ZQViewController>());
    const auto button = make<UIButton>();
    AsyncTask<> succeeds, fails, isCancelled;
    // The list holds copies, yet ending the named tasks below ends the waits, so a copy shares its
    // state with the task it came from.
    for (const AsyncTask<>& task : {succeeds, fails, isCancelled})
        disableWhile(button, showLoadingWhile(page, task));
    fails.fail({"ZQAPI", 7});
    succeeds.complete();
    // Two of three tasks have ended, one of them with a failure, and both HUD and button still
    // wait for the third.
    EXPECT_TRUE(hasHUD());
    EXPECT_FALSE(button->isEnabled());
    isCancelled.cancel();
    EXPECT_FALSE(hasHUD());
    EXPECT_TRUE(button->isEnabled());
}

TEST_F(Waits, TheHUDOverTheScreenGoesWithItsPage) {
    push(make<ZQViewController>());
    auto page = make<ZQViewController>();
    auto task = coverScreenWhile(page.get(), AsyncTask<>());
    EXPECT_TRUE(ProgressHUD::latestIn<ZQHUD>(window()));
    // The task is still running here. Its HUD must go with the page, and completing the task
    // afterwards must find nothing left to do.
    page = nullptr;
    Actor::endClosed();
    EXPECT_FALSE(ProgressHUD::latestIn<ZQHUD>(window()));
    task.complete();
}

TEST_F(Waits, AFailureIsToldAndOutlastsTheLoadingHUD) {
    const auto page = push(make<ZQViewController>());
    AsyncTask<> task;
    coverScreenWhile(page, task);
    task.fail({"ZQAPI", 7, "余额不足"});
    pass(0);
    EXPECT_EQ(hud(), "余额不足");
}

TEST_F(Waits, NothingTurnsOverThePromptOfAPageThatTriesAgainByItself) {
    const auto page = push(make<ZQViewController>());
    page->setError({"ZQAPI", 3});
    AsyncTask<> byItself, asked;
    showLoadingWhile(page, byItself);
    EXPECT_FALSE(hasHUD());
    // While this object lives, loading counts as asked for by the user and may show a HUD over the
    // error prompt.
    const ByHand byHand;
    showLoadingWhile(page, asked);
    EXPECT_TRUE(hasHUD());
    asked.complete();
    // The HUD goes although the other task is still open, as that one had not put up any.
    EXPECT_FALSE(hasHUD());
    byItself.complete();
}
