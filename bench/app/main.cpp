/*
 * Runs the registered benchmarks inside an offscreen application; the temporary home is declared
 * first, so it is removed only after the application is gone.
 */
#include "app/Reader/Kernel/ZQKernelResourcesHandler.h"
#include "platform/core/Sandbox.h"

#include <QApplication>
#include <QTemporaryDir>

#include <benchmark/benchmark.h>

int main(int count, char** arguments) {
    qputenv("QT_QPA_PLATFORM", "offscreen");
    const QTemporaryDir home;
    Sandbox::setHome(home.path());
    QApplication application(count, arguments);
    ZQKernelResourcesHandler::handleKernelResources();
    benchmark::Initialize(&count, arguments);
    benchmark::RunSpecifiedBenchmarks();
}
