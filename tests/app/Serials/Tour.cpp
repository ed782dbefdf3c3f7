/*
 * Walks through the comic reader, its download page and the novel reader and draws each at chosen
 * moments. A stop signs in, opens its book from the store and brings up bars, lists and price
 * cards by touch, with a drawing after each step worth keeping.
 */
#include "tests/app/support/Tour.h"
#include "app/Reader/CartoonDownload/ZQCartoonDownloadCell.h"
#include "app/Reader/CartoonDownload/ZQCartoonDownloadViewController.h"
#include "tests/app/Serials/SerialReading.h"

TOUR_STOP_F(SerialReading, ZQCartoonViewController) {
    signInAs(me);
    openFromStore(standin::Books::jingwei);
    top<ZQCartoonViewController>();
    draw();
    tapInBars("书签");
    tap(middle);
    see("目录");
    draw("bars");
    tap("设置");
    draw("settings");
    tap("左右翻页");
    tap(rightSide);
    tapInBars("目录");
    draw("contents");
    tap("第2话");
    tapInBars("横屏");
    // The middle of the turned screen, 667 wide; the usual middle point is for the upright one.
    tap({333, 187});
    see("竖屏");
    draw("landscape");
}

TOUR_STOP_F(SerialReading, ZQCartoonDownloadViewController) {
    signInWith(1000);
    openFromStore(standin::Books::mountains);
    tap(middle);
    see("目录");
    draw("reader");
    chooseChapter("第5话");
    draw("order");
    tap("取消");
    tapInBars("下载");
    draw();
    tap("开始下载");
    draw("price");
    seller.server.bytesPerSecond = 400'000;
    withoutWaiting([&] {
        tap("确认购买");
        waitUntil([] {
            auto& page = top<ZQCartoonDownloadViewController>();
            // Lays the tiles out by hand while nothing waits for the screen, so that their
            // progress can be read. Pausing past 0.3 leaves a partly filled tile to draw.
            page.view()->layoutIfNeeded();
            return std::ranges::any_of(all<ZQCartoonDownloadCell>(),
                                       [](auto* tile) { return tile->progressLayer->progress() > 0.3; });
        });
        tap("暂停下载");
    });
    pass(4);
    tap("我的下载");
    draw("mine");
}

TOUR_STOP_F(SerialReading, ZQNovelContentViewController) {
    signInWith(200);
    openFromStore(standin::Books::heroes);
    draw();
    chooseChapter("第11回");
    draw("order");
    tap("取消");
    tap(rightSide);
    tapInBars("购买");
    draw("batches");
    tap("后20章");
    draw("price");
}
