/*
 * Times two things a reader does by hand: dragging the end of a selection and turning pages that
 * carry notes. Both benchmarks open a book of their own and wait for it to rest before they touch
 * it. The first plays a finger, with a press that selects and a second one that grabs the handle.
 * The second fills the note store and then turns a page in each iteration. Both report only the
 * step and its picture as the iteration's time and give the rest as counters.
 */
#include "app/Common/ZQGlobal.h"
#include "app/Reader/Content/ZQEpubContentViewController.h"
#include "app/Reader/Notes/NoteStore.h"
#include "app/Reader/Selection/ZQSelectionHandlerMaster.h"
#include "app/ZQFramework/Category/UIView/ViewController.h"
#include "bench/reader/LongBook.h"
#include "bench/reader/OpenReader.h"
#include "platform/ui/UIScreen.h"
#include "platform/ui/input/Finger.h"

#include <QElapsedTimer>

#include <benchmark/benchmark.h>

namespace {
ZQEpubContentViewController& contentOf(const OpenReader& reader) {
    return *qobject_cast<ZQEpubContentViewController*>(viewController(&reader.pages()));
}

// A step of the finger and the frame after it. A frame is behind when the handle isn't on the finger's line.
void dragSelectionHandle(benchmark::State& state) {
    ZQGlobal::setIsAlreadyShowDoLineTip(true);
    const OpenReader reader(newLongBook(100));
    reader.waitForRest();
    reader.pages().scrollToNextPage(false);
    reader.waitForRest();
    const ZQPageView& view = *contentOf(reader).currentPageView();
    const ZQSelectionHandlerMaster& selection = ZQSelectionHandlerMaster::shared();
    const int first = view.page()->startElementIndex;
    Finger finger;
    // The finger stays down until the status becomes Selecting. Lifting it earlier could leave no
    // selection, and so no handle to grab below.
    finger.press(view.rectsOfElements(first + 4, first + 8).first().center());
    reader.runUntil([&] { return selection.status == ZQSelectionHandlerMaster::Selecting; });
    finger.lift();
    reader.waitForRest();

    finger.press(selection.tagTailer->center());
    int step = 0, behind = 0, late = 0;
    for (auto _ : state) {
        // The finger stays within 37 to 337 across and 180 to 580 down. One swing across takes
        // about 57 steps and one down about 195, so 400 steps make some seven swings across and
        // two down.
        const QPointF point(187 + 150 * std::sin(step / 9.0), 380 + 200 * std::sin(step / 31.0));
        ++step;
        QElapsedTimer time;
        time.start();
        finger.moveTo(point);
        UIScreen::mainScreen().picture();
        state.SetIterationTime(time.nsecsElapsed() * 1e-9);
        // A comparison adds 0 or 1, so this counts the steps that took longer than a sixtieth of a
        // second, about 16.7 ms.
        late += time.nsecsElapsed() > 1e9 / 60;
        behind += std::abs(selection.tagTailer->centerY() - point.y()) > 2 * selection.tagTailer->height();
    }
    state.counters["late"] = late;
    state.counters["behind"] = behind;
}
BENCHMARK(dragSelectionHandle)->UseManualTime()->Iterations(400)->Unit(benchmark::kMillisecond);

// As turnToNeighbour, with a note on every other line. The main thread also places the notes of each page
// that arrives: `notes_ms`.
void turnPagesWithNotes(benchmark::State& state) {
    const OpenReader reader(newLongBook(100));
    reader.waitForRest();
    const ZQEpubContentViewController& content = contentOf(reader);
    // At most four chapters get notes, each at 0, 40 and so on up to 7960. That is 200 a chapter
    // and up to 800 in all.
    for (const Ref<ZQOutline>& chapter : reader.kernel().outlines().mid(0, 4))
        for (int start = 0; start < 8000; start += 40)
            NoteStore::add({chapter, start, start + 12, "句子"}, *content.readBook, "笔记");
    double placing = 0;
    for (auto _ : state) {
        reader.waitForRest();
        QElapsedTimer time;
        time.start();
        reader.pages().scrollToNextPage(false);
        UIScreen::mainScreen().picture();
        state.SetIterationTime(time.nsecsElapsed() * 1e-9);
        reader.waitForRest();
        // The notes are placed once more by hand to time that part alone. The iteration's time is
        // already set, so this goes into `notes_ms` only.
        time.restart();
        content.currentPageView()->reloadNotesData();
        placing += time.nsecsElapsed() * 1e-6;
    }
    // The flag divides the sum by the number of iterations, which leaves the mean for a page.
    state.counters["notes_ms"] = {placing, benchmark::Counter::kAvgIterations};
}
BENCHMARK(turnPagesWithNotes)->UseManualTime()->Iterations(30)->Unit(benchmark::kMillisecond);
}
