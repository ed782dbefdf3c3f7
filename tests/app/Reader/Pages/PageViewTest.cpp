/*
 * Checks which notes a page loads, how a page view lays out its header and footer, spins and
 * zooms, and how the footer's clock and battery behave. The note test saves rows and lets the page
 * read them back; the view tests put a view in the window, then read frames or move fingers. The
 * footer test drives the shared clock by notifications.
 */
#include "app/Reader/Pages/ZQClock.h"
#include "app/Reader/Pages/ZQPageView.h"
#include "platform/core/NotificationCenter.h"
#include "platform/core/records/Database.h"
#include "platform/ui/UIActivityIndicatorView.h"
#include "platform/ui/UIApplication.h"
#include "platform/ui/UIWindow.h"
#include "platform/ui/input/Finger.h"
#include "tests/app/support/AppTest.h"

namespace {
const QRectF screen(0, 0, 375, 667);
using PageView = AppTest;

struct Zoomer : Object, ZQPageZoomingDelegate {
    void shouldZoomPageView(ZQPageView*, int pageNumber, double scale) override {
        zooms << std::pair(pageNumber, scale);
    }
    QList<std::pair<int, double>> zooms;
};
}

// The page spans elements 100 to 200, both ends counted: 70 to 100 and 200 to 210 are loaded, 60
// to 99 and 201 to 220 are not. The last four rows lie inside, so type, status, chapter or book
// must keep them out.
TEST(BookPage, LoadsTheNotesThatTouchIt) {
    struct Mark {
        const char* name;
        int start, end;
        int type = ZQBookMark::Note;
        int status = ZQBookMark::New;
        int chapter = 2;
        // The apostrophe would end a quoted string early if the id were pasted into a query as it
        // is.
        const char* book = "it's paged";
    };
    for (const Mark& mark : std::initializer_list<Mark>{
             {"inside", 120, 130, ZQBookMark::Underline},
             {"around", 50, 250},
             {"before", 60, 99},
             {"to the start", 70, 100},
             {"from the end", 200, 210},
             {"after", 201, 220},
             {"bookmark", 140, 150, ZQBookMark::Bookmark},
             {"deleted", 141, 150, ZQBookMark::Note, ZQBookMark::Deleted},
             {"other chapter", 142, 150, ZQBookMark::Note, ZQBookMark::New, 3},
             {"other book", 143, 150, ZQBookMark::Note, ZQBookMark::New, 2, "other"},
         }) {
        const auto row = make<ZQBookMark>();
        row->text = mark.name;
        row->bookId = mark.book;
        row->chapterIndex = mark.chapter;
        row->elementStartIndex = mark.start;
        row->elementEndIndex = mark.end;
        row->type = mark.type;
        row->statusForSync = mark.status;
        ASSERT_TRUE(saveRecord(*row));
    }
    const auto page = make<ZQBookPage>();
    page->readBook = make<ZQReadBook>();
    page->readBook->bookId = "it's paged";
    page->outline = make<ZQOutline>();
    page->outline->outlineIndex = 2;
    page->loadNotes();
    EXPECT_TRUE(page->notes.isEmpty());

    page->startElementIndex = 100;
    page->endElementIndex = 200;
    page->loadNotes();
    QStringList names;
    for (const auto& note : page->notes)
        names << note->text;
    // Sorted by start, 50, 70, 120, 200, though "inside" was saved first.
    EXPECT_EQ(names.join(", ").toStdString(), "around, to the start, inside, from the end");
}

TEST_F(PageView, HeaderFooterAndRibbonFollowItsSize) {
    // Made for 375 by 667 but put into 320 by 568, so the frames must follow: 290 is 320 less 15
    // on either side, 541 is 568 less 15 and the height of 12.
    auto* view = put(make<ZQPageView>(screen, ZQPageView::Reflowable), {0, 0, 320, 568});
    EXPECT_EQ(view->chapterNameLabel->frame(), QRectF(15, 12, 290, 21));
    EXPECT_EQ(view->batteryView->frame(), QRectF(15, 541, 22, 12));
    EXPECT_EQ(view->timeLabel->frame(), QRectF(47, 541, 40, 12));
    EXPECT_EQ(view->pageNumLabel->frame(), QRectF(205, 541, 100, 12));
    EXPECT_EQ(view->waitingView()->frame(), view->bounds());
    EXPECT_EQ(view->bookMarkIconView->right(), 310);
    // Hidden, the ribbon sits just above the top edge.
    EXPECT_EQ(view->bookMarkIconView->bottom(), 0);
    view->setBookmarkIconViewHidden(false, true);
    EXPECT_EQ(view->bookMarkIconView->y(), 0);
}

TEST_F(PageView, OfFixedLayoutSpinsAndZooms) {
    auto* view = put(make<ZQPageView>(screen), screen);
    EXPECT_FALSE(view->pageNumLabel);
    const auto* spinner = qobject_cast<UIActivityIndicatorView*>(view->viewWithTag(100));
    ASSERT_TRUE(spinner && spinner->isAnimating());
    view->hideWaitingView();
    EXPECT_FALSE(spinner->isAnimating() || spinner->window());

    const auto zoomer = make<Zoomer>();
    view->zoomingDelegate = zoomer;
    view->setPage(make<ZQBookPage>());
    view->page()->pageNumber = 7;
    Finger left, right;
    left.press({150, 300});
    right.press({200, 300});
    // The fingers part from 50 to 210 points, 4.2 times as far, in 16 moves; the delegate hears
    // once, with 2.5.
    for (int x = 210; x <= 360; x += 10)
        right.moveTo({double(x), 300});
    right.lift();
    left.lift();
    settle();
    EXPECT_EQ(zoomer->zooms, (QList{std::pair(7, 2.5)}));
}

TEST(PageFooter, ShowsTheClockAndTheCharge) {
    const auto label = make<ZQTimeLabel>(QRectF(), ZQTimeLabel::Seconds);
    NotificationCenter::shared().post(UIApplicationDidEnterBackgroundNotification);
    EXPECT_FALSE(ZQClock::sharedClock().isRunning());
    // Taken before the return, so a clock that still held the time at which it stopped would fail.
    const QDateTime back = QDateTime::currentDateTime();
    NotificationCenter::shared().post(UIApplicationWillEnterForegroundNotification);
    EXPECT_TRUE(ZQClock::sharedClock().isRunning());
    EXPECT_GE(ZQClock::sharedClock().time(), back);
    label->setText("noon");
    EXPECT_EQ(label->text(), ZQClock::sharedClock().time().time().toString(Qt::ISODate));

    const auto battery = make<ZQBatteryView>();
    // Half a charge fills 8 of the 16 points; a negative level is drawn as full.
    for (const auto& [level, width] : {std::pair(0.5, 8), {-1, 16}}) {
        battery->showLevel(level);
        EXPECT_EQ(battery->batteryPercentView()->frame(), QRectF(2, 2, width, 8));
    }
}
