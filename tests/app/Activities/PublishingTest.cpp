#include "app/ReadingActivity/Publish/PublishReadingActivityController.h"
#include "platform/core/Now.h"
#include "platform/ui/UIApplication.h"
#include "platform/ui/UINavigationController.h"
#include "tests/app/Activities/ActivitySteps.h"

#include <QDir>

namespace {
struct Publishing : AppTest {
    static constexpr qint64 lin = standin::People::lin;

    // The plan is joined in the world before the login, so it is already there when the app first
    // asks for lin's plans.
    void signInWithPlan() {
        standin::joinPlan(seller.world(), lin, standin::Plans::poems);
        signInAs(lin);
    }
    void fillIn(const QString& title = "每天十首诗") {
        signInWithPlan();
        ActivitySteps::openPublishing(*this);
        ActivitySteps::pickPlan();
        ActivitySteps::write(title, "一起慢慢读完");
    }
    // When the number is refused the alert stays open with its field, so a caller can go on typing
    // there without opening it again.
    void setTarget(const QString& text) {
        tap("设置目标人数");
        type(&first<ZQTextField>(), text);
        tap("确定");
    }
    // Counts from the current date, as inDays() does; both must keep the same base or the expected
    // texts no longer match.
    void pickDay(int days) {
        tap("开始日期");
        first<ZQDatePicker>().setDate(QDate::currentDate().addDays(days).startOfDay());
        tap("确定");
    }
    // Returns the HUD text that follows the press. Without the pause, a message from an earlier
    // attempt could be taken for the answer to this one.
    QString publish() {
        pass(4); // the last message goes
        tap("发布");
        return hud();
    }
    // The world holds 12 activities before a test publishes, so this counts only new ones: 13 rows
    // give 1. A change to the initial activities has to change this number too.
    qint64 published() { return seller.world().number("SELECT count(*) FROM activities") - 12; }
    // Static, so that the lambdas passed to waitUntil() can call it without capturing the fixture.
    static qsizetype storedPictures() { return QDir(PictureStore::folder()).entryList(QDir::Files).size(); }
    static QString inDays(int days) { return QDate::currentDate().addDays(days).toString(Qt::ISODate); }
};
}

TEST_F(Publishing, AnActivityStandsInItsBarAndAmongTheOwnOnes) {
    life([&] {
        signInWithPlan();
        ActivitySteps::openOwnActivities();
        tap("发起读书活动");
        tap("每日共读");
        ActivitySteps::pickPlan();
        ActivitySteps::write(" 每天十首诗", "一起慢慢读完");
        pickPhotos(2);
        // The leading zeros are dropped: "00012" is shown as 12 and sent as "12".
        setTarget("00012");
        see("12人");
        tap("发布");
        EXPECT_TRUE(navigation()->topViewController()->inherits("ZQBookBarViewController"));
        see("每天十首诗");
        see("经验+5分，积分+2分");
        // Picked photos lie in the folder only as long as the form needs them; after a successful
        // publication none may remain.
        EXPECT_EQ(storedPictures(), 0);

        const ServerRequest sent = seller.requests("publishArticle").value(0);
        // The title's leading space travels to the server as it was typed.
        EXPECT_EQ(sent.parameter("title"), " 每天十首诗");
        EXPECT_EQ(sent.parameter("minFinishPeople"), "12");
        EXPECT_EQ(sent.parameter("cardType"), "1");
        EXPECT_EQ(sent.parameter("imgUrls").split(',').size(), 2);

        goBack();
        // One step back from the bar leads to the list of own activities, so the form must no
        // longer be on the navigation stack.
        EXPECT_TRUE(navigation()->topViewController()->inherits("MyReadingActivityListVC"));
        see("每天十首诗");
    });
    // Nobody signs in here: the login has to last from the first life.
    life([&] {
        launch();
        ActivitySteps::openOwnActivities();
        tap("每天十首诗");
        // The publisher counts as the first participant without joining, which is also why no
        // button to join may appear.
        see("目标完成人数12人 | 1人参与 | 0人完成");
        dontSee("参加活动");
        dontSee("举报");
        dontSee("更多");
    });
}

TEST_F(Publishing, AHalfWrittenOneOutlivesAClosedWindowWithItsSettings) {
    life([&] {
        fillIn();
        setTarget("12");
        pickDay(3);
        see(inDays(3));
        // The background state has to come before kill(), as nothing can be saved after it.
        UIApplication::sharedApplication().setApplicationState(UIApplication::Background);
        kill();
    });
    life([&] {
        ActivitySteps::openPublishing(*this);
        see("12人");
        see(inDays(3));
    });
}

TEST_F(Publishing, OneThatIsListedHasArrivedThoughItsAnswerWasLost) {
    life([&] {
        fillIn();
        // The connection breaks while publishing, late enough that the server has stored the
        // activity: the count is 1 although the form got no answer.
        seller.server.breakAfter = 3;
        tap("发布");
        seller.server.breakAfter = -1;
        EXPECT_EQ(published(), 1);
        kill();
    });
    life([&] {
        open("xib://ZQBookBarViewController", {{"barID", QString::number(standin::Bars::dailyReading)}});
        see("每天十首诗");
        ActivitySteps::openPublishing(*this);
        // The field is found by the title it still holds, so the draft has come back. As the first
        // activity is already listed in the bar, publishing under a changed title has to add a
        // second one.
        type("每天十首诗", "每天二十首诗");
        tap("发布");
        EXPECT_EQ(published(), 2);
    });
}

TEST_F(Publishing, FromABarsPageItReturnsToTheBar) {
    signInWithPlan();
    open("xib://ZQBookBarViewController", {{"barID", QString::number(standin::Bars::family)}});
    tap("发贴");
    tap("读书活动");
    // Must be set before the plan is picked, because picking it asks for the rewards. Without that
    // answer the form knows no end, so it publishes with endTime left out.
    seller.setReply("readingActivityRewards", {{}, 200, "服务器忙"});
    ActivitySteps::pickPlan();
    ActivitySteps::write("每天十首诗", "一起慢慢读完");
    tap("发布");
    EXPECT_FALSE(seller.requests("publishArticle").last().parameters.contains("endTime"));
    EXPECT_TRUE(navigation()->topViewController()->inherits("ZQBookBarViewController"));
    see("每天十首诗");
    EXPECT_TRUE(seller.requests("uploadImageToCdn").isEmpty());
}

TEST_F(Publishing, AFirstPlansActivityIsJoinedFinishedAndShared) {
    standin::World& world = seller.world();
    signInAs(lin);
    ActivitySteps::openPublishing(*this);
    tap("选择读书计划");
    // Lin has joined no plan in this test, so the form itself must lead through creating one and
    // come back with it chosen.
    tap("创建读书计划");
    tap("诗词歌赋");
    tap("下一步");
    tap("每天读一点古诗词");
    tap("免费参与");
    const auto& form = top<PublishReadingActivityController>();
    EXPECT_EQ(form.barID, QString::number(standin::Bars::dailyReading));
    see(QString("预计%1天读完").arg(form.readingPlanModel()->totalFinishTime));
    dontSee("预计0天读完");
    ActivitySteps::write("每天十首诗", "一起慢慢读完");
    setTarget("10");
    tap("发布");
    // The new activity has the highest post id, as it was the last to be stored.
    const qint64 post = world.number("SELECT max(postId) FROM activities");

    signInAs(standin::People::zhou);
    ActivitySteps::openActivity(*this, post);
    tap("参加活动");
    EXPECT_EQ(hud(), "您已参与该活动！");
    // The others join by asking the server directly, with no need to sign each of them in to the
    // app. This brings members in towards the target of 10.
    for (const qint64 person : standin::People::all)
        seller.ask("joinActivity", {{"mediaDigestId", post}, {"type", 1}}, person);
    world.run("UPDATE trainingRuns SET totalRate = 1, status = 2");
    // One second (1000 ms) past the end, so the activity is over. The app's clock is then set to
    // the same moment, because app and server each go by their own.
    world.setNow(standin::activityOfPost(world, post).number("endTime") + 1000);
    setNow(QDateTime::fromMSecsSinceEpoch(world.now()));

    ActivitySteps::openActivity(*this, post);
    tap("查看我的奖励");
    see("你的排名第");
    tap("分享");
    see("微信");
}

TEST_F(Publishing, APlansPageStartsAnActivityAndThenShowsIt) {
    standin::beginRun(seller.world(), standin::joinPlan(seller.world(), lin, standin::Plans::poems),
                      seller.world().now());
    signInAs(lin);
    // Opens the page afresh each time, so the second call shows what the publication has changed.
    const auto openPlan = [&] {
        open("sb://ReadingPlanSub/ReadPlanDetailController", {{"planId", "7001"}});
        scrollToEnd();
    };
    openPlan();
    tap("每天一首诗，读到春天来");
    ActivitySteps::waitForIntroduction();
    tap("《诗经》"); // the plan is where the user came from
    dontSee("查看详情");
    goBack();

    tap("发起读书活动");
    tap("每日共读");
    // The form opened from a plan's page already has that plan, so there is nothing to choose.
    dontSee("选择读书计划");
    ActivitySteps::write("每天十首诗", "一起慢慢读完");
    tap("发布");
    openPlan();
    see("我的读书活动");
    tap("每天十首诗");
    see("活动详情");
    // Any code but 0 is a refusal: the plan cannot be quit while lin's activity builds on it.
    EXPECT_NE(seller.ask("quitReadPlan", {{"planId", standin::Plans::poems}}, lin).code, 0);
}

// Each press reports only the first gap. With nothing entered that is the content, then the plan,
// then the description, and a title of blanks counts as missing.
TEST_F(Publishing, WhatIsMissingIsToldInOrder) {
    signInWithPlan();
    ActivitySteps::openPublishing(*this);
    EXPECT_EQ(publish(), "请输入帖子内容！");
    type("活动标题", "诗");
    EXPECT_EQ(publish(), "请选择一个读书计划！");
    ActivitySteps::pickPlan();
    EXPECT_EQ(publish(), "请输入活动描述！");
    type(first<SelectReadingPlanHeaderView>().titleTextView, "  ");
    EXPECT_EQ(publish(), "请输入活动标题！");
    pass(4);
    // Goes on typing in the title, which still holds two blanks: 2 + 20 = 22 characters, over the
    // limit of 20.
    type(QString(20, u'诗'));
    EXPECT_EQ(hud(), "最多只能输入20个字哦！");
    EXPECT_TRUE(seller.requests("publishArticle").isEmpty());
}

TEST_F(Publishing, ATargetOutOfBoundsKeepsItsAlertOpen) {
    fillIn();
    tap("设置目标人数");
    // Cancelling discards the 50, and the form keeps the 20 it started with.
    type(&first<ZQTextField>(), "50");
    tap("取消");
    see("20人");
    setTarget("9");
    EXPECT_EQ(hud(), "不得少于10人");
    pass(4);
    // The upper bound is reported while typing, before any confirmation; the lower one only on
    // confirming, since 1 is a needed step on the way to 10.
    type(&first<ZQTextField>(), "100001");
    EXPECT_EQ(hud(), "不得多于10万人");
    pass(4);
    tap("确定");
    see("输入目标人数");
    pass(4);
    type(&first<ZQTextField>(), "10");
    tap("确定");
    dontSee("输入目标人数");
    see("10人");
}

TEST_F(Publishing, WithAPlanTheDatesFollowTheServer) {
    signInWithPlan();
    ActivitySteps::openPublishing(*this);
    pickDay(3);
    see(inDays(3));
    // Without a plan the picked start does not move the other date, which stays one day ahead.
    see(inDays(1));

    ActivitySteps::pickPlan();
    const auto days = int(standin::ActivityReward(seller.world(), standin::Plans::poems).days);
    // With a plan the end is the start plus the days the server names for it, here 3 + days.
    see(inDays(3 + days));
    see("挑战成功");
    seller.setReply("readingActivityRewards", {{}, 200, "服务器忙"});
    pickDay(5);
    EXPECT_EQ(hud(), "服务器忙");
    // The new start counts only if the server can answer for it; after the refusal the form stays
    // at three days instead of five.
    see(inDays(3));
}

TEST_F(Publishing, NoFailurePublishesOrLosesAnything) {
    fillIn("读诗不刷单");
    pickPhotos(2);
    // Pictures are uploaded before the activity is sent, so a failed upload must stop the
    // publication altogether.
    seller.setReply("uploadImageToCdn", {{}, 200, "上传失败"});
    EXPECT_EQ(publish(), "上传失败");
    EXPECT_TRUE(seller.requests("publishArticle").isEmpty());
    seller.clearReply("uploadImageToCdn");

    EXPECT_EQ(publish(), "内容含有敏感词，请修改后再发表");
    see("读诗不刷单");
    ZQEXTextView& title = *first<SelectReadingPlanHeaderView>().titleTextView;
    const auto colorAtIndex = [&](int index) {
        return title.attributedText().attribute(NSForegroundColorAttributeName, index).value<QColor>();
    };
    // In "读诗不刷单" index 3 is "刷", part of the rejected word and marked red, while index 0 lies
    // outside it and keeps its colour.
    EXPECT_EQ(colorAtIndex(3), QColor(255, 78, 78));
    EXPECT_NE(colorAtIndex(0), QColor(255, 78, 78));

    type(&title, "读诗");
    // Both codes come with an empty message, so the form has to put its own text in the HUD.
    for (const int code : {25038, 25039}) {
        seller.setReply("publishArticle", {{}, code, ""});
        EXPECT_EQ(publish(), "服务没有提供错误信息");
    }
    // After all the refusals both pictures are still stored, and the last attempt succeeds without
    // picking them again.
    EXPECT_EQ(storedPictures(), 2);
    EXPECT_EQ(published(), 0);
    seller.clearReply("publishArticle");
    publish();
    EXPECT_EQ(published(), 1);
}

TEST_F(Publishing, WhatWasChosenAndWrittenOutlivesAClosedWindow) {
    life([&] {
        fillIn();
        UIApplication::sharedApplication().setApplicationState(UIApplication::Background);
        kill();
    });
    life([&] {
        ActivitySteps::openPublishing(*this);
        see("每天读一点古诗词");
        // Publishes without entering anything, which works only if plan, title and description all
        // came back.
        publish();
        EXPECT_EQ(published(), 1);
    });
}

TEST_F(Publishing, LeavingAsksOnlyWhenSomethingWouldBeLost) {
    signInAs(lin);
    ActivitySteps::openPublishing(*this);
    tap("返回");
    dontSee("发布活动");

    ActivitySteps::openPublishing(*this);
    pickPhotos(1);
    tap("返回");
    see("确定要退出吗？写下的内容不会保留。");
    tap("确定");
    dontSee("发布活动");
    // Waits because the files may be removed a little after the page has gone.
    EXPECT_TRUE(waitUntil([] { return storedPictures() == 0; }));
}

TEST_F(Publishing, AStripTakesWhatFitsAndCanBeWritten) {
    QImage picture(8, 8, QImage::Format_RGB32);
    picture.fill(Qt::red);
    const UIImage image(picture);
    ZQAddPicView* strip = put(make<ZQAddPicView>(), {0, 100, 375, 117});
    strip->maxSelectedNum = 2;
    // An empty image is reported and takes up no place in the strip.
    strip->addImages({UIImage()});
    EXPECT_EQ(hud(), "选择图片失败");
    EXPECT_EQ(strip->selectedImageCount(), 0);

    // Three images meet a limit of two: two are stored, and the button for adding goes until a
    // place is free again.
    strip->addImages({image, image, image});
    settle();
    EXPECT_EQ(storedPictures(), 2);
    dontSee("添加图片");
    tap(the("删除图片").at(0));
    see("添加图片");
    EXPECT_TRUE(waitUntil([] { return storedPictures() == 1; }));
}
