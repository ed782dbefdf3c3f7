/*
 * Tries the reader as a hand would: the tests shelve a book, open it with read(), tap, drag or
 * press a key, and compare page numbers, bars, side panel, stored progress and recorded clicks.
 * Two tests need no open book and check the tap zones and the top toolbar alone. A tap() has
 * settled when it returns, whereas Finger::drag() and pressKey() are followed by settle(). Page
 * numbers count from 1, chapter indexes from 0.
 */
#include "app/Reader/Shell/ReaderGestures.h"
#include "platform/ui/UIApplication.h"
#include "platform/ui/animation/AnimationClock.h"
#include "platform/ui/input/Finger.h"
#include "tests/app/Reader/Shell/ShelvedBook.h"

#include <QKeyEvent>

struct ReaderReading : ShelvedBook {};

// The points lie close to the zone borders on a screen of 320 by 568: 100 and 110 on either side
// of a third of the width, 106.7, and 420 and 430 around the height from which a single hand turns
// forward on the left as well.
TEST(ReaderTapZones, PartThePage) {
    using enum ReaderGestures::TapZone;
    const struct {
        QPointF point;
        bool isSingleHand;
        ReaderGestures::TapZone zone;
    } cases[] = {
        {{100, 300}, false, PreviousPage}, {{110, 300}, false, Toolbars},   {{213, 300}, false, Toolbars},
        {{290, 30}, false, Bookmark},      {{290, 50}, false, NextPage},    {{270, 30}, false, NextPage},
        {{50, 430}, true, NextPage},       {{50, 420}, true, PreviousPage}, {{50, 430}, false, PreviousPage}};
    for (const auto& [point, isSingleHand, zone] : cases)
        EXPECT_EQ(ReaderGestures::tapZone(point, {320, 568}, isSingleHand), zone)
            << point.x() << " " << point.y();
}

TEST(ReaderToolbar, HasTheButtonsThatTheBookGets) {
    // Writes the bar as a line of words: a dash for an item that holds no button, () for a hidden
    // button, otherwise its label and title. change runs after the type is set and before the bar
    // is built, so the bar sees its effect.
    const auto itemsFor = [](int type, double width, void (*change)(ZQReadBook&) = nullptr) {
        ZQReadBook book;
        book.type = type;
        if (change) change(book);
        QStringList names;
        const auto bar = make<ZQReaderTopToolbar>(book, width, true);
        for (const Ref<UIBarButtonItem>& item : bar->items()) {
            const auto* button = qobject_cast<UIButton*>(item->customView().get());
            names << (!button              ? "-"
                      : button->isHidden() ? "()"
                                           : button->accessibilityLabel + button->title());
        }
        return names.join(' ').toStdString();
    };
    EXPECT_EQ(itemsFor(ZQEBook::Bought, 375), "返回 - 书吧 搜索 书签 分享");
    EXPECT_EQ(itemsFor(ZQEBook::Trial, 375), "返回 购买 - 书吧 搜索 书签 分享");
    EXPECT_EQ(itemsFor(ZQEBook::Monthly, 375), "返回 () - 书吧 搜索 书签 分享");
    EXPECT_EQ(itemsFor(ZQEBook::SerialByChapter, 375), "返回 购买 - 追更 书吧 搜索 书签 分享");
    EXPECT_EQ(itemsFor(ZQEBook::SerialByChapter, 320), "返回 - 购买 - 追更 - 书吧 - 搜索 - 书签 - 分享");
    EXPECT_EQ(itemsFor(ZQEBook::Bought, 375, [](ZQReadBook& book) { book.imported = 1; }),
              "返回 - 搜索 书签");
    EXPECT_EQ(itemsFor(ZQEBook::Trial, 375, [](ZQReadBook& book) { book.isReadPlanTraining = true; }),
              "返回 购买 - 书吧 搜索 书签 更多");
}

TEST_F(ReaderReading, TurnsPagesThatAreNothingButAPicture) {
    engine::test::EpubBuilder book;
    for (const char* file : {"cover.xhtml", "plate.xhtml"})
        book.page(file, "<div><img src='picture.png'/></div>");
    // The picture on page 3 is a link to the cover: a tap at the side must still turn the page,
    // and one in the middle must follow the link.
    book.page("linked.xhtml", "<div><a href='cover.xhtml'><img src='picture.png'/></a></div>");
    book.page("text.xhtml", "<p>一</p>").file("picture.png", "image/png", picture({600, 900}));
    shelve("pictures.epub", book.archive());
    read();
    tap(middle);
    EXPECT_FALSE(reader->controls->isHidden());
    tap(middle);
    for (const int expected : {2, 3, 4, 3, 2, 3}) {
        tap(expected > number() ? rightSide : leftSide);
        EXPECT_EQ(number(), expected);
    }
    tap(middle);
    EXPECT_EQ(number(), 1) << "where the picture's link leads";

    // Ten times as high as wide, the picture goes on to a second page, where a middle tap must
    // call the bars.
    shelve("strip.epub", engine::test::EpubBuilder()
                             .page("text.xhtml", "<p><img src='picture.png'/></p>")
                             .file("picture.png", "image/png", picture({400, 4000}))
                             .archive());
    read();
    tap(rightSide);
    EXPECT_EQ(number(), 2);
    tap(middle);
    EXPECT_FALSE(reader->controls->isHidden()) << "of a strip";
}

TEST_F(ReaderReading, ShowsTheNoteThatABookHides) {
    // The 200 repeats bring the link under the middle of the page, where the tap falls. The note
    // itself is in an aside that is not displayed.
    std::string words;
    for (int i = 0; i < 200; ++i)
        words += "看这条注释 ";
    shelve("notes.epub",
           engine::test::EpubBuilder()
               .page("text.xhtml", "<p><a epub:type='noteref' href='#n'>" + words +
                                       "</a></p><aside style='display: none'><p id='n'>藏着的话</p></aside>")
               .archive());
    read();
    tap(middle);
    see("藏着的话");
    EXPECT_EQ(number(), 1);
}

// Turns by tap, drag, key and a changed tap area: from 1 to 2 and 3, back to 2, then 3, 4 and 5.
// Read again after closing, the book must open at page 5 from its stored row, which read() does
// not insert anew.
TEST_F(ReaderReading, TurnsPagesAndOpensAgainWhereItWasLeft) {
    read();
    EXPECT_EQ(number(), 1);
    EXPECT_TRUE(UIApplication::sharedApplication().isStatusBarHidden());
    tap(rightSide);
    tap(rightSide);
    tap(leftSide);
    EXPECT_EQ(number(), 2);
    Finger::drag({340, 300}, {40, 300});
    settle();
    EXPECT_EQ(number(), 3);
    QKeyEvent key(QEvent::KeyPress, Qt::Key_Right, Qt::NoModifier);
    UIApplication::sharedApplication().pressKey(key);
    settle();
    EXPECT_EQ(number(), 4);
    reader->settings->pageFlipAreaChanged(1);
    // With area 1 chosen, a low tap on the left turns forward instead of back.
    tap({50, 600});
    EXPECT_EQ(number(), 5);
    EXPECT_EQ(slider().value(), 5);
    // In a book of 40 pages, for example, page 5 is stored as 0.125.
    EXPECT_FLOAT_EQ(row()->readProgress, 5.0f / float(content().pageCount()));

    tapBarButton(topBar().backBtn);
    read();
    EXPECT_EQ(number(), 5);
    EXPECT_EQ(slider().value(), 5);
}

TEST_F(ReaderReading, TheBarsComeWithATapAndGoWithAnyTouchOfThePage) {
    read();
    tap(middle);
    EXPECT_EQ(topBar().alpha(), 1);
    EXPECT_FALSE(UIApplication::sharedApplication().isStatusBarHidden());
    tap({5, 660});
    EXPECT_EQ(bottom().alpha(), 1) << "a tap on a bar is none on the page";
    // This tap spends itself on the bars and leaves page 1, whereas the drag below hides them and
    // turns to page 2.
    tap(rightSide);
    EXPECT_EQ(bottom().alpha(), 0);
    EXPECT_EQ(number(), 1);

    tap(middle);
    Finger::drag({340, 300}, {40, 300});
    settle();
    EXPECT_EQ(topBar().alpha(), 0);
    EXPECT_EQ(number(), 2);
}

TEST_F(ReaderReading, TheSliderPreviewsJumpsAndLeadsBack) {
    read();
    tap(rightSide);
    tap(middle);
    const QPointF start = thumb();
    Finger finger;
    finger.press(start);
    // At 0.62 of six equally long chapters the finger is 3.72 chapters in, which is index 3. The
    // page depends on the layout, so it is read from the slider.
    finger.moveTo(placeOnSlider(0.62));
    settle();
    const int wanted = int(slider().value());
    const Ref<ZQChapterPreviewController> preview = reader->progress->chapterPreviewView;
    ASSERT_TRUE(preview);
    EXPECT_EQ(preview->curSelectedIndex(), 3);
    EXPECT_EQ(preview->curPageNumLabel->text(), QString("%1/%2").arg(wanted).arg(content().pageCount()));
    EXPECT_EQ(number(), 2);
    draw("reader-preview");

    finger.lift();
    settle();
    EXPECT_EQ(number(), wanted);
    EXPECT_EQ(reader->drawer->panel->categoryView()->curChapterIndex(), 3);
    EXPECT_FALSE(preview->view()->superview());

    // The place where the thumb stood before the drag leads back to page 2, and this is recorded
    // as a click.
    tap(start);
    EXPECT_EQ(number(), 2);
    EXPECT_EQ(clicks("undoSliping").size(), 1);
}

TEST_F(ReaderReading, TheLastPageFinishesTheBookOnce) {
    read();
    tap(middle);
    EXPECT_FALSE(shelved->readingFinished());
    // 1.04 lies past the slider's end, so the thumb is sure to reach the last page.
    Finger::drag(thumb(), placeOnSlider(1.04), 0.05);
    settle();
    EXPECT_EQ(number(), content().pageCount());
    // The bars are still up after the slider, so this tap sends them away and the next one can
    // turn back.
    tap(middle);
    tap(leftSide);
    EXPECT_LT(row()->readProgress, 1);
    // The last page is reached for the second time here, yet finishRead is recorded once.
    tap(rightSide);
    EXPECT_EQ(row()->readProgress, 1);
    EXPECT_GT(row()->readFinishedTime, 0);
    EXPECT_TRUE(shelved->readingFinished());
    EXPECT_EQ(clicks("finishRead").size(), 1);
}

TEST_F(ReaderReading, TheSliderOfAMonthlyBookCountsChapters) {
    // Set before read(), which stores the row that the reader's book is built from.
    shelved->type = ZQEBook::Monthly;
    read();
    tap(middle);
    EXPECT_EQ(slider().maximumValue(), 6);
    // Half of 6 is the third chapter, which has index 2, and 3 of 6 is stored as 0.5.
    Finger::drag(thumb(), placeOnSlider(0.5), 0.05);
    settle();
    EXPECT_EQ(page().outline->outlineIndex, 2);
    EXPECT_EQ(row()->readProgress, 0.5);
}

TEST_F(ReaderReading, TheSidePanelLeadsToAChapter) {
    read();
    tapBarButton(bottom().categoryBtn);
    EXPECT_EQ(reader->drawer->panel->view()->x(), 0);
    EXPECT_TRUE(reader->controls->isHidden());
    draw("reader-contents");

    tap(reader->drawer->panel->categoryView()->tableView->visibleCells()[4]);
    EXPECT_TRUE(reader->drawer->panel->view()->isHidden());
    EXPECT_EQ(reader->contentView->x(), 0);
    EXPECT_EQ(page().outline->outlineIndex, 4);
    // Where a chapter begins depends on the layout, so the turn is measured from here.
    const int before = number();
    tap(rightSide);
    EXPECT_EQ(number(), before + 1);
}

TEST_F(ReaderReading, AWayLeadsBackFromEachJump) {
    read();
    const auto choose = [this](int entry) {
        tapBarButton(bottom().categoryBtn);
        tap(reader->drawer->panel->categoryView()->tableView->visibleCells()[entry]);
    };
    choose(0); // which is in sight
    tap(rightSide);
    // A jump to a chapter already in sight must leave no way back.
    seeGo("返回原处");
    // Two jumps leave two ways back, taken last first: from index 4 to index 2, then to page 2.
    // The font grows in between, so both places must be found again among pages that begin
    // elsewhere.
    choose(2);
    choose(4);
    tap(rightSide);
    tapBarButton(bottom().settingBtn);
    for (int i = 0; i < 4; ++i) // each moves the beginning of the page
        tap(panel().zoomFontBtn);
    tap(middle);
    tap("返回原处");
    EXPECT_EQ(page().outline->outlineIndex, 2);
    tap("返回原处");
    EXPECT_EQ(number(), 2);
    seeGo("返回原处");
}

TEST_F(ReaderReading, BookmarksAreSetFoundAndTakenAway) {
    read();
    tap(rightSide);
    // With the bars hidden, a tap in the top right corner sets the bookmark; at the end the button
    // of the bar takes it away.
    tap({360, 20});
    EXPECT_EQ(clicks("addLableInReading").size(), 1);
    tap(middle);
    draw("reader-bookmark");
    tap(middle);
    tap(rightSide);

    tapBarButton(bottom().categoryBtn);
    tap(reader->drawer->panel->topButtons[1]);
    draw("reader-bookmarks");
    tap(reader->drawer->panel->bookmarkView()->tableView->visibleCells().value(0));
    EXPECT_EQ(number(), 2);

    tapBarButton(topBar().bookmarkBtn);
    EXPECT_FALSE(content().hasBookmarkForCurPage());
    EXPECT_TRUE(reader->controls->isHidden());
    EXPECT_EQ(clicks("delLableInColumn").size(), 1);
}

TEST_F(ReaderReading, APageIsPulledDownForItsBookmark) {
    read();
    tap(rightSide);
    // The first round sets the bookmark, the second takes it away. A pull of 60 must change
    // nothing, so the old state is expected after it and the new one after 200.
    for (const bool isThere : {true, false}) {
        drag(middle, {0, 60});
        EXPECT_EQ(content().hasBookmarkForCurPage(), !isThere) << "too short";
        drag(middle, {0, 200});
        EXPECT_EQ(content().hasBookmarkForCurPage(), isThere);
    }
    drag(middle, {0, -200});
    EXPECT_FALSE(content().hasBookmarkForCurPage());
    EXPECT_EQ(number(), 2);
    // The finger stays down, so that the picture shows the pull before it is let go.
    Finger finger;
    finger.press(middle);
    finger.moveTo(middle + QPointF(0, 40));
    finger.moveTo(middle + QPointF(0, 200));
    draw("reader-pull");
}

TEST_F(ReaderReading, TwoFingersPullTheSidePanel) {
    read();
    // 150 is too short and the panel stays closed; 250 opens it and is the one pull recorded as a
    // click; 420 the other way closes it.
    dragTwoFingers({20, 400}, {150, 0});
    EXPECT_TRUE(reader->drawer->panel->view()->isHidden());
    dragTwoFingers({20, 400}, {250, 0});
    EXPECT_EQ(reader->drawer->panel->view()->x(), 0);
    EXPECT_EQ(clicks("gestureGetDirectory").size(), 1);
    dragTwoFingers({300, 500}, {-420, 0});
    EXPECT_TRUE(reader->drawer->panel->view()->isHidden());
    EXPECT_EQ(number(), 1);
}

TEST_F(ReaderReading, NoChapterIsCurrentBeforeTheFirst) {
    // The navigation lists the second page alone, so the cover belongs to no chapter, and None
    // must return when the reader turns back to it.
    shelve("book.epub", engine::test::EpubBuilder()
                            .page("cover.xhtml", "<p>Cover</p>")
                            .page("one.xhtml", "<p>One</p>")
                            .navigation("<navPoint><navLabel><text>One</text></navLabel><content "
                                        "src='one.xhtml'/></navPoint>")
                            .archive());
    read();
    const auto contents = reader->drawer->panel->categoryView();
    EXPECT_EQ(contents->curChapterIndex(), ZQReaderCategoryViewController::None);
    tap(rightSide);
    EXPECT_EQ(contents->curChapterIndex(), 0);
    tap(leftSide);
    EXPECT_EQ(contents->curChapterIndex(), ZQReaderCategoryViewController::None);
}

TEST_F(ReaderReading, TheSidePanelMayTurnBackOnItsWay) {
    read();
    AnimationClock& clock = AnimationClock::shared();
    // The clock is moved by hand to catch the panel midway: sent back after 0.15, it is still
    // visible 0.05 later and hidden when the way is over.
    reader->drawer->showLeftView();
    clock.advance(0.15);
    reader->drawer->hideLeftView();
    clock.advance(0.05);
    EXPECT_FALSE(reader->drawer->panel->view()->isHidden());
    clock.advance(1);
    EXPECT_TRUE(reader->drawer->panel->view()->isHidden());
    tap(rightSide);
    EXPECT_EQ(number(), 2);
}

TEST_F(ReaderReading, TheFontTipIsOfferedUntilItIsTapped) {
    read();
    tapBarButton(reader->controls->downloadFontTipBtn);
    ASSERT_TRUE(alert());
    // Dismissing the first alert brings up a second, so alert() is asserted again before its title
    // is read.
    alert()->dismissWithClickedButtonIndex(0, false);
    settle();
    ASSERT_TRUE(alert());
    EXPECT_TRUE(alert()->title.contains("手动下载"));
    EXPECT_FALSE(ZQGlobal::shouldAutoDownloadFont());
    alert()->dismissWithClickedButtonIndex(0, false);
    reader->close();
    read();
    EXPECT_FALSE(reader->controls->downloadFontTipBtn);
}
