/*
 * Runs the benchmarks without a display. The platform name must be set before QApplication is
 * made.
 */
#include <QApplication>

#include <benchmark/benchmark.h>

int main(int count, char** arguments) {
    qputenv("QT_QPA_PLATFORM", "offscreen");
    QApplication application(count, arguments);
    benchmark::Initialize(&count, arguments);
    benchmark::RunSpecifiedBenchmarks();
}
