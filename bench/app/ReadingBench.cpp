/*
 * Measures how fast the EPUB reader opens a book, turns pages and changes the font size. Reader
 * sets up a window with a content controller, and its await methods run until a page, a neighbour
 * or the page count is ready. The benchmarks time chosen steps with millisecondsOf() and report
 * them by hand, so preparation and waiting stay out of the result unless they are added on
 * purpose. Each Reader starts with empty layout caches, and its open() has to come before any turn
 * or wait.
 */
#include "app/Reader/Content/ZQEpubContentViewController.h"
#include "platform/core/Files.h"
#include "platform/core/Sandbox.h"
#include "platform/ui/UIScreen.h"
#include "platform/ui/UIWindow.h"
#include "tests/core/Wait.h"
#include "tests/engine/support/EpubBuilder.h"

#include <QFile>

#include <benchmark/benchmark.h>

namespace {

// The one named in BOOK, else a novel of about 1,300 pages.
QString bookPath() {
    if (qEnvironmentVariableIsSet("BOOK")) return qEnvironmentVariable("BOOK");
    const QString path = Sandbox::caches() + "/novel.epub";
    // The novel is made once and then reused, so a change to the text below shows only after the
    // cached file is deleted.
    if (QFile::exists(path)) return path;
    std::string chapter;
    for (int i = 0; i < 120; ++i)
        chapter += "<p>Paragraph " + std::to_string(i) +
                   " tells a little more of the same long story, in which <i>nothing much</i> happens to "
                   "anybody, and whatever does is described at considerable length.</p>";
    // 41 chapters with the same 120 paragraphs each.
    engine::test::EpubBuilder book;
    for (int i = 0; i < 41; ++i)
        book.page("chapter" + std::to_string(i) + ".xhtml", chapter);
    // Written atomically, so an interrupted run can't leave half a book for the check above to
    // accept.
    Files::writeAtomically(path, QByteArray::fromStdString(book.archive()));
    return path;
}

template <typename Work>
double millisecondsOf(Work work) {
    QElapsedTimer time;
    time.start();
    work();
    return double(time.nsecsElapsed()) / 1e6;
}

// A book that was never laid out, opened in its middle.
class Reader {
public:
    Reader() {
        // This must come before the book is opened, or a layout from an earlier run would spare
        // the work to be measured.
        ZQBookLayoutCache::deleteAllCaches();
        window->makeKeyAndVisible();
        content->readBook = make<ZQReadBook>();
        content->readBook->bookId = "bench";
        content->readBook->filePath = bookPath();
    }
    ~Reader() {
        // First the kernel is stopped, then what is still rendering or parsing is awaited, so that
        // it doesn't run on into the next measurement.
        content->stopUsingKernel();
        waitUntil([] { return ZQRenderOperation::isAllFinished() && ZQParserOperation::isAllFinished(); });
    }

    void open() {
        content->view()->setFrame(window->bounds());
        window->addSubview(content->view());
        content->setPageStyle(ZQPageStyle::pageStyleUsingBlock([](ZQPageStyle& style) {
            style.numberOfCharsOneLine = 17;
            style.backgroundColor = Qt::white;
            style.foregroundColor = Qt::black;
        }));
        // Whole-number division: 41 outlines give index 20.
        const auto middle = content->kernel()->outlines().size() / 2;
        content->gotoPageWithBookmark(ZQBookMark::curReadBookmarkWithBookID("bench", middle, 0));
        awaitPage();
    }
    void awaitPage() {
        waitUntil([&] { return PageRenderer::isPageViewLoaded(content->currentPageView()); });
        // Taking the picture draws the frame, which puts the drawing into the measured time.
        UIScreen::mainScreen().picture();
    }
    void awaitNeighbour(PageSide side) {
        // The views are fetched anew at each check, so the wait follows a neighbour that is
        // replaced meanwhile.
        waitUntil([&] {
            const ZQContentScrollView* pages = content->contentView();
            UIView* view = side == NextSide ? pages->nextContentPageView() : pages->prevContentPageView();
            return PageRenderer::isPageViewLoaded(qobject_cast<ZQPageView*>(view));
        });
    }
    void turn(PageSide side) {
        side == NextSide ? content->scrollToNextPage(false) : content->scrollToPreviousPage(false);
        UIScreen::mainScreen().picture();
    }
    bool isCounting() const { return content->kernel()->isComputePages(); }
    void awaitCount() {
        waitUntil([&] { return !isCounting(); }, 60000);
    }

    // Declared before content and so destroyed after it; both still live while the destructor
    // waits.
    const Ref<UIWindow> window = make<UIWindow>();
    const Ref<ZQEpubContentViewController> content = make<ZQEpubContentViewController>();
};

// From the closed file to the page on the screen; and how much later the book is counted.
void firstPage(benchmark::State& state) {
    for (auto _ : state) {
        // A new Reader in each round, so that every opening starts without a layout.
        Reader reader;
        // SetIterationTime() takes seconds: 250 ms are reported as 0.25.
        state.SetIterationTime(millisecondsOf([&] { reader.open(); }) / 1000);
        // The clock starts once the page is shown, so this is the rest of the count and not all of
        // it. It has to come before pageCount(), which is read when the count is done.
        state.counters["counted_later_ms"] = millisecondsOf([&] { reader.awaitCount(); });
        state.counters["pages"] = reader.content->pageCount();
    }
}

// With saving the position, and the frame that shows the page.
void turnToNeighbour(benchmark::State& state) {
    Reader reader;
    reader.open();
    // Counting in the background would otherwise compete with the turns.
    reader.awaitCount();
    PageSide side = NextSide;
    for (auto _ : state) {
        // Outside the timed part, so a turn is measured with its target page already loaded.
        reader.awaitNeighbour(side);
        state.SetIterationTime(millisecondsOf([&] { reader.turn(side); }) / 1000);
        // Going back and forth between two pages keeps the 100 rounds from reaching the end of the
        // book.
        side = side == NextSide ? PrevSide : NextSide;
    }
}

// The slowest turn while the book is counted, and the longest wait for a neighbour.
void turnWhileCounting(benchmark::State& state) {
    for (auto _ : state) {
        Reader reader;
        reader.open();
        double slowest = 0, longestWait = 0;
        // Ends after 20 turns or when the count is done, whichever is first; if it is done before
        // the first turn, both results are 0.
        for (int turns = 0; turns < 20 && reader.isCounting(); ++turns) {
            longestWait = std::max(longestWait, millisecondsOf([&] { reader.awaitNeighbour(NextSide); }));
            slowest = std::max(slowest, millisecondsOf([&] { reader.turn(NextSide); }));
        }
        // The time of the round is its slowest turn, not the sum; the waits are reported apart.
        state.SetIterationTime(slowest / 1000);
        state.counters["neighbour_ms"] = longestWait;
    }
}

// Until the page shows in the new size, with the former count still running; and the main thread's part.
void changeFontSize(benchmark::State& state) {
    Reader reader;
    reader.open();
    int step = 0;
    double longestCall = 0;
    for (auto _ : state) {
        // Runs through 13 to 20 and begins again, so no round asks for the size already set, not
        // even the first, which follows the 17 from open().
        const double call = millisecondsOf([&] { reader.content->setPerLineWordCount(13 + step++ % 8, 17); });
        // The call and the wait are timed apart and added, because the call alone shows how long
        // the main thread is held.
        state.SetIterationTime((call + millisecondsOf([&] { reader.awaitPage(); })) / 1000);
        longestCall = std::max(longestCall, call);
    }
    // Set after the loop, so it covers all the rounds.
    state.counters["longest_call_ms"] = longestCall;
}

}

// UseManualTime() makes the library use the reported times; its own clock would also count
// building the Reader and waiting.
BENCHMARK(firstPage)->UseManualTime()->Unit(benchmark::kMillisecond)->Iterations(5);
BENCHMARK(turnToNeighbour)->UseManualTime()->Unit(benchmark::kMillisecond)->Iterations(100);
BENCHMARK(turnWhileCounting)->UseManualTime()->Unit(benchmark::kMillisecond)->Iterations(5);
// 24 rounds go through the eight sizes three times.
BENCHMARK(changeFontSize)->UseManualTime()->Unit(benchmark::kMillisecond)->Iterations(24);
