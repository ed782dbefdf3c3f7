/*
 * Checks how a post's comments and the bar for writing them behave while others write, answers
 * come late or get lost, and drafts wait. A test fills seller.world(), opens a post, acts on the
 * page and compares rows(), countText(), hud() or bar() with what it expects. In rows() a comment
 * and its replies form one string, joined by "|". The TEST_P cases run once for each parameter of
 * EitherPostPage; InputBar is the Comments fixture under a second suite name. Server settings such
 * as delay, breakAfter or a canned reply last until they are changed, so tests reset them before
 * steps that need true answers.
 */
#include "app/Common/UserInfo.h"
#include "app/Shared/Comments/CommentItemCell.h"
#include "app/Shared/Comments/CommentReplyLine.h"
#include "app/Shared/Comments/ZQInPutBarPhotoView.h"
#include "app/ZQFramework/NewDay.h"
#include "platform/core/Files.h"
#include "platform/core/NotificationCenter.h"
#include "platform/core/Now.h"
#include "platform/core/Sandbox.h"
#include "platform/core/UserDefaults.h"
#include "platform/ui/KeyWindow.h"
#include "platform/ui/UIKeyboard.h"
#include "platform/ui/UINavigationController.h"
#include "platform/ui/input/Finger.h"
#include "tests/app/PostPage/PickPhotos.h"
#include "tests/app/PostPage/PostPage.h"

#include <QDir>

namespace People = standin::People;

namespace {
// GoogleTest builds a new fixture for each test, so the post exists before the test's body runs
// and has no comments yet.
struct Comments : PostPageTest {
    const qint64 post = newPost(); // lin's, in the bar of shen
    const QString noComments = "勇士，快来做第一个回复本贴的人吧！";

    // With more answers than its row shows, as the bar's master sees it.
    qint64 openLongConversation() {
        // The id of the question is returned so that a test can add more replies to the same
        // conversation. The replies are numbered 1 to 12, which lets rows() show both which are
        // missing and whether their order is right.
        const qint64 top = addComment(post, People::su, "问");
        for (int number = 1; number <= 12; number++)
            addComment(post, People::gu, QString::number(number), top);
        signInAs(People::shen);
        openPost(post);
        return top;
    }
};
using InputBar = Comments;
}

TEST_P(EitherPostPage, APageOfCommentsThatFailsIsAskedForAgain) {
    const qint64 post = newPost();
    // The 45 comments make pages of 20, 20 and 5. Number 3 is pinned and so comes first, although
    // the others are listed from the newest down.
    for (int number = 0; number < 45; number++)
        addComment(post, People::su, QString("第%1楼").arg(number), 0, {{"isTop", number == 3}});
    openPost(post);
    EXPECT_EQ(rows().size(), 20);
    EXPECT_EQ(rows().first(), "第3楼");

    // This answer carries 200 and still counts as a failure, with its message shown to the user.
    seller.setReply("getCommentListV2", {{}, 200, "忙"});
    scrollToEnd();
    EXPECT_EQ(hud(), "忙");
    seller.clearReply("getCommentListV2");
    pass(4);
    EXPECT_FALSE(hasHUD());
    tap("加载失败，点击重试");
    // Pages are numbered from 0, so "1" is the second one, the same that failed. Had the page
    // number moved on with the failure, 20 comments would be missing below.
    EXPECT_EQ(lastSent("getCommentListV2", "pageNum"), "1");
    scrollToEnd();

    // removeDuplicates() returns how many strings it took out. Since the texts differ, 0 means
    // that no comment was loaded twice, and 45 that none was left out.
    QStringList all = rows();
    EXPECT_EQ(all.size(), 45);
    EXPECT_EQ(all.removeDuplicates(), 0);
    EXPECT_FALSE(page().hasMoreData());
}

TEST_P(EitherPostPage, APullBringsNewCommentsAndTheirCount) {
    const qint64 post = newPost();
    openPost(post);
    const QString none = countText();
    addComment(post, People::su, "沙发");
    pullToRefresh();
    EXPECT_EQ(rows(), QStringList{"沙发"});
    // Replaces each 0 in the text, so this works only as long as the count is the one 0 in it.
    EXPECT_EQ(countText(), QString(none).replace('0', '1'));
}

TEST_P(EitherPostPage, WhatOthersWriteMeanwhileShowsAndMovesNothing) {
    signInAs(People::zhou);
    // The long text makes the header tall enough for the offsets used below, where up to 400
    // points of the post are still in sight.
    const qint64 post = newPost({{"content", QString("很长的正文。").repeated(400)}});
    for (int number = 1; number <= 25; number++)
        addComment(post, People::su, QString("第%1楼").arg(number));
    openPost(post);
    scrollToEnd();
    tap(bar().textView);
    type("写了一半");
    // The newest of the 25 stands at index 0, so index 22 is 第3楼. It comes with the second page,
    // which means that the reader's place has to survive a reload of more than the first 20.
    const QString read = rows()[22];
    const QRectF place = onScreen(see(read));
    addComment(post, People::su, "刚刚来的");
    leaveAndComeBack();
    EXPECT_EQ(rows().size(), 26);
    EXPECT_EQ(rows().first(), "刚刚来的");
    EXPECT_EQ(onScreen(see(read)), place);
    EXPECT_EQ(bar().textView->text(), "写了一半");
    EXPECT_TRUE(countText().contains("26")) << qPrintable(countText());

    bar().textView->resignFirstResponder();
    // Each value is how much of the post is left below the upper edge; a negative one lies that
    // far past its end. With 400 and 150 the post is being read and must stay where it is, with
    // 10, -30 and -300 a comment must.
    for (const double leftOfPost : {400, 150, 10, -30, -300}) {
        page().tableView->setContentOffset({0, header().height() - leftOfPost});
        settle();
        const bool readsPost = leftOfPost > 100;
        const auto& comments = all<CommentItemCell>();
        const UIView* seen = readsPost ? static_cast<UIView*>(&header()) : comments[1]->comment.get();
        // The text is kept because the cell may show another comment after the reload; the comment
        // is then looked up by its words, not by its cell.
        const QString text = comments[1]->comment->text();
        const QRectF before = onScreen(seen);
        addComment(post, People::su, "又一个");
        leaveAndComeBack();
        EXPECT_EQ(rows().first(), "又一个");
        EXPECT_EQ(onScreen(readsPost ? &header() : see(text)), before) << leftOfPost;
        // Takes the comment away again and lets the page notice, so that each round starts from
        // the same list and 又一个 is there only once.
        seller.world().run("DELETE FROM comments WHERE content = '又一个'", {});
        leaveAndComeBack();
    }
}

TEST_P(EitherPostPage, WhatIsReadStaysWhateverBecomesOfTheCommentsAround) {
    signInAs(People::lin);
    const qint64 post = newPost({{"content", QString("很长的正文。").repeated(400)}});
    for (int number = 1; number <= 30; number++)
        addComment(post, People::su, QString("第%1楼").arg(number), 0, {{"isTop", number == 5}});
    openPost(post);
    // The first scroll brings the second page, which makes the list longer; only the second scroll
    // reaches the end of all 30.
    scrollToEnd();
    scrollToEnd();
    // 1 - isTop turns 0 into 1 and 1 into 0, so the same call pins a comment or releases it.
    const auto pinOrUnpin = [&](const QString& comment) {
        seller.world().run("UPDATE comments SET isTop = 1 - isTop WHERE content = ?", {comment});
    };
    const auto remove = [&](const QString& comment) {
        seller.world().run("DELETE FROM comments WHERE content = ?", {comment});
    };
    // Remembers where the comment in the cell at index seen stands, lets something happen to the
    // list and demands the same place on the screen afterwards. The uppermost comment's text is
    // handed to the change, which may delete or pin just that one, so seen has to be another cell
    // in those cases.
    const auto expectStill = [&](const char* what, int seen, const std::function<void(QString)>& happens) {
        const auto& comments = all<CommentItemCell>();
        const QString uppermost = comments[0]->comment->text(), read = comments[seen]->comment->text();
        const QRectF place = onScreen(comments[seen]->comment.get());
        const QStringList before = rows();
        happens(uppermost);
        leaveAndComeBack();
        // Guards the check itself: if the list had not changed, an unmoved comment would prove
        // nothing.
        EXPECT_NE(rows(), before) << what;
        // ASSERT_TRUE leaves only this lambda when it fails, which keeps see() from looking for a
        // comment that is out of sight; the test goes on with the next change.
        ASSERT_TRUE(isInSight(read)) << what;
        EXPECT_EQ(onScreen(see(read)), place) << what;
    };
    const double end = page().tableView->contentOffset().y();
    expectStill("newer ones deleted", 0, [&](auto) { remove("第28楼"), remove("第27楼"); });
    // Two rows above the reader are gone, so the same place on the screen now belongs to a smaller
    // offset.
    EXPECT_LT(page().tableView->contentOffset().y(), end);
    int written = 0;
    for (const double beyondPost : {0, 60, 500}) {
        page().tableView->setContentOffset({0, header().height() + beyondPost});
        settle();
        expectStill("a new one", 2,
                    [&](auto) { addComment(post, People::gu, QString("新%1").arg(++written)); });
        expectStill("the uppermost deleted", 2, remove);
        // Pinning a comment that is first already would leave the order as it was. The new one
        // makes sure that rows() differs in that case, too.
        expectStill("the uppermost pinned or not any more", 2, [&](auto first) {
            pinOrUnpin(first);
            addComment(post, People::gu, QString("新%1").arg(++written));
        });
    }
}

TEST_P(EitherPostPage, WhoReadsFarDownIsNotTakenAlongWithWhatIsPinned) {
    signInAs(People::lin);
    const qint64 post = newPost();
    for (int number = 1; number <= 45; number++)
        addComment(post, People::su, QString("第%1楼").arg(number), 0, {{"isTop", number == 2}});
    openPost(post);
    // Two scrolls bring the pages of 20 and 5 that follow the first; the third goes to the end of
    // the full list.
    for (int pages = 0; pages < 3; pages++)
        scrollToEnd();
    // The pinned 第2楼 is at index 0 and 第45楼 at 1, so index 42 holds 第4楼 and the last is 第1楼. Both
    // are on the third page, close together.
    const QString last = rows().last(), pinned = rows()[42];
    const QRectF place = onScreen(see(last));
    // One statement pins 第4楼 and releases 第2楼. The first moves from beside the reader to the top
    // of the list, the second comes back to just above 第1楼, and 第1楼 must not move.
    seller.world().run("UPDATE comments SET isTop = (content = ?) WHERE targetId = ?", {pinned, post});
    addComment(post, People::gu, "新");
    leaveAndComeBack();
    EXPECT_EQ(onScreen(see(last)), place);
}

TEST_P(EitherPostPage, ACommentShowsWhenAMessageTellsOfIt) {
    signInAs(People::lin);
    const qint64 post = newPost();
    openPost(post);
    // Another user writes while the page stays open. Nothing here reloads it, so the comment has
    // to appear by itself before waitUntil() gives up.
    seller.ask("addComment", {{"targetId", post}, {"targetSource", 1000}, {"content", "沙发"}}, People::su);
    EXPECT_TRUE(waitUntil([] { return rows() == QStringList{"沙发"}; }));
}

TEST_P(EitherPostPage, HoweverManyCommentsCameMeanwhileNoneIsMissing) {
    signInAs(People::zhou);
    for (const int before : {0, 3, 25}) {
        const qint64 post = newPost();
        QStringList all;
        // Numbers go by the size of the list so far, own comment included, so no text occurs twice
        // and all can be compared with rows() as a whole.
        const auto write = [&](int count) {
            for (int number = 0; number < count; number++) {
                all.prepend(QString("第%1楼").arg(all.size() + 1));
                addComment(post, People::su, all.first());
            }
        };
        write(before);
        openPost(post);
        // These 30 are unknown to the page when the user's own comment goes out. Put on top of the
        // old list, it would hide a gap of 30 below it; with 25 before, the complete list is 25 +
        // 30 + 1 = 56, which takes three pages.
        write(30);
        comment("我的");
        all.prepend("我的");
        pass(2);
        for (int pages = 0; pages < 3; pages++)
            scrollToEnd();
        EXPECT_EQ(rows(), all);

        const QStringList read = rows();
        write(30);
        leaveAndComeBack();
        EXPECT_EQ(rows(), read); // they would go
        // The 30 new ones fill more than a page of 20, so the newest page does not reach down to
        // what was being read. The old list therefore stays until the reader is at the top, and
        // then only the first page is shown, with the rest to be loaded again.
        page().tableView->setContentOffset({});
        pass(2);
        EXPECT_EQ(rows(), all.first(20));
        goBack();
    }
}

TEST_P(EitherPostPage, ADeedOnACommentShowsThoughOthersWriteMeanwhile) {
    signInAs(People::lin);
    const qint64 post = newPost();
    addComment(post, People::su, "旧");
    openPost(post);
    for (const QString deed : {"加精", "置顶"}) {
        addComment(post, People::su, "为了" + deed);
        seller.server.delay = 0.5;
        // Coming back asks for the list, and the tap follows while that answer is still 0.5 s
        // away. The answer may have been made before the deed and must not undo it.
        withoutWaiting([&] {
            leaveAndComeBack();
            tap(deed);
        });
        settle();
        seller.server.delay = 0;
        see("取消" + deed);
        // Looks a second time after a pause, since a late list could still take the new title
        // back.
        pass(2);
        see("取消" + deed);
        EXPECT_TRUE(rows().contains("为了" + deed));
    }
}

TEST_P(EitherPostPage, ATapCountsThoughACommentArrivesUnderTheFinger) {
    signInAs(People::lin);
    const qint64 post = newPost();
    addComment(post, People::su, "旧");
    openPost(post);
    addComment(post, People::su, "新");
    Finger finger;
    finger.press(onScreen(see("加精")).center());
    // Makes the page ask for news while the finger is down. If the new comment were put in at
    // once, 旧 would slide away and the lifted finger would mark 新 in its place.
    NotificationCenter::shared().post(UIWindowDidBecomeKeyNotification);
    pass(1.5);
    finger.lift();
    settle();
    // Sorted from the newest, so a mark on 新 would come before 旧 here.
    EXPECT_EQ(seller.world().text("SELECT content FROM comments WHERE isWonderful ORDER BY id DESC"), "旧");
    pass(2);
    EXPECT_EQ(rows(), (QStringList{"新", "旧"}));
    see("取消加精");
}

TEST_P(EitherPostPage, ACommentCanBeBegunWhileThePageLoads) {
    signInAs(People::zhou);
    seller.server.delay = 0.5;
    // The page is still waiting for its answer when the writing begins, so filling it must neither
    // clear the text nor take the keyboard away: Return is pressed later without another tap on
    // the bar.
    withoutWaiting([&] {
        openPost(standin::Posts::rules);
        tap(bar().textView);
        type("先说");
    });
    seller.server.delay = 0;
    settle();
    EXPECT_EQ(bar().textView->text(), "先说");
    press(Qt::Key_Return);
    EXPECT_EQ(rows().first(), "先说");
}

TEST_F(Comments, ACommentIsListedOnceThoughItIsSentAgain) {
    signInAs(People::zhou);
    openPost(post);
    seller.server.breakAfter = 3; // the answer is lost
    comment("沙发");
    EXPECT_EQ(hud(), "连接失败，请检查你的网络");
    seller.server.breakAfter = -1;
    // The comment had arrived, only its answer was cut off. Sending it again has to end in success
    // and in one row, not two.
    press(Qt::Key_Return);
    EXPECT_EQ(hud(), "神评论发布成功！经验+2，积分+1");
    EXPECT_EQ(rows(), QStringList{"沙发"});
}

TEST_F(Comments, OneThatIsListedHasArrivedThoughItsAnswerWasLost) {
    addComment(post, People::zhou, "打卡", 0, {{"created", seller.world().daysAgo(1)}});
    signInAs(People::zhou);
    openPost(post);
    // This refusal means that nothing was stored. The refresh then finds the same words by the
    // same user, but from the day before, and must not take them for the comment that failed.
    seller.setReply("addComment", {{}, 500, "忙"});
    comment("打卡");
    EXPECT_EQ(hud(), "忙");
    seller.clearReply("addComment");
    pullToRefresh();
    EXPECT_EQ(bar().textView->text(), "打卡"); // yesterday's is another
    tap(bar().textView);
    // Now the comment does arrive and just its answer is lost. The refresh lists it, which is
    // proof enough to empty the bar.
    seller.server.breakAfter = 3;
    press(Qt::Key_Return);
    seller.server.breakAfter = -1;
    pass(4);
    pullToRefresh();
    EXPECT_EQ(bar().textView->text(), "");
    comment("打卡了");
    EXPECT_EQ(rows(), (QStringList{"打卡了", "打卡", "打卡"}));
}

TEST_F(Comments, TheNextOneReplacesNoneThatIsListed) {
    signInAs(People::zhou);
    openPost(post);
    seller.server.breakAfter = 3;
    comment("第十二天打卡");
    seller.server.breakAfter = -1;
    pass(4);
    tap(bar().textView);
    NotificationCenter::shared().post(UIWindowDidBecomeKeyNotification); // asks for news
    EXPECT_EQ(rows(), QStringList{"第十二天打卡"});
    // The bar's text belonged to a comment that is listed by now. With other words in it, it must
    // go out as a comment of its own and not as a repetition that replaces the first.
    type(bar().textView, "第十三天打卡");
    press(Qt::Key_Return);
    EXPECT_EQ(rows(), (QStringList{"第十三天打卡", "第十二天打卡"}));
}

TEST_F(Comments, TheSameWordsOnceMoreStayUntilTheyHaveArrivedToo) {
    signInAs(People::zhou);
    openPost(post);
    tap(bar().textView);
    withoutWaiting([] {
        send("打卡");
        ASSERT_TRUE(waitUntil([] { return hud().contains("发布成功"); }));
    });
    // The first 打卡 was confirmed, the second never reaches the server. On reopening, the list
    // shows those words once, and that one row must not count as the arrival of the second.
    stopServer();
    comment("打卡");
    startServer();
    goBack();
    openPost(post);
    EXPECT_EQ(bar().textView->text(), "打卡");
    EXPECT_EQ(rows(), QStringList{"打卡"});
}

TEST_F(Comments, OneThatIsWrittenAnewAfterALostAnswerIsAnother) {
    signInAs(People::zhou);
    openPost(post);
    // Leaves behind a comment that was stored although its sender was told of a failure, then
    // refreshes so that the list shows it.
    const auto lose = [&](const char* text) {
        seller.server.breakAfter = 3;
        comment(text);
        seller.server.breakAfter = -1;
        EXPECT_EQ(hud(), "连接失败，请检查你的网络");
        pass(4);
        pullToRefresh();
    };
    lose("板凳");
    // Emptying the bar ends the tie to the lost comment, so the same word typed afresh is a second
    // comment and 板凳 is listed twice.
    type(bar().textView, "");
    comment("板凳");
    EXPECT_EQ(rows(), (QStringList{"板凳", "板凳"}));
    lose("地板");
    type(bar().textView, "天花板呢"); // typed over all that was there
    press(Qt::Key_Return);
    EXPECT_EQ(rows(), (QStringList{"天花板呢", "地板", "板凳", "板凳"}));
}

TEST_F(Comments, OnesOwnStaysWhenAnOlderListArrivesLate) {
    signInAs(People::zhou);
    openPost(post);
    int asked = 0;
    // Takes the comments out of each answer that has a list. A QJsonObject is a value, so the
    // changed data must be put back into the answer, or the page would get the original.
    seller.distort = [&](QJsonObject& answer) { // as it was before the comment
        QJsonObject data = answer["data"].toObject();
        if (!data.contains("commentList")) return;
        asked++;
        data["commentList"] = QJsonArray();
        answer["data"] = data;
    };
    seller.server.delay = 0.5;
    withoutWaiting([&] {
        // The list is asked for before the comment is sent, and its empty answer comes while the
        // comment is new. Exactly one such answer is expected, which shows that the case did
        // occur.
        page().loadData({});
        comment("沙发");
    });
    settle();
    EXPECT_EQ(asked, 1);
    EXPECT_EQ(rows(), QStringList{"沙发"});
    EXPECT_EQ(countText(), "评论：1");
}

TEST_F(Comments, OneWhoseAnswerIsLateIsCountedOnceThoughItsPageIsOpenedAnew) {
    signInAs(People::zhou);
    openPost(post);
    tap(bar().textView);
    seller.server.delay = 2;
    withoutWaiting([&] {
        send("沙发");
        // The page that sent the comment is left before its answer comes. The new page already
        // counts the comment from the server, so the late answer must not add another 1.
        navigation()->popViewController(false);
    });
    seller.server.delay = 0;
    withoutWaiting([&] {
        openPost(post);
        see("评论：1");
    });
    // Longer than the delay of 2, so the late answer has come by now.
    pass(3);
    EXPECT_EQ(rows(), QStringList{"沙发"});
    EXPECT_EQ(countText(), "评论：1");
}

TEST_F(Comments, OneInPlaceOfADeletedOneIsCounted) {
    addComment(post, People::zhou, "少发");
    signInAs(People::zhou);
    openPost(post);
    tap("删除");
    tap("确定");
    EXPECT_EQ(countText(), "评论：0");
    // The number is 1 before the deletion and 1 again after the new comment, so the count has to
    // follow both steps.
    comment("沙发");
    EXPECT_EQ(countText(), "评论：1");
}

TEST_F(Comments, TheFooterStandsWhileThereAreNone) {
    signInAs(People::zhou);
    openPost(post);
    see(noComments);
    comment("沙发");
    dontSee(noComments);
    EXPECT_EQ(countText(), "评论：1");
    tap("删除");
    tap("确定");
    see(noComments);
    EXPECT_EQ(countText(), "评论：0");
}

TEST_F(Comments, ANewOneFollowsThePinnedAlsoWhenAllAre) {
    addComment(post, People::su, "置顶的", 0, {{"isTop", 1}});
    signInAs(People::zhou);
    openPost(post);
    // With only pinned comments there is no ordinary row to go before, so 一 goes to the end of the
    // list; 二 then goes between the pinned one and 一.
    comment("一");
    comment("二");
    EXPECT_EQ(rows(), (QStringList{"置顶的", "二", "一"}));
}

TEST_F(Comments, ThePostsAuthorPinsMarksAndDeletesThem) {
    // The inner call runs first and gives the id of 旧, which makes 答 its reply.
    addComment(post, People::gu, "答", addComment(post, People::su, "旧"));
    addComment(post, People::ye, "新");
    signInAs(People::lin);
    openPost(post, FromBar);
    // 新 is listed above 旧, so index 1 is the button of 旧. Once pinned, 旧 is first and its 加精 has
    // index 0.
    tap(the("置顶").at(1));
    EXPECT_EQ(rows(), (QStringList{"旧|答", "新"}));
    tap(the("加精").at(0));
    see("取消加精");
    tap("取消置顶");
    EXPECT_EQ(rows(), (QStringList{"新", "旧|答"}));
    see("取消加精");

    // A refused deletion shows the server's message, and the same button works after that: the row
    // must have stayed.
    seller.setReply("delComment", {{}, 7, "不行"});
    tap(the("删除").at(2));
    tap("确定");
    EXPECT_EQ(hud(), "不行");
    seller.clearReply("delComment");
    tap(the("删除").at(2));
    tap("确定");
    EXPECT_EQ(rows(), QStringList{"新"});
    // Three were counted, and 旧 takes its reply 答 along, which leaves 1.
    EXPECT_EQ(countText(), "评论：1");
}

TEST_F(Comments, ShowWhatTheViewerMayDo) {
    signInAs(People::zhou);
    // A creator gets all the buttons, but for an own comment no 举报. Without that right, one's own
    // comment or a manager's view offers just 删除, and anything else just 举报. isReadOnly outdoes
    // the other three and leaves nothing.
    const struct {
        bool isOwn, isCreator, isManager, isReadOnly;
        QStringList shown;
    } cases[] = {{false, false, false, false, {"举报"}},
                 {true, false, false, false, {"删除"}},
                 {false, false, true, false, {"删除"}},
                 {false, true, false, false, {"置顶", "加精", "删除", "举报"}},
                 {true, true, false, false, {"置顶", "加精", "删除"}},
                 {true, true, true, true, {}}};
    addComment(post, People::su, "评");
    openPost(post);
    // texts() is searched by title, so the header is hidden lest its own buttons be taken for
    // those of the comment.
    header().setHidden(true);
    for (const auto& each : cases) {
        const CommentGroup group = CommentBusiness::groupOf(*page().proxy->cellViewModels.first());
        group[0]->userId = QString::number(each.isOwn ? People::zhou : People::su);
        group[0]->isPostCreator = each.isCreator;
        group[0]->isHaveAllPermission = each.isManager;
        group[0]->isHaveNoPermission = each.isReadOnly;
        page().tableView->reloadData();
        settle();
        QStringList shown{"置顶", "加精", "删除", "举报"};
        shown.removeIf([](const QString& title) { return !texts().contains(title); });
        EXPECT_EQ(shown, each.shown);
    }
}

TEST_F(Comments, AReplyToAReplyNamesWhomItAnswers) {
    const qint64 top = addComment(post, People::su, "问");
    const qint64 reply = addComment(post, People::gu, "答", top);
    signInAs(People::zhou);
    openPost(post);
    longPress(endOf("顾南舟:答")); // not the user's, so it is answered too
    see("回复顾南舟");
    dontSee("添加图片");
    send("同意");
    see("周远山 回复 顾南舟:同意");
    // Three different ids go out: replyId is the user who is answered, commentParentId the comment
    // at the top of the conversation, replyCommentId the very reply. Mixing up the last two would
    // still list the reply but name nobody.
    EXPECT_EQ(lastSent("addComment", "replyId"), QString::number(People::gu));
    EXPECT_EQ(lastSent("addComment", "commentParentId"), QString::number(top));
    EXPECT_EQ(lastSent("addComment", "replyCommentId"), QString::number(reply));

    comment("另起一楼");
    EXPECT_EQ(rows(), (QStringList{"另起一楼", "问|答|同意"}));
}

TEST_F(Comments, AnswersReachTheRowThatAskedWhateverItsCellShowsByThen) {
    // These are older, so the conversation is row 0 and they are rows 1 to 18. All 19 fit into the
    // first page, and the list is long enough to scroll row 0 out of sight.
    for (int number = 0; number < 18; number++)
        addComment(post, People::su, "别的");
    openLongConversation();
    see("显示更多");
    EXPECT_EQ(all<CommentReplyLine>().size(), 9);

    // Asks for something in row 0 and scrolls to the last row before the delayed answer comes.
    // layoutIfNeeded() gives the cells to other rows at once, so an answer tied to a cell and not
    // to its comment would land in the wrong row.
    const auto whileScrolledAway = [&](const Steps& ask) {
        seller.server.delay = 0.3;
        withoutWaiting([&] {
            ask();
            page().tableView->scrollToRow({0, 18}, UITableView::ScrollBottom, false);
            page().tableView->layoutIfNeeded();
        });
        settle();
        seller.server.delay = 0;
    };
    const QString whole = "问|1|2|3|4|5|6|7|8|9|10|11|12|13";
    tap("问");
    whileScrolledAway([] { send("13"); });
    see("沈书瑶:13"); // among all, for it would be behind "显示更多"
    EXPECT_EQ(rows().first(), whole);

    goBack();
    openPost(post);
    whileScrolledAway([] { tap("显示更多"); });
    EXPECT_EQ(rows().first(), whole);
    // None of the other rows may have been overwritten by the replies that arrived.
    EXPECT_EQ(rows().count("别的"), 18);

    longPress(endOf("顾南舟:12")); // the master may, also with those that came later
    tap("确定");
    EXPECT_EQ(rows().first(), "问|1|2|3|4|5|6|7|8|9|10|11|13");
    dontSee("显示更多");
}

TEST_P(EitherPostPage, ADeletedCommentLeavesTheCountWithAllItsReplies) {
    const qint64 post = newPost();
    addComment(post, People::su, "别的");
    for (const int replies : {2, 12}) { // of the twelve the page has ten
        const qint64 comment = addComment(post, People::zhou, "问");
        for (int number = 0; number < replies; number++)
            addComment(post, People::gu, "答", comment);
    }
    signInAs(People::zhou);
    openPost(post);
    // There are 1 + 3 + 13 = 17 comments in all. The newest conversation goes first with its
    // twelve replies, 17 - 13 = 4, then the one with two, 4 - 3 = 1. Subtracting only the replies
    // that were loaded would leave 6.
    for (const char* left : {"评论：4", "评论：1"}) {
        tap(the("删除").at(0));
        tap("确定");
        EXPECT_EQ(countText(), left);
        pass(4);
    }
}

TEST_F(Comments, NewRepliesComeToAnUnfoldedConversation) {
    addComment(post, People::su, "别的");
    const qint64 top = openLongConversation();
    tap("显示更多");
    addComment(post, People::gu, "13", top);
    leaveAndComeBack();
    QString whole = "问|1|2|3|4|5|6|7|8|9|10|11|12|13";
    EXPECT_EQ(rows(), (QStringList{whole, "别的"}));

    addComment(post, People::gu, "14", top);
    // 14 was written by another without the page knowing. The answer 15 must not stand in front of
    // it or hide it.
    tap("问");
    send("15");
    pass(2);
    see("沈书瑶:15");
    EXPECT_EQ(rows(), (QStringList{whole + "|14|15", "别的"}));
    // 别的, the question and 15 replies make 17.
    EXPECT_TRUE(countText().contains("17")) << qPrintable(countText());

    pass(4);
    // The replies cannot be fetched this time. The unfolded conversation keeps those it has, the
    // new comment still appears, and no HUD comes up, as the user did not ask for anything.
    seller.setReply("getCommentReplyList", {{}, 7, "忙"});
    addComment(post, People::gu, "新");
    leaveAndComeBack();
    EXPECT_EQ(rows(), (QStringList{"新", whole + "|14|15", "别的"}));
    EXPECT_FALSE(hasHUD());
}

TEST_F(Comments, OfTodayAreYesterdaysOnceANewDayHasBegun) {
    const QDateTime now = currentDateTime();
    addComment(post, People::su, "夜话");
    openPost(post);
    EXPECT_EQ(texts().filter("今天").size(), 2); // the post's time, too
    // Moving the clock alone changes no label that is already drawn; the notification makes the
    // page write its dates anew.
    setNow(now.addDays(1));
    NotificationCenter::shared().post(NewDayNotification);
    settle();
    EXPECT_EQ(texts().filter("今天"), QStringList());
    // Failed EXPECTs do not end the test, so the clock is set back in those cases as well.
    setNow(now);
}

TEST_F(Comments, TheirPicturesOpen) {
    const QString picture =
        seller.world().get("posts", standin::Posts::withPictures).text("pictures").section(',', 0, 0);
    addComment(post, People::su, "五张", 0, {{"pictures", QStringList(5, picture).join(';')}});
    openPost(post);
    // Index 1 is the second of the five pictures, hence 2/5.
    tap(first<CommentItemCell>().imageSuperView->subviews()[1]);
    see("2/5");
}

TEST_F(InputBar, NoFailureLosesTheTextOrLeavesAHUD) {
    signInAs(People::zhou);
    openPost(post);
    pickPhotos(1);
    type(bar().textView, "有盗版吗");
    // Sends what is in the bar and expects a HUD that goes away by itself, with text and picture
    // kept and nothing listed. An empty message matches any HUD, since each string contains "", so
    // such a call only demands that there is one.
    const auto fails = [&](const QString& message) {
        tap(bar().textView);
        press(Qt::Key_Return);
        EXPECT_FALSE(hud().isEmpty());
        EXPECT_TRUE(hud().contains(message)) << hud().toStdString();
        pass(4);
        EXPECT_FALSE(hasHUD());
        EXPECT_EQ(bar().textView->text(), "有盗版吗");
        EXPECT_EQ(bar().imageModels().size(), 1);
        EXPECT_TRUE(rows().isEmpty());
    };
    seller.setReply("uploadImageToCdn", {{}, 7, "太大了"});
    fails("太大了");
    seller.clearReply("uploadImageToCdn");
    fails("评论内容不合法!");
    const auto colorAt = [](int place) {
        return bar().textView->attributedText().attribute(NSForegroundColorAttributeName, place);
    };
    // Place 0 is 有 and place 1 is 盗: the refused word is coloured within the text, not the text as
    // a whole.
    EXPECT_NE(colorAt(1), colorAt(0));

    // The first upload was refused, the second went through and only the comment was turned down.
    // A third request would mean that a picture is uploaded anew with each try.
    EXPECT_EQ(seller.requests("uploadImageToCdn").size(), 2); // what has arrived is not sent again
    // The reply set below is not JSON, so the error is announced before it occurs.
    expectError("json parse error");
    seller.setFile("addComment", "<html>");
    fails("");
    stopServer();
    fails("");
}

TEST_F(InputBar, AfterACommentWithAPictureOneWithoutIsSent) {
    signInAs(People::zhou);
    openPost(post);
    pickPhotos(1);
    comment("有图");
    comment("无图");
    EXPECT_EQ(rows(), (QStringList{"无图", "有图"}));
}

TEST_F(InputBar, KeepsThePicturesOfACommentWhileAReplyIsSent) {
    addComment(post, People::su, "问");
    signInAs(People::zhou);
    openPost(post);
    // Only comments carry pictures, so the reply must neither take these two along nor clear them.
    // They go out with the next comment.
    pickPhotos(2);
    tap("问");
    send("答");
    EXPECT_EQ(bar().imageModels().size(), 2);
    comment("有图");
    see("评论：3");
    const QString pictures = seller.world().text("SELECT pictures FROM comments WHERE content = '有图'");
    EXPECT_EQ(pictures.split(';').size(), 2);
    EXPECT_TRUE(bar().imageModels().isEmpty());
}

TEST_F(InputBar, AReplyThatFailsStaysAReply) {
    addComment(post, People::su, "问");
    signInAs(People::zhou);
    openPost(post);
    tap("问");
    seller.setReply("addComment", {{}, 500, "忙"});
    send("答");
    EXPECT_EQ(hud(), "忙");
    seller.clearReply("addComment");
    // No row is tapped again before this, so the bar itself must still know that its text answers
    // 问.
    press(Qt::Key_Return);
    EXPECT_EQ(rows(), QStringList{"问|答"});
}

TEST_F(InputBar, AHalfWrittenReplyStaysOneAndSaysSo) {
    addComment(post, People::su, "问");
    signInAs(People::zhou);
    openPost(post);
    tap("问");
    type("答");
    bar().textView->resignFirstResponder(); // as by a look at the other comments
    see("回复苏小满：");
    see("点赞");
    dontSee("添加图片"); // only comments have some
    tap(bar().textView);
    dontSee("添加图片");
    press(Qt::Key_Return);
    EXPECT_EQ(rows(), QStringList{"问|答"});

    // A reply without any text is given up when the keyboard goes, unlike the written one above.
    // Otherwise the next text would become an answer to 问 instead of a comment of its own.
    tap("问");
    bar().textView->resignFirstResponder(); // nothing was written
    see("添加图片");
    comment("另起一楼");
    EXPECT_EQ(rows(), (QStringList{"另起一楼", "问|答"}));
}

TEST_F(InputBar, AHalfWrittenCommentWaitsWhileARowIsTouched) {
    addComment(post, People::su, "问");
    signInAs(People::zhou);
    openPost(post);
    type(bar().textView, "另起一楼");
    // The tap sets the unfinished comment aside and starts an empty reply. The comment comes back
    // when the reply is sent, and also when the reply is dropped with nothing written.
    tap("问");
    EXPECT_EQ(bar().textView->text(), "");
    send("答");
    EXPECT_EQ(bar().textView->text(), "另起一楼");
    tap("问");
    bar().textView->resignFirstResponder(); // it was a mistake
    EXPECT_EQ(bar().textView->text(), "另起一楼");
    tap(bar().textView);
    press(Qt::Key_Return);
    EXPECT_EQ(rows(), (QStringList{"另起一楼", "问|答"}));
}

TEST_F(InputBar, HandsBackWhatNobodyCanAnswerOrReadAnyMore) {
    const qint64 asked = addComment(post, People::su, "问");
    signInAs(People::zhou);
    openPost(post);
    tap("问");
    type("同感");
    // Removed in the world only, so the page still shows the comment and learns of it from the
    // refusal.
    seller.world().remove("comments", asked);
    press(Qt::Key_Return);
    EXPECT_EQ(hud(), "要回复的评论已被删除");
    EXPECT_EQ(bar().textView->text(), "同感");
    dontSee("回复苏小满：");
    seller.world().remove("posts", post);
    tap(bar().textView);
    press(Qt::Key_Return);
    EXPECT_EQ(hud(), "贴子已被删除");
    // With its post gone, the text has no page to wait on, so the next post that is opened gets
    // it, as an ordinary comment.
    openPost(newPost());
    EXPECT_EQ(bar().textView->text(), "同感");
    tap(bar().textView);
    press(Qt::Key_Return);
    EXPECT_EQ(rows(), QStringList{"同感"});
}

TEST_F(InputBar, WhoClosesTheLoginPageGetsNoSecondOne) {
    signInAs(People::zhou);
    openPost(post);
    type(bar().textView, "半句");
    // The server forgets the session while the app still takes the user for signed in, so the
    // login page comes up only on sending.
    seller.world().run("DELETE FROM sessions");
    press(Qt::Key_Return);
    see("欢迎回来");
    tap(the("取消").at(0));
    pass(2);
    dontSee("欢迎回来");
    // Closing the page holds for that attempt alone: a new tap on the bar asks for the login
    // again.
    tap(bar().textView);
    see("欢迎回来");
}

TEST_F(InputBar, AHalfWrittenReplyWaitsOnItsOwnPost) {
    const qint64 asked = addComment(post, People::su, "问");
    addComment(post, People::gu, "附议", asked);
    signInAs(People::zhou);
    openPost(post);
    // Answers a reply, so the draft has to keep both the conversation and the one who is answered;
    // the row 问|附议|答 shows that it did.
    tap("附议");
    type("答");
    goBack();

    openPost(standin::Posts::rules);
    EXPECT_EQ(bar().textView->text(), "");
    comment("别处");
    goBack();

    openPost(post);
    see("回复顾南舟");
    tap(bar().textView);
    press(Qt::Key_Return);
    EXPECT_EQ(rows(), QStringList{"问|附议|答"});
    goBack();
    // Once sent, the reply must not come back as a draft.
    openPost(post);
    EXPECT_EQ(bar().textView->text(), "");
}

TEST_F(InputBar, AHalfWrittenCommentOutlivesThePagesBelow) {
    signInAs(People::zhou);
    openPost(post);
    openPost(newPost());
    type(bar().textView, "半句");
    goBack();
    goBack();
    openPost(post);
    EXPECT_EQ(bar().textView->text(), "半句");
}

TEST_F(InputBar, WhatIsOnItsWayShowsAsSuchGoesOutOnceAndLeavesWhatIsWrittenMeanwhile) {
    signInAs(People::zhou);
    openPost(post);
    pickPhotos(1);
    tap(bar().textView);
    seller.server.delay = 1;
    withoutWaiting([&] {
        send("慢慢走");
        // The page is left and opened anew while its comment is still on the way. The new page has
        // to show that state, and 再来一次 must not go out beside it.
        navigation()->popViewController(false);
        openPost(post);
        see("正在发送…");
        EXPECT_EQ(bar().textView->text(), "慢慢走");
        tap(bar().textView);
        send("再来一次");
        openPost(newPost());
        EXPECT_EQ(bar().textView->text(), "");
        type(bar().textView, "后来写的");
    });
    settle();
    seller.server.delay = 0;
    // Only 慢慢走 was sent. Its answer comes while another post's page is on top and must not clear
    // the text written there.
    EXPECT_EQ(seller.requests("addComment").size(), 1);
    EXPECT_EQ(bar().textView->text(), "后来写的");
    type(bar().textView, "");
    goBack();
    dontSee("正在发送…");
    EXPECT_EQ(bar().textView->text(), "");
    EXPECT_TRUE(bar().imageModels().isEmpty());
    // The picture's file is deleted once its comment has arrived, not before: a failure would
    // still need it.
    EXPECT_TRUE(QDir(PictureStore::folder()).isEmpty());
}

TEST_F(InputBar, ATextIsItsWritersAloneAlsoOnAnOpenPage) {
    signInAs(People::zhou);
    openPost(post);
    type(bar().textView, "半句");
    pickPhotos(1);
    // Text and picture leave the open page with their writer, but they are kept and return when
    // the same user signs in again.
    UserInfo::userLogout();
    settle();
    EXPECT_EQ(bar().textView->text(), "");
    EXPECT_TRUE(bar().imageModels().isEmpty());
    signInAs(People::xu);
    openPost(post);
    comment("别人的");
    signInAs(People::zhou);
    openPost(post);
    EXPECT_EQ(bar().textView->text(), "半句");
    EXPECT_EQ(bar().imageModels().size(), 1);
}

TEST_F(InputBar, WhatFailsIsThereAgainOnItsOwnPageAlone) {
    signInAs(People::zhou);
    openPost(post);
    pickPhotos(1);
    seller.setReply("addComment", {{}, 500, "忙"});
    comment("没发出去");
    // The failed comment is kept by post: the other page stays empty, and text and picture are
    // there on coming back.
    goBack();
    openPost(newPost());
    EXPECT_EQ(bar().textView->text(), "");
    goBack();
    openPost(post);
    EXPECT_EQ(bar().textView->text(), "没发出去");
    EXPECT_EQ(bar().imageModels().size(), 1);
}

TEST_F(InputBar, RefusesNothingAndCutsTooMuchBetweenCharacters) {
    signInAs(People::zhou);
    openPost(post);
    comment("  ");
    EXPECT_EQ(hud(), "评论内容不能为空");
    // A QString counts UTF-16 units: 199 characters of one unit and an emoji of two make 201. A
    // cut at 200 would split the emoji in half, so it goes as a whole and 199 remain.
    type(bar().textView, QString(199, u'好') + "😀");
    EXPECT_EQ(hud(), "评论字数不能超过200！");
    EXPECT_EQ(bar().textView->text(), QString(199, u'好'));
    // One more character makes exactly 200, which is still allowed.
    send("啊");
    EXPECT_EQ(rows().value(0).size(), 200);
}

TEST_F(InputBar, HoldsThreePicturesAndRemovesOnlyItsOwnFiles) {
    signInAs(People::zhou);
    // A file that does not belong to this bar; it has to outlast the removal of all three
    // pictures.
    Files::writeAtomically(PictureStore::folder() + "/draft.jpg", "another page's");
    openPost(post);
    pickPhotos(3);
    EXPECT_EQ(first<ZQInPutBarPhotoView>().size(), QSizeF(199, 78));
    tap("添加图片");
    see("最多只能选择3张图片");
    pass(2);
    const PictureStore::Pictures picked = bar().imageModels();
    // Index 1 is the middle picture, so the first and the third remain. The third then has index 1
    // itself and is removed next.
    tap(the("删除图片").at(1));
    EXPECT_EQ(bar().imageModels(), (PictureStore::Pictures{picked[0], picked[2]}));
    tap(the("删除图片").at(1));
    tap(the("删除图片").at(0));
    EXPECT_EQ(QDir(PictureStore::folder()).entryList(QDir::Files), QStringList{"draft.jpg"});
}

TEST_F(InputBar, PicturesWaitWithTheirTextAndForgottenOnesGo) {
    const QString forgotten = PictureStore::folder() + "/1.jpg";
    life([&] {
        signInAs(People::zhou);
        // No draft refers to this file, so the next start of the app must delete it while keeping
        // the two that wait with their text.
        Files::writeAtomically(forgotten, "of an application that ended");
        openPost(standin::Posts::rules);
        pickPhotos(2);
        type(bar().textView, "两张");
        pass(3);
        // The process is killed below and cannot save anything then, so the defaults that have to
        // last are written out now.
        UserDefaults::standard().synchronize();
        Files::writeAtomically(Sandbox::library() + "/Preferences/old.plist.broken-20261228-120000", "{");
        kill();
    });
    life([&] {
        openPost(standin::Posts::rules);
        // The file may go a little after the start, so the test waits for it instead of looking
        // once.
        EXPECT_TRUE(waitUntil([&] { return !QFile::exists(forgotten); }));
        EXPECT_EQ(bar().imageModels().size(), 2);
        goBack();
        openPost(standin::Posts::rules);
        tap(bar().textView);
        press(Qt::Key_Return);
        EXPECT_EQ(rows().first(), "两张");
        EXPECT_EQ(lastSent("addComment", "images").split(';').size(), 2);
        goBack();
        openPost(standin::Posts::rules);
        EXPECT_TRUE(bar().imageModels().isEmpty());
        EXPECT_TRUE(QDir(PictureStore::folder()).isEmpty());
    });
}

TEST_F(InputBar, KeepsItsPicturesWhenAnotherPageSendsAComment) {
    signInAs(People::zhou);
    openPost(post);
    pickPhotos(2);
    openPost(newPost());
    pickPhotos(1);
    comment("另一贴");
    EXPECT_TRUE(bar().imageModels().isEmpty());
    pass(4);
    goBack();
    // Sending from the page above deletes only its own picture; the two of this page are still in
    // the bar and in the folder.
    EXPECT_EQ(bar().imageModels().size(), 2);
    EXPECT_EQ(QDir(PictureStore::folder()).entryList(QDir::Files).size(), 2);
}

TEST_F(InputBar, SaysWhenAPictureCannotBeKept) {
    signInAs(People::zhou);
    openPost(post);
    const QString folder = PictureStore::folder();
    // rmdir() removes the folder only if it is empty. A plain file under the same name then keeps
    // the pictures from being stored, which must be told to the user.
    QDir().rmdir(folder);
    Files::writeAtomically(folder, "in the way");
    pickPhotos(1);
    see("选择图片失败");
    EXPECT_TRUE(bar().imageModels().isEmpty());
}

TEST_F(InputBar, RisesWithTheKeyboard) {
    // A fixed height makes the place predictable: on a screen 667 high the bar ends at 417 while
    // the keyboard is up, and at the lower edge again once the comment is sent.
    UIKeyboard::shared().setHeight(250);
    signInAs(People::zhou);
    openPost(post);
    tap(bar().textView);
    EXPECT_EQ(onScreen(&bar()).bottom(), 667 - 250);
    dontSee("点赞");
    send("好");
    EXPECT_EQ(onScreen(&bar()).bottom(), 667);
    see("点赞");
}
