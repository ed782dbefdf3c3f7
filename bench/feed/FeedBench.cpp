/*
 * Measures frame times while the home feed scrolls through a few hundred cards. The cards are
 * built in memory with their pictures stored in the image cache, and are handed as rows to the
 * business object of the home page that the application already shows. The scrolling then moves
 * the list, lets events run and draws the screen, and the time of these three together is one
 * frame.
 */
#include "app/Common/TabBadgeBusiness.h"
#include "app/Home/Feed/FeedRows.h"
#include "app/Home/Tab/HomeController.h"
#include "app/Start/Launch.h"
#include "app/ZQFramework/Controller/ZQTabBarController.h"
#include "app/ZQFramework/Route/ZQRoute.h"
#include "platform/ui/UIScreen.h"

#include <QCoreApplication>
#include <QElapsedTimer>

#include <benchmark/benchmark.h>

namespace {
// The four kinds of card in turn. Each picture has an address of its own, and waits on the disk.
Ref<ZQFirstPageDigestList> feedItem(int number, const QByteArray& jpeg) {
    const auto picture = [&](int position) {
        const QString address = QString("http://127.0.0.1:1/%1-%2").arg(number).arg(position);
        ImageCache::shared().store(jpeg, address);
        return address;
    };
    const auto item = make<ZQFirstPageDigestList>();
    item->user = make<ZQFirstPageUserInfo>();
    item->user->nickNameAll = QString("书友%1").arg(number);
    item->channel = make<ZQFirstPageChannel>();
    item->channel->title = "红楼夜话";
    // The card is owned by the item, so the reference stays good while it is filled in.
    ZQFirstPageDigest& card = *(item->digest = make<ZQFirstPageDigest>());
    card.type = 1;
    card.cardType = number % 4;
    card.cardTitle = QString("第%1回读后").arg(number);
    card.cardRemark = QString("满纸荒唐言，一把辛酸泪。").repeated(1 + number % 6);
    // The large and the small first picture share one address, so a card has three stored pictures
    // and not four.
    card.pic1Path = card.smallPic1Path = picture(1);
    card.smallPic2Path = picture(2);
    card.smallPic3Path = picture(3);
    return item;
}

UITableView& homeFeed(int count) {
    // The home page has to be on top and at rest before its model is replaced, or its own loading
    // could still change the list.
    ZQRoute::route().popToHomepage();
    Launch::waitUntilIdle(10); // there is no server
    // The cast is unchecked: the first tab must hold the HomeController.
    auto& page =
        static_cast<HomeController&>(*TabBadgeBusiness::currentTabBarController()->controllerAtIndex(0));
    QImage picture(900, 600, QImage::Format_RGB32);
    picture.fill(Qt::darkCyan);
    const QByteArray jpeg = UIImage(picture).jpegData(0.8);
    CellViewModels rows;
    while (rows.size() < count)
        rows << feedRow(feedItem(rows.size(), jpeg));
    page.business->setModel(QVariant::fromValue(rows));
    Launch::waitUntilIdle(60);
    // Empties the memory after the first layout, so that the pictures in sight during the scroll
    // have to come from the disk.
    ImageCache::shared().clearMemory();
    return *page.tableView;
}

// From the first article to the last, 40 points a frame.
void scrollFeed(benchmark::State& state) {
    UITableView& list = homeFeed(int(state.range(0)));
    QList<double> times;
    for (auto _ : state)
        for (double offset = 0; offset < list.contentSize().height() - list.height(); offset += 40) {
            QElapsedTimer time;
            time.start();
            list.setContentOffset({0, offset}, false);
            QCoreApplication::processEvents();
            UIScreen::mainScreen().picture();
            times << double(time.nsecsElapsed()) / 1e6;
        }
    // The percentile below is read by index, 380 of 400 for instance, and so needs the times in
    // order.
    std::ranges::sort(times);
    state.counters = {{"frame_ms", std::reduce(times.begin(), times.end()) / times.size()},
                      {"frame_95_ms", times[times.size() * 95 / 100]}};
}
BENCHMARK(scrollFeed)->Arg(300)->Iterations(1)->Unit(benchmark::kMillisecond);
}
