/*
 * Checks that pictures are kept under their address and that one can be fetched from another
 * thread, with a local server that answers with a red PNG.
 */
#include "app/ZQFramework/Category/UIImage/Factory.h"
#include "app/ZQFramework/Category/UIImage/ZQ.h"
#include "tests/app/Servers.h"

#include <future>

struct ImageCategories : Servers {
    ImageCategories() { seller.setRawAnswer({200, {{"Content-Type", "image/png"}}, picture.pngData()}); }

    const UIImage picture = imageWithColor(Qt::red, {4, 4});
};

TEST_F(ImageCategories, FindKeptPicturesWithoutAskingAServer) {
    const QString key = seller.address("/kept.png");
    EXPECT_FALSE(ended(getImageWithCacheKey(key)).result());
    storeImage(picture, key);
    EXPECT_EQ(ended(getImageWithCacheKey(key)).result().pixels().pixelColor(0, 0), Qt::red);
    // Neither the miss before storing nor the hit after it may reach the server.
    EXPECT_TRUE(seller.requests().isEmpty());
}

TEST_F(ImageCategories, WaitForADownloadOffTheMainThread) {
    auto image = std::async(std::launch::async, downImageWithImageUrl, seller.address("/red.png"));
    // Polling with a zero wait keeps the main thread from blocking in get() before the download
    // has ended.
    waitUntil([&] { return image.wait_for(std::chrono::seconds(0)) == std::future_status::ready; }, 100'000);
    EXPECT_EQ(image.get().pixels().pixelColor(0, 0), Qt::red);
}
