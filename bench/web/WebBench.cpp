/*
 * Measures a web view in two ways: the main thread's time while a page scrolls, and the memory of
 * the application and of the web host after a long document was scrolled through. Both build a
 * Phone, which puts a scroll view and a web view into a window and loads a page of a given number
 * of screens. The page is drawn elsewhere, so the benchmarks must keep the event loop turning for
 * its pixels to arrive. That is why waiting goes through runFor, or through processEvents between
 * frames.
 */
#include "platform/ui/UIScreen.h"
#include "platform/ui/UIWindow.h"
#include "platform/ui/drawing/LayerRenderer.h"
#include "platform/ui/web/UIWebView.h"
#include "platform/ui/web/WebHost.h"

#include <QCoreApplication>
#include <QDir>
#include <QElapsedTimer>
#include <QThread>

#include <benchmark/benchmark.h>

namespace {
constexpr double screenHeight = 667, frameTime = 1e9 / 60;

// Each block has a fixed height and hides what overflows, so the document is exactly 667 points a
// screen, 6670 for ten. memoryOfPost relies on this when it sets the view's height.
QString pageOfScreens(int screens) {
    const QString screen =
        "<div style='height:667px;overflow:hidden'>"
        "<div style='height:200px;background:linear-gradient(120deg,teal,gold)'></div><p>" +
        QString("那一年的冬天来得特别早，院子里的梅花还没有开。").repeated(18) + "</div>";
    return "<!DOCTYPE html><body style='margin:0'>" + screen.repeated(screens);
}

// The time is a minimum: the loop goes on after it for as long as an activity is under way.
void runFor(int milliseconds) {
    for (const QDeadlineTimer end(milliseconds); !end.hasExpired() || Activity::isUnderWay();
         QThread::msleep(1))
        QCoreApplication::processEvents();
}

struct Phone {
    explicit Phone(int screens) {
        window->makeKeyAndVisible();
        window->addSubview(list);
        list->addSubview(view);
        view->loadHTMLString(pageOfScreens(screens));
        runFor(200);
    }

    // The order of these members matters, as the two below take their size from the window's
    // bounds.
    Ref<UIWindow> window = make<UIWindow>();
    Ref<UIScrollView> list = make<UIScrollView>(window->bounds());
    Ref<UIWebView> view = make<UIWebView>(window->bounds());
};

// Each process's share of what it has in memory.
double megabytesOf(qint64 process, bool withChildren) {
    const auto read = [](const QString& path) {
        QFile file(path);
        return file.open(QIODevice::ReadOnly) ? QString(file.readAll()) : QString();
    };
    const QString folder = QString("/proc/%1/").arg(process);
    // The line break before "Pss:" keeps longer names such as "SwapPss:" from matching. A line
    // with 2048 kB gives 2. If the file can't be read, the text is empty and the process counts as
    // 0.
    double megabytes =
        read(folder + "smaps_rollup").section("\nPss:", 1).section("kB", 0, 0).toDouble() / 1024;
    if (!withChildren) return megabytes;
    // The system lists children under the thread that started them, so all the threads are
    // visited. Each child then adds its own descendants.
    for (const QString& thread : QDir(folder + "task").entryList(QDir::Dirs | QDir::NoDotAndDotDot))
        for (const QString& child :
             read(folder + "task/" + thread + "/children").split(' ', Qt::SkipEmptyParts))
            megabytes += megabytesOf(child.toLongLong(), true);
    return megabytes;
}

// The main thread's time for a frame at 60 a second; "fresh" is the share of frames with new pixels.
void scrollWebPage(benchmark::State& state) {
    const Phone phone(30);
    LayerRenderer renderer(*phone.window->layer(), 2);
    QImage frame, before;
    int frames = 0, fresh = 0;
    for (auto _ : state) {
        QElapsedTimer clock;
        clock.start();
        phone.view->scrollView()->setContentOffset({0, ++frames * 13.0});
        QCoreApplication::processEvents();
        renderer.update(frame);
        state.SetIterationTime(clock.nsecsElapsed() / 1e9);
        // Swaps in a copy for the next round and compares with the earlier one. The copy is deep,
        // so the renderer can go on writing into `frame`. The first frame meets an empty image and
        // counts as fresh.
        fresh += frame != std::exchange(before, frame.copy());
        // The rest of the sixtieth of a second isn't reported, but it gives the page's new pixels
        // time to arrive at the pace of a real screen.
        while (clock.nsecsElapsed() < frameTime) {
            QCoreApplication::processEvents();
            QThread::usleep(500);
        }
    }
    state.counters["fresh"] = double(fresh) / frames;
}
BENCHMARK(scrollWebPage)->UseManualTime()->Iterations(300)->Unit(benchmark::kMillisecond);

// A view as tall as its document, scrolled through in a list.
void memoryOfPost(benchmark::State& state) {
    for (auto _ : state) {
        const Phone phone(state.range());
        // With the view at full height, the outer list does the scrolling, so its content must
        // take the same size.
        phone.view->setHeight(state.range() * screenHeight);
        phone.list->setContentSize(phone.view->size());
        for (int screen = 0; screen < state.range(); ++screen) {
            phone.list->setContentOffset({0, screen * screenHeight});
            // Gives each screen time to be rendered before its picture, so that memory is read
            // after the whole document was in sight.
            runFor(200);
            UIScreen::mainScreen().picture();
        }
        state.counters["application_mb"] = megabytesOf(QCoreApplication::applicationPid(), false);
        state.counters["host_mb"] = megabytesOf(WebHost::runningProcess(), true);
    }
}
BENCHMARK(memoryOfPost)->Arg(1)->Arg(10)->Iterations(1)->Unit(benchmark::kSecond);
}
