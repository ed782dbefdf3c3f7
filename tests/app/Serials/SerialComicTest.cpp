#include "app/Common/ZQGlobal.h"
#include "app/Reader/CartoonDownload/DownloadTexts.h"
#include "app/Reader/CartoonDownload/ZQCartoonDownloadCell.h"
#include "app/Reader/CartoonDownload/ZQCartoonDownloadViewController.h"
#include "app/Services/Library/ZQShelfInterface.h"
#include "platform/core/network/Reachability.h"
#include "platform/ui/UIScreen.h"
#include "standin/books/Zip.h"
#include "tests/app/Serials/SerialReading.h"

#include <QBuffer>
#include <QFile>

namespace {
// 山海经: 24 chapters of six pages. Three are free, the others cost 30 bells.
struct SerialComic : SerialReading {
    static constexpr qint64 book = standin::Books::mountains;

    void read(qint64 balance = 1000) {
        signInWith(balance);
        openFromStore(book);
        reader();
    }
    // Goes through reader(), which looks up the top controller, so it has to be called before the
    // download page covers the reader.
    static ZQCartoonDownloadManager& manager() { return *reader().serial()->cartoonDownLoadManager; }

    // One archive serves as every chapter: it has all their pages, and one small picture.
    void serveChaptersOf(int pages) {
        QImage picture(30, 30, QImage::Format_RGB32);
        picture.fill(Qt::gray);
        QBuffer png;
        picture.save(&png, "PNG");
        QList<standin::ZipEntry> entries;
        QByteArray body;
        for (int page = 0; page < pages; ++page) {
            entries.append({QByteArray::number(page) + ".png", png.data()});
            body += "<div><img src='" + entries.last().name + "'/></div>";
        }
        // Each of the 24 chapters finds a page list under its own name, whichever one is asked
        // for.
        for (int place = 1; place <= 24; ++place)
            entries.append(
                {chapterFile(book, place, "html").toUtf8(), "<html><body>" + body + "</body></html>"});
        seller.setFile("downloadMedia", standin::zipOf(entries));
    }

    // Over the end of the strip; what is in sight there stays in its place.
    static void growAt(const QPointF& way) {
        // A pull up (negative y) starts at the end of the strip, a pull down at its top. Chapters
        // added in front shift the offsets, so the page is compared by its frame on screen as well
        // as by its number.
        UIScrollView& strip = *grid().scrollView();
        strip.setContentOffset(way.y() < 0 ? strip.maximumContentOffset() : QPointF());
        const auto place = comicPlace();
        const QRectF frame = onScreen(comic().currentPageView());
        drag(middle, way);
        EXPECT_EQ(comicPlace(), place);
        EXPECT_EQ(onScreen(comic().currentPageView()), frame);
    }
    static std::pair<int, int> chaptersInStrip() {
        return {comic().imageInfos().first().outlineIndex + 1, comic().imageInfos().last().outlineIndex + 1};
    }
};
}

TEST_F(SerialComic, ScrollsAcrossChaptersAndBuysOneInPlace) {
    life([&] {
        read(100);
        EXPECT_EQ(comicPlace(), std::pair(1, 1));
        drag(middle, down);
        EXPECT_EQ(hud(), "已到达第一页");
        // The two pulls add the free chapters 2 and 3. The next one comes to chapter 4, which has
        // to be bought: 100 - 30 leaves 70.
        growAt(up);
        growAt(up);
        EXPECT_EQ(chaptersInStrip(), std::pair(1, 3));
        pullToEnd(up);
        tap("购买本章");
        EXPECT_EQ(bells(), 70);
        EXPECT_EQ(comicPlace(), std::pair(4, 1));
        drag({187, 600}, {0, -560});
        EXPECT_EQ(comicPlace(), std::pair(4, 2));
        kill();
    });
    life([&] {
        openFromShelf("山海经");
        EXPECT_EQ(comicPlace(), std::pair(4, 2));
        tap(middle);
        see("4/24");
        tap("下一话");
        see("余额：70铃铛");
    });
}

// A screen from where it began, so that nothing is passed over.
TEST_F(SerialComic, TheTurnThatBuysGoesOnOnce) {
    read(150);
    chooseChapter("第3话");
    const auto topOfPage = [] { return onScreen(comic().currentPageView()).top(); };
    const auto stopBeforeEnd = [](double way) {
        UIScrollView& strip = *grid().scrollView();
        strip.setContentOffset(strip.maximumContentOffset() - QPointF(0, way));
    };
    // The strip stands exactly at its end. A tap beside the card gives the purchase up, and the
    // place stays at page 6 of chapter 3 until the turn is repeated.
    stopBeforeEnd(0);
    tap(rightSide);
    tap({20, 60}); // beside the card
    EXPECT_EQ(comicPlace(), std::pair(3, 6));
    tap(rightSide);
    tap("购买本章");
    EXPECT_EQ(comicPlace(), std::pair(4, 1));
    EXPECT_EQ(topOfPage(), 0);

    // With 100 points of the chapter still below the screen, a turn of one screen puts the top of
    // the next chapter at 100. Turning twice, or jumping to the chapter's start, would give
    // another number.
    stopBeforeEnd(100);
    drag(middle, up);
    tap("自动购买后续章节");
    tap("购买本章");
    EXPECT_EQ(comicPlace(), std::pair(5, 1));
    EXPECT_EQ(topOfPage(), 100);

    // Automatic buying was chosen above, so chapter 6 comes without a card. Three chapters at 30
    // from 150 leave 60.
    comic().setScrollHorizonal(true);
    pullToEnd(leftwards);
    EXPECT_EQ(comicPlace(), std::pair(6, 1));
    EXPECT_EQ(bells(), 60);
}

TEST_F(SerialComic, OpenedAtAChaptersEndItTurnsIntoTheNext) {
    life([&] {
        read();
        pullToEnd(up);
        EXPECT_EQ(comicPlace(), std::pair(1, 6));
    });
    life([&] {
        openFromShelf("山海经");
        EXPECT_EQ(comicPlace(), std::pair(1, 6));
        tap(rightSide);
        EXPECT_EQ(comicPlace(), std::pair(2, 1));
    });
}

TEST_F(SerialComic, PullingAtItsVeryEndAsksForANewChapter) {
    int chapters = 2;
    listOnlyFirst(chapters);
    read();
    growAt(up);
    pullToEnd(up);
    EXPECT_EQ(hud(), "已到达最后页");
    // listOnlyFirst() holds a reference to this variable, so from here on the shop lists a third
    // chapter.
    chapters = 3;
    pass(100);
    pullToEnd(up);
    pullToEnd(up);
    EXPECT_EQ(chaptersInStrip(), std::pair(1, 3));
}

TEST_F(SerialComic, ALongStripIsTrimmedWithoutAJump) {
    serveChaptersOf(60);
    read();
    // Five pulls lead from chapter 1 to 6, yet only 4 to 6 remain, as the strip drops chapters at
    // its far end. The three pulls back bring 3, 2 and 1 and drop the later ones. growAt() checks
    // each time that the page in sight doesn't move.
    for (int i = 0; i < 5; ++i)
        growAt(up);
    EXPECT_EQ(chaptersInStrip(), std::pair(4, 6));
    for (int i = 0; i < 3; ++i)
        growAt(down);
    EXPECT_EQ(chaptersInStrip(), std::pair(1, 3));
    chooseChapter("第24话");
    pullToEnd(up);
    EXPECT_EQ(hud(), "已到达最后页");
    tapInBars("下一话");
    EXPECT_EQ(hud(), "当前已在最后一章");
}

TEST_F(SerialComic, BoughtWholeItsRefusedChaptersOpenToo) {
    ZQGlobal::setIsAutoBuyEnabled(false);
    seller.world().update("books", book, {{"isSoldWhole", 1}});
    read(400);
    chooseChapter("第3话");
    chooseChapter("第5话");
    tap(the("购买全本").at(1));
    EXPECT_EQ(comicPlace(), std::pair(5, 1));
    // Chapter 4 wasn't chosen by hand; buying the whole book fetches it along with chapter 5. The
    // purchase takes all 400 bells and leaves automatic buying off.
    EXPECT_TRUE(files(book).contains(chapterFile(book, 4, "zip"))) << "it had been refused";
    EXPECT_EQ(bells(), 0);
    EXPECT_FALSE(ZQGlobal::isAutoBuyEnabled());
}

TEST_F(SerialComic, ABrokenOrDamagedChapterLeavesNothingBehind) {
    read();
    const QStringList before = files(book);
    // The first attempt breaks off partway, and -1 lifts that limit again. The second gets a full
    // answer that is no archive. A file left by either would make the list differ from the one
    // taken before.
    seller.server.breakAfter = 5000;
    chooseChapter("第3话");
    EXPECT_FALSE(hud().isEmpty());
    seller.server.breakAfter = -1;
    seller.setFile("downloadMedia", "no archive");
    chooseChapter("第3话");
    EXPECT_EQ(hud(), "章节文件已损坏，请重新下载");
    pass(4);
    EXPECT_FALSE(hasHUD());
    EXPECT_EQ(files(book), before);
    EXPECT_EQ(comicPlace(), std::pair(1, 1));

    serveChaptersOf(2);
    chooseChapter("第3话");
    EXPECT_EQ(comicPlace(), std::pair(3, 1));
}

TEST_F(SerialComic, OpenedWithoutItsChapterItWaitsForTheServer) {
    life([&] {
        read();
        removeFiles(book, files(book));
        kill();
    });
    life([&] {
        stopServer();
        openFromShelf("山海经");
        tap("刷新");
        see("刷新");
        // No tap follows the server's return, so the reader has to try again by itself.
        startServer();
        pass(60);
        EXPECT_EQ(comicPlace(), std::pair(1, 1));
        dontSee("刷新");
    });
}

TEST_F(SerialComic, AChapterIdThatIsAPathIsNeverAskedFor) {
    const QJsonArray chapters{QJsonObject{{"id", "../x"}, {"title", "x"}}};
    // The contents now hold a single chapter, whose id would lead out of the book's folder if it
    // became part of a file name.
    seller.setReply("getAllChapterByMediaId",
                    {{{"contents", QJsonArray{QJsonObject{{"chapterList", chapters}}}}}});
    signInWith(0);
    openFromStore(book);
    tap("确定");
    EXPECT_TRUE(seller.requests("downloadMedia").isEmpty());
    EXPECT_FALSE(hasHUD());
}

TEST_F(SerialComic, IsFollowedFromItsBar) {
    read();
    // Works from either state: a book already followed sends 0, another sends 1.
    const bool wasFollowed = reader().book->isFollow;
    tapInBars("追更");
    EXPECT_NE(reader().book->isFollow, wasFollowed);
    EXPECT_EQ(seller.requests("getUpdateCustomerSubscribe").last().parameter("operationType"),
              wasFollowed ? "0" : "1");
}

// Such rows came from messages, which don't tell the kind. The novel reader took the archives for pages.
TEST_F(SerialComic, OnTheShelfAsANovelItIsFoundOut) {
    life([&] {
        read();
        const auto row = ZQShelfInterface::eBookFromShelf(QString::number(book));
        row->ycCartoonState = ZQEBook::NotProbed;
        ZQShelfInterface::updateLocalEBook(*row);
        kill();
    });
    life([&] {
        openFromShelf("山海经");
        reader();
        EXPECT_EQ(comicPlace(), std::pair(1, 1));
        EXPECT_TRUE(ZQShelfInterface::eBookFromShelf(QString::number(book))->isOriginalComic());
        // Loose .html files would show that the archives had been unpacked as a novel. The second
        // opening below starts from the corrected row.
        EXPECT_TRUE(files(book).filter(".html").isEmpty());
        tapInBars("返回");
        tap("山海经");
        reader();
    });
}

using ComicDownloads = SerialComic;

TEST_F(ComicDownloads, PreselectsPricesBuysDownloadsAndDeletes) {
    serveChaptersOf(2);
    read(520);
    ZQCartoonDownloadManager& downloads = manager();
    tapInBars("目录");
    tap("下载管理");
    // Reading has already fetched two chapters, so 18 of the first 20 are left: the free chapter 3
    // and 17 at 30, which is 510. Chapter 21 would make it 540, more than the 520 in hand; without
    // it 10 remain.
    see("智能选择：开篇20话");
    see("您已选18集");
    tap("21");
    tap("开始下载");
    see("余额不足，请充值");
    tap("关闭");
    tap("21");
    tap("开始下载");
    see("其中免费1话，不会重复扣费。");
    see("510铃铛");
    tap("确认购买");
    EXPECT_EQ(bells(), 10);
    EXPECT_EQ(files(book).size(), 20);
    dontSee("放弃智能选择");

    tap("我的下载");
    see("已下载 （20个，共30.00M）");
    tap("编辑");
    tap("删除");
    EXPECT_EQ(hud(), "请选择需要删除的章节");
    tap("7");
    tap("删除");
    tap("确认");
    EXPECT_FALSE(files(book).contains(chapterFile(book, 7, "zip")));
    tap("全选");
    see("取消全选");
    tap("删除");
    tap("确认");
    EXPECT_EQ(files(book), QStringList());
    EXPECT_FALSE(downloads.editOutlineStatus());
    tap("返回");
    EXPECT_EQ(comicPlace(), std::pair(1, 1));
}

TEST_F(ComicDownloads, PausesLeavesReturnsAndResumes) {
    read();
    ZQCartoonDownloadManager& downloads = manager();
    tapInBars("下载");
    tap("放弃智能选择");
    tap("开始下载");
    EXPECT_EQ(hud(), "请选择需要下载的章节");
    tap("降序");
    tap("24");
    tap("23");
    tap("开始下载");
    // Slow enough for the pause to fall in the middle of a chapter. Chapter 23, at index 22, loads
    // first although 24 was tapped first.
    seller.server.bytesPerSecond = 100'000;
    withoutWaiting([&] {
        tap("确认购买");
        ASSERT_TRUE(
            waitUntil([&] { return cartoonChapter(*downloads.outlines()[22]).downloadProgress() > 0; }));
        tap("暂停下载");
    });
    tap("返回");
    tapInBars("下载");
    see("开始下载");
    tap("我的下载");
    see("正在下载 （2个");
    const ZQCartoonDownloadCell& tile = first<ZQCartoonDownloadCell>();
    EXPECT_EQ(tile.chapterLabel->text(), "23");
    EXPECT_GT(tile.progressLayer->progress(), 0);
    EXPECT_FALSE(tile.puaseImageView->isHidden());

    // 0 lifts the limit. The two chapters join the two that reading fetched, and resuming costs
    // nothing more: 1000 - 2 x 30 = 940.
    seller.server.bytesPerSecond = 0;
    tap("开始下载");
    see("已下载 （4个");
    EXPECT_EQ(files(book).size(), 4);
    EXPECT_EQ(bells(), 940);
}

TEST_F(ComicDownloads, AnUnboughtChapterInTheQueueDoesNotHoldUpWhatWasPaidFor) {
    read(100);
    ZQCartoonDownloadManager& downloads = manager();
    // The break leaves chapter 5, which isn't bought, in the queue. Chapter 8 must load in spite
    // of it, and it alone is paid for: 100 - 30 = 70.
    seller.server.breakAfter = 10;
    chooseChapter("第5话");
    ASSERT_EQ(downloads.downloadOutlines().size(), 1);
    seller.server.breakAfter = -1;
    pass(4);
    tapInBars("下载");
    tap("放弃智能选择");
    tap("8");
    tap("开始下载");
    tap("确认购买");
    EXPECT_EQ(bells(), 70);
    EXPECT_TRUE(files(book).contains(chapterFile(book, 8, "zip")));
    EXPECT_EQ(downloads.downloadStatus(), ZQCartoonDownloadManager::Finished);
}

TEST_F(ComicDownloads, AGuestGetsTheLoginPage) {
    openFromStore(book);
    tapInBars("下载");
    tap("开始下载");
    see("登录");
    EXPECT_TRUE(seller.requests("getBatchBuyInfoForCartoon").isEmpty());
}

TEST_F(ComicDownloads, MobileDataAsksFirst) {
    read();
    // Set only once the book is open, so two chapters are already there. Chapter 3 is free, so no
    // question about money comes in between.
    Reachability::shared().pretend(Reachability::Mobile4G);
    chooseChapter("第3话");
    tap("不使用");
    EXPECT_EQ(comicPlace(), std::pair(1, 1));
    tapInBars("下载");
    tap("放弃智能选择");
    tap("3");
    tap("开始下载");
    see("是否使用移动流量下载漫画");
    tap("不使用");
    EXPECT_EQ(files(book).size(), 2);
    tap("开始下载");
    tap("使用");
    EXPECT_EQ(files(book).size(), 3);
}

TEST_F(ComicDownloads, ThePageLiesAsTheReaderDoes) {
    read();
    tapInBars("横屏");
    tapInBars("下载");
    EXPECT_EQ(top<ZQCartoonDownloadViewController>().view()->width(), 667);
    // Both tiles lie in one row only if at least six fit across the turned screen.
    EXPECT_EQ(onScreen(see("6")).y(), onScreen(see("1")).y());
    tap("返回");
    EXPECT_EQ(comic().currentPageView()->width(), 667);
}

TEST_F(SerialComic, TheLoginThatAPurchaseNeedsStandsUpright) {
    read();
    tapInBars("横屏");
    chooseChapter("第4话");
    // The purchase card is already open when the sessions go, so it is the purchase that meets the
    // lost login. The first tap reports it, the second leads to the login page.
    seller.world().run("DELETE FROM sessions");
    tap("购买本章");
    EXPECT_EQ(hud(), "登录已失效，请重新登录");
    tap("购买本章");
    see("欢迎回来");
    EXPECT_FALSE(isLandscape(UIScreen::mainScreen().orientation()));
}

TEST(DownloadTexts, SpaceGoesByTheLargestUnitOfWhichItIsATenth) {
    // A tenth of a megabyte is 104857.6 bytes, so 104857 still counts in kilobytes (104857 / 1024
    // = 102.4) and 104858 becomes 0.1MB. In the same way 102 is just below a tenth of a kilobyte.
    // A negative number is printed as it is.
    for (const auto& [bytes, text] : QList<std::pair<qint64, QString>>{
             {-1, "-1"}, {102, "102"}, {104857, "102.4KB"}, {104858, "0.1MB"}, {107374183, "0.1GB"}})
        EXPECT_EQ(DownloadTexts::calcSpaceString(bytes), text);
}
