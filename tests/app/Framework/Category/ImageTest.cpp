#include "app/ZQFramework/Category/UIImage/Factory.h"
#include "app/ZQFramework/Category/UIImage/ZQ.h"
#include "app/ZQFramework/Spare/UIImage/ZQ.h"
#include "platform/core/Files.h"
#include "standin/StandIn.h"
#include "tests/app/support/AppTest.h"

#include <QTemporaryDir>

#include <future>

struct ImageCategories : AppTest {
    // picture can be used here although it is declared below, because members are initialised
    // before the constructor's body.
    ImageCategories() { seller.setRawAnswer({200, {{"Content-Type", "image/png"}}, picture.pngData()}); }

    const UIImage picture = imageWithColor(Qt::red, {4, 4});
};

TEST_F(ImageCategories, FindKeptPicturesWithoutAskingAServer) {
    const QString key = seller.address("/kept.png");
    // The server has the picture ready, yet the first lookup must come back empty: only what
    // storeImage kept may be found, and no request may be sent.
    EXPECT_FALSE(ended(getImageWithCacheKey(key)).result());
    storeImage(picture, key);
    EXPECT_EQ(ended(getImageWithCacheKey(key)).result().pixels().pixelColor(0, 0), Qt::red);
    EXPECT_TRUE(seller.requests().isEmpty());
}

TEST_F(ImageCategories, WaitForADownloadOffTheMainThread) {
    auto image = std::async(std::launch::async, downImageWithImageUrl, seller.address("/red.png"));
    // The main thread asks with a wait of zero instead of blocking in get(), so it can go on
    // handling events while the other thread waits for its download.
    waitUntil([&] { return image.wait_for(std::chrono::seconds(0)) == std::future_status::ready; });
    EXPECT_EQ(image.get().pixels().pixelColor(0, 0), Qt::red);
}

// The video is 32 by 16: red on the left and blue on the right, and after a second all green.
TEST(VideoThumbnail, IsTheFirstFrameTheRightWayUp) {
    const QTemporaryDir folder;
    const auto thumbnailOf = [&](const QByteArray& video) {
        // The space and the colon in the name would show a path being treated as an address. Each
        // call writes over the file of the call before.
        Files::writeAtomically(folder.filePath("a: b.mp4"), video);
        return getThumbnailImageWithVideoPath(folder.filePath("a: b.mp4"));
    };
    const QByteArray video =
        Files::read(QCoreApplication::applicationDirPath() + "/tests/app/Framework/Category/halves.mp4")
            .value();
    const QImage lying = thumbnailOf(video).pixels();
    ASSERT_EQ(lying.size(), QSize(32, 16));
    // The points lie well inside each half, and 240 instead of 255 leaves room for the losses of
    // video compression.
    EXPECT_GT(lying.pixelColor(4, 8).red(), 240);
    EXPECT_GT(lying.pixelColor(28, 8).blue(), 240);

    const QByteArray clockwise = QByteArray::fromHex("00000000 00010000 00000000 ffff0000 00000000");
    const qsizetype matrix = video.indexOf("tkhd") + 44;
    // The same number of bytes is taken out as is put in, so the rest of the file keeps its place
    // and only the way the video is turned changes.
    const QImage upright =
        thumbnailOf(QByteArray(video).replace(matrix, clockwise.size(), clockwise)).pixels();
    ASSERT_EQ(upright.size(), QSize(16, 32));
    // Turned clockwise, the left half comes out on top, so red is now found near the upper edge of
    // a 16 by 32 picture.
    EXPECT_GT(upright.pixelColor(8, 4).red(), 240);

    // A video cut off after 100 bytes and a missing file both give an empty image.
    EXPECT_FALSE(thumbnailOf(video.first(100)));
    EXPECT_FALSE(getThumbnailImageWithVideoPath(folder.filePath("missing.mp4")));
}
