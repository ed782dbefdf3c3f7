/*
 * Measures frame times and memory growth while a long list of posts scrolls by. Posts are built in
 * memory and their pictures put into the image cache, the rows go straight into the page's
 * business object, and the list is then moved step by step. Both the page and the image cache
 * belong to the running application, so the set-up lets it come to rest before anything is timed.
 */
#include "app/BookBar/Bar/ZQBookBarViewController.h"
#include "app/Shared/Posts/PostRows.h"
#include "app/Start/Launch.h"
#include "app/ZQFramework/Route/ZQRoute.h"
#include "bench/OwnMemory.h"
#include "platform/ui/UIScreen.h"

#include <QCoreApplication>
#include <QElapsedTimer>

#include <benchmark/benchmark.h>

namespace {
// Each of its pictures has an address of its own, and waits on the disk.
Ref<BarPostListModel> postWithPictures(int number, const QByteArray& jpeg) {
    const auto post = make<BarPostListModel>();
    post->userBaseInfo = make<UserBaseInfo>();
    post->userBaseInfo->nickName = QString("书友%1").arg(number);
    post->title = QString("第%1回读后").arg(number);
    post->content = QString("满纸荒唐言，一把辛酸泪。").repeated(1 + number % 6);
    // The bound is inclusive, so a post has one to three pictures: number 5 gives 5 % 3 = 2 and
    // the pictures 0, 1 and 2.
    for (int picture = 0; picture <= number % 3; ++picture) {
        post->imgList << QString("http://127.0.0.1:1/%1-%2").arg(number).arg(picture);
        ImageCache::shared().store(jpeg, post->imgList.last());
    }
    return post;
}

Ref<ZQBookBarViewController> barWithPosts(int count) {
    const auto page = make<ZQBookBarViewController>();
    ZQRoute::route().pushView(page, {{"barID", "1"}});
    Launch::waitUntilIdle(10); // there is no server
    QImage picture(360, 240, QImage::Format_RGB32);
    picture.fill(Qt::darkCyan);
    const QByteArray jpeg = UIImage(picture).jpegData(0.8);
    CellViewModels rows;
    while (rows.size() < count)
        rows << postRow(postWithPictures(rows.size(), jpeg));
    // Clears the error before the rows go in, as the page has already tried to load without a
    // server.
    page->business->setError({});
    page->business->setModel(QVariant::fromValue(rows));
    Launch::waitUntilIdle(60);
    // Without this the scrolling would find pictures in memory that it is meant to fetch from the
    // disk.
    ImageCache::shared().clearMemory();
    return page;
}

// From the first post to the last, 40 points a frame. The caches are full before the second half begins.
void scrollBar(benchmark::State& state) {
    const auto page = barWithPosts(int(state.range(0)));
    UITableView& list = *page->tableView;
    QList<double> times, memory;
    for (auto _ : state)
        for (double offset = 0; offset < list.contentSize().height() - list.height(); offset += 40) {
            QElapsedTimer time;
            time.start();
            list.setContentOffset({0, offset}, false);
            QCoreApplication::processEvents();
            UIScreen::mainScreen().picture();
            times << double(time.nsecsElapsed()) / 1e6;
            memory << ownMegabytes();
        }
    // Only the times are sorted; memory has to stay in the order of the frames for the two halves
    // to mean anything.
    std::ranges::sort(times);
    const double halfway = memory[memory.size() / 2];
    state.counters = {{"frame_ms", std::reduce(times.begin(), times.end()) / times.size()},
                      {"frame_95_ms", times[times.size() * 95 / 100]},
                      {"first_half_grown_mb", halfway - memory.first()},
                      {"second_half_grown_mb", memory.last() - halfway}};
}
BENCHMARK(scrollBar)->Arg(1000)->Iterations(1)->Unit(benchmark::kMillisecond);
}
