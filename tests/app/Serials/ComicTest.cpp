/*
 * Drives the comic reader by touches, keys and buttons, then checks the page, the scroll offset,
 * the zoom and what was stored. Apart from the trial and the imported strip, the tests start with
 * read(), which leaves the reader open at the cover. Pages count from one and grid cells from
 * zero, so page 4 is cell 3. Tests about what outlasts a run put each run into a life(), and
 * kill() ends one while the book is still open.
 */
#include "app/Common/UserInfo.h"
#include "app/Common/ZQGlobal.h"
#include "app/Reader/Marks/ZQBookmarkCell.h"
#include "app/Services/Library/ZQShelfInterface.h"
#include "app/Services/OpenBooks/Marks/ZQBookMarkDatabaseManager.h"
#include "platform/ui/UIScreen.h"
#include "tests/app/Serials/SerialReading.h"
#include "tests/engine/support/EpubBuilder.h"
#include "tests/engine/support/TemporaryFolder.h"

#include <QBuffer>

namespace {
// 精卫填海: a cover, and three chapters of six pages.
struct Comic : SerialReading {
    // Signing in has to come first: this user gets all 19 pages, another one only a trial of 7.
    void read() {
        signInAs(me);
        openFromStore(standin::Books::jingwei);
        reader();
    }
    static int page() { return comic().currentShowingPageNum(); }
    static void tapAndWait(const QPointF& point) { // until it can't be the first of two
        tap(point);
        pass(0.5);
    }
};
}

TEST_F(Comic, ScrollsWithFewCellsAndTurnsAtItsEdges) {
    read();
    EXPECT_EQ(comic().progressTotal(), 19);
    swipe(up);
    swipe(up);
    const int far = page();
    EXPECT_GT(far, 2);
    // Nineteen pages share a handful of cells, so each cell in sight must also have received its
    // new picture.
    EXPECT_LE(grid().visibleCells().size(), 5);
    for (ZQGridViewCell* cell : grid().visibleCells())
        EXPECT_TRUE(static_cast<ZQCartoonPageView*>(cell)->imageView->image());
    swipe(down);
    EXPECT_LT(page(), far);

    // Offsets are compared instead of pages, because a tap moves by one screen of 667 while a page
    // may be lower than that.
    const double before = grid().scrollView()->contentOffset().y();
    tapAndWait({187, 50});
    EXPECT_EQ(grid().scrollView()->contentOffset().y(), before + 667);
    tapAndWait(leftSide);
    EXPECT_EQ(grid().scrollView()->contentOffset().y(), before);
    EXPECT_TRUE(reader().isToolBarHidden());
    tapAndWait(middle);
    see(QString("%1/19").arg(page()));
}

TEST_F(Comic, TabShowsTheBars) {
    read();
    const int before = page();
    press(Qt::Key_Tab);
    EXPECT_FALSE(reader().isToolBarHidden());
    EXPECT_EQ(page(), before);
}

// Page 4 is 375 by 540 and starts at the top left. Doubled about (150, 200), its corner goes to
// 150 - 2 * 150 = -150 and 200 - 2 * 200 = -200, and its size becomes 750 by 1080.
TEST_F(Comic, ADoubleTapZoomsAboutItsPoint) {
    read();
    comic().gotoPageNum(4);
    doubleTap({150, 200});
    EXPECT_EQ(grid().zoomScale(), 2);
    EXPECT_EQ(onScreen(grid().cellAtIndex(3)), QRectF(-150, -200, 750, 1080));
    doubleTap({150, 200});
    EXPECT_EQ(grid().zoomScale(), 1);
    EXPECT_EQ(page(), 4);
}

TEST_F(Comic, TwoFingersZoomDimAndPullThePanel) {
    read();
    // The fingers spread to about three times their distance, but the zoom stops at 2.
    moveTwoFingers(middle, {}, 80, 250);
    EXPECT_EQ(grid().zoomScale(), 2);
    const float before = ZQGlobal::getReaderBrightness(false);
    // With the distance kept at 80 this is no pinch: moving down dims the page, moving right pulls
    // the panel in.
    moveTwoFingers({187, 200}, {0, 200}, 80, 80);
    EXPECT_LT(ZQGlobal::getReaderBrightness(false), before);
    moveTwoFingers({60, 330}, {250, 0}, 80, 80);
    EXPECT_TRUE(isInSight("分享本书"));
}

// The cover is page 1, so the chapters begin at pages 2, 8 and 14. At either end the button only
// shows a message and the page stays.
TEST_F(Comic, SliderContentsAndChapterButtonsLeadToTheirPages) {
    read();
    tapInBars("上一章");
    EXPECT_EQ(hud(), "已是第一章");
    chooseChapter("第2话");
    EXPECT_EQ(page(), 8);
    tapInBars("下一章");
    EXPECT_EQ(page(), 14);
    tap("下一章");
    EXPECT_EQ(hud(), "已是最后一章");
    tap("上一章");
    EXPECT_EQ(page(), 8);
    // The drag goes far enough for the last page, which also has to reach the shelf's record as a
    // progress of 1.
    drag(onScreen(reader().bottomBar().progressSlider->thumbView()).center(), {170, 0});
    EXPECT_EQ(page(), 19);
    see("19/19");
    EXPECT_EQ(ZQShelfInterface::eBookFromShelf(reader().book->bookId)->readProgress, 1);
}

TEST_F(Comic, PageBookmarkAndDirectionSurviveARestart) {
    life([&] {
        read();
        tapInBars("设置");
        tap("左右翻页");
        // The swipe leads to page 2 and the tap to page 3, which gets the bookmark. Page 4 is the
        // one left open, so the next life can tell the reading place from the bookmark.
        swipe(leftwards);
        tapAndWait(rightSide);
        EXPECT_EQ(page(), 3);
        tapInBars("书签");
        EXPECT_TRUE(comic().currentPageView()->hasBookMark());
        tapAndWait(rightSide);
        EXPECT_FALSE(comic().currentPageView()->hasBookMark());
        EXPECT_TRUE(ZQGlobal::isReadingWhenLastTerminate());
        kill();
    });
    life([&] {
        openFromShelf("精卫填海");
        EXPECT_EQ(page(), 4);
        EXPECT_EQ(grid().scrollDiection, ZQGridView::Horizontal);
        tapInBars("目录");
        tap("书签");
        tap(first<ZQBookmarkCell>().contentView());
        EXPECT_EQ(page(), 3);
        EXPECT_TRUE(comic().currentPageView()->hasBookMark());

        tapInBars("目录");
        longPress(first<ZQBookmarkCell>().contentView());
        tap("删除");
        EXPECT_FALSE(comic().currentPageView()->hasBookMark());
    });
}

TEST_F(Comic, WhoSignsInAgainWhileReadingComesBackToThePageInSight) {
    read();
    // Page 3 is in sight at the first logout, and page 7 is reached with nobody signed in. The
    // later page must win after the new login.
    for (const int number : {3, 7}) {
        comic().gotoPageNum(number);
        UserInfo::userLogout();
        settle();
    }
    signInAs(me);
    tapInBars("返回");
    pass(1); // the button takes no second tap at once
    tap("阅读");
    EXPECT_EQ(page(), 7);
}

TEST_F(Comic, AHighPictureKeepsItsPlaceAndABookEndsWithItsLastOne) {
    QByteArray picture;
    QBuffer file(&picture);
    // Fitted to a width of 375, the strip is 6250 high, so three screens down is still inside the
    // first picture and a page number alone couldn't restore the place.
    QImage strip(60, 1000, QImage::Format_RGB32);
    strip.fill(Qt::red);
    strip.save(&file, "PNG");
    const engine::test::TemporaryFolder folder;
    const std::string path = folder.write(
        "长卷.epub", engine::test::EpubBuilder()
                         .metadata("<meta name='zq-catagory' content='comic'/>")
                         .file("1.png", "image/png", picture.toStdString())
                         .page("one.xhtml", "<div><img src='1.png'/></div><div><img src='1.png'/></div>")
                         .page("end.xhtml", "<p>完</p>")
                         .archive());
    const double place = 3 * 667; // in the first picture
    life([&] {
        openFromOutside(QString::fromStdString(path));
        for (int step = 0; step < 3; ++step) {
            press(Qt::Key_PageDown);
            settle();
        }
        EXPECT_EQ(grid().scrollView()->contentOffset().y(), place);
        kill();
    });
    life([&] {
        openFromShelf("长卷");
        EXPECT_EQ(grid().scrollView()->contentOffset().y(), place);
        while (!grid().scrollToMaxOffset()) {
            EXPECT_LT(reader().book->readProgress, 1);
            press(Qt::Key_PageDown);
            settle();
        }
        EXPECT_EQ(reader().book->readProgress, 1);
    });
}

TEST_F(Comic, ABookmarkReachesOtherDevices) {
    read();
    const QString id = reader().book->bookId;
    comic().gotoPageNum(3);
    tapInBars("书签");
    tapInBars("返回");
    // The upload runs on its own, and deleting the local bookmark before it arrives would leave
    // nothing to fetch.
    ASSERT_TRUE(waitUntil([&] { return seller.world().number("SELECT count(*) FROM cloudMarks") == 1; }));

    EXPECT_TRUE(ZQBookMarkDatabaseManager::deleteAllBookmarksOfBook(id, false)); // as on a new device
    pass(1.1); // the button takes one tap a second
    tap("阅读");
    EXPECT_EQ(page(), 3);
    // The page opens first and its bookmark comes later from the server, hence the wait.
    EXPECT_TRUE(waitUntil([] { return comic().currentPageView()->hasBookMark(); }));
}

TEST_F(Comic, LiesAcrossAtTheSamePageAndLeavesUpright) {
    read();
    chooseChapter("第2话");
    tapInBars("夜间");
    EXPECT_TRUE(ZQGlobal::getReaderNightModeState());
    see("日间");
    tap("横屏");
    EXPECT_EQ(comic().currentPageView()->width(), 667);
    EXPECT_EQ(page(), 8);
    // Lying across, the screen is 667 by 375, so a bar 55 high starts at 320.
    EXPECT_EQ(reader().bottomBar().frame(), QRectF(0, 320, 667, 55));
    tapInBars("返回");
    EXPECT_EQ(UIScreen::mainScreen().bounds().width(), 375);
    pass(1.1); // the button takes one tap a second
    tap("阅读");
    // Leaving turns the screen upright, but the choice is kept for the next reading.
    EXPECT_EQ(comic().currentPageView()->width(), 667);
}

TEST_F(Comic, ATrialIsBoughtFromItsBar) {
    signInAs(standin::People::lin);
    openFromStore(standin::Books::jingwei);
    // The trial is the cover and the six pages of the first chapter; a swipe past page 7 brings
    // the offer.
    EXPECT_EQ(comic().progressTotal(), 7);
    comic().gotoPageNum(7);
    swipe(up);
    EXPECT_TRUE(hud().startsWith("试读结束"));
    tapInBars("购买");
    tap("确认支付");
    see("是否现在下载到书架");
    tap("下载");
    tap("阅读");
    EXPECT_EQ(comic().progressTotal(), 19);
}
