/*
 * Loads pictures into image views from a local server and checks which picture is shown and how
 * often the caller is told. The sides of the squares tell the pictures apart: 5 is the server's,
 * the smaller ones are placeholders or set by hand. Loading goes on in the background, so a test
 * waits for the completion before it looks.
 */
#include "platform/core/network/MissedPictures.h"
#include "platform/ui/UIImageView.h"
#include "standin/StandIn.h"
#include "tests/core/Wait.h"

#include <gtest/gtest.h>

namespace {
UIImage square(double side) {
    return UIImage::draw(
        {side, side}, [](QPainter& painter) { painter.fillRect(0, 0, 9, 9, Qt::red); }, 1);
}
}

TEST(UIImageView, ShowsThePictureAtTheLatestAddress) {
    StandIn seller;
    seller.server.start();
    seller.setRawAnswer({200, {}, square(5).pngData()});
    const auto view = make<UIImageView>();
    int ends = 0;
    const auto completed = [&](const UIImage&, const Error&) { ++ends; };
    view->setImageWithURL(seller.address("/older"), square(2), ImageCache::RetryFailed, completed);
    // The placeholder is there at once, before any answer.
    EXPECT_EQ(view->image().size(), QSizeF(2, 2));
    view->setImageWithURL(seller.address("/newer"), square(3), ImageCache::RetryFailed, completed);
    EXPECT_TRUE(waitUntil([&] { return ends > 0; }));
    EXPECT_EQ(view->image().size(), QSizeF(5, 5));

    seller.setRawAnswer({404, {}, {}});
    view->setImageWithURL(seller.address("/missing"), square(4), ImageCache::RetryFailed, completed);
    EXPECT_TRUE(waitUntil([&] { return ends > 1; }));
    // A failed load leaves its own placeholder, not the picture before it.
    EXPECT_EQ(view->image().size(), QSizeF(4, 4));
    // Three loads but two ends: the one overtaken by a newer address is never reported.
    EXPECT_EQ(ends, 2);
}

TEST(UIImageView, ShowsAPictureThatWasMissedOnceTheNetworkIsBack) {
    StandIn seller;
    seller.server.start();
    seller.setRawAnswer({200, {}, square(5).pngData()});
    const auto missed = make<UIImageView>(), reused = make<UIImageView>();
    QStringList told;
    const auto completed = [&](const UIImage& image, const Error& error) {
        told << (image ? "picture" : error ? "error" : "nothing");
    };
    // Makes both loads fail; -1 below lets the server answer again.
    seller.server.breakAfter = 1;
    missed->setImageWithURL(seller.address("/a"), square(2), ImageCache::RetryFailed, completed);
    reused->setImageWithURL(seller.address("/b"), square(2), ImageCache::RetryFailed, completed);
    EXPECT_TRUE(waitUntil([&] { return told.size() == 2; }));
    EXPECT_EQ(missed->image().size(), QSizeF(2, 2));
    // A picture set by hand ends the view's wait for the missed one, so the network's return must
    // not replace it.
    reused->setImage(square(3));

    seller.server.breakAfter = -1;
    MissedPictures::networkDidReturn();
    EXPECT_TRUE(waitUntil([&] { return told.size() == 3; }));
    // The completion of a missed picture is called a second time, now with the picture.
    EXPECT_EQ(told, QStringList({"error", "error", "picture"}));
    EXPECT_EQ(missed->image().size(), QSizeF(5, 5));
    EXPECT_EQ(reused->image().size(), QSizeF(3, 3));
}
