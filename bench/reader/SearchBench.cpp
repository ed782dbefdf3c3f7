/*
 * Times a search through a long book from the user's side. The bench opens the book, presses the
 * search button of the reading screen and waits for the search page to be shown. It then types a
 * word into the field and turns the main loop by hand until the search signals its end. The book
 * and the page are set up once, ahead of the timed loop, and the time is reported by hand, so
 * opening them isn't counted.
 */
#include "app/Reader/Search/ReaderSearch.h"
#include "app/Reader/Search/ZQBookInnerSearchController.h"
#include "app/Reader/Shell/ZQReaderViewController.h"
#include "bench/reader/LongBook.h"
#include "bench/reader/OpenReader.h"
#include "platform/ui/UIScreen.h"

#include <QCoreApplication>
#include <QElapsedTimer>

#include <benchmark/benchmark.h>

namespace {
// Climbs the responder chain from the page view. The chain must hold such a controller, for the
// loop has no other way out.
ZQReaderViewController& readingScreenOf(const OpenReader& book) {
    UIResponder* responder = &book.pages();
    while (!qobject_cast<ZQReaderViewController*>(responder))
        responder = responder->nextResponder();
    return *static_cast<ZQReaderViewController*>(responder);
}

// From a typed word to the last hit in the list; also to the first, and the longest that the main thread took
// for a turn of its loop with a frame. The words are for an English BENCH_BOOK.
void searchInBook(benchmark::State& state, const char* word) {
    const OpenReader book(newLongBook(1300));
    book.waitForCount();
    ZQReaderViewController& reader = readingScreenOf(book);
    reader.search->searchBtnClicked();
    auto& page = static_cast<ZQBookInnerSearchController&>(*reader.presentedViewController());
    OpenReader::runUntil([&] { return page.isOnScreen(); });

    for (auto _ : state) {
        QElapsedTimer time, turn;
        double firstHit = 0, longestTurn = 0;
        bool isFinished = false;
        // Context of the connection below. It is destroyed before the flag that the lambda writes,
        // so a later signal can't reach a flag that is gone.
        const QObject listener;
        QObject::connect(&page.search, &BookSearch::finished, &listener, [&] { isFinished = true; });
        time.start();
        page.searchField->insertText(word);
        while (!isFinished) {
            turn.start();
            QCoreApplication::processEvents();
            UIScreen::mainScreen().picture();
            longestTurn = std::max(longestTurn, turn.nsecsElapsed() * 1e-6);
            // Zero stands for no hit yet, so the time is kept once, at the end of the first turn
            // that left a hit in the results. It is exact to one turn.
            if (!firstHit && !page.search.results().isEmpty()) firstHit = time.nsecsElapsed() * 1e-6;
        }
        state.SetIterationTime(time.nsecsElapsed() * 1e-9);
        state.counters["first_hit_ms"] = firstHit;
        state.counters["longest_turn_ms"] = longestTurn;
        state.counters["hits"] = page.search.results().size();
    }
}
BENCHMARK_CAPTURE(searchInBook, word, "whale")->UseManualTime()->Iterations(1)->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(searchInBook, letter, "e")->UseManualTime()->Iterations(1)->Unit(benchmark::kMillisecond);
}
