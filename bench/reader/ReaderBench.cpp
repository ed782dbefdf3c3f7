/*
 * Measures the reader with long text books: the first page, single turns, a change of the font
 * size, and the smoothness of animated turns. The benchmarks open a fresh book through OpenReader
 * and report times they take themselves, so waiting and closing stay out of them. The two frame
 * benchmarks share measureFrames and differ in whether the pages are still being counted
 * meanwhile. There the animation clock is moved by hand, so the animation takes the same steps
 * however slow the machine is.
 */
#include "app/Reader/Content/ZQEpubContentViewController.h"
#include "app/ZQFramework/Category/UIView/ViewController.h"
#include "bench/OwnMemory.h"
#include "bench/reader/LongBook.h"
#include "bench/reader/OpenReader.h"
#include "platform/ui/UIApplication.h"
#include "platform/ui/UIScreen.h"
#include "platform/ui/animation/AnimationClock.h"

#include <QCoreApplication>
#include <QElapsedTimer>
#include <QKeyEvent>
#include <QThread>

#include <benchmark/benchmark.h>

namespace {
constexpr int longBook = 1300; // pages
constexpr double frameTime = 1.0 / 60;
// At sixty frames a second a turn begins every 0.6 seconds.
constexpr int framesATurn = 36;
constexpr int byTap = 3; // after the scroller's animation types

double secondsOf(const QElapsedTimer& time) { return time.nsecsElapsed() * 1e-9; }

// From the file, import included, to the frame with its first page.
void firstPage(benchmark::State& state) {
    double countTime = 0, early = 0;
    for (auto _ : state) {
        const QString path = newLongBook(longBook);
        QElapsedTimer time;
        time.start();
        const OpenReader reader(path);
        state.SetIterationTime(secondsOf(time));
        // Adds one when the first page was there while the count still ran; as an average,
        // before_count is the share of such openings.
        early += reader.kernel().isComputePages();
        reader.waitForCount();
        // The clock has run on since the file was opened, so this is the time to the first page
        // plus the rest of the count.
        countTime += secondsOf(time) * 1000;
        state.counters["pages"] = reader.kernel().totalPageNumber();
    }
    // The last reader is out of scope by now, so this is the memory that remains after closing.
    state.counters["MB_closed"] = ownMegabytes();
    state.counters["counted_ms"] = {countTime, benchmark::Counter::kAvgIterations};
    state.counters["before_count"] = {early, benchmark::Counter::kAvgIterations};
}
BENCHMARK(firstPage)->UseManualTime()->Iterations(5)->Unit(benchmark::kMillisecond);

// A turn without animation and the frame after it, which must show the page.
void turnToNeighbour(benchmark::State& state) {
    const OpenReader reader(newLongBook(longBook));
    int blank = 0;
    for (auto _ : state) {
        // Gives the reader time to prepare the neighbouring page; the turn is measured without
        // that work.
        reader.waitForRest();
        QElapsedTimer time;
        time.start();
        reader.pages().scrollToNextPage(false);
        // One frame and no wait, so a page that isn't ready is counted as blank below.
        UIScreen::mainScreen().picture();
        state.SetIterationTime(secondsOf(time));
        blank += !reader.isDrawn(reader.pages().curContentPageView());
    }
    state.counters["blank"] = blank;
}
BENCHMARK(turnToNeighbour)->UseManualTime()->Iterations(100)->Unit(benchmark::kMillisecond);

// Until the page shows in the new size, with the former count still running; and the main thread's part.
void changeFontSize(benchmark::State& state) {
    const OpenReader reader(newLongBook(longBook));
    auto* content = qobject_cast<ZQEpubContentViewController*>(viewController(&reader.pages()));
    reader.waitForRest();
    int step = 0;
    double longestCall = 0;
    for (auto _ : state) {
        QElapsedTimer time;
        time.start();
        // The first number goes from 13 to 20 and starts again, so it differs from the one before
        // in each step, and the page has to be laid out anew.
        content->setPerLineWordCount(13 + step++ % 8, 17);
        // Taken straight after the call, this is the time for which the main thread was held; the
        // iteration's time goes on until the page is there.
        longestCall = std::max(longestCall, secondsOf(time));
        reader.runUntil([&] { return PageRenderer::isPageViewLoaded(content->currentPageView()); });
        state.SetIterationTime(secondsOf(time));
    }
    state.counters["longest_call_ms"] = longestCall * 1000;
}
BENCHMARK(changeFontSize)->UseManualTime()->Iterations(24)->Unit(benchmark::kMillisecond);

void beginTurn(ZQContentScrollView& pages, bool isTap) {
    QKeyEvent key(QEvent::KeyPress, Qt::Key_Right, {});
    if (isTap)
        pages.scrollToNextPage(true);
    else
        UIApplication::sharedApplication().pressKey(key);
}

// Turns page after page at sixty frames a second. The time is the main thread's for a frame in which
// something moves; a frame is late when that is more than a sixtieth of a second.
void measureFrames(benchmark::State& state, const OpenReader& reader,
                   const std::function<bool(int)>& goesOn) {
    ZQContentScrollView& pages = reader.pages();
    const bool isTap = state.range(0) == byTap;
    // A tap is no animation type of the scroller, so it runs with type 0 and differs only in how
    // beginTurn starts the turn.
    pages.setAnimationType(isTap ? 0 : int(state.range(0)));
    state.SetLabel(std::array{"continuous", "slide", "no effect", "tap"}[state.range(0)]);
    // The clock is shared by the whole application, so it has to be handed back after the loop, or
    // later benchmarks would find their animations standing still.
    AnimationClock::shared().setManual(true);
    std::vector<double> times;
    int blank = 0;
    for (auto _ : state) {
        for (int frame = 0; goesOn(frame); ++frame) {
            QElapsedTimer time;
            time.start();
            // Asked before the frame is worked on, so the frame in which a turn comes to its end
            // still counts. Turns begin at the frames 0, 36, 72 and so on.
            const bool begins = frame % framesATurn == 0, moves = begins || pages.isScrolling();
            if (begins) beginTurn(pages, isTap);
            QCoreApplication::processEvents();
            // The order matters: events may start an animation, the clock then moves it, and the
            // picture shows the result.
            AnimationClock::shared().advance(frameTime);
            UIScreen::mainScreen().picture();
            // Frames at rest are left out, as they would pull the mean down and hide slow ones.
            if (moves) times.push_back(secondsOf(time));
            blank += !reader.isDrawn(pages.curContentPageView());
            // Keeps the real pace at sixty frames a second, so that background threads get as much
            // time between frames as they would in use.
            QThread::usleep(std::max(0.0, frameTime - secondsOf(time)) * 1e6);
        }
        if (times.empty()) {
            state.SkipWithError("The count was over before the first turn: take a longer book");
            // One zero keeps the mean and the maximum below defined when there was no frame.
            times = {0};
        }
        state.SetIterationTime(std::reduce(times.begin(), times.end()) / times.size());
    }
    AnimationClock::shared().setManual(false);
    state.counters["frames"] = times.size();
    state.counters["worst_ms"] = std::ranges::max(times) * 1000;
    state.counters["late"] = std::ranges::count_if(times, [](double time) { return time > frameTime; });
    state.counters["blank"] = blank;
}

void framesWhileTurning(benchmark::State& state) {
    const OpenReader reader(newLongBook(longBook));
    reader.waitForRest();
    // Fifteen turns of 36 frames are 540 frames, or nine seconds.
    measureFrames(state, reader, [](int frame) { return frame < 15 * framesATurn; });
}
BENCHMARK(framesWhileTurning)
    ->DenseRange(0, byTap)
    ->UseManualTime()
    ->Iterations(1)
    ->Unit(benchmark::kMillisecond);

// With a book so long that its count outlasts several turns.
void framesWhileCounting(benchmark::State& state) {
    // A generated book of 26000 pages has 2000 chapters.
    const OpenReader reader(newLongBook(20 * longBook));
    // Waits for the animations only, so that the count is still under way when the first turn
    // begins.
    reader.runUntil([] { return AnimationClock::shared().isIdle(); });
    // The number of frames isn't fixed: the turning goes on for as long as the count does.
    measureFrames(state, reader, [&](int) { return reader.kernel().isComputePages(); });
}
BENCHMARK(framesWhileCounting)
    ->DenseRange(0, byTap)
    ->UseManualTime()
    ->Iterations(1)
    ->Unit(benchmark::kMillisecond);
}
