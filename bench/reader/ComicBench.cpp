/*
 * Measures how smoothly a long comic scrolls in the reader, sideways and downwards. A comic is
 * generated as an EPUB on disk, opened through the application's delegate as any outside file
 * would be, and scrolled by a fixed step a frame until the grid reports its end. The time given to
 * the benchmark is the mean of the frames, while the counters tell of the worst ones, the blank
 * ones and the memory.
 */
#include "app/Reader/Cartoon/ZQCartoonViewController.h"
#include "app/ZQFramework/Route/ZQRoute.h"
#include "bench/OwnMemory.h"
#include "bench/reader/OpenReader.h"
#include "platform/core/Files.h"
#include "platform/ui/UIApplication.h"
#include "platform/ui/UINavigationController.h"
#include "platform/ui/UIScreen.h"
#include "tests/engine/support/EpubBuilder.h"

#include <QBuffer>
#include <QCoreApplication>
#include <QElapsedTimer>
#include <QTemporaryDir>
#include <QThread>

#include <benchmark/benchmark.h>

namespace {
constexpr int comicPages = 300;

// The picture follows from the number alone, without chance, so runs are comparable. Shifting hues
// and places by the number makes neighbouring pages differ.
std::string comicPicture(int number) {
    QImage image(750, 1334, QImage::Format_RGB32);
    image.fill(Qt::white);
    QPainter painter(&image);
    for (int i = 0; i < 200; ++i) {
        painter.setBrush(QColor::fromHsv((number * 31 + i * 17) % 360, 120, 230));
        painter.drawEllipse(QPoint((i * 197 + number * 53) % 750, i * 331 % 1334), 70, 50);
    }
    QBuffer jpeg;
    image.save(&jpeg, "JPEG");
    return jpeg.data().toStdString();
}

QString newLongComic() {
    // Static, so that the files stay in place until the program ends, also after the reader that
    // uses them is closed.
    static const QTemporaryDir folder;
    static int count = 0;
    engine::test::EpubBuilder book;
    book.metadata("<meta name='zq-catagory' content='comic'/>");
    for (int page = 0; page < comicPages; ++page) {
        const std::string name = std::to_string(page);
        // Adding the count shifts the pictures from book to book: the first comic has the pictures
        // 0 to 299, the second 1 to 300.
        book.file(name + ".jpg", "image/jpeg", comicPicture(page + count));
        book.page(name + ".xhtml", "<img src='" + name + ".jpg'/>");
    }
    const QString path = folder.filePath(QString("comic%1.epub").arg(++count));
    Files::writeAtomically(path, QByteArray::fromStdString(book.archive()));
    return path;
}

ZQCartoonViewController& openComic(const QString& path) {
    UIApplication::sharedApplication().delegate()->openURL(QUrl::fromLocalFile(path), {});
    ZQCartoonViewController* reader = nullptr;
    OpenReader::runUntil([&] {
        // Another controller may still be on top while the book is imported; the cast then gives
        // null and the waiting goes on.
        reader = qobject_cast<ZQCartoonViewController*>(
            ZQRoute::route().navigationController()->topViewController());
        return reader && reader->isViewLoaded() && reader->content().currentPageView();
    });
    // Lets the work of opening finish, so that it doesn't weigh on the first frames.
    OpenReader::waitForRest();
    return *reader;
}

// From the first page to the last, at sixty frames and ten screens a second. The time is the main thread's
// for a frame; one is blank when the page in sight has no picture yet.
void comicScrolling(benchmark::State& state) {
    constexpr double frameSeconds = 1.0 / 60;
    constexpr int warmFrames = 180;
    ZQCartoonViewController& reader = openComic(newLongComic());
    ZQCartoonContentViewController& pages = reader.content();
    pages.setScrollHorizonal(state.range(0));
    state.SetLabel(state.range(0) ? "sideways" : "downwards");
    UIScrollView& strip = *pages.gridView()->scrollView();
    // At sixty frames a second these are 3840 points a second sideways and 6720 downwards.
    const QPointF step = state.range(0) ? QPointF(64, 0) : QPointF(0, 112);
    std::vector<double> times;
    int blank = 0;
    for (auto _ : state) {
        while (!pages.gridView()->scrollToMaxOffset()) {
            QElapsedTimer time;
            time.start();
            strip.setContentOffset(strip.contentOffset() + step);
            QCoreApplication::processEvents();
            UIScreen::mainScreen().picture();
            times.push_back(double(time.nsecsElapsed()) * 1e-9);
            blank += !pages.currentPageView()->imageView->image();
            // The size grows by one a frame, so this is met once, after three seconds of
            // scrolling. Set beside end_mb it shows what the rest of the comic adds.
            if (times.size() == warmFrames) state.counters["early_mb"] = ownMegabytes();
            // Sleeps for what is left of the frame, so that background work gets its usual time:
            // after 5 ms some 11.7 ms remain. A frame that took too long would give a negative
            // number, hence the zero.
            QThread::usleep(std::max(0.0, frameSeconds - times.back()) * 1e6);
        }
        state.SetIterationTime(std::reduce(times.begin(), times.end()) / double(times.size()));
    }
    state.counters["end_mb"] = ownMegabytes();
    state.counters["frames"] = double(times.size());
    state.counters["worst_ms"] = std::ranges::max(times) * 1000;
    state.counters["over_8_ms"] =
        double(std::ranges::count_if(times, [](double time) { return time > 0.008; }));
    state.counters["blank"] = blank;
    reader.close();
    OpenReader::waitForRest();
}
BENCHMARK(comicScrolling)->DenseRange(0, 1)->UseManualTime()->Iterations(1)->Unit(benchmark::kMillisecond);
}
