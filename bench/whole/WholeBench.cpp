/*
 * Measures the whole application against a running server: scrolling each tab and opening single
 * screens. Both benchmarks first make sure that someone is signed in, then go to their starting
 * place through the route and wait until the application is idle. A frame is a change, one turn of
 * the event loop and a picture, timed together by millisecondsOfFrame. The results are given as
 * counters, since the iteration's own time also includes the waiting or many frames.
 */
#include "app/Common/UserInfo.h"
#include "app/Start/Launch.h"
#include "app/ZQFramework/Route/ZQRoute.h"
#include "platform/ui/UIScreen.h"
#include "platform/ui/UIScrollView.h"

#include <QCoreApplication>
#include <QElapsedTimer>

#include <benchmark/benchmark.h>

// These need a running stand-in: bench/whole/measure starts one.
namespace {
// Signs in only if nobody is, so later benchmarks go on with the same session. On failure the
// state is already marked as skipped, and the caller has only to return.
bool isSignedIn(benchmark::State& state) {
    if (UserInfo::isUserLogin() || Launch().signIn("lin@velmora.example", "lin-reads-books")) return true;
    state.SkipWithError("The stand-in does not answer");
    return false;
}

double millisecondsOfFrame(const std::function<void()>& change) {
    QElapsedTimer time;
    time.start();
    change();
    QCoreApplication::processEvents();
    UIScreen::mainScreen().picture();
    return double(time.nsecsElapsed()) / 1e6;
}

// Searches the tree for the scroll view with the tallest content. A view that is hidden or doesn't
// hold the point (187, 400) is left out with all it contains. On equal heights the one found first
// stays, which favours the outer view.
UIScrollView* longestListIn(UIView& view) {
    if (view.isHidden() || !view.convertRectToView(view.bounds(), nullptr).contains(187, 400)) return nullptr;
    auto* longest = qobject_cast<UIScrollView*>(&view);
    for (const Ref<UIView>& inner : view.subviews())
        if (UIScrollView* list = longestListIn(*inner))
            if (!longest || list->contentSize().height() > longest->contentSize().height()) longest = list;
    return longest;
}

// Down and up again, 20 points a frame.
void scrollTab(benchmark::State& state) {
    if (!isSignedIn(state)) return;
    ZQRoute::route().popToRootController(int(state.range(0)));
    Launch::waitUntilIdle(20);
    UIScrollView* list = longestListIn(*ZQRoute::route().navigationController()->view());
    if (!list) return state.SkipWithError("The tab has no list");
    QList<double> times;
    for (auto _ : state)
        for (int frame = 0; frame < 240; ++frame)
            times << millisecondsOfFrame([&] {
                // Read anew for each frame, as the list may grow while it scrolls. The minimum of
                // 60 keeps the divisor below above zero and lets a short list move too.
                const double way = std::max(60.0, list->maximumContentOffset().y());
                // The remainder lies between -way and way, so its absolute value runs up and down.
                // With a way of 600, frame 30 is at 600, frame 45 at 300 and frame 60 at 0 again.
                list->setContentOffset({0, std::abs(std::remainder(frame * 20, 2 * way))}, false);
            });
    std::ranges::sort(times);
    // The times must be sorted for the second value: of 240 frames it takes index 228, so 228
    // frames were no slower.
    state.counters = {{"frame_ms", std::reduce(times.begin(), times.end()) / times.size()},
                      {"frame_95_ms", times[times.size() * 95 / 100]}};
}
BENCHMARK(scrollTab)->DenseRange(ZQRoute::Home, ZQRoute::UserCenter)->Iterations(1);

// From the push to its first frame, when the screen opens for the first time and again.
void openScreen(benchmark::State& state, const QString& link, const QVariantMap& parameters) {
    if (!isSignedIn(state)) return;
    for (auto _ : state)
        for (const char* time : {"first_ms", "again_ms"}) {
            // Both rounds start from the bookshelf at rest, outside the measured frame. The second
            // shows what is left of the cost once the screen has been open before.
            ZQRoute::route().popToBookShelf();
            Launch::waitUntilIdle(20);
            state.counters[time] =
                millisecondsOfFrame([&] { ZQRoute::route().pushViewWithURL(link, parameters); });
            Launch::waitUntilIdle(20);
        }
}
// The commas within the braces would split an ordinary macro argument. __VA_ARGS__ joins the
// pieces again as the contents of the map, which stays empty when no pairs are given.
#define OPEN(name, link, ...)                                                                                \
    BENCHMARK_CAPTURE(openScreen, name, link, QVariantMap{__VA_ARGS__})->Iterations(1)
OPEN(book, "sb://BookStore/BookDetailController", {"saleOrProductID", "1900000003"},
     {"mediaID", "1900000003"}, {"bookType", 2});
OPEN(search, "sb://Home/SearchController", {"enterFrom", 0});
OPEN(cart, "sb://Cart/CartController", {"activeIndex", 0});
OPEN(channel, "sb://BookStore/ChannelDetailController", {"channelID", "601"});
OPEN(square, "code://ZQBookBarSquareViewController");
OPEN(bar, "xib://ZQBookBarViewController", {"barID", "5001"});
OPEN(post, "code://PostContentController", {"mediaDigestID", 100001});
OPEN(orders, "code://MyBoughtBookController", {"pageIndex", 0});
}
