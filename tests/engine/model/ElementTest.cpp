/*
 * Checks the pieces that make up a line: characters, list markers, pictures and videos. Labels are
 * linked by hand into small trees, because a character asks its label's ancestors how to treat
 * quotes. Pictures are built with a given size or measured from files written into a temporary
 * folder, and their size then depends on the room passed in.
 */
#include "engine/css/CSSStyle.h"
#include "engine/model/BaseLabel.h"
#include "engine/model/ElementPool.h"
#include "engine/model/ImageElement.h"
#include "engine/model/ListMarker.h"
#include "engine/model/VideoElement.h"
#include "tests/engine/support/PictureFile.h"

#include <gtest/gtest.h>

namespace engine::test {
namespace {

ImageElement makeImage(int width, int height, const std::string& source = "a.png",
                       const std::string& cut = {}) {
    return ImageElement(width, height, source, {}, cut);
}

TEST(Element, TextIsWesternByItsLabelsQuotes) {
    BaseLabel paragraph(TagKind::P, 0, nullptr);
    BaseLabel run(TagKind::LabelText, 0, 0);
    paragraph.addChild(&run);
    TextElement quote(U'\u201c');
    EXPECT_FALSE(quote.isWestern());
    quote.setLabel(&run);
    EXPECT_EQ(quote.getTagLabel(), &paragraph);
    EXPECT_TRUE(quote.isWestern());
    // The quote holds no answer of its own: it looks up to the paragraph at each call, so a change
    // there shows at once.
    paragraph.clearWesternQuotes();
    EXPECT_FALSE(quote.isWestern());
    EXPECT_TRUE(TextElement(U'a').isWestern());
}

TEST(Element, PoolKeepsTextInReadingOrder) {
    // The third character goes beyond the pool's size of two, and pointers handed out earlier must
    // stay valid.
    ElementPool pool(2);
    TextElement* first = pool.take(U'a');
    TextElement* second = pool.take(U'b');
    EXPECT_EQ(first + 1, second);
    EXPECT_EQ(pool.take(U'c')->getChar(), U'c');
    EXPECT_EQ(first->getChar(), U'a');
}

TEST(Element, ListMarkerEndsInItsSeparator) {
    BaseLabel label(TagKind::Li, 0, nullptr);
    ElementList number{new TextElement(U'1')};
    number[0]->setLabel(&label);
    ListMarker marker;
    marker.appendWithSeparator(number, true);
    ASSERT_EQ(marker.getElements().size(), 3u);
    EXPECT_EQ(getCharacter(*marker.getElements()[1]), U'.');
    EXPECT_EQ(marker.getElements()[2]->getLabel(), &label);
    // One place for each element: the digit, the full stop and what follows it. The move sets top
    // and bottom to 20 and leaves left and right alone.
    marker.setPlaces({{0, 9, 5, 9}, {5, 9, 9, 9}, {9, 9, 9, 9}});
    marker.moveTo(20, false);
    EXPECT_EQ(marker.getPlaces()[1], (Rect{5, 20, 9, 20}));
}

TEST(ImageElement, WeighsByItsArea) {
    EXPECT_EQ(makeImage(100, 100).getWeight(1), 6);
    EXPECT_EQ(makeImage(100, 100).getWeight(0.5), 3);
    EXPECT_EQ(makeImage(40, 40).getWeight(1), 1);
    EXPECT_EQ(makeImage(0, 500).getWeight(1), 1);
    // The area is 3.6 billion, more than a signed 32-bit number holds.
    EXPECT_GT(makeImage(60000, 60000).getWeight(1), 1000000);
}

TEST(ImageElement, IsTheSameWhateverTheBooksPlace) {
    // The book's path before the colon, the case of letters and the size do not count.
    EXPECT_TRUE(makeImage(1, 1, "/x/a.epub:i/A.png").isSame(makeImage(2, 2, "i/a.PNG")));
    EXPECT_FALSE(makeImage(1, 1, "i/b.png").isSame(makeImage(1, 1, "i/a.png")));
    EXPECT_EQ(makeImage(1, 1, "a.PNG").getFormat(), ImageFormat::Png);
    EXPECT_EQ(makeImage(1, 1, "tiff").getFormat(), ImageFormat::Tiff);
    EXPECT_EQ(makeImage(1, 1, "a.jpeg").getFormat(), ImageFormat::Other);
}

TEST(ImageElement, FindsItsSize) {
    TemporaryFolder folder;
    const std::string path = writePicture(folder, "a.bmp", 800, 600);
    // With one side missing the given 300 is dropped for the file's own width, even beyond the
    // room of 400.
    EXPECT_EQ(makeImage(300, 0, path).getSize(400, 700).width, 800);
    EXPECT_EQ(makeImage(30, 20, path).getSize(400, 700).height, 20);

    ImageElement share = makeImage(0, 0, path);
    // Half of 400 is 200, and 200 * 600 / 800 gives a height of 150. Another room gives another
    // size; without a room the file's width counts.
    share.setWidthFactor(0.5);
    EXPECT_EQ(share.getSize(400, 700).width, 200);
    EXPECT_EQ(share.getSize(400, 700).height, 150);
    EXPECT_EQ(share.getSize(200, 700).width, 100);
    EXPECT_EQ(share.getSize().width, 800);

    ImageElement missing = makeImage(0, 0, "/missing.png");
    missing.setWidthFactor(0.5);
    EXPECT_EQ(missing.getSize(400, 700).height, 0);
    EXPECT_EQ(missing.getWeight(1), 1);
}

TEST(ImageElement, ShowsThePartThatFitsTheRoom) {
    ImageElement image = makeImage(0, 0, "", "{4:3;0,0;100,75}| {16:9;0,5;100,x} |1:1;2;3;4");
    // 300:200 is 1.5, nearer to 4:3 (1.33) than to 16:9 (1.78). In the second cut the unreadable x
    // becomes 0.
    EXPECT_EQ(image.findCut(300, 200)->rect, (Rect{0, 0, 100, 75}));
    EXPECT_EQ(image.findCut(320, 180)->rect, (Rect{0, 5, 100, 0}));
    EXPECT_FALSE(makeImage(0, 0, "", "1;2;3;4").findCut(320, 180));
}

TEST(ImageElement, KnowsWhenItIsEnlarged) {
    const ImageElement image = makeImage(100, 100);
    EXPECT_FALSE(image.isEnlarged({0, 0, 200, 100}));
    EXPECT_TRUE(image.isMagnified({0, 0, 200, 100}));
    EXPECT_TRUE(image.isEnlarged({0, 0, 110, 110}));
    EXPECT_FALSE(image.isMagnified({0, 0, 110, 110}));
}

TEST(VideoElement, TakesItsShapeFromThePoster) {
    TemporaryFolder folder;
    VideoElement video("v.mp4", writePicture(folder, "a.bmp", 640, 360), 0, 0);
    video.setWidthFactor(0.5);
    EXPECT_EQ(video.getSize(300, 500).width, 150);
    // 150 * 360 / 640 is 84.375, which a float holds exactly.
    EXPECT_EQ(video.getSize(300, 500).height, 84.375);
}

}
}
