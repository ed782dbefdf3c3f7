/*
 * Writes posts and checks that the text, pictures and stars survive leaving, failures and
 * restarts, and that a post is published once. 返回 followed by 确定 leaves the form and keeps the
 * draft, which the next form offers again until the app knows that the post has arrived. Lost
 * answers are made by breaking or emptying the server's reply after it has stored the post;
 * whether the bar's list is loaded before the next sending then decides what counts as new.
 */
#include "app/BookBar/Publish/PublishPostController.h"
#include "app/BookStore/Detail/Page/BookDetailController.h"
#include "app/Common/UserInfo.h"
#include "app/ZQ50API/Bar/BarNotification.h"
#include "app/ZQ50UI/Labels/ZQ50RatingView.h"
#include "platform/core/NotificationCenter.h"
#include "platform/ui/UINavigationController.h"
#include "tests/app/Votes/Composer.h"

namespace {
struct PublishPost : Composer {
    // Refers to the form on top, so it must be asked for again once another form is opened.
    static PublishPostController& page() { return top<PublishPostController>(); }
};

TEST_F(PublishPost, ADraftOutlivesOtherPagesAndARestartUntilItIsPublished) {
    life([&] {
        enterBar();
        beginInBar("主题帖");
        see("发布主题");
        dontSee("给这本书评分");
        type("标题", "雪天读书");
        type("内容", "读到芦雪庵联诗");
        pickPhotos("添加图片", {0, 1, 2});
        // Three pictures minus the deleted one leave two, which are the 2/10 and the two files
        // found after the restart.
        tap(the("删除图片").at(0));
        see("2/10");
        tap("返回");
        tap("取消");
        tap("返回");
        tap("确定");
        see("您的内容保存成功");
        tap("第三遍读，才看懂了探春");
        see("赞：7");
        goBack();
        // A vote begun and left in between must not touch the post's draft. Its picture doesn't
        // remain either: the next run finds two files, not three.
        beginInBar("投票贴");
        pickPhotos(the("添加图片").at(0), {0});
        tap("返回");
        tap("确定");
    });
    life([&] {
        enterBar();
        beginInBar("主题帖");
        see("雪天读书");
        see("2/10");
        EXPECT_EQ(keptFiles().size(), 2);
        tap("发布");
        see("经验+5   积分+2");
        see("雪天读书");
        EXPECT_EQ(newestPost().text("content"), "读到芦雪庵联诗");
        EXPECT_EQ(newestPost().text("pictures").split(',').size(), 2);
        // No stars were given in the bar, so no rating may be sent.
        EXPECT_TRUE(seller.requests("addUserStarComment").isEmpty());
        EXPECT_EQ(keptFiles(), QStringList());
    });
}

TEST_F(PublishPost, WhatIsOnItsWayIsNotSentAgainAndIsNobodysDraftOnceItHasArrived) {
    writePost();
    type("内容", "慢慢走");
    // The delay keeps the first request under way while the next steps run inside withoutWaiting.
    seller.server.delay = 1;
    withoutWaiting([&] {
        tap("发布");
        // Popping the page directly passes by the question that 返回 would ask. The new form then
        // offers the text that is still being sent, and its 发布 must not send it twice.
        navigation()->popViewController(false);
        open("xib://PublishPostController", {{"barID", "5001"}});
        see("慢慢走");
        tap("发布");
        // Signing out takes the text off the screen at once, though the request goes on.
        UserInfo::userLogout();
        dontSee("慢慢走");
        EXPECT_FALSE(hasHUD()); // the next one waits for nothing
    });
    settle();
    seller.server.delay = 0;
    EXPECT_EQ(seller.world().number("SELECT count(*) FROM posts WHERE content = '慢慢走'"), 1);
    goBack();
    writePost();
    // The post has arrived, so after signing in again the form must be empty.
    EXPECT_EQ(page().contentTextView->text(), "");
}

TEST_F(PublishPost, OneThatIsListedHasArrivedThoughItsAnswerWasLost) {
    enterBar();
    beginInBar("主题帖");
    type("标题", "每日一句");
    type("内容", "床前明月光");
    expectError("发贴失败");
    // Only this tap meets the broken answer. The form keeps its text, as the app can't tell yet
    // that the post was stored.
    seller.server.breakAfter = 3;
    tap("发布");
    seller.server.breakAfter = -1;
    see("床前明月光");
    tap("返回");
    tap("确定");
    // The fresh list contains the post, which proves that it arrived, so the draft is dropped.
    pullToRefresh();
    see("每日一句");
    beginInBar("主题帖");
    EXPECT_EQ(page().contentTextView->text(), "");
}

TEST_F(PublishPost, FromABooksPageItRatesTheBook) {
    signInAs(standin::People::lin);
    // Several books may share the title; sorting by id picks the same one each time.
    const QString book = seller.world().text("SELECT id FROM books WHERE title = '红楼梦' ORDER BY id");
    open("sb://BookStore/BookDetailController",
         {{"saleOrProductID", book}, {"mediaID", book}, {"bookType", 1}});
    tap("发贴");
    tap("评分");
    type("内容", "常读常新");
    press(Qt::Key_Return);
    see("经验+5");
    EXPECT_EQ(newestPost().text("content"), "常读常新");
    EXPECT_EQ(seller.world().number("SELECT stars FROM bookRatings"), 3);
    // The rating stands near the top of the page, so its row has to be scrolled back into view.
    top<BookDetailController>().tableView->setContentOffset({0, 0}, false);
    settle();
    EXPECT_EQ(first<ZQ50RatingView>().value(), 3);

    pass(4);
    tap("发贴");
    // No star is tapped this time, and the earlier rating of 3 must not be replaced by an empty
    // one.
    type("内容", "不改评分");
    press(Qt::Key_Return);
    see("经验+5");
    EXPECT_EQ(seller.world().number("SELECT stars FROM bookRatings"), 3);
}

TEST_F(PublishPost, StarsWaitWithTheTextForTheirBook) {
    signInAs(standin::People::lin);
    const auto write = [&](const QString& title) {
        const QString book = seller.world().text("SELECT id FROM books WHERE title = ? ORDER BY id", {title});
        open("sb://BookStore/BookDetailController",
             {{"saleOrProductID", book}, {"mediaID", book}, {"bookType", 1}});
        tap("发贴");
    };
    write("红楼梦");
    tap("评分");
    type("内容", "常读常新");
    tap("返回");
    tap("确定");
    write("红楼梦");
    EXPECT_EQ(page().starRatingView->value(), 3);
    tap("返回");
    tap("确定");
    write("西游记");
    // The text is offered for any book, but the stars belong to the one they were given to. Here
    // they read 0, and leaving this form must not erase the 3 that wait for 红楼梦.
    see("常读常新");
    EXPECT_EQ(page().starRatingView->value(), 0);
    tap("返回");
    tap("确定");
    write("红楼梦");
    EXPECT_EQ(page().starRatingView->value(), 3);
    tap("返回");
    tap("确定");
}

TEST_F(PublishPost, StarsThatWereNotTakenAreReported) {
    signInAs(standin::People::lin);
    const QString book = seller.world().text("SELECT id FROM books WHERE title = '红楼梦' ORDER BY id");
    open("sb://BookStore/BookDetailController",
         {{"saleOrProductID", book}, {"mediaID", book}, {"bookType", 1}});
    seller.setReply("addUserStarComment", {{}, 1, "今天的星星用完了"});
    expectError("今天的星星用完了");
    tap("发贴");
    tap("评分");
    type("内容", "常读常新");
    press(Qt::Key_Return);
    // The rating's failure doesn't undo the post, so the message has to name both outcomes.
    see("贴子已发布，评分失败：今天的星星用完了");
    EXPECT_EQ(newestPost().text("content"), "常读常新");
}

TEST_F(PublishPost, TheReturnKeyPublishesAndWritesNothing) {
    writePost();
    type("标题", "只有标题");
    press(Qt::Key_Return);
    EXPECT_EQ(hud(), ""); // it leads into the text
    // Return in the empty text tries to publish. The second press gives the same message, and the
    // empty text below shows that neither press wrote a line break.
    for (int time = 0; time < 2; ++time) {
        press(Qt::Key_Return);
        EXPECT_EQ(hud(), "请输入贴子内容~");
    }
    EXPECT_EQ(page().titleTextView->text(), "只有标题");
    EXPECT_EQ(page().contentTextView->text(), "");

    type("只有标题", "标题");
    // With Shift the key adds to the title instead of moving on, and the break is turned into a
    // space.
    press(Qt::Key_Return, Qt::ShiftModifier);
    type("一行");
    EXPECT_EQ(page().titleTextView->text(), "标题 一行");
}

TEST_F(PublishPost, WhoWantsToLeaveIsNotAskedAnyMoreOnceItIsPublished) {
    enterBar();
    beginInBar("主题帖");
    type("内容", "正要发出");
    // The page is held by reference because goBack() is called on it directly while its request is
    // running.
    PublishPostController& writing = page();
    seller.server.delay = 1;
    withoutWaiting([&] {
        tap("发布");
        writing.goBack();
        see("确定要退出吗？");
    });
    // The question was still open when the answer came. It must vanish with the form and not
    // remain over the bar.
    see("经验+5");
    dontSee("确定要退出吗？");
    see("正要发出");
}

TEST_F(PublishPost, ARefusedWordIsRedUntilTheTextChanges) {
    writePost();
    type("标题", "只有标题");
    tap("发布");
    EXPECT_EQ(hud(), "请输入贴子内容~");
    type("内容", "这是盗版吗");
    tap("发布");
    see("敏感词");
    const auto colorAt = [](int place) {
        return page().contentTextView->attributedText().attribute(NSForegroundColorAttributeName, place);
    };
    // In 这是盗版吗 the refused word takes the places 2 and 3, so place 1 stays in its usual colour.
    EXPECT_EQ(colorAt(2), warningRed);
    EXPECT_NE(colorAt(1), warningRed);
    page().contentTextView->becomeFirstResponder();
    // One typed character anywhere must clear the red, since the text is no longer the one
    // refused.
    type("？");
    EXPECT_NE(colorAt(2), warningRed);
}

TEST_F(PublishPost, NoFailureLosesTheTextOrLeavesAHUD) {
    expectError("json parse error");
    expectError("发贴失败");
    writePost();
    type("内容", "有图");
    pickPhotos("相册", {0});
    const qint64 newest = newestPost().number("id");
    // The troubles build on each other: two break the upload, the third lets it through so that
    // the refusal comes from the publishing, then the answer can't be parsed, and at last there is
    // no server.
    const std::function<void()> troubles[] = {
        [&] { seller.setReply("uploadImageToCdn", {}); },
        [&] {
            seller.setReply("uploadImageToCdn", {{}, 500, "忙"});
        },
        [&] {
            seller.clearReply("uploadImageToCdn"), seller.setReply("publishArticle", {{}, 25038, "不行"});
        },
        [&] {
            seller.setRawAnswer({200, {}, "nonsense"});
        },
        [&] { stopServer(); }};
    for (const auto& trouble : troubles) {
        trouble();
        tap("发布");
        EXPECT_FALSE(hud().isEmpty());
        pass(4);
        // A HUD that stayed would block the form, so after each failure it must be gone and the
        // text still there.
        EXPECT_FALSE(hasHUD());
        EXPECT_EQ(page().contentTextView->text(), "有图");
    }
    EXPECT_EQ(newestPost().number("id"), newest);
}

TEST_F(PublishPost, APostWithPicturesIsOneThoughItIsSentAgainFromItsDraft) {
    enterBar();
    beginInBar("主题帖");
    type("内容", "只发一次");
    pickPhotos("相册", {0, 1});
    // The post is stored, but its answer is emptied, so the app takes it for failed and keeps the
    // draft.
    seller.distort = [](QJsonObject& answer) {
        if (answer["data"].toObject().contains("mediaDigestId")) answer = {};
    };
    tap("发布");
    pass(4);
    tap("返回");
    tap("确定");
    seller.distort = {};
    beginInBar("主题帖");
    tap("发布");
    see("经验+5");
    // Text and pictures are unchanged and the list wasn't loaded again, so the second sending must
    // be recognised as the same post.
    EXPECT_EQ(seller.world().number("SELECT count(*) FROM posts WHERE content = '只发一次'"), 1);
}

TEST_F(PublishPost, OtherPicturesReplaceNoneThatAreListed) {
    enterBar();
    beginInBar("主题帖");
    type("内容", "今天的云");
    pickPhotos("相册", {0});
    seller.distort = [](QJsonObject& answer) {
        if (answer["data"].toObject().contains("mediaDigestId")) answer = {};
    };
    tap("发布");
    seller.distort = {};
    pass(4);
    tap("返回");
    tap("确定");
    // This makes the difference to the test above: the first post is listed before the draft is
    // opened again. With another picture it is a new post, so two share the text.
    pullToRefresh();
    see("今天的云");
    beginInBar("主题帖");
    tap("删除图片");
    pickPhotos("相册", {1});
    tap("发布");
    see("经验+5");
    EXPECT_EQ(seller.world().number("SELECT count(*) FROM posts WHERE content = '今天的云'"), 2);
}

TEST_F(PublishPost, ASuccessThatNamesNoWordsIsPublishedOnce) {
    writePost();
    type("内容", "一次就好");
    seller.setReply("publishArticle", {{{"mediaDigestId", "7"}, {"isIllegalWords", ""}, {"integral", 3}}});
    QStringList announced;
    NotificationCenter::shared().addObserver(
        &page(), PublishPostSuccessNotification, [&](const Notification& news) {
            announced << qobject_cast<BarNotificationModel*>(news.object)->postID;
        });
    PublishPostController& publishing = page();
    // The second call comes while the first is still under way and must do nothing: one request,
    // and one announcement of post 7.
    publishing.publish();
    publishing.publish();
    see("积分+3");
    EXPECT_EQ(hud(), "积分+3");
    EXPECT_EQ(announced, QStringList{"7"});
    EXPECT_EQ(seller.requests("publishArticle").size(), 1);
}

TEST_F(PublishPost, TitleAndPicturesHaveTheirLimits) {
    writePost();
    // The emoji takes two UTF-16 units, so the title has 19 + 2 + 1 = 22. A plain cut at 20 would
    // keep half of the emoji, hence the check for valid UTF-16.
    type("标题", QString(19, u'书') + "😀多");
    EXPECT_EQ(hud(), "最多只能输入20字");
    EXPECT_TRUE(page().titleTextView->text().startsWith(QString(19, u'书')));
    EXPECT_LE(page().titleTextView->text().size(), 20);
    EXPECT_TRUE(page().titleTextView->text().isValidUtf16());
    pickPhotos("相册", {0, 1, 2, 3, 4});
    // Five and five pictures reach the limit exactly and are all taken; only the next attempt is
    // refused.
    pickPhotos("相册", {0, 1, 2, 3, 4});
    see("10/10");
    pass(4);
    tap("添加图片");
    EXPECT_EQ(hud(), "最多只能10张图片哦~~~");
}
}
