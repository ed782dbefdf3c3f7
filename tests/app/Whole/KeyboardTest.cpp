/*
 * The app is worked here by keys, with taps only where a test needs one to begin. tabTo() moves
 * the focus ring to a text, pressAndWait() presses a key and lets the app come to rest, and the
 * tests then ask DeskFocus where the ring is or look at what the page shows.
 */
#include "platform/ui/UITableViewCell.h"
#include "platform/ui/components/StarRatingView.h"
#include "platform/ui/input/DeskFocus.h"
#include "standin/StandIn.h"
#include "standin/books/Books.h"
#include "standin/posts/Posts.h"
#include "standin/users/People.h"
#include "tests/app/support/AppTest.h"
#include "tests/engine/support/TemporaryFolder.h"

namespace {
struct Keyboard : AppTest {
    // Presses Tab until the ring is around the text.
    static void tabTo(const QString& text) {
        // The bound ends the search on a page where the ring goes round without ever meeting the
        // text.
        for (int presses = 0; presses < 60; presses++) {
            press(Qt::Key_Tab);
            settle();
            const UIView* ringed = DeskFocus::view();
            // The ring counts as being around the text when it encloses the text's centre, so a
            // label inside a larger button or row is found too. Both places are taken anew after
            // each press, because a page may scroll along with the ring.
            if (ringed && onScreen(ringed).contains(onScreen(see(text)).center())) return;
        }
        giveUp("Tab doesn't lead to " + text);
    }
    static void pressAndWait(int key) {
        press(key);
        settle();
    }
};
}

TEST_F(Keyboard, OpensABookAndItsContentsAndChangesTheTab) {
    const engine::test::TemporaryFolder folder;
    launch();
    openFromOutside(
        QString::fromStdString(folder.write("夜航船.txt", "第一章 春江\n江水\n第二章 花月\n月亮\n")));
    pressAndWait(Qt::Key_Escape);
    tabTo("夜航船");
    pressAndWait(Qt::Key_Return);
    // Nothing shows the contents button yet. The keys themselves have to bring it into sight.
    dontSee("目录");
    tabTo("目录");
    pressAndWait(Qt::Key_Return);
    tabTo("第二章 花月");
    pressAndWait(Qt::Key_Return);
    pressAndWait(Qt::Key_Escape);
    tabTo("书城");
    pressAndWait(Qt::Key_Space);
    see("精选");
}

TEST_F(Keyboard, GoesFromTheSearchedWordToWhatWasFound) {
    open("sb://Home/SearchController", {{"enterFrom", 0}});
    type("红楼梦");
    pressAndWait(Qt::Key_Return);
    see("综合排序");
    pressAndWait(Qt::Key_Tab);
    // One Tab must lead from the field to a found row, not to the sorting above the list. Only
    // then does Return open a result, which takes the sorting out of sight.
    ASSERT_TRUE(qobject_cast<UITableViewCell*>(DeskFocus::view()));
    pressAndWait(Qt::Key_Return);
    EXPECT_FALSE(isInSight("综合排序"));
}

TEST_F(Keyboard, LeadsThroughAFormFromFieldToField) {
    signInAs(standin::People::lin);
    open("sb://BookPost/CreateVotePostController", {{"barID", "5001"}});
    // No field is named, so the text goes wherever the focus is. The second text shows that Tab
    // has moved it on.
    type("题目");
    pressAndWait(Qt::Key_Tab);
    type("说明");
    see("题目");
    see("说明");
}

TEST_F(Keyboard, CommentsInAFieldThatWaitsForItsTap) {
    signInAs(standin::People::lin);
    open("sb://CommentSystem/NewPostDetailController",
         {{"contentId", seller.world().text("SELECT min(id) FROM posts")}, {"comeFromWhere", 3}});
    tabTo("我有重要的见解！");
    // The letters come without a pause, while the first may still be waking the field. The count
    // of 'ok' below is 1 only if neither is lost and Return sends once.
    for (const char* letter : {"o", "k"})
        pressQuickly(0, {}, letter);
    pressAndWait(Qt::Key_Return);
    EXPECT_EQ(seller.world().number("SELECT count(*) FROM comments WHERE content = 'ok'"), 1);
}

TEST_F(Keyboard, GoesFromAReplyToTheButtonsThatComeBackBesideIt) {
    signInAs(standin::People::lin);
    open("code://PostContentController", {{"mediaDigestID", standin::Posts::discussed}});
    tap("她的风筝是一只凤凰，后来线断了。");
    type("是啊");
    pressAndWait(Qt::Key_Tab);
    ASSERT_TRUE(DeskFocus::view());
    EXPECT_EQ(DeskFocus::view()->accessibilityLabel, "分享");
}

TEST_F(Keyboard, WritesAPostAboutABookAndRatesIt) {
    const QString book = QString::number(standin::Books::redChamber);
    signInAs(standin::People::lin);
    open("sb://BookStore/BookDetailController",
         {{"saleOrProductID", book}, {"mediaID", book}, {"bookType", 1}});
    tabTo("发贴");
    pressAndWait(Qt::Key_Return);
    type("雪天读书");
    see("雪天读书");
    for (int presses = 0; presses < 5; presses++) // past the content to the fourth star
        pressAndWait(Qt::Key_Tab);
    pressAndWait(Qt::Key_Return);
    EXPECT_EQ(first<StarRatingView>().value(), 4);
    pressAndWait(Qt::Key_Escape);
    tabTo("确定"); // it stays as a draft
    pressAndWait(Qt::Key_Return);
    // The ring may be gone for a while as the pages change, so both conditions are awaited
    // together.
    EXPECT_TRUE(waitUntil([] { return DeskFocus::view() && isInSight("发贴"); })); // the ring is back
}
