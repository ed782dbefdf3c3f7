#include "tests/app/Trainings/Training.h"

#include "app/Common/UserInfo.h"
#include "app/ReadingPlan/Celebrate/FinishCelebrateControllers.h"
#include "app/ReadingPlan/Celebrate/ReadPlanEveryDayCelebrateController.h"
#include "app/ReadingPlan/Status/ReadPlanStatusContentController.h"
#include "app/Shared/Sharing/ShareInfo.h"
#include "app/Shelf/Plans/BookShelfCycleScrollView.h"

#include <QJsonArray>

namespace {
struct Pages : Training {
    static inline const QString trainingLink = "sb://ReadingPlan/ReadPlanTrainFinishCelebrateViewController";

    void openNews() {
        openPlan();
        tapNews();
    }
    void openTrainingCelebration() {
        open(trainingLink,
             {{"trainId", standin::trainingOfBook(book())}, {"mediaId", book()}, {"lastSynDate", 0}});
    }
    // Builds one page of ranks: ten rows named name0 to name9, plus the user's own rank of 17. The
    // rows carry no rank number, so any number shown beside them comes from their position in the
    // list.
    static QJsonObject tenRanked(const QString& name) {
        QJsonArray tops;
        for (int i = 0; i < 10; ++i)
            tops.append(
                QJsonObject{{"weekFinishRate", 0.4567}, {"userBaseInfo", member(name + QString::number(i))}});
        return {{"trainingTops", tops},
                {"myTrainingRank",
                 QJsonObject{{"myRankIndex", 17}, {"weekFinishRate", 0.29}, {"myUserInfo", member("我")}}}};
    }
    // Gives every field a value, empty text or 0, so that a row differs from another only by its
    // nickname.
    static QJsonObject member(const QString& name) {
        QJsonObject user{{"nickName", name}, {"createBar", false}};
        for (const char* text :
             {"pubCustId", "custId", "displayId", "nickNameAll", "custImg", "introduct", "honor"})
            user[text] = "";
        for (const char* number :
             {"gender", "level", "experience", "integral", "barOwnerLevel", "channelOwner"})
            user[number] = 0;
        return user;
    }
};
}

TEST_F(Pages, ArrowsStepThroughThePlansBooks) {
    joinAndSignIn();
    openNews();
    see("《唐诗三百首》");
    see("阅读此书的");
    // The first book has nothing before it; the same check on rightButton at the end shows that
    // two steps reach the last one.
    EXPECT_FALSE(top<ReadPlanStatusContentController>().leftButton->isEnabled());
    // An empty reply stands for a book without news: the placeholder appears and there is nothing
    // to share. Clearing the reply before the next step brings the server's own answer back.
    seller.setReply("readTrainingNews", {});
    tap("下一本");
    see("空空的动态等你来读书...");
    dontSee("分享");
    seller.clearReply("readTrainingNews");
    tap("下一本");
    see("分享");
    EXPECT_EQ(top<ReadPlanStatusContentController>().shareInfo()->title, "诗经");
    EXPECT_FALSE(top<ReadPlanStatusContentController>().rightButton->isEnabled());
}

TEST_F(Pages, AFailedPageOfRanksIsAskedForAgainAndTheOwnRankStandsOnce) {
    joinAndSignIn();
    seller.setReply("readTrainingRankList", {.data = tenRanked("甲")});
    openNews();
    tap("排名");
    see("第17名");
    see("本周阅读此书的45.7%");
    EXPECT_EQ(top<ReadPlanStatusContentController>().shareInfo()->title,
              "排名第17，阅读了《唐诗三百首》的29%");
    // Code 200 is a failure in this protocol, so the scroll to the end leaves a row that offers to
    // try again.
    seller.setReply("readTrainingRankList", {.code = 200});
    scrollToEnd();
    seller.setReply("readTrainingRankList", {.data = tenRanked("乙")});
    tap("加载失败，点击重试");
    // The retry must ask for page 2 again; a page counter that moved on despite the failure would
    // skip ten members.
    EXPECT_EQ(seller.requests("readTrainingRankList").last().parameter("pageNum"), "2");
    see("乙0");
    // The second page repeats myTrainingRank, yet the own rank belongs only at the top, which is
    // scrolled away by now.
    dontSee("第17名");
    // Counting goes on across pages: 甲0 to 甲9 take 1 to 10, 乙0 is 11, and so 乙2 is 13.
    see("13");
}

TEST_F(Pages, TheDaysFiguresAreShownAndShared) {
    open("sb://ReadingPlan/ReadPlanEveryDayCelebrateController", {{"timeCost", 30000},
                                                                  {"readWordCount", 12345.6},
                                                                  {"totalFinishRate", 0.5},
                                                                  {"todayFinishRate", 0},
                                                                  {"coverPic", ""},
                                                                  {"trainId", 1},
                                                                  {"mediaId", 2},
                                                                  {"lastSynDate", 3},
                                                                  {"trainName", "诗经"}});
    // Shows the rounding: a todayFinishRate of 0 is still told as 1%, a timeCost of 30000 as one
    // minute, 12345.6 words as 1.2 万 and 0.5 as 50%.
    EXPECT_EQ(top<ReadPlanEveryDayCelebrateController>().shareInfo()->title,
              "今日阅读了《诗经》的1%，用时1分钟，阅读量1.2 万字，总进度50%");
}

TEST_F(Pages, WordsArePublishedOnceAndKeptOnAFailure) {
    joinAndSignIn();
    open("sb://ReadingPlan/PlanFinishReleaseFeelingViewController",
         {{"trainingId", standin::trainingOfBook(book())},
          {"mediaId", book()},
          {"lastSynDate", 0},
          {"trainName", title},
          {"sourceType", 1}});
    type("说说你的读书感想吧", " 好诗 ");
    seller.setReply("publishTrainingDesc", {.code = 200, .message = "稍后再试"});
    // The point is taken beforehand so that both taps land on the same spot, whatever the page
    // shows after the first.
    const QPointF button = onScreen(see("发布")).center();
    // The delay keeps the first request under way while the second tap arrives; with an instant
    // answer the test would not show that a double tap publishes once.
    seller.server.delay = 0.5;
    withoutWaiting([&] {
        tap(button);
        tap(button);
    });
    see("稍后再试");
    ASSERT_EQ(seller.requests("publishTrainingDesc").size(), 1);
    // The blanks around the text are sent as typed, not trimmed.
    EXPECT_EQ(seller.requests("publishTrainingDesc")[0].parameter("todayFinishDesc"), " 好诗 ");
    see("好诗");
}

TEST_F(Pages, AFinishedPlanShowsItsBooksAndIsShared) {
    signInAs(standin::People::lin);
    const qint64 process =
        standin::runOf(seller.world(), standin::People::lin, standin::Plans::oldHomes).number("id");
    open("sb://ReadingPlan/ReadPlanPlanFinishCelebrateController",
         {{"planId", standin::Plans::oldHomes}, {"processId", process}});
    see("+150银铃铛");
    see("朝花夕拾");
    const auto shared = top<ReadPlanPlanFinishCelebrateController>().shareInfo();
    EXPECT_TRUE(shared->title.startsWith("我刚刚完成了\"纸上的故乡\",排名第"));
    // A shared link leaves the phone, so the session token must not be part of it.
    EXPECT_FALSE(shared->routeInfo->pageURL.contains(UserInfo::sharedInstance().token));
}

TEST_F(Pages, ARewardThatNeverComesEndsTheWaiting) {
    joinAndSignIn();
    openTrainingCelebration();
    see("奖励和排名还在统计中");
    // The count is exact: asking goes on for a limited number of rounds, after which the page
    // shows its text without the reward and takes the waiting sign away.
    EXPECT_EQ(seller.requests("trainingCelebrate").size(), 121);
    EXPECT_FALSE(hasHUD());
}

TEST_F(Pages, WithoutAPublicIdTheLoginIsAskedFor) {
    launch();
    // Nobody has signed in here, and the id is emptied as well, so the celebration has no user to
    // ask for.
    UserInfo::sharedInstance().userPubId.clear();
    openTrainingCelebration();
    see("登录");
    pass(4);
    EXPECT_FALSE(hasHUD());
}

TEST_F(Pages, ASenselessServerBringsPromptsAndLosesNothing) {
    joinAndSignIn();
    openNews();
    // Has to be announced before the broken body is served, since the parse error is part of what
    // this test provokes.
    expectError("json parse error");
    seller.setRawAnswer({.body = "<html>"});
    tap("排名");
    see("刷新");
    tap("动态");
    EXPECT_FALSE(hud().isEmpty()); // its rows stay
    openTrainingCelebration();
    see("刷新");
    leaveAndComeBack();
    pass(4);
    EXPECT_FALSE(hasHUD());
    // Unreadable answers must not be taken for an empty plan: the three trainings stored on the
    // phone are still there.
    EXPECT_EQ(manager().searchDBAlltraining().size(), 3);
}

TEST_F(Pages, TheCarouselLoopsKeepsItsPlaceAndAsksGuestsToSignIn) {
    open("sb://BookShelf");
    see("查看详情");
    BookShelfCycleScrollView& carousel = first<BookShelfCycleScrollView>();
    // Swiping back from the first page lands on the last one, which is what makes the carousel a
    // loop.
    swipe(QPointF(60, 200), rightwards);
    see("人正在参与读书计划");
    // Neither a new layout nor a return to the app may throw the carousel back to its first page.
    carousel.setNeedsLayout();
    leaveAndComeBack();
    EXPECT_EQ(carousel.pageControl->currentPage(), carousel.pageControl->numberOfPages() - 1);
    tap("人正在参与读书计划");
    tap("加入读书计划");
    see("欢迎回来");
}
