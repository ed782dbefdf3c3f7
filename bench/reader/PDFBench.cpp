/*
 * Measures PDF books in three ways: the time to the first page, the drawing of whole files beside
 * the mutool program, and turning from page to page in the reader. The first and the last go
 * through the application's screen, while the second uses the kernel alone. They share a generator
 * that writes a new file of 500 pages for each call.
 */
#include "app/Services/OpenBooks/Kernel/ZQPdfKernel.h"
#include "bench/OwnMemory.h"
#include "bench/reader/OpenReader.h"
#include "platform/ui/UIScreen.h"
#include "tests/app/PDFAndSpeech/SamplePdf.h"

#include <QElapsedTimer>
#include <QFile>
#include <QProcess>
#include <QTemporaryDir>

#include <benchmark/benchmark.h>

namespace {
constexpr int pdfPages = 500;

// One that the application has not seen yet.
QString newLongPdf() {
    static const QTemporaryDir folder;
    static int count = 0;
    QFile file(folder.filePath(QString("long-%1.pdf").arg(++count)));
    if (!file.open(QFile::WriteOnly)) qFatal("The PDF can't be written");
    // The added line breaks make the content differ as well as the name: the third file ends with
    // three.
    file.write(samplePdf(pdfPages) + QByteArray(count, '\n'));
    return file.fileName();
}

// From the file, import included, to the frame with its first page.
void pdfFirstPage(benchmark::State& state) {
    for (auto _ : state) {
        const QString path = newLongPdf();
        QElapsedTimer time;
        time.start();
        const OpenReader reader(path);
        // Taken before the reader goes out of scope, so closing the book isn't counted.
        state.SetIterationTime(time.nsecsElapsed() * 1e-9);
    }
}
BENCHMARK(pdfFirstPage)->UseManualTime()->Iterations(5)->Unit(benchmark::kMillisecond);

// Opens the file and draws all pages for the screen; then mutool does, in the same size and without writing.
void pdfPageBesideMutool(benchmark::State& state) {
    const QString path = newLongPdf();
    const QSize box(750, 1334);
    double ours = 0, theirs = 0;
    for (auto _ : state) {
        QElapsedTimer time;
        time.start();
        const auto kernel = make<ZQPdfKernel>();
        kernel->loadDocumentWithFilePath(path);
        for (int page = 0; page < pdfPages; ++page)
            benchmark::DoNotOptimize(kernel->imageOfPageNumber(page, box, 1));
        // Restarting hands over the time so far and starts the clock for mutool, whose time thus
        // includes starting its process.
        ours += time.restart();

        QProcess mutool;
        mutool.start("mutool", {"draw", "-q", "-s", "t", "-w", QString::number(box.width()), "-h",
                                QString::number(box.height()), path});
        // Waits without limit, as a long file may take its time. A program that can't be started
        // also ends up here.
        if (!mutool.waitForFinished(-1) || mutool.exitCode() != 0)
            return state.SkipWithError("mutool failed");
        theirs += time.elapsed();
    }
    // The sum is divided by the pages here and by the iterations in the counter: three rounds of
    // 1500 ms give 4500 / 500 / 3, which is 3 ms a page.
    state.counters["page_ms"] = {ours / pdfPages, benchmark::Counter::kAvgIterations};
    state.counters["mutool_ms"] = {theirs / pdfPages, benchmark::Counter::kAvgIterations};
    state.counters["ratio"] = ours / theirs;
}
BENCHMARK(pdfPageBesideMutool)->Iterations(3)->Unit(benchmark::kMillisecond);

// Through the whole book: a turn and the frame after it, which must show the page.
void pdfTurnToNeighbour(benchmark::State& state) {
    constexpr int warmPages = 50;
    const OpenReader reader(newLongPdf());
    int blank = 0, turns = 0;
    for (auto _ : state) {
        // Work on neighbouring pages can finish here, outside the measured time.
        reader.waitForRest();
        QElapsedTimer time;
        time.start();
        reader.pages().scrollToNextPage(false);
        UIScreen::mainScreen().picture();
        state.SetIterationTime(time.nsecsElapsed() * 1e-9);
        blank += !reader.isDrawn(reader.pages().curContentPageView());
        if (++turns == warmPages) state.counters["MB_at_50"] = ownMegabytes();
    }
    state.counters["MB_at_end"] = ownMegabytes();
    state.counters["blank"] = blank;
}
// From the first of 500 pages there are 499 turns to the last.
BENCHMARK(pdfTurnToNeighbour)->UseManualTime()->Iterations(pdfPages - 1)->Unit(benchmark::kMillisecond);

}
