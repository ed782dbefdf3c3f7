/*
 * Lets a test turn the pages of a small book by finger and see where they come to rest. The
 * scroller asks FivePages for the neighbours of its current page and reports back to it; the lists
 * kept there are what a test compares. Pager joins the two and advances the shared animation clock
 * itself, so a swipe has the same speed on each run.
 */
#pragma once

#include "app/Reader/Pages/ZQContentScrollView.h"
#include "app/Reader/Pages/ZQPageView.h"
#include "platform/ui/UIWindow.h"
#include "platform/ui/animation/AnimationClock.h"
#include "platform/ui/input/Finger.h"
#include "tests/app/support/AppTest.h"

// A book of five pages in different shades, and what its scroller has told.
class FivePages : public Object, public ZQContentScrollViewDatasource, public ZQContentScrollViewDelegate {
public:
    // Numbers 0 to 4 give a red of 0 to 200, so a pixel's red divided by 50 names the page.
    static QColor shadeOf(int number) { return QColor(50 * number, 200, 200); }
    static int numberOf(const UIView* view) { return ZQPageViewProtocol::pageOf(view)->pageNumber; }
    // Makes a new view at each call, so pages are told apart by number and not by pointer.
    static Ref<UIView> page(int number) {
        const auto view = make<ZQPageView>(QRectF(0, 0, 375, 667), ZQPageView::Reflowable);
        view->setPage(make<ZQBookPage>());
        view->page()->pageNumber = number;
        view->setBackgroundColor(shadeOf(number));
        view->maximumZoomScale = 1;
        return view;
    }

    bool contentScrollViewHasPrevPage(ZQContentScrollView* view) override {
        return numberOf(view->curContentPageView()) > 0;
    }
    bool contentScrollViewHasNextPage(ZQContentScrollView* view) override {
        return numberOf(view->curContentPageView()) < 4;
    }
    // Would make page -1 if asked before page 0; the scroller must ask
    // contentScrollViewHasPrevPage first.
    Ref<UIView> contentScrollViewPageViewBeforePage(ZQContentScrollView*, UIView* current) override {
        return page(numberOf(current) - 1);
    }
    Ref<UIView> contentScrollViewPageViewAfterPage(ZQContentScrollView*, UIView* current) override {
        return page(numberOf(current) + 1);
    }
    void contentScrollViewDidScrollToPage(ZQContentScrollView*, UIView* page, bool) override {
        shown << numberOf(page);
    }
    void contentScrollViewAttemptLoadPrevPage(ZQContentScrollView*) override { refused << PrevSide; }
    void contentScrollViewAttemptLoadNextPage(ZQContentScrollView*) override { refused << NextSide; }

    QList<int> shown;
    QList<PageSide> refused;
};

// The book on the screen, with time in the test's hands.
class Pager : public AppTest {
protected:
    Pager() : book(make<FivePages>()), pages(make<ZQContentScrollView>()) {
        pages->dataSource = book;
        pages->delegate = book;
        put(pages, window()->bounds());
    }

    void open(int number) {
        pages->setCurContentPageView(FivePages::page(number));
        // Cleared last, so that shown holds nothing that setting the page may have reported;
        // refused is left as it is.
        book->shown.clear();
    }
    static void wait(double seconds = 1.5) { AnimationClock::shared().advance(seconds); }
    // Moves a finger that is already down. From 300 to 100 at 10 points a frame makes 20 steps in
    // a third of a second; a way shorter than one frame's still makes one step, and the last step
    // lands on the goal.
    static void glide(Finger& finger, double from, double to, double pointsPerFrame = 10) {
        const int steps = std::max(1, int(std::abs(to - from) / pointsPerFrame));
        for (int step = 1; step <= steps; ++step) {
            wait(1.0 / 60);
            finger.moveTo({from + (to - from) * step / steps, 300});
        }
    }
    QColor colorAt(int x) const { return window()->snapshotImage(1).pixelColor(x, 200); }

    // Nothing moves, the page fills the screen, and its neighbours wait beside it.
    void expectRestingAt(int number) {
        EXPECT_FALSE(pages->isScrolling());
        ASSERT_EQ(FivePages::numberOf(pages->curContentPageView()), number);
        EXPECT_EQ(pages->allContentPageViews().size(), number == 0 || number == 4 ? 2 : 3);
        // A page's place is its distance in numbers times this step: the one before lies one width
        // and one gap to the left.
        const double step = pages->width() + pages->pageGap();
        for (const Ref<UIView>& page : pages->allContentPageViews()) {
            const QRectF place =
                pages->bounds().translated((FivePages::numberOf(page.get()) - number) * step, 0);
            EXPECT_EQ(page->convertRectToView(page->bounds(), pages.get()), place);
            EXPECT_EQ(page->alpha(), 1);
            EXPECT_EQ(page->shadowOpacity(), 0);
        }
    }

    Ref<FivePages> book;
    Ref<ZQContentScrollView> pages;
};
