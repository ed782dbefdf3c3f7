/*
 * Prepares the process and then runs the benchmarks. The order matters: the platform name and the
 * temporary home are set before QApplication is made, and the application is launched and left to
 * become idle before the first measurement.
 */
#include "app/Start/Launch.h"
#include "engine/files/HeapPages.h"
#include "platform/core/DeepStacks.h"
#include "platform/core/Log.h"
#include "platform/core/Sandbox.h"
#include "tests/app/support/SeenTips.h"

#include <QApplication>
#include <QTemporaryDir>

#include <benchmark/benchmark.h>

// The whole application, freshly installed and without a display.
int main(int count, char** arguments) {
    useDeepStacks();
    engine::useLargeHeapPages();
    qputenv("QT_QPA_PLATFORM", "offscreen");
    Log::setLevel(Log::Error);
    const QTemporaryDir home;
    Sandbox::setHome(home.path());
    QApplication application(count, arguments);
    benchmark::Initialize(&count, arguments);

    SeenTips::markAll();
    Launch launch;
    launch.start({});
    launch.waitUntilIdle(10);
    benchmark::RunSpecifiedBenchmarks();
}
