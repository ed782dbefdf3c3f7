/*
 * Checks scaling, cutting, turning, rounding and blurring of images by looking at single pixels of
 * the results. The test pictures come from markedPixels, whose blue corner on red shows which part
 * of the source ended up where. Sizes are in points and pixel positions in pixels, so an image's
 * scale decides how the two relate.
 */
#include "app/ZQFramework/Category/UIImage/Effects.h"
#include "app/ZQFramework/Category/UIImage/Process.h"
#include "app/ZQFramework/Spare/UIImage/Effects.h"
#include "app/ZQFramework/Spare/UIImage/Process.h"

#include <gtest/gtest.h>

namespace {
// Red, with a blue quarter in its upper left corner.
QImage markedPixels(int width, int height) {
    QImage pixels(width, height, QImage::Format_ARGB32_Premultiplied);
    pixels.fill(Qt::red);
    QPainter(&pixels).fillRect(0, 0, width / 2, height / 2, Qt::blue);
    return pixels;
}
}

TEST(ImageEffects, SizesOfResampledImages) {
    // With a scale of 2, the 400 by 100 pixels of wide measure 200 by 50 points; small has 50 by
    // 50 of both.
    const UIImage wide(markedPixels(400, 100), 2), small(markedPixels(50, 50));
    // Each case gives the result's expected size in points and its scale. clipImage asks for x
    // from 190 to 220, but wide ends at 200: the 10 by 10 points left are 20 by 20 pixels,
    // returned at scale 1.
    const std::tuple<UIImage, QSizeF, double> cases[] = {
        {scaleToLimitSize(wide, {100, 100}), {100, 25}, 2},
        {scaleToLimitSize2(wide, {100, 100}), {400, 100}, 2},
        {clipImageWithOriginalImage(wide, {80, 1}), {80, 20}, 1},
        {clipImage(wide, {190, 0, 30, 10}), {20, 20}, 1},
        {thumbnailImageWithWidth(wide, 40), {80, 20}, 1},
        {resizedImage(wide, {60, 30}, Qt::SmoothTransformation), {60, 30}, 1},
        {clipToRadius(small, 5, {30, 20}), {30, 20}, 2},
    };
    for (const auto& [image, size, scale] : cases) {
        EXPECT_EQ(image.size(), size);
        EXPECT_EQ(image.scale(), scale);
    }
    // An image already within the limit comes back as it is and isn't enlarged.
    EXPECT_EQ(scaleToLimitSize2(small, {100, 100}), small);
    // The cut starts at point (95, 20), pixel (190, 40), so its pixel (1, 1) is (191, 41) of the
    // source, just inside the blue that ends at 200 and 50.
    EXPECT_EQ(cutFromRect(wide, {95, 20, 10, 10}).pixels().pixelColor(1, 1), Qt::blue);
    const QImage fitted = resizedImageImageInAspectFitWithSize(wide, {40, 40}).pixels();
    // Fitted into 40 by 40, wide becomes 40 by 10 and is centred, so it covers rows 15 to 24. Row
    // 13 is empty, and row 16 shows the picture.
    EXPECT_EQ(fitted.pixelColor(30, 13).alpha(), 0);
    EXPECT_EQ(fitted.pixelColor(30, 16), Qt::red);
}

TEST(ImageEffects, UprightPixelsLookAsTheImageIsShown) {
    // The blue corner can end up in four places and the sides can be 8 by 4 or 4 by 8, so each of
    // the eight orientations looks different and none can pass for another.
    for (int orientation = UIImage::Up; orientation <= UIImage::RightMirrored; orientation++) {
        const UIImage image(markedPixels(8, 4), 1, UIImage::Orientation(orientation));
        const UIImage upright = fixOrientation(image);
        EXPECT_EQ(upright.orientation(), UIImage::Up);
        const QImage shown = resizedImageImageSize(image, image.size()).pixels();
        // The reference is the image drawn as it is shown. Both have to be in one format, as
        // QImage doesn't count different formats as equal.
        EXPECT_EQ(upright.pixels().convertedTo(shown.format()), shown) << orientation;
    }
}

TEST(ImageEffects, OnlyTheChosenCornersAreRounded) {
    const UIImage image(markedPixels(40, 40));
    const QImage round = imageByRoundCornerRadius(image, 12, CornerTopRight, 0, {}, Qt::MiterJoin).pixels();
    EXPECT_EQ(round.pixelColor(39, 0).alpha(), 0);
    EXPECT_EQ(round.pixelColor(0, 0), Qt::blue);
    EXPECT_EQ(round.pixelColor(39, 39), Qt::red);
    EXPECT_EQ(imageByRoundCornerRadius(image, 5, 2, Qt::green).pixels().pixelColor(20, 2), Qt::green);
    // A border of 20 from each side takes up the whole 40, so no picture is left and even the
    // middle is transparent.
    EXPECT_EQ(imageByRoundCornerRadius(image, 5, 20, Qt::green).pixels().pixelColor(20, 20).alpha(), 0);
}

TEST(ImageEffects, BlursReachAsFarAsTheirBoxes) {
    const UIImage image(markedPixels(80, 80));
    const auto over = QPainter::CompositionMode_SourceOver;
    // Reads the top row, where blue ends at x = 39; any blue further right was carried there by
    // the blur.
    const auto blueAt = [&](double radius, int x) {
        return imageByBlurRadius(image, radius, {}, over, 1).pixels().pixelColor(x, 0).blue();
    };
    // x = 41 is two pixels from the last blue one. Two passes reach it with a weight of 1/3 * 1/3,
    // and 255 / 9 is 28; at 42 nothing arrives.
    EXPECT_EQ(blueAt(1, 41), 28); // two passes of three pixels
    EXPECT_EQ(blueAt(1, 42), 0);
    // A box of nine reaches 4 pixels to each side, so three passes reach 12: from 39 up to 51, but
    // not to 52.
    EXPECT_GT(blueAt(10, 50), 0); // three of nine
    EXPECT_EQ(blueAt(10, 52), 0);
    EXPECT_EQ(imageByGrayscale(image).pixels().pixelColor(79, 79), QColor(54, 54, 54));

    const UIImage photo(markedPixels(4000, 3000)), blurred = imageByBlurRadius(photo, 10, {}, over, 1);
    EXPECT_LT(blurred.pixels().width(), 1200); // all that a screen can show
    // The blurred image has fewer pixels but a matching scale, so its size in points stays the
    // same but for rounding.
    EXPECT_NEAR(blurred.size().width(), 4000, 4);

    // The mask is opaque on its left half only, so the green tint shows there and the red stays on
    // the right. The radius of 0 keeps blurring out of this check.
    const UIImage mask =
        UIImage::draw({80, 80}, [](QPainter& painter) { painter.fillRect(0, 0, 40, 80, Qt::black); });
    const QImage masked = imageByBlurRadius(image, 0, Qt::green, over, 1, mask).pixels();
    EXPECT_EQ(masked.pixelColor(10, 70), Qt::green);
    EXPECT_EQ(masked.pixelColor(70, 70), Qt::red);
    EXPECT_FALSE(imageByBlurDark({}));
}
