/*
 * Exercises the friends' moments, the people nearby and the shaking for prizes. The first two are
 * lists whose rows must survive empty pages, refused actions and failed refreshes. A shake asks
 * the server for a draw, and a won book then waits until it is taken or given up. That pending
 * prize has to outlast a closed dialog, a covering page, a lost answer and a restart without being
 * drawn twice.
 */
#include "app/Common/ZQ50AppSettings.h"
#include "app/Discover/Moments/DiscoverBookFriendMomentCell.h"
#include "app/Discover/Moments/DiscoverBookFriendMomentsController.h"
#include "app/Discover/Nearby/DiscoverNearbyController.h"
#include "app/Discover/Shake/ZQShakeViewController.h"
#include "app/ZQ50API/Discover/MomentRecords.h"
#include "platform/services/sound/SoundRecording.h"
#include "standin/books/Ownership.h"
#include "tests/app/Discover/Discoverer.h"

using Moments = Discoverer;
using Nearby = Discoverer;
using Shaking = Discoverer;

TEST_F(Moments, AllSixStylesAreShown) {
    signInAs(standin::People::lin);
    enter("书友圈");
    auto& page = top<DiscoverBookFriendMomentsController>();
    // The limit of nine turns ends the loop even if the list went on claiming more data.
    for (int turn = 0; turn < 9 && page.hasMoreData(); ++turn)
        scrollToEnd();
    QSet<QString> styles;
    for (const auto& row : page.proxy->cellViewModels)
        styles << row->reuseIdentifier;
    EXPECT_EQ(styles.size(), 6);
    EXPECT_FALSE(page.hasMoreData());
}

TEST_F(Moments, ARefusedPraiseIsTakenBack) {
    // A fresh post comes first in the list and starts with no praise, which makes the counts "0"
    // and "1" below exact.
    seller.world().insert("posts", {{"barId", 5001}, {"userId", standin::People::shen}, {"title", "新贴"}});
    signInAs(standin::People::lin);
    enter("书友圈");
    // Fetches the footer anew at each use, as the list may have replaced its cell in the meantime.
    const auto footer = [] { return first<DiscoverBookFriendMomentCell>().footerView; };
    seller.setReply("praiseComment", {{}, 1, "稍后再试"});
    tap(footer()->praiseButton);
    EXPECT_EQ(hud(), "稍后再试");
    // The refused praise must be undone on the button too, and must not block the next attempt.
    EXPECT_EQ(footer()->praiseButton->title(), "0");
    seller.clearReply("praiseComment");
    tap(footer()->praiseButton);
    EXPECT_EQ(footer()->praiseButton->title(), "1");
    tap(footer()->commentButton);
    see("主题");
    goBack();
    tap("新贴");
    see("主题");
}

TEST_F(Moments, AnArticleBringsItsNewCountsBack) {
    signInAs(standin::People::lin);
    enter("书友圈");
    const auto footer = [] { return first<DiscoverBookFriendMomentCell>().footerView; };
    const int praises = footer()->praiseButton->title().toInt(),
              comments = footer()->commentButton->title().toInt();
    tap("把杜甫从头读一遍");
    awaitBody();
    tap("点赞");
    tap(article().inputView->textView);
    send("读完了");
    goBack();
    // The row takes over the counts from the article's page, one praise and one comment more than
    // before.
    EXPECT_EQ(footer()->praiseButton->title().toInt(), praises + 1);
    EXPECT_EQ(footer()->commentButton->title().toInt(), comments + 1);
}

TEST_F(Moments, APostsCountsFollowWhatIsDoneOnItsPage) {
    seller.world().insert("posts", {{"barId", 5001}, {"userId", standin::People::shen}, {"title", "新贴"}});
    signInAs(standin::People::lin);
    enter("书友圈");
    tap("新贴");
    tap("点赞");
    // The comment is written on the post's page, yet the row in the list must follow without a
    // refresh.
    tap(first<ZQInputBarView>().textView);
    send("读完了");
    goBack();
    const auto footer = first<DiscoverBookFriendMomentCell>().footerView;
    EXPECT_EQ(footer->praiseButton->title(), "1");
    EXPECT_EQ(footer->commentButton->title(), "1");
}

TEST_F(Moments, AnEmptyFurtherPageLeavesTheRows) {
    signInAs(standin::People::lin);
    enter("书友圈");
    auto& page = top<DiscoverBookFriendMomentsController>();
    const qsizetype rows = page.proxy->cellViewModels.size();
    // An empty last page ends the paging. It must not be taken for an empty list, which would show
    // the prompt instead of the rows.
    seller.setReply("getAttentionList", {{{"bookFriendMoments", QJsonArray()}, {"hasNext", false}}});
    scrollToEnd();
    EXPECT_EQ(page.proxy->cellViewModels.size(), rows);
    dontSee("戳我来刷新吖~");
}

TEST_F(Moments, WithoutFriendsThePageSaysWhatToDo) {
    seller.world().run("DELETE FROM follows");
    signInAs(standin::People::lin);
    enter("书友圈");
    tap("戳我来刷新吖~");
    // One request came from opening the page and one from tapping the prompt.
    EXPECT_EQ(seller.requests("getAttentionList").size(), 2);
}

TEST_F(Nearby, ItPagesByTwentyAndWithdrawsOnlyWhenTheServerHas) {
    signInAs(standin::People::lin);
    enter("附近的人");
    see("半夏");
    // Twenty are there at first, then 20 + 20 = 40, and the last page adds the remaining 3.
    for (const int count : {40, 43}) {
        scrollToEnd();
        EXPECT_EQ(top<DiscoverNearbyController>().proxy->cellViewModels.size(), count);
    }
    // While the server refuses, the person can still be seen, so the entry on the Discover tab
    // must go on saying so.
    seller.setReply("nearbyClearLocation", {{}, 1, "稍后再试"});
    tap("清除位置");
    tap("确定");
    EXPECT_EQ(hud(), "稍后再试");
    goBack();
    see("附近的人能看到你");
    seller.clearReply("nearbyClearLocation");
    tap("附近的人");
    tap("清除位置");
    tap("确定");
    // After the accepted withdrawal the page closes by itself. Both sides must have forgotten the
    // position: the app's flag and the latitude in the server's row.
    see("摇一摇");
    EXPECT_FALSE(ZQ50AppSettings::settings().bHasLocation);
    EXPECT_TRUE(seller.world().has("SELECT 1 FROM whereabouts WHERE userId = 1001 AND lat IS NULL"));
}

TEST_F(Nearby, AGuestStaysUnseenAndWithoutAPositionThePageSaysSo) {
    enter("附近的人");
    see("半夏");
    dontSee("清除位置");
    // A guest searches without a token and so has no position of their own to withdraw.
    EXPECT_EQ(lastSent("nearbySearch", "token"), "");
    // Makes the request for a position fail. The rows already loaded stay beneath the notice.
    qputenv("VELMORA_LOCATION", "refused");
    pullToRefresh();
    see("定位失败");
    see("半夏");
    open("sb://Discover/DiscoverNearbyController");
    pass(4);
    qputenv("VELMORA_LOCATION", "off");
    tap("刷新"); // it is no blank page
    see("中打开Velmora读书的定位服务");
}

TEST_F(Nearby, AFailedRefreshTakesNothingAway) {
    signInAs(standin::People::lin);
    enter("附近的人");
    scrollToEnd();
    // A reference to the page's own list, so the sizes below are always current.
    const auto& rows = top<DiscoverNearbyController>().proxy->cellViewModels;
    seller.setRawAnswer({.status = 500});
    pullToRefresh();
    seller.clearRawAnswer();
    EXPECT_EQ(rows.size(), 40);
    see("清除位置");
    scrollToEnd();
    // The failed refresh must not disturb the paging either: the next page still adds the last 3.
    // The refresh that succeeds starts again with 20.
    EXPECT_EQ(rows.size(), 43);
    pullToRefresh();
    EXPECT_EQ(rows.size(), 20);
}

TEST_F(Nearby, WhereNobodyIsThePageSaysSoAndOneCanStillWithdraw) {
    signInAs(standin::People::lin);
    seller.setReply("nearbySearch", {{{"nearbyList", QJsonArray()}}});
    enter("附近的人");
    see("附近还没有书友");
    // Nobody being near doesn't mean that one's own position is unknown, so withdrawing it must
    // remain possible.
    see("清除位置");
    seller.clearReply("nearbySearch");
    tap("刷新");
    see("半夏");
    dontSee("附近还没有书友");
}

TEST(NearbyDistance, IsToldInBands) {
    // Distances round up to the next band: 0.31 km becomes 400 metres and 1.01 km becomes 2
    // kilometres. Above 900 metres the text changes to kilometres, so 0.95 reads as 1, and
    // anything beyond 5 shares one open band.
    const QMap<double, QString> bands{{0, "100 米以内"},    {0.31, "400 米以内"}, {0.9, "900 米以内"},
                                      {0.95, "1 千米以内"}, {1, "1 千米以内"},    {1.01, "2 千米以内"},
                                      {5, "5 千米以内"},    {5.2, "5 千米以上"}};
    for (const auto [kilometres, text] : bands.asKeyValueRange())
        EXPECT_EQ(DiscoverNearbyBusiness::distanceText(kilometres), text);
}

TEST_F(Shaking, AWonBookIsOnTheCloudShelfAndTheDrawsRunOut) {
    signInAs(standin::People::zhou);
    enter("摇一摇");
    // Shakes twice in a row without a pause; the second falls into the running draw and must not
    // start another, hence the single request below.
    UIApplication::sharedApplication().shake();
    shake();
    see("恭喜摇到《");
    EXPECT_EQ(seller.requests("getLotteryResultWithBell").size(), 1);
    tap("领取");
    EXPECT_EQ(hud(), "领奖成功");
    pass(2);
    EXPECT_EQ(top<ZQShakeViewController>().shakeNewBookNumLabel->text(), "1");
    tap("摇到的电子书");
    see(seller.world().text("SELECT title FROM books JOIN draws ON books.id = bookId"));
    goBack();
    // The draws that follow bring bells, another try and nothing, each closed with the same
    // button.
    for (const char* outcome : {"20个铃铛", "再摇一次!", "再接再厉!"}) {
        shake();
        see(outcome);
        tap("确定");
    }
    EXPECT_FALSE(top<ZQShakeViewController>().newImageView->isHidden());
    shake();
    EXPECT_EQ(hud(), "sorry，今天您的摇奖机会已用完！");
}

TEST_F(Shaking, ADeskHasATapForItAndReturnTakesThePrize) {
    signInAs(standin::People::zhou);
    enter("摇一摇");
    // Where there is no phone to shake, a tap starts the draw.
    tap("摇手机");
    pass(2);
    see("恭喜摇到《");
    press(Qt::Key_Return);
    EXPECT_EQ(hud(), "领奖成功");
}

TEST_F(Shaking, EscapeLeavesThePrizeForTheNextShake) {
    signInAs(standin::People::zhou);
    enter("摇一摇");
    shake();
    see("恭喜摇到《");
    // Closing the dialog is neither taking nor giving up, so the next shake shows the same prize
    // without asking the server for a new draw.
    press(Qt::Key_Escape);
    pass(1);
    dontSee("恭喜摇到《");
    shake();
    see("恭喜摇到《");
    EXPECT_EQ(seller.requests("getLotteryResultWithBell").size(), 1);
    tap("领取");
    EXPECT_EQ(hud(), "领奖成功");
}

TEST_F(Shaking, TheSticksRattleUntilTheOutcomeUnlessTheSoundIsOff) {
    enter("摇一摇");
    // Empties the recording first, so the result is the length of sound played within the given
    // time alone.
    const auto secondsHeard = [](double time) {
        SoundRecording::shared().samples.clear();
        pass(time);
        return SoundRecording::shared().seconds();
    };
    UIApplication::sharedApplication().shake();
    EXPECT_NEAR(secondsHeard(0.2), 0.2, 0.05);
    tap("放弃");
    // The outcome has come and was declined, so the rattling must have stopped.
    EXPECT_EQ(secondsHeard(1), 0);
    tap("关闭声音");
    UIApplication::sharedApplication().shake();
    EXPECT_EQ(secondsHeard(0.2), 0);
    // Waiting here would let the shake run to its outcome. The sound has to set in while the
    // sticks are still moving.
    withoutWaiting([] { tap("打开声音"); });
    EXPECT_NEAR(secondsHeard(0.2), 0.2, 0.05);
}

TEST_F(Shaking, EveryOutcomeFreesThePage) {
    enter("摇一摇");
    auto& page = top<ZQShakeViewController>();
    for (const StandIn::Reply& reply :
         {StandIn::Reply{{}, 1}, StandIn::Reply{{{"lotteryStatus", 7}, {"canDoNum", 2}}}}) {
        seller.setReply("getLotteryResultWithBell", reply);
        shake();
        pass(1.1);
        EXPECT_TRUE(page.backButton->isEnabled());
        EXPECT_TRUE(page.prayImageView->image().images().isEmpty());
    }
    seller.clearReply("getLotteryResultWithBell");
    shake();
    see("领取");
    tap("放弃");
    pass(2);
    tap("返回");
    see("书友圈");
}

TEST_F(Shaking, WhoeverShakesBeforeTheDrawsAreCountedDrawsOnceTheyAre) {
    seller.setReply("getClienInfo", {{}, 1, "忙"});
    enter("摇一摇");
    pass(4);
    shake();
    EXPECT_EQ(hud(), "忙");
    seller.clearReply("getClienInfo");
    // The same shake first fetches the count that had failed and then draws, so no second one is
    // needed.
    shake();
    see("领取");
}

TEST_F(Shaking, ACountThatHasFailedIsAskedForAgainByATap) {
    // A success without the count is treated as a failure: the label shows a dash and not a
    // number.
    seller.setReply("getClienInfo", {});
    enter("摇一摇");
    EXPECT_TRUE(hud().startsWith("没能取得今天的摇奖次数"));
    const auto count = [] { return top<ZQShakeViewController>().numberLabel->text(); };
    EXPECT_EQ(count(), "–");
    seller.clearReply("getClienInfo");
    tap(QPointF(187, 500));
    EXPECT_GT(count().toInt(), 0);
}

TEST_F(Shaking, APrizeWaitsWhileAPageFromOutsideCoversIt) {
    signInAs(standin::People::zhou);
    enter("摇一摇");
    shake();
    see("恭喜摇到《");
    // A link from outside puts a book page on top. The prize must not cover that page, but must be
    // there again on return.
    openFromOutside("velmora://openPage?productID:" + seller.world().text("SELECT min(id) FROM books"));
    pass(1);
    dontSee("恭喜摇到《");
    goBack();
    see("恭喜摇到《");
    tap("领取");
    EXPECT_EQ(hud(), "领奖成功");
    pass(2);
    dontSee("恭喜摇到《");
    shake();
    see("确定");
}

TEST_F(Shaking, ABookThatWasWonWhenTheWindowClosedIsOfferedAtTheNextStart) {
    life([&] {
        signInAs(standin::People::zhou);
        enter("摇一摇");
        shake();
        see("恭喜摇到《");
        // Ends the app with the prize neither taken nor given up.
        kill();
    });
    life([&] {
        launch();
        see("恭喜摇到《");
        // Ended once more without a decision: having been offered at a start must not use the
        // prize up.
        kill();
    });
    life([&] {
        launch();
        see("恭喜摇到《");
        press(Qt::Key_Return);
        EXPECT_EQ(hud(), "领奖成功");
        pass(2);
        dontSee("恭喜摇到《");
        EXPECT_TRUE(standin::ownsBook(seller.world(), standin::People::zhou,
                                      seller.world().number("SELECT bookId FROM draws")));
    });
    // Once taken, the prize is offered neither at the start nor on the page itself.
    life([&] {
        launch();
        dontSee("恭喜摇到《");
        enter("摇一摇");
        dontSee("恭喜摇到《");
    });
}

TEST_F(Shaking, APrizeThatIsUnknownOrWhoseGivingUpIsRefusedCloses) {
    enter("摇一摇");
    seller.setReply("getLotteryResultWithBell",
                    {{{"lotteryStatus", 1}, {"canDoNum", 2}, {"prizeType", "a car"}}});
    shake();
    tap("确定");
    seller.clearReply("getLotteryResultWithBell");
    shake();
    // Even if the server refuses the giving up, the dialog closes, or the reader would be caught
    // in it.
    seller.setReply("recivedOrCancelPrize", {{}, 1, "不行"});
    tap("放弃");
    pass(2);
    EXPECT_TRUE(top<ZQShakeViewController>().backButton->isEnabled());
    dontSee("放弃");
}

TEST_F(Shaking, NoPrizeIsLostWithoutANetwork) {
    signInAs(standin::People::zhou);
    enter("摇一摇");
    // The server draws but its answer is cut off, so the prize exists without the page knowing of
    // it.
    seller.server.breakAfter = 10;
    shake();
    pass(2);
    seller.server.breakAfter = -1;
    // Two hours later the shake must still ask for the lost draw and not for a new one, which the
    // single row in draws confirms.
    setNow(currentDateTime().addSecs(2 * 3600));
    shake();
    see("恭喜摇到《"); // the first prize, which the server has drawn already
    EXPECT_EQ(seller.world().number("SELECT count(*) FROM draws"), 1);

    seller.server.breakAfter = 10;
    tap("领取");
    EXPECT_EQ(hud(), "连接失败，请检查你的网络");
    pass(4);
    seller.server.breakAfter = -1;
    // The dialog stayed open after the failure, and taking the same prize again must succeed.
    tap("领取");
    EXPECT_EQ(hud(), "领奖成功");
}

TEST_F(Shaking, ABookThatIsGivenUpIsNotCounted) {
    signInAs(standin::People::zhou);
    enter("摇一摇");
    shake();
    tap("放弃");
    // Taking and giving up share one request; "0" stands for giving up.
    EXPECT_EQ(lastSent("recivedOrCancelPrize", "code"), "0");
    dontSee("领取");
    EXPECT_TRUE(top<ZQShakeViewController>().shakeNewBookNumLabel->isHidden());
    EXPECT_TRUE(top<ZQShakeViewController>().backButton->isEnabled());
}
