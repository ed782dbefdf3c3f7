/*
 * Draws into small pixel arrays in memory and reads single pixels back to check glyphs, clips,
 * matrices, shadows, tiled pictures and gradients. The fixture attaches a white 40 x 40 bitmap and
 * sets a red brush, so an untouched pixel stays white and a drawn one shows how strongly it was
 * covered. Colours have alpha in the top byte, then red, green and blue. The tests without the
 * fixture cover creating an output system and working out gradient stops.
 */
#include "engine/canvas/CZQOutputSystem.h"
#include "engine/canvas/GlyphImage.h"
#include "engine/draw/IBookRender.h"

#include <numeric>

#include <gtest/gtest.h>

namespace engine {

namespace {

constexpr uint32_t WhitePixel = 0xFFFFFFFF, RedPixel = 0xFFFF0000;

// Coverage is one byte a pixel, row after row without gaps, so the vector must hold at least width
// * rows bytes.
GlyphImage makeGlyph(int width, int rows, const std::vector<uint8_t>& coverage) {
    return {0, 0, width, rows, makeOctets(coverage.data(), width, rows, width)};
}

struct OutputSystem : testing::Test {
    OutputSystem() {
        pixels.fill(WhitePixel);
        output.attachBitmap(target);
        output.setRenderFlags(14);
        output.getBrush().setColor(RedPixel);
    }
    // Doesn't check its arguments: x and y must lie from 0 to 39.
    uint32_t at(int x, int y) const { return pixels[y * Size + x]; }
    void fillRect(const Rect& rect) {
        auto path = output.createPath(nullptr);
        path->addRectangle(rect.left, rect.top, rect.width(), rect.height());
        output.fillPath(*path);
    }

    static constexpr int Size = 40;
    std::array<uint32_t, Size * Size> pixels;
    // Holds a bare pointer to `pixels`, which is therefore declared earlier and must not move
    // while the output is attached.
    BitmapTarget target{Size, Size, PixelFormat::Argb32, Size * 4, 326, pixels.data()};
    CZQOutputSystem output;
};

TEST(CreateOutputSystem, AnswersWhatCannotBeDrawnTo) {
    uint32_t pixel = 0;
    std::unique_ptr<IZQOutputSystem> output;
    // Missing pixels aren't counted as an error: the result is 0, though nothing is made. An
    // unknown kind, an unknown format or rows that are too short give 7.
    struct {
        int kind;
        BitmapTarget target;
        int result;
        bool made;
    } const cases[] = {
        {1, {1, 1, PixelFormat::Argb32, 4, 96, &pixel}, 0, true},
        {1, {1, 1, PixelFormat::Argb32, 4, 96, nullptr}, 0, false},
        {2, {1, 1, PixelFormat::Argb32, 4, 96, &pixel}, 7, false},
        {1, {1, 1, PixelFormat(9), 4, 96, &pixel}, 7, false},
        {1, {2, 1, PixelFormat::Argb32, 4, 96, &pixel}, 7, false}, // rows overlap
    };
    for (auto& test : cases) {
        // The same pointer serves each case and is full after the first, so a call that makes
        // nothing must also clear it.
        EXPECT_EQ(createOutputSystem(test.kind, &test.target, output), test.result);
        EXPECT_EQ(output != nullptr, test.made);
    }
}

TEST_F(OutputSystem, BlendsGlyphsAtWholePixelsInsideTheBitmap) {
    GlyphImage glyph = makeGlyph(4, 2, {255, 0, 255, 128, 255, 0, 255, 128});
    // Positions round to whole pixels: 10.4 to 10 and 5.5 to 6.
    output.drawGlyph(glyph, 10.4f, 5.5f);
    EXPECT_EQ(at(10, 6), RedPixel);
    EXPECT_EQ(at(11, 6), WhitePixel);
    EXPECT_EQ(at(13, 6) & 0xFFFF0000, RedPixel);
    // Coverage 128 of red over white keeps red at 255 and lowers blue to about 255 - 128 = 127.
    EXPECT_NEAR(at(13, 6) & 255, 127, 2);
    // -2.6 rounds to -3, so the glyph's last column, with coverage 128, lands at x = 0 and its
    // second row at y = 0. Only the upper half of the pixel is compared, because blue is mixed.
    output.drawGlyph(glyph, -2.6f, -1);
    EXPECT_EQ(at(0, 0) >> 16, RedPixel >> 16);
    EXPECT_EQ(at(1, 0), WhitePixel);
    // Starts just beyond the last column and row, so the whole glyph must be cut off before
    // anything is written.
    output.drawGlyph(glyph, Size, Size);
}

TEST_F(OutputSystem, GlyphsKeepToTheClip) {
    GlyphImage glyph = makeGlyph(20, 20, std::vector<uint8_t>(20 * 20, 255));
    auto saved = output.saveClip();
    output.clipRect(ClipOperation::Difference, {5, 5, 10, 10});
    output.drawGlyph(glyph, 0, 0);
    EXPECT_EQ(at(4, 4), RedPixel);
    EXPECT_EQ(at(5, 5), WhitePixel);
    // The saved clip is handed back by moving it, so it serves for one restore only.
    output.restoreClip(std::move(saved));
    output.drawGlyph(glyph, 0, 0);
    EXPECT_EQ(at(5, 5), RedPixel);
}

// Whole glyphs take a faster way than clipped ones.
TEST_F(OutputSystem, AClippedGlyphHasTheSamePixels) {
    std::vector<uint8_t> coverage(256);
    std::iota(coverage.begin(), coverage.end(), 0);
    GlyphImage glyph = makeGlyph(16, 16, coverage);
    // An opaque and a half transparent colour, as blending has to take the brush's alpha into
    // account too. The glyph's 256 pixels hold each coverage from 0 to 255 once.
    for (uint32_t colour : {0xFF2040A0u, 0x802040A0u}) {
        output.getBrush().setColor(colour);
        pixels.fill(0xFFC0E0F0);
        output.drawGlyph(glyph, 3, 3);
        auto whole = pixels;
        pixels.fill(0xFFC0E0F0);
        auto saved = output.saveClip();
        // The hole lies far from the glyph, which covers 3 to 19. It takes no pixel away and only
        // makes the clip more than a plain rectangle, so the slower way is taken and must give
        // equal pixels.
        output.clipRect(ClipOperation::Difference, {30, 30, 40, 40});
        output.drawGlyph(glyph, 3, 3);
        output.restoreClip(std::move(saved));
        EXPECT_EQ(pixels, whole);
    }
}

TEST_F(OutputSystem, GammaBendsCoverage) {
    output.getBrush().setColor(0xFF000000);
    // 20 is out of range and leaves the gamma at 1.
    output.setGamma(20);
    EXPECT_EQ(output.getGamma(), 1);
    output.setGamma(0.5f);
    output.drawGlyph(makeGlyph(1, 1, {128}), 0, 0);
    // A gamma of 0.5 squares the coverage: (128 / 255)² * 255 is about 64, so black over white
    // leaves 255 - 64.
    EXPECT_NEAR(at(0, 0) & 255, 255 - 64, 1);
}

TEST_F(OutputSystem, PacksSixteenBitPixels) {
    std::array<uint16_t, 4> small;
    small.fill(0xFFFF);
    CZQOutputSystem narrow;
    // Four pixels of two bytes make rows of 8 bytes. Red has the top five bits, so full red is
    // 0xF800, and coverage 0 leaves the white neighbour alone.
    ASSERT_TRUE(narrow.attachBitmap({4, 1, PixelFormat::Rgb16, 8, 96, small.data()}));
    narrow.getBrush().setColor(RedPixel);
    narrow.drawGlyph(makeGlyph(2, 1, {255, 0}), 0, 0);
    EXPECT_EQ(small[0], 0xF800);
    EXPECT_EQ(small[1], 0xFFFF);
}

TEST_F(OutputSystem, TheMatrixMovesShapesAndClips) {
    // x becomes 2x + 4 and y becomes 2y. The clip from 0 to 5 then reaches from 4 to 14 across and
    // from 0 to 10 down, so 13 is the last red column.
    output.setMatrix({2, 0, 0, 2, 4, 0});
    output.clipRect(ClipOperation::Intersect, {0, 0, 5, 5});
    fillRect({0, 0, 20, 20});
    EXPECT_EQ(at(3, 0), WhitePixel);
    EXPECT_EQ(at(4, 0), RedPixel);
    EXPECT_EQ(at(13, 9), RedPixel);
    EXPECT_EQ(at(14, 9), WhitePixel);
}

TEST_F(OutputSystem, AShadowIsSoftAndLeavesTheBrushAsItWas) {
    auto path = output.createPath(nullptr);
    path->addRectangle(15, 15, 10, 10);
    ShadowRecord shadow{true, 0, 0, 6, 0xFF000000, false};
    output.drawPath(*path, true, false, &shadow);
    // Measures by blue, which white has in full and both red and black lack.
    auto darkness = [&](int x, int y) { return 255 - (at(x, y) & 255); };
    EXPECT_GT(darkness(20, 20), 150u);
    // x = 13 lies two pixels outside the rectangle, which starts at 15, so only the blur can
    // darken it, and less than at 17.
    EXPECT_GT(darkness(13, 20), 20u);
    EXPECT_LT(darkness(13, 20), darkness(17, 20));
    EXPECT_EQ(darkness(1, 1), 0u);
    fillRect({0, 0, 1, 1});
    EXPECT_EQ(at(0, 0), RedPixel);
}

TEST_F(OutputSystem, TilesAPicture) {
    // A bitmap of two pixels: blue, then green.
    const unsigned char file[] = {'B', 'M', 62, 0, 0, 0, 0, 0,  0, 0, 54, 0, 0,   0, 40, 0, 0,   0, 2, 0, 0,
                                  0,   1,   0,  0, 0, 1, 0, 24, 0, 0, 0,  0, 0,   8, 0,  0, 0,   0, 0, 0, 0,
                                  0,   0,   0,  0, 0, 0, 0, 0,  0, 0, 0,  0, 255, 0, 0,  0, 255, 0, 0, 0};
    std::string_view bytes(reinterpret_cast<const char*>(file), sizeof file);
    EXPECT_EQ(output.getImageFormat(bytes), PictureFormat::Bmp);
    auto image = output.createImage(bytes, 0, 0);
    ASSERT_TRUE(image);
    constexpr uint32_t blue = 0xFF0000FF, green = 0xFF00FF00;
    // The tiles start at x = 1, so odd columns are blue and even ones green. The area ends before
    // 7, and the second row repeats the first because the picture is one pixel high.
    output.fillImagePattern(*image, 0, 0, {1, 0}, {1, 0, 7, 2}, Tiling::Plain, {});
    EXPECT_EQ((std::vector{at(0, 0), at(1, 0), at(2, 0), at(3, 1), at(6, 1), at(7, 0)}),
              (std::vector{WhitePixel, blue, green, blue, green, WhitePixel}));
    // Every second copy is turned round, which brings equal colours together: blue, green, green,
    // blue.
    output.fillImagePattern(*image, 0, 0, {0, 4}, {0, 4, 4, 5}, Tiling::MirrorAcross, {});
    EXPECT_EQ((std::vector{at(0, 4), at(1, 4), at(2, 4), at(3, 4)}), (std::vector{blue, green, green, blue}));
    EXPECT_FALSE(output.createImage("<svg/>", 10, 10));
}

TEST(AxialShading, CutsTheLastPeriodWhereTheAxisEnds) {
    AxialShading shading;
    shading.end = {100, 0};
    shading.period = 30;
    shading.repeatMode = AxialShading::Repeated;
    shading.stops = {{0, 0xFF000000}, {1, 0xFFFFFFFF}};
    // An axis of 100 holds three periods of 30 and a third of another. Four periods with two stops
    // each make 8, and the last is cut at a third of the way from black to white: 255 / 3 = 85.
    auto stops = buildShadingStops(shading);
    ASSERT_EQ(stops.size(), 8u);
    EXPECT_FLOAT_EQ(stops[7].position, 1);
    EXPECT_NEAR(stops[7].colour & 255, 85, 1);
    shading.repeatMode = AxialShading::Mirrored;
    // The second period runs backwards, so it begins with the white that the first ended with.
    EXPECT_EQ(buildShadingStops(shading)[2].colour, 0xFFFFFFFFu);
}

TEST_F(OutputSystem, AGradientKeepsToItsAxis) {
    AxialShading shading;
    shading.start = {10, 0};
    shading.end = {30, 0};
    shading.extend = AxialShading::Nowhere;
    shading.stops = {{0, RedPixel}, {1, 0xFF0000FF}};
    output.fillAxialShading(shading);
    EXPECT_EQ(at(8, 3), WhitePixel);
    // The axis runs from x = 10 to 30. The middle of pixel 11 is 7.5% along it, which leaves red
    // at about 236; pixel 28 is as near to the blue end.
    EXPECT_GT(at(11, 3) >> 16 & 255, 220u);
    EXPECT_GT(at(28, 3) & 255, 220u);
    EXPECT_EQ(at(32, 3), WhitePixel);
}

}

}
