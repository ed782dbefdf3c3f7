/*
 * Loads pictures through the cache from a local server and counts the requests it hears, which
 * shows whether a picture came from the network or was kept. ended() runs the main loop until a
 * load is complete. The seller's answer can change between two loads, so one address can fail
 * first and succeed later. Further tests hand over cut, huge or unsuitable pictures and check that
 * they are refused or made smaller.
 */
#include "platform/core/network/ImageCache.h"
#include "platform/core/network/HTTPRequest.h"
#include "standin/StandIn.h"
#include "tests/core/Wait.h"

#include <gtest/gtest.h>

#include <QBuffer>
#include <QTemporaryDir>

namespace {
QByteArray picture(int width, const char* kind, int height = 2) {
    QImage image(width, height, QImage::Format_RGB32);
    image.fill(Qt::red);
    QByteArray data;
    QBuffer buffer(&data);
    image.save(&buffer, kind);
    return data;
}

QByteArray png(int width) { return picture(width, "PNG"); }

struct ImageCaches : testing::Test {
    StandIn seller;
    QTemporaryDir folder;
    // Declared after the folder, so the cache is gone before its folder is removed.
    ImageCache cache{folder.path()};
    ImageCaches() {
        seller.server.start();
        seller.setRawAnswer({200, {}, png(3)});
    }
    static AsyncTask<ImageCache::Picture> ended(const AsyncTask<ImageCache::Picture>& task) {
        EXPECT_TRUE(waitUntil([&] { return task.isCompleted(); }));
        return task;
    }
};
}

TEST_F(ImageCaches, FetchAPictureOnce) {
    const QString address = seller.address("/a.png");
    // The second load begins before the first has an answer, and both must share one request.
    const auto first = cache.load(address), second = cache.load(address);
    EXPECT_EQ(ended(first).result().image.width(), 3);
    EXPECT_EQ(ended(second).result().data, png(3));
    EXPECT_EQ(cache.imageInMemory(address).width(), 3);
    EXPECT_TRUE(cache.load(address).isCompleted());

    const auto size = cache.diskSize();
    EXPECT_TRUE(waitUntil([&] { return size.isCompleted(); }));
    EXPECT_EQ(size.result(), png(3).size());
    // The copy on disk remains, so the next load decodes it again and the server still counts one
    // request.
    cache.clearMemory();
    EXPECT_EQ(ended(cache.load(address)).result().image.width(), 3);
    EXPECT_EQ(seller.requests().size(), 1);

    const auto cleared = cache.clearDisk();
    EXPECT_TRUE(waitUntil([&] { return cleared.isCompleted(); }));
    // With the disk already cleared, this takes away the last copy, and the load below has to ask
    // the server.
    cache.clearMemory();
    ended(cache.load(address));
    EXPECT_EQ(seller.requests().size(), 2);
}

TEST_F(ImageCaches, AskAgainForAMissingPictureOnlyWhenTold) {
    for (const ServerAnswer& answer : {ServerAnswer{404, {}, "none"}, ServerAnswer{200, {}, "no picture"}}) {
        const QString address = seller.address("/" + answer.body);
        seller.setRawAnswer(answer);
        const auto before = seller.requests().size();
        EXPECT_TRUE(ended(cache.load(address)).error());
        // NoOption leaves a known failure alone: the two loads together make one request. The
        // default load after it asks again and finds the picture.
        EXPECT_TRUE(ended(cache.load(address, ImageCache::NoOption)).error());
        EXPECT_EQ(seller.requests().size(), before + 1);
        seller.setRawAnswer({200, {}, png(3)});
        EXPECT_TRUE(ended(cache.load(address)).succeeded());
    }
}

TEST_F(ImageCaches, AskAgainForAPictureThatLacksItsEnd) {
    for (const char* kind : {"JPEG", "PNG"}) {
        // Without its last 30 bytes the picture counts as a broken connection and not as a bad
        // picture, so the next load fetches it whole.
        const QByteArray whole = picture(300, kind), part = whole.chopped(30);
        const QString address = seller.address(QString("/") + kind);
        seller.setRawAnswer({200, {}, part});
        EXPECT_EQ(ended(cache.load(address)).error().code, URLError::ConnectionLost);
        seller.setRawAnswer({200, {}, whole});
        EXPECT_EQ(ended(cache.load(address)).result().data, whole);
    }
    // Only the two bytes of the end marker are missing. The first load may end either way, but the
    // second must accept the picture.
    seller.setRawAnswer({200, {}, picture(300, "JPEG").chopped(2)}); // as some cameras make them
    ended(cache.load(seller.address("/endless")));
    EXPECT_TRUE(ended(cache.load(seller.address("/endless"))).succeeded());
}

// A stranger's comment may show nine of the largest.
TEST_F(ImageCaches, KeepPicturesNoLargerThanListsShowThem) {
    seller.setRawAnswer({200, {}, picture(6000, "PNG", 3000)});
    const QSize size = ended(cache.load(seller.address("/large.png"))).result().image.size();
    // Both sides are divided by three, which keeps the proportions.
    EXPECT_EQ(size, QSize(2000, 1000));
}

TEST_F(ImageCaches, TakeNoDrawings) {
    // The header claims a PNG, so the drawing has to be recognised by its content, with or without
    // an XML declaration.
    for (const QByteArray start : {"", "<?xml version='1.0'?>"}) {
        seller.setRawAnswer({200,
                             {{"Content-Type", "image/png"}},
                             start + "<svg xmlns='http://www.w3.org/2000/svg' width='3' height='2'/>"});
        EXPECT_TRUE(ended(cache.load(seller.address("/a.png"))).error());
    }
}

TEST_F(ImageCaches, TakeNoPhotographOfThousandsOfPasses) {
    QByteArray photograph;
    QBuffer buffer(&photograph);
    QImage image(8, 8, QImage::Format_RGB32);
    image.fill(Qt::red);
    image.save(&buffer, "JPEG");
    // FF DA starts a scan in a JPEG, and the last two bytes are the end marker. The piece between
    // them can be repeated. Zero repetitions give the original back, which shows that the count
    // alone is what gets 5000 refused.
    const qsizetype pass = photograph.lastIndexOf("\xFF\xDA"), end = photograph.size() - 2;
    const QByteArray again = photograph.sliced(pass, end - pass);
    for (const int times : {0, 5000}) {
        seller.setRawAnswer({200, {}, photograph.first(end) + again.repeated(times) + photograph.last(2)});
        EXPECT_EQ(ended(cache.load(seller.address("/" + QString::number(times)))).succeeded(), times == 0);
    }
}

TEST_F(ImageCaches, FetchWhatMattersFirstAndLeaveOutWhatNobodyWants) {
    // Keeps the first six under way while the others are still being queued and sorted.
    seller.server.delay = 0.1;
    QList<AsyncTask<ImageCache::Picture>> tasks;
    for (int i = 0; i < 6; ++i) // as many as are fetched at once
        tasks << cache.load(seller.address("/" + QString::number(i)));
    auto dropped = cache.load(seller.address("/dropped"));
    tasks << cache.load(seller.address("/low"), ImageCache::LowPriority)
          << cache.load(seller.address("/normal"))
          << cache.load(seller.address("/high"), ImageCache::HighPriority);
    // Cancelled while it waits its turn, so its path must not be among the late requests.
    dropped.cancel();
    for (const auto& task : tasks)
        ended(task);
    QStringList late;
    // Skips the first six, whose order doesn't matter. The rest were asked for as low, normal,
    // high and must arrive by priority.
    for (const auto& request : seller.requests().mid(6))
        late << request.path;
    EXPECT_EQ(late, (QStringList{"/high", "/normal", "/low"}));
}
