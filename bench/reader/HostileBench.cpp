/*
 * Measures how long the application takes to answer when it is given a difficult book, be it with
 * a page or with an alert. Each file of a folder named by the environment becomes a benchmark of
 * its own, registered before main runs. Opening a book polls the screen until there is an answer,
 * and notes the longest gap and the highest memory on the way.
 */
#include "app/ZQFramework/Route/ZQRoute.h"
#include "app/ZQFramework/Spare/UIView/Vistor.h"
#include "bench/OwnMemory.h"
#include "bench/reader/OpenReader.h"
#include "platform/ui/UIAlertView.h"
#include "platform/ui/UIApplication.h"
#include "platform/ui/UINavigationController.h"
#include "platform/ui/UIScreen.h"
#include "platform/ui/UIWindow.h"

#include <QCoreApplication>
#include <QDir>
#include <QElapsedTimer>

#include <benchmark/benchmark.h>

namespace {
// A page, or the words why there is none.
bool hasAnswer() {
    bool has = false;
    for (UIWindow* window : UIApplication::sharedApplication().windows())
        visit(window, [&](UIView* view, int) {
            const auto* alert = qobject_cast<UIAlertView*>(view);
            // The visitor goes on after a find, so the result is gathered with "or" and a later
            // view can't undo it.
            has = has || (alert && alert->isVisible()) || OpenReader::isDrawn(view);
        });
    return has;
}

// From the file until the screen shows what has become of it, and the longest time without a frame.
void open(benchmark::State& state, const QString& path) {
    double longest = 0, peak = 0;
    const double before = ownMegabytes();
    for (auto _ : state) {
        QElapsedTimer time, frame;
        time.start();
        frame.start();
        UIApplication::sharedApplication().delegate()->openURL(QUrl::fromLocalFile(path), {});
        OpenReader::runUntil([&] {
            // The first gap includes the call that opens the file. The timer gives whole
            // milliseconds.
            longest = std::max(longest, double(frame.restart()));
            peak = std::max(peak, ownMegabytes());
            return hasAnswer();
        });
        state.SetIterationTime(time.nsecsElapsed() * 1e-9);
    }
    state.counters = {{"longest_frame_ms", longest}, {"grown_mb", peak - before}};
    // The drawn page of this book would otherwise count as the answer to the next one.
    ZQRoute::route().navigationController()->popToRootViewController(false);
}

// Each book of the folder that BENCH_HOSTILE names, once.
[[maybe_unused]] const bool areRegistered = [] {
    const QString folder = qEnvironmentVariable("BENCH_HOSTILE");
    if (folder.isEmpty()) return false;
    for (const QFileInfo& file : QDir(folder).entryInfoList({"*.epub", "*.pdf", "*.txt"}, QDir::Files))
        benchmark::RegisterBenchmark(("hostile/" + file.fileName()).toUtf8().constData(),
                                     [path = file.filePath()](benchmark::State& state) { open(state, path); })
            ->UseManualTime()
            ->Iterations(1)
            ->Unit(benchmark::kMillisecond);
    return true;
}();
}
