/*
 * Checks how a book's notes and milestones become a timeline, how a bookmark in it leads back to
 * its page, and how a spread of two pages assigns touches. The timeline tests need no app:
 * timelineOf builds a book and its marks from days of one month and writes the entries as a single
 * line of text.
 */
#include "app/Reader/Pages/ZQDoublePageView.h"
#include "app/Reader/Trace/TraceCells.h"
#include "app/Reader/Trace/ZQBookTraceViewController.h"
#include "tests/app/ReaderExtras/StoreBook.h"

namespace {
// An hour after local midnight, so the time lies well inside the day.
double inMarch(int day) { return QDate(2024, 3, day).startOfDay().toSecsSinceEpoch() + 3600; }

// A day of 0 leaves that milestone unset. In the result a dot stands for a note, and a heading
// with ×2 announces two notes.
QString timelineOf(int firstRead, int finished, const QList<int>& days) {
    const auto book = ZQEBook::buildEbook();
    book->firstReadTime = firstRead ? inMarch(firstRead) : 0;
    book->readFinishedTime = finished ? inMarch(finished) : 0;
    QList<Ref<ZQBookMark>> marks;
    for (int day : days) {
        marks << make<ZQBookMark>();
        marks.last()->type = ZQBookMark::Note;
        marks.last()->addTime = inMarch(day);
    }
    QStringList rows;
    for (const TraceEntry& entry : traceTimeline(*book, marks))
        rows << (entry.mark ? "·" : entry.text + (entry.notes ? QString("×%1").arg(entry.notes) : ""));
    return rows.join('|');
}

TEST(TraceTimeline, GroupsByDayAndPlacesTheMilestones) {
    EXPECT_EQ(timelineOf(1, 0, {}), "2024-3-1 您开始阅读本书");
    // Marks keep the order they are given in, and just neighbours of the same day share a heading,
    // so 9, 5, 9 gives three. With no first reading stored, the start is dated by a mark, here day
    // 9 and not the earliest, 5.
    EXPECT_EQ(timelineOf(0, 0, {9, 5, 9}), "3月9日×1|·|3月5日×1|·|3月9日×1|·|2024-3-9 您开始阅读本书");
    // The finish on day 7 falls between the notes of day 9 and those of day 5, which share one
    // heading.
    EXPECT_EQ(timelineOf(1, 7, {9, 5, 5}),
              "3月9日×1|·|2024-3-7 您读完了此书|3月5日×2|·|·|2024-3-1 您开始阅读本书");
    // A finish older than the notes comes after them, but still before the start.
    EXPECT_EQ(timelineOf(1, 2, {9}), "3月9日×1|·|2024-3-2 您读完了此书|2024-3-1 您开始阅读本书");
}

using Trace = StoreBook;

TEST_F(Trace, LeadsBackToABookmark) {
    readPreset();
    content().gotoPageNumber(9);
    settle();
    content().addBookmarkForCurPage();
    // Moves away from page 9, so that arriving there again proves the jump.
    content().gotoProgress(0.5);
    settle();
    tap(callBars().bottomView->categoryBtn);
    tap("我的足迹");
    see("1 条书签");
    see("已阅读");
    EXPECT_NEAR(top<ZQBookTraceViewController>().circleProgress->percentageLabel->text().toInt(), 50, 1);
    tap(&first<ZQTraceTimelineContentCell>());
    EXPECT_EQ(content().currentPageNumber(), 9);
}

TEST_F(Trace, ASpreadKnowsItsPagesAndHasARibbonOfItsOwn) {
    const auto left = make<ZQPageView>(QRectF(), ZQPageView::Reflowable);
    const auto right = make<UIView>();
    const auto spread = make<ZQDoublePageView>(QRectF(0, 0, 600, 375), left, right);
    EXPECT_EQ(spread->touchedViewAtPoint({10, 10}), left.get());
    // The spread is 600 wide. Its middle, 300, belongs to the right page and so does the edge at
    // 600; 602 lies outside and gives null.
    EXPECT_EQ(spread->touchedViewAtPoint({300, 10}), right.get());
    EXPECT_EQ(spread->touchedViewAtPoint({600, 10}), right.get());
    EXPECT_EQ(spread->touchedViewAtPoint({602, 10}), nullptr);
    spread->setBookmarkIconViewHidden(false, false);
    EXPECT_EQ(spread->bookMarkIconView()->y(), 0);
    spread->setRightPageView(make<UIView>());
    // A page that is replaced must be taken out of the spread.
    EXPECT_FALSE(right->superview());
}
}
