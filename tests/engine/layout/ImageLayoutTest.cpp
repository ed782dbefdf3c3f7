#include "engine/css/CSSStyle.h"
#include "engine/layout/CGalleryPage.h"
#include "engine/layout/ImageFit.h"
#include "engine/model/ImageElement.h"
#include "engine/model/ListMarker.h"
#include "tests/engine/layout/LaidOutDocument.h"
#include "tests/engine/support/PictureFile.h"

#include <gtest/gtest.h>

namespace engine::test {
namespace {

// Without margins and indents a paragraph of one line takes just its line's height, so tests can
// count lines to fill a page. layOut puts a test's own CSS behind this, so a later "p" rule there
// wins over it.
const std::string PlainPictures = "p { margin: 0; text-indent: 0 } ";

// Chapters with pictures named by their sizes, as "600x300.bmp".
class ImageLayout : public testing::Test {
protected:
    // Writes the pictures on each call, whether the body names them or not, so a body may use any
    // size from the list. A name outside the list, such as none.bmp, stands for a picture that
    // can't be read unless the test writes it first.
    LaidOutDocument layOut(const std::string& body, const std::string& css = {}) {
        // The first entry spells out std::pair because it fixes the type of the whole list; the
        // others are then plain braces. A new size has to be added here before a body can use it.
        for (auto [width, height] : {std::pair{600, 300},
                                     {100, 50},
                                     {40, 60},
                                     {20, 10},
                                     {360, 400},
                                     {360, 500},
                                     {1000, 50},
                                     {1000, 1000},
                                     {300, 3000},
                                     {200, 3000},
                                     {300, 200},
                                     {300, 250},
                                     {300, 300}})
            writePicture(folder, std::to_string(width) + "x" + std::to_string(height) + ".bmp",
                         static_cast<uint16_t>(width), static_cast<uint16_t>(height));
        // The document's path lies in the same folder as the pictures, so a bare src such as
        // '600x300.bmp' names a file beside it.
        return LaidOutDocument(body, PlainPictures + css, folder.path() + "/one.xhtml");
    }

    // Holds the pictures for one test. GoogleTest builds a new fixture for each test, so files
    // that one test adds aren't there for the next.
    TemporaryFolder folder;
};

// One picture in a paragraph and the size it must get. The name becomes part of the test's name,
// so it must be unique in the list and made of letters, digits or underscores.
struct SizeCase {
    const char* name;
    const char* body;
    // Index of the picture among the document's elements, counted from 0. A Chinese character is
    // one element, so in "一<img/>二" the picture is 1, and in "一<br/><img/>" it is 2 because the
    // break counts too.
    int element;
    float width;
    float height;
};

class ImageSizeTest : public ImageLayout, public testing::WithParamInterface<SizeCase> {};

TEST_P(ImageSizeTest, FitsTheColumn) {
    // The ".left" rule is there for all cases but touches only bodies that use the class. It
    // matters for small pictures: alone in a plain paragraph 100x50 grows to 333x166, while in a
    // left-aligned one it stays 100x50.
    LaidOutDocument document = layOut(GetParam().body, ".left { text-align: left }");
    Rect box = document.place(GetParam().element);
    EXPECT_FLOAT_EQ(box.width(), GetParam().width);
    EXPECT_FLOAT_EQ(box.height(), GetParam().height);
}

// Widths in percent count from the column: 60% of 360 is 216. Pixels are scaled: width 24 gives 24
// * 1.25 = 30, and max-width 96px gives 120. A border takes its part from the column, so 0.5em on
// both sides leaves 360 - 20 = 340, while side margins of 8em are dropped. A cut names two
// corners: 50,50;150,100 shows 100 by 50. The ratio is kept where one side is limited: max-height
// 2em is 40, hence 80 by 40, and 200x3000 at 555 high is 37 wide.
INSTANTIATE_TEST_SUITE_P(
    All, ImageSizeTest,
    testing::Values(
        SizeCase{"Wide", "<p><img src='600x300.bmp'/></p>", 0, 360, 180},
        SizeCase{"SmallOnesGrow", "<p><img src='100x50.bmp'/></p>", 0, 333, 166},
        SizeCase{"UnlessAligned", "<p class='left'><img src='100x50.bmp'/></p>", 0, 100, 50},
        SizeCase{"Parts", "<p class='left'><img src='300x200.bmp' cut='2:3;0,0;100,50|3:2;0,0;10,10'/></p>",
                 0, 100, 50},
        SizeCase{"PartsInText", "<p>一<img src='300x200.bmp' cut='50,50;150,100'/>二</p>", 1, 100, 50},
        SizeCase{"MisspeltParts", "<p>一<img src='300x200.bmp' cut='a;b'/>二</p>", 1, 300, 200},
        SizeCase{"PartsAcross", "<p><img class='zq-acrossPage' src='300x200.bmp' cut='0,0;100,50'/></p>", 0,
                 400, 200},
        SizeCase{"Characters", "<p>一<img class='rareFont' src='40x60.bmp'/>二</p>", 1, 20, 30},
        SizeCase{"AsWideAsTheTagSays", "<p><img width='24' src='100x50.bmp'/></p>", 0, 30, 15},
        SizeCase{"AsWideAsItsShare", "<p><img width='50%' src='600x300.bmp'/></p>", 0, 180, 90},
        SizeCase{"AsWideAsItsShareBetweenMargins",
                 "<p><img style='width: 60%; margin: 1em 20%' src='600x300.bmp'/></p>", 0, 216, 108},
        SizeCase{"AsWideAsItsShareInText",
                 "<p>一<br/><img style='width: 50%; margin: 0 25%' src='600x300.bmp'/></p>", 2, 180, 90},
        SizeCase{"WithoutMarginsForWidePagesButFramed",
                 "<p><img style='margin: 0 8em; border: solid 0.5em' src='600x300.bmp'/></p>", 0, 340, 170},
        SizeCase{"SmallOnesFillTheirLineWhenAsked",
                 "<p class='left'><img width='100%' src='100x50.bmp'/></p>", 0, 360, 180},
        SizeCase{"SmallOnesFillALineThatIsTooShort",
                 "<p class='left'><img style='width: 30em' src='100x50.bmp'/></p>", 0, 360, 180},
        SizeCase{"NoWiderThanTheMost", "<p><img style='width: 100%; max-width: 96px' src='600x300.bmp'/></p>",
                 0, 120, 60},
        SizeCase{"NoHigherThanTheMost", "<p>一<img style='max-height: 2em' src='600x300.bmp'/></p>", 1, 80,
                 40},
        SizeCase{"NoWiderThanTheMostAtASide",
                 "<p><img style='float: left; width: 50%; max-width: 50%' src='600x300.bmp'/></p>", 0, 180,
                 90},
        SizeCase{"NoWiderWithAHeight", "<p><img width='80' height='40' src='100x50.bmp'/></p>", 0, 100, 50},
        SizeCase{"AsHighAsTheTagSays", "<p><img src='100x50.bmp' height='16px'/></p>", 0, 40, 20},
        SizeCase{"LowOnesInText", "<p>一<img src='20x10.bmp'/>二</p>", 1, 40, 20},
        SizeCase{"TallerThanThePage", "<p><img src='200x3000.bmp'/></p>", 0, 37, 555}),
    [](const auto& info) { return info.param.name; });

// An indent of 2em would start the line at 60, and something 360 wide would then end at 420,
// beyond the page's 400. The expected 20 and 380 mean that the indent gives way. The last case has
// a character behind the drawing, which must not bring the indent back.
TEST_F(ImageLayout, WhatFillsItsLineStaysOnThePageInAnIndentedParagraph) {
    for (const std::string wide : {"<span><img width='100%' src='1000x50.bmp'/></span>",
                                   "<input type='text' style='width: 100%'/>",
                                   "<b><svg width='100%' height='20' viewBox='0 0 400 20'/></b>一"}) {
        const Rect place = layOut("<p>" + wide + "</p>", "p { text-indent: 2em }").place(0);
        EXPECT_FLOAT_EQ(place.left, 20) << wide;
        EXPECT_FLOAT_EQ(place.right, 380) << wide;
    }
}

// The alt text of one letter makes the picture the initial of "Once". The number is placed at 92%
// of the width and has to stay there, to the right of the word, yet share its baseline.
TEST_F(ImageLayout, BeginsItsParagraphBehindAPagesNumberWhenItShowsALetter) {
    LaidOutDocument document = layOut("<p><i>1</i><img src='40x60.bmp' alt='O'/>nce</p>",
                                      "i { position: absolute; left: 92% } img { float: left }");
    EXPECT_GT(document.place(0).left, document.placeOf(U"nce").right);
    EXPECT_FLOAT_EQ(document.baselineOf(U"1"), document.baselineOf(U"nce"));
}

// The note "[1]" gives three elements, 0 to 2, so the picture is element 3. It has to go below the
// float at the full 360 rather than be squeezed in beside it, whether the float has a paragraph of
// its own or begins the picture's.
TEST_F(ImageLayout, KeepsItsSizeBelowAFloatAtThePagesTop) {
    for (const char* number : {"<p><i>[1]</i></p><p>", "<p><i>[1]</i>"}) {
        LaidOutDocument document =
            layOut(number + std::string("<img src='600x300.bmp'/></p>"), "i { float: right }");
        EXPECT_FLOAT_EQ(document.place(3).width(), 360) << number;
        EXPECT_GE(document.place(3).top, document.place(0).bottom) << number;
    }
}

// Calls fitImage directly, since the page here has a scale of 2. The picture's 100 pixels become
// 200, and the share of 0.5 is taken from the room's width, 760 / 2 = 380, with no further
// scaling. With mayEnlarge the width is 333, as on the page of the other tests, and not twice
// that.
TEST_F(ImageLayout, ShowsPicturesInTheScreensScale) {
    const std::string path = folder.path() + "/100x50.bmp";
    writePicture(folder, "100x50.bmp", 100, 50);
    const ImageElement image(0, 0, path, "", "");
    // The lambda lets the width factor be set on a local element while the one that the test uses
    // stays const.
    const ImageElement share = [&] {
        ImageElement half(0, 0, path, "", "");
        half.setWidthFactor(0.5f);
        return half;
    }();
    PageRoom page{800, 1200, 760, 1100, 2};
    const ImageRoom room{760, 1100};
    EXPECT_EQ(fitImage(image, CSSStyle(), page, room)->width, 200);
    EXPECT_EQ(fitImage(share, CSSStyle(), page, room)->width, 380);
    EXPECT_EQ(fitImage(image, CSSStyle(), page, {.width = 760, .height = 1100, .mayEnlarge = true})->width,
              333);
}

// The alt text stands in for the picture and takes three lines: the first counts 0.85em and the
// two others 1.3em each, so 3.45 * 20 = 69 units.
TEST_F(ImageLayout, WrapsTheTextOfMissingPictures) {
    LaidOutDocument document = layOut("<p><img src='none.bmp' alt='" + std::string(8, 'a') + " " +
                                      std::string(30, 'b') + " " + std::string(20, 'c') + "'/></p>");
    EXPECT_NEAR(document.place(0).height(), (0.85 + 2 * 1.3) * 20, 0.5);
}

// Half of the page's 560 is 280, however much text stands above. After 14 lines only about 140
// units are left, so a height counted from the remaining room would be far smaller. Each paragraph
// before is one element, which makes the picture's index equal to the number of lines.
TEST_F(ImageLayout, HeightsInPercentCountFromThePage) {
    for (int lines : {0, 8, 14}) {
        std::string text;
        for (int i = 0; i < lines; ++i)
            text += "<p>一</p>";
        LaidOutDocument document = layOut(text + "<p><img style='height: 50%' src='300x300.bmp'/></p>");
        EXPECT_FLOAT_EQ(document.place(lines).height(), 280) << lines;
    }
}

// The inline-block is 4em high, that is 80, so 50% gives 40, in vertical writing too. A plain
// inline span takes no height, so in the last case the percentage counts from the page again and
// gives 280.
TEST_F(ImageLayout, HeightsInPercentCountFromABoxThatHasOne) {
    const std::string picture = "<p><span><img src='300x300.bmp'/></span></p>";
    const std::string css = "span { display: inline-block; height: 4em } img { height: 50% }";
    EXPECT_FLOAT_EQ(layOut(picture, css).place(0).height(), 40);
    EXPECT_FLOAT_EQ(layOut(picture, css + "html { writing-mode: vertical-rl }").place(0).height(), 40);
    EXPECT_FLOAT_EQ(layOut(picture, "span { height: 4em } img { height: 50% }").place(0).height(), 280);
}

// The picture is cut down to the column's width, so a box height of 500px, or 625 units, would
// leave a large gap below it. Equal baselines of the next paragraph show that the fixed height
// shrinks along with the picture.
TEST_F(ImageLayout, ABoxShrinksWithItsPicture) {
    const std::string picture = "<p><span><img src='1000x500.bmp'/></span></p><p>一</p>";
    const std::string css = "img { width: 1000px } span { display: inline-block; ";
    EXPECT_FLOAT_EQ(layOut(picture, css + "height: 500px }").baselineOf(U"一"),
                    layOut(picture, css + "}").baselineOf(U"一"));
}

// Ten lines take 300 of the 560 units, so a picture 400 high has only 260 left. It must begin the
// second page at its full size instead of being made to fit. In lines() a picture reads as "#".
TEST_F(ImageLayout, MovesToTheNextPageRatherThanShrinkMuch) {
    std::string text;
    for (int i = 0; i < 10; ++i)
        text += "<p>一</p>";
    LaidOutDocument document = layOut(text + "<p><img src='360x400.bmp'/></p><p>二</p>");
    ASSERT_EQ(document.pageCount(), 2);
    EXPECT_EQ(document.lines(1).front(), "#");
    EXPECT_FLOAT_EQ(document.place(10).height(), 400);
}

// In the first two documents the tall picture must shrink enough for its caption to share the
// page, even below a blank paragraph.
TEST_F(ImageLayout, KeepsCaptionsBelowTheirPictures) {
    LaidOutDocument tall = layOut("<figure><img src='200x3000.bmp'/><figcaption>一</figcaption></figure>");
    EXPECT_EQ(tall.pageCount(), 1);
    EXPECT_GT(tall.baselineOf(U"一"), tall.place(0).bottom);
    LaidOutDocument below =
        layOut("<p>&#160;</p><figure><img src='200x3000.bmp'/><figcaption>一</figcaption></figure>");
    EXPECT_EQ(below.pageCount(), 1);
    // Five lines and the picture would fit, 150 + 400 = 550, but the caption's line would not. So
    // the picture leaves the page together with its caption, and only the five lines remain.
    LaidOutDocument low =
        layOut("<p>二<br/>二<br/>二<br/>二<br/>二</p><div><img src='360x400.bmp'/><p>一</p></div>");
    EXPECT_EQ(low.page(0).getLines().size(), 5u);
    std::string lines = "二";
    for (int i = 1; i < 12; ++i)
        lines += "<br/>二";
    // The same with a smaller picture: 12 lines take 360 and the picture 180, 540 in all, which
    // leaves 20 for a caption that needs a line of 30.
    LaidOutDocument full =
        layOut("<p>" + lines + "</p><figure><img src='600x300.bmp'/><figcaption>一</figcaption></figure>");
    EXPECT_EQ(full.page(0).getLines().size(), 12u);
    LaidOutDocument gallery = layOut("<p>二</p><div class='zq-gallery'><div><img src='300x200.bmp'/></div>"
                                     "<div><img src='200x3000.bmp'/><p>一</p></div></div>");
    EXPECT_EQ(gallery.pageCount(), 1);
}

// Four characters of 20 and something 300 wide make 380, more than the column's 360, so the wide
// thing goes to the next line. The line it left must keep the plain distance of 30 and not be
// raised for a height that it no longer holds.
TEST_F(ImageLayout, LeavesNoRoomForWhatGoesToTheNextLine) {
    for (const std::string wide : {"<img src='300x200.bmp'/>", "<span class='large'>大</span>"}) {
        LaidOutDocument document = layOut("<p>一<br/>二三四五" + wide + "</p>", ".large { font-size: 15em }");
        EXPECT_FLOAT_EQ(document.baselineOf(U"二") - document.baselineOf(U"一"), 30) << wide;
    }
}

// Ten lines before the figure leave no room for a picture 400 high, so it starts page 1, and a
// caption above it has to come along instead of being left at the foot of page 0.
TEST_F(ImageLayout, TakesCaptionsAboveTheirPicturesAlong) {
    std::string lines;
    for (int i = 0; i < 10; ++i)
        lines += "<p>零</p>";
    LaidOutDocument document =
        layOut(lines + "<figure><figcaption>一</figcaption><img src='360x400.bmp'/></figure>");
    ASSERT_EQ(document.pageCount(), 2);
    EXPECT_EQ(document.lines(1)[0], "一");
    const std::string picture = "<p><img src='360x400.bmp'/></p>", small = "<p><img src='300x200.bmp'/></p>";
    // Each pair gives a body and the first line expected on the second page. A paragraph is taken
    // along when its class marks a caption or its text begins like "图 3-1" or "Fig. 3"; a bare "3"
    // isn't enough. A caption right below another picture stays with that one, and so do a table's
    // caption and one that has other text between it and the picture. Words before a picture in
    // its own paragraph go along with one 400 high, but not with one 500 high.
    for (const auto& [body, first] :
         {std::pair{lines + "<p class='Caption2'>一</p>" + picture, "一"},
          {lines + "<div class='figcaption'><p>一</p></div><div>" + picture + "</div>", "一"},
          {lines + "<p>图 3-1 一</p>" + picture, "图 3-1 一"},
          {lines + "<p><b>Fig. 3</b> a</p>" + picture, "Fig. 3 a"},
          {"<p class='caption'>一</p>" + small + "<p class='caption'>二</p>" + picture, "二"},
          {small + "<p class='caption'>一</p>" + picture, "#"},
          {lines + "<p>3 一</p>" + picture, "#"},
          {lines + "<table><caption>Fig. 3</caption><tr><td>一</td></tr></table>" + picture, "#"},
          {lines + "<p>一：<img src='360x400.bmp'/></p>", "一："},
          {lines + "<p>一：<img src='360x500.bmp'/></p>", "#"},
          {lines + "<p class='caption'>一</p><p><img src='20x10.bmp'/>二</p>" + picture, "#"}}) {
        const LaidOutDocument plain = layOut(body);
        ASSERT_EQ(plain.pageCount(), 2) << body;
        EXPECT_EQ(plain.lines(1)[0], first) << body;
    }

    // The caption stands between two pictures of one figure and could belong to either. It stays
    // with the upper one, as the last line of the first page.
    LaidOutDocument below = layOut(
        "<figure><img src='300x200.bmp'/><figcaption>一</figcaption><img src='360x400.bmp'/></figure>");
    ASSERT_EQ(below.pageCount(), 2);
    EXPECT_EQ(below.lines(0).back(), "一");
}

// The box is 16em, or 320, wide from 20 on, so the centred picture starts at 20 + (320 - 300) / 2
// = 30. The two characters take 40 and start at 160, centred on a line of their own. A space
// between picture and words must make no difference.
TEST_F(ImageLayout, BeginsCaptionsBelowAPictureThatFillsItsLine) {
    for (const std::string between : {"", " "}) {
        LaidOutDocument document =
            layOut("<div><img src='300x300.bmp'/>" + between + "<span>一二</span></div>",
                   "div { width: 16em; text-indent: 0; text-align: center }");
        EXPECT_FLOAT_EQ(document.place(0).left, 30);
        EXPECT_FLOAT_EQ(document.placeOf(U"一").left, 160);
        EXPECT_GT(document.placeOf(U"一").top, document.place(0).bottom);
    }
}

// Moves the line down step by step through the page, since a picture could be cut off at just one
// of these heights, and does so for each alignment because that decides how far it reaches below
// the baseline. The picture has index lines + 1, behind the paragraphs and the first character.
// The limit of 585 allows 5 units below the text area's end at 580.
TEST_F(ImageLayout, CutsNoPictureInTextAtTheFootOfAPage) {
    for (const std::string align : {"baseline", "middle", "top", "bottom"}) {
        std::string before;
        for (int lines = 1; lines < 18; ++lines) {
            before += "<p>零</p>";
            LaidOutDocument document = layOut(before + "<p>一<img src='100x50.bmp'/>二</p>",
                                              "img { vertical-align: " + align + " }");
            EXPECT_LE(document.place(lines + 1).bottom, 585) << align << lines;
        }
    }
}

// Margin, border and padding add up to 20 + 2 + 3 = 25 at each side and 10 + 2 + 3 = 15 above and
// below. In the line the picture starts at 20 + 20 + 25 = 65, behind one character, and the next
// character at 65 + 100 + 25 = 190.
TEST_F(ImageLayout, MakesRoomForThePicturesOwnEdges) {
    const std::string css = "img { margin: 0.5em 1em; border: solid 0.1em; padding: 0.15em }";
    LaidOutDocument inLine = layOut("<p>零</p><p>一<img src='100x50.bmp'/>二</p><p>三</p>", css);
    EXPECT_FLOAT_EQ(inLine.place(2).left, 65);
    EXPECT_FLOAT_EQ(inLine.placeOf(U"二").left, 190);
    EXPECT_FLOAT_EQ(inLine.baselineOf(U"二"), inLine.place(2).bottom + 15);
    EXPECT_GE(inLine.place(2).top, inLine.baselineOf(U"零") + 15);

    // Alone in its paragraph the picture fills what its edges leave: 360 - 2 * 25 = 310. The next
    // baseline has to clear the 15 units of edges and another 20 for the letters.
    LaidOutDocument alone = layOut("<p>零</p><p><img src='600x300.bmp'/></p><p>三</p>", css);
    EXPECT_FLOAT_EQ(alone.place(1).width(), 310);
    EXPECT_GE(alone.place(1).top, alone.baselineOf(U"零") + 15);
    EXPECT_GE(alone.baselineOf(U"三"), alone.place(1).bottom + 35);

    // The old attributes count in pixels and are scaled: hspace 8 gives 10 and border 4 gives 5,
    // so the second character starts at 20 + 20 + 15 + 100 + 15 = 170.
    LaidOutDocument old = layOut("<p>一<img src='100x50.bmp' hspace='8' border='4'/>二</p>");
    EXPECT_FLOAT_EQ(old.placeOf(U"二").left, 170);

    // At a side it has a box of its own.
    LaidOutDocument floating = layOut("<p><img src='100x50.bmp' align='left' border='4' vspace='16'/>一</p>",
                                      "p { text-indent: 0 }");
    EXPECT_FLOAT_EQ(floating.place(0).left, 25);
    EXPECT_FLOAT_EQ(floating.placeOf(U"一").left, 140);
    // The recorded box reaches as far as the border of 5 units; the space from vspace lies outside
    // it.
    const Rect frame = floating.page(0).getBoxRecords().front().rect;
    EXPECT_FLOAT_EQ(frame.top, floating.place(0).top - 5);
    EXPECT_FLOAT_EQ(frame.bottom, floating.place(0).bottom + 5);
}

// At the column's width the picture is 360 by 3600 and goes over many pages in strips. Two of them
// take 7200 units, which is more than twelve pages of 560. Widths or limits of 100% must not turn
// this off.
TEST_F(ImageLayout, LaysStripsOverPages) {
    for (const std::string css : {"", "img { width: 100% }", "img { max-width: 100%; max-height: 100% }"}) {
        SCOPED_TRACE(css);
        LaidOutDocument document = layOut(
            "<h2>一</h2><p><img src='300x3000.bmp'/></p><div>二<br/><img src='300x3000.bmp'/><br/>三</div>",
            css);
        EXPECT_GT(document.pageCount(), 12);
        // Holds how far down the picture has been shown, as a share of its height. It starts at 1,
        // as if a picture had just ended, so that the first strip found has to begin at 0.
        float shown = 1;
        for (int i = 0; i < document.pageCount(); ++i)
            for (const auto& line : document.page(i).getLines()) {
                if (line->getKind() != LineKind::Image) continue;
                const PicturePart& part = line->getPicturePart();
                const Rect place = line->getPlace(line->getStartElementIndex());
                EXPECT_NEAR(place.width(), 360, 1);
                EXPECT_LE(place.bottom, 580.5f);
                EXPECT_NEAR(place.height(), 3600 * (part.until - part.above), 2);
                // After a finished picture the next strip starts at the very top. Otherwise it
                // starts a little above the last one's end, by less than 0.02 of the height, or 72
                // of 3600 units, so strips overlap and no row is lost. For example, after a strip
                // that ends at 0.15 the next must begin between 0.13 and 0.15.
                EXPECT_TRUE(shown == 1 ? part.above == 0 : part.above < shown && part.above > shown - 0.02f);
                shown = part.until;
            }
        EXPECT_EQ(shown, 1);
        EXPECT_EQ(document.lines().front(), "一");
        EXPECT_EQ(document.lines(document.pageCount() - 1).back(), "三");
    }
    const std::string strip = "<img src='300x3000.bmp' ";
    // A height of its own, a float or a table cell rules strips out: the picture is then shrunk,
    // and the document stays within two pages.
    for (const std::string& body : {strip + "style='height: 300px'/>", strip + "style='float: left'/>",
                                    "<table><tr><td>" + strip + "/></td></tr></table>"})
        EXPECT_LE(layOut("<p>一</p>" + body).pageCount(), 2) << body;

    // An item's marker stands where it begins.
    LaidOutDocument list = layOut("<ul><li><img src='300x3000.bmp'/></li><li>一</li></ul>");
    const PageLine& first = *list.page(0).getLines().front();
    // Has to stop the test here when there is no marker, because the next line dereferences it.
    ASSERT_TRUE(first.getListMarker());
    EXPECT_LT(first.getListMarker()->getPlaces().front().bottom, first.getRect().top + 30);
    // The last page is left out because the second item, with a marker of its own, may begin
    // there.
    for (int i = 1; i < list.pageCount() - 1; ++i)
        EXPECT_FALSE(list.page(i).getLines().front()->getListMarker()) << i;

    // Among words, one that isn't too narrow then is shown whole.
    writePicture(folder, "300x1200.bmp", 300, 1200);
    // At 18 characters to a line, 310 of them make 18 lines or about 540 units, so the first page
    // is nearly full before the picture comes.
    std::string words;
    for (int i = 0; i < 310; ++i)
        words += "字";
    const std::string picture = "<p><img src='300x1200.bmp'/></p>";
    // Alone, the picture is 360 by 1440 and takes three pages in strips. After the words it stands
    // whole on a page of its own, so words, picture and the last paragraph come to three pages as
    // well.
    EXPECT_EQ(layOut(picture).pageCount(), 3);
    LaidOutDocument illustrated = layOut("<p>" + words + "</p>" + picture + "<p>二</p>");
    EXPECT_EQ(illustrated.pageCount(), 3);
    EXPECT_GT(illustrated.place(310).height(), 500);

    // Its caption stays above it.
    LaidOutDocument figure = layOut("<p>" + words + "</p><figure><figcaption>图</figcaption>" +
                                    "<img src='300x1200.bmp'/></figure>");
    // The caption is element 310 and the picture 311. Both share the second page, so the picture
    // has to be a little lower than it could be alone, hence the smaller limit of 450.
    EXPECT_EQ(figure.pageCount(), 2);
    EXPECT_EQ(figure.lines(1), (std::vector<std::string>{"图", "#"}));
    EXPECT_GT(figure.place(311).height(), 450);

    // On this low page the picture at 600 wide would be 900 high, three times the content's
    // height. It is still no strip, as it is only half as high again as it is wide.
    const PageRoom lowPage{.width = 667, .height = 375, .contentWidth = 600, .contentHeight = 300};
    writePicture(folder, "600x900.bmp", 600, 900);
    const ImageElement upright(0, 0, folder.path() + "/600x900.bmp", "", "");
    EXPECT_FALSE(fitStrip(upright, CSSStyle(), lowPage, 600));
}

// The four styles lead to the same size: 40px wide is 50 units, and 20px high is 25 units, which
// at two to one is 50 wide again. The second cell must follow closely, so the column goes by the
// shown width and not by the file's 600 pixels.
TEST_F(ImageLayout, MakesTablesAsWideAsTheirPicturesShow) {
    for (const std::string style : {"width: 40px", "max-width: 40px", "height: 20px", "max-height: 20px"}) {
        SCOPED_TRACE(style);
        LaidOutDocument document = layOut("<table align='center' border='1'><tr><td><img style='" + style +
                                              "' src='600x300.bmp'/></td><td>一</td></tr></table>",
                                          "td { padding: 0; text-indent: 0 }");
        EXPECT_FLOAT_EQ(document.place(0).width(), 50);
        EXPECT_LT(document.place(1).left, document.place(0).right + 20);
    }
}

// The icon is 32px, or 40 units, wide. The long text needs the rest of the row, so its column has
// to begin left of 150 even with a short column between.
TEST_F(ImageLayout, LeavesTheWordsOfATableTheRoomBesideASmallPicture) {
    const std::string icon = "<td><img style='width: 32px' src='600x300.bmp'/></td>";
    std::string words;
    for (int i = 0; i < 60; ++i)
        words += "字";
    for (const std::string& row :
         {icon + "<td>" + words + "</td>", icon + "<td>名</td><td>" + words + "</td>"}) {
        LaidOutDocument document = layOut("<table><tr>" + row + "</tr></table>", "td { text-indent: 0 }");
        EXPECT_LT(document.placeOf(U"字").left, 150);
    }
}

// The element has neither text nor an img, only a background, and yet takes its place as a float:
// 80 by 40 pixels are 100 by 50 units, with the next paragraph beside it.
TEST_F(ImageLayout, PlacesFloatsThatAreOnlyABackground) {
    LaidOutDocument document = layOut(
        "<div class='f'></div><p>一</p>",
        "p { text-indent: 0 } .f { float: left; width: 80px; height: 40px; background: url(100x50.bmp) }");
    const Rect box = document.page(0).getBoxRecords().at(0).rect;
    EXPECT_FLOAT_EQ(box.width(), 100);
    EXPECT_FLOAT_EQ(box.height(), 50);
    EXPECT_GT(document.placeOf(U"一").left, box.right + 5);
    EXPECT_LT(document.placeOf(U"一").top, box.bottom);

    // One that has no room on its page leaves no hole there.
    const std::string style = "p { text-indent: 0 } .f { float: left; width: 200px; height: 400px; "
                              "background: url(100x50.bmp) }";
    // 250 characters fill 14 lines, about 420 units, so the float's 400px, or 500 units, can't fit
    // below them. The last paragraph must stand just where it does in a document without the
    // float.
    std::string words = "<p>";
    for (int i = 0; i < 250; ++i)
        words += "字";
    LaidOutDocument full = layOut(words + "</p><div class='f'></div><p>一</p>", style);
    const Rect last = layOut(words + "</p><p>一</p>", style).placeOf(U"一");
    EXPECT_NEAR(full.placeOf(U"一").top, last.top, 0.1);
    EXPECT_FLOAT_EQ(full.placeOf(U"一").left, last.left);

    // Nor does one that shows nothing.
    for (const std::string box : {"height: 40px; background: url(none.bmp)",
                                  "height: 33vh; margin: 1em; background: url(100x50.bmp)"})
        EXPECT_FLOAT_EQ(
            layOut("<p>二</p><div class='f'></div><p>一</p>", ".f { float: left; width: 80px; " + box + " }")
                .placeOf(U"一")
                .left,
            20)
            << box;
}

// The title is placed absolutely at the bottom of the picture's box. It must come right after the
// picture and before the following text, also when it is wrapped or has a background.
TEST_F(ImageLayout, KeepsATitleWithThePictureOnWhichItWasToStand) {
    for (const std::string title : {"<h1 class='t'>一</h1>", "<div class='t'><h1>一</h1></div>",
                                    "<h1 class='t' style='background: #234'>一</h1>"}) {
        LaidOutDocument document =
            layOut("<div class='o'><img src='600x300.bmp'/>" + title + "</div><p>二</p>",
                   ".o { position: relative } .t { position: absolute; bottom: 0 }");
        EXPECT_EQ(document.lines(), (std::vector<std::string>{"#", "一", "二"})) << title;
    }
}

// The note stands to the right of the picture, not above it, and the text goes on behind the note.
TEST_F(ImageLayout, ShowsPicturesWithANoteAsRubiesHaveIt) {
    LaidOutDocument document = layOut("<p>一<ruby><img src='20x10.bmp'/><rt>二</rt></ruby>三</p>");
    EXPECT_GT(document.place(1).width(), 15);
    EXPECT_GE(document.placeOf(U"二").left, document.place(1).right);
    EXPECT_GE(document.placeOf(U"三").left, document.placeOf(U"二").right);
}

// The height of 160px comes to 200 units, much more than the title needs. The next paragraph must
// start below the whole box, not just below the title.
TEST_F(ImageLayout, ShowsAPictureBehindATitleAsHighAsTold) {
    LaidOutDocument document = layOut("<div><h2>一</h2></div><p>二</p>",
                                      "h2 { margin: 0 } div { height: 160px; background: url(600x300.bmp) }");
    const Rect box = document.page(0).getBoxRecords().at(0).rect;
    EXPECT_NEAR(box.height(), 200, 1);
    EXPECT_GE(document.baselineOf(U"二") - 20, box.bottom);
}

// The margin above the picture is dropped at the top of the page, and the silver box has to start
// with the picture instead of showing a stripe over it.
TEST_F(ImageLayout, PaintsNothingAboveAPagesFirstPicture) {
    const LaidOutDocument document = layOut("<div><p><img src='300x300.bmp'/></p></div>",
                                            "p { margin-top: 1em } div { background: silver }");
    EXPECT_FLOAT_EQ(document.page(0).getBoxRecords().at(0).rect.top, document.place(0).top);
}

// Auto margins centre only what is a block. The picture is 100 wide, so as a block it starts at 20
// + (360 - 100) / 2 = 150, while in the line it stays at the left edge.
TEST_F(ImageLayout, CentresPicturesBetweenAutoMargins) {
    const std::string picture = "<p style='text-align: left'><img src='100x50.bmp' style='width: 80px; ";
    EXPECT_FLOAT_EQ(layOut(picture + "margin: 0 auto'/></p>").place(0).left, 20);
    EXPECT_FLOAT_EQ(layOut(picture + "margin: 0 auto; display: block'/></p>").place(0).left, 150);
}

TEST_F(ImageLayout, MovesPicturesWithTheLabelAround) {
    const std::string picture = "<p>一<span><img src='100x50.bmp'/>二</span></p>";
    const LaidOutDocument still = layOut(picture),
                          moved = layOut(picture, "span { position: relative; left: 1em }");
    EXPECT_FLOAT_EQ(moved.place(1).left - still.place(1).left, 20);
    EXPECT_FLOAT_EQ(moved.place(2).left - still.place(2).left, 20);
}

// A float's style with the left and right edges expected; the height needs no field, since the
// test takes it as half the width.
struct FloatCase {
    const char* style;
    float left;
    float right;
};

// The paragraph's indent of 2em must not move the float, which keeps to the column's edges. Half
// the column at the right runs from 380 - 180 = 200 to 380. The last check has the old align
// attribute in capitals.
TEST_F(ImageLayout, PlacesFloatsInTextAtTheirSide) {
    for (const FloatCase& c : {FloatCase{"float: left", 20, 120},
                               {"float: right", 280, 380},
                               {"float: right; width: 50%", 200, 380},
                               {"float: left; width: 2em", 20, 60}}) {
        LaidOutDocument document = layOut("<p class='t'><img class='f' src='100x50.bmp'/>一</p>",
                                          ".t { text-indent: 2em } .f { " + std::string(c.style) + " }");
        const Rect box = document.place(0);
        EXPECT_FLOAT_EQ(box.left, c.left) << c.style;
        EXPECT_FLOAT_EQ(box.right, c.right) << c.style;
        EXPECT_FLOAT_EQ(box.height(), box.width() / 2) << c.style;
    }
    EXPECT_FLOAT_EQ(layOut("<p><img src='100x50.bmp' align='RIGHT'/>一</p>").place(0).right, 380);
}

// A run of Latin letters is one element, so place(1) is the word behind the picture. It starts at
// 60 when the picture acts as an initial, be the rest of the word small or capital. An alt text of
// several words is no initial, and the text then starts beyond 100.
TEST_F(ImageLayout, KeepsTheWordOfADrawnInitialTogether) {
    const std::string css = "p { text-indent: 2em } img { float: left }";
    for (const std::string text : {"<img src='20x10.bmp'/>he", "<img src='20x10.bmp' alt='T'/>HE"})
        EXPECT_FLOAT_EQ(layOut("<p>" + text + " boat</p>", css).place(1).left, 60) << text;
    EXPECT_GT(layOut("<p><img src='20x10.bmp' alt='A boat'/>The boat</p>", css).place(1).left, 100);
}

// The cover is fitted to the whole page and not to the text area: the square becomes 400 by 400
// and is centred, (600 - 400) / 2 = 100 from the top. The text before and after it goes to pages
// of its own.
TEST_F(ImageLayout, GivesCoversAPage) {
    LaidOutDocument document =
        layOut("<p>一</p><p><img class='frontCover' src='1000x1000.bmp'/></p><p>二</p>");
    ASSERT_EQ(document.pageCount(), 3);
    EXPECT_TRUE(document.page(1).getPageType() & PageCover);
    EXPECT_EQ(document.place(1), (Rect{0, 100, 400, 500}));
}

// A cover that can't be read and a video wider than the page must not cause a page break.
TEST_F(ImageLayout, BeginsNoPageForWhatNeedsNone) {
    for (const char* picture : {"<img class='frontCover' src='missing.bmp'/>",
                                "<video width='900' height='300' style='width: 900px'></video>"})
        EXPECT_EQ(layOut("<p>一</p><p>" + std::string(picture) + "</p><p>二</p>").pageCount(), 1) << picture;
}

// The picture keeps its element, the "#" in the text, so element indices stay the same whether or
// not the file can be read.
TEST_F(ImageLayout, KeepsUnreadableImagesOutOfTheWay) {
    LaidOutDocument document = layOut("<p>一</p><p><img src='none.bmp'/></p><p>二</p>");
    EXPECT_EQ(document.pageCount(), 1);
    EXPECT_EQ(document.text(), "一#二");
}

// In these bodies a float, a table cell or an alignment to the page's bottom can move the line
// after it was first placed. The record of the animated picture has to follow, so its rectangle
// must equal the element's final place.
TEST_F(ImageLayout, RecordsMovingPicturesWhereTheyComeToRest) {
    writePicture(folder, "moving.gif", 100, 50);
    for (const std::string body :
         {"<p class='right'>#</p><p>一</p>", "<table><tr><td>一</td></tr><tr><td>#</td></tr></table>",
          "<div class='low'>#</div>"}) {
        // The "#" marks where the picture goes. The replacement works on a copy, so body stays as
        // it is for the messages below.
        LaidOutDocument document =
            layOut(std::string(body).replace(body.find('#'), 1, "<img src='moving.gif'/>"),
                   ".right { float: right } .low { zq-vertical-align-inpage: bottom }");
        const auto& records = document.page(0).getAnimatedImageRecords();
        ASSERT_EQ(records.size(), 1u) << body;
        EXPECT_EQ(records[0].rect, document.place(records[0].elementIndex)) << body;
    }
}

// Each slide has three lines, the picture and two captions. The tall picture must shrink until the
// last caption ends above the indicator at the foot of the gallery.
TEST_F(ImageLayout, KeepsTheCaptionsOfAGallerysTallPictures) {
    const std::string slide = "<div><img src='200x3000.bmp'/><p>一</p><p>二</p></div>";
    LaidOutDocument document = layOut("<p>零</p><div class='zq-gallery'>" + slide + slide + "</div>");
    const BasePage& page = document.page(document.pageCount() - 1);
    ASSERT_EQ(page.getSubPages().size(), 2u);
    for (const auto& shown : page.getSubPages()) {
        ASSERT_EQ(shown->getLineCount(), 3);
        EXPECT_LE(shown->getLine(2)->getRect().bottom, page.getIndicatorArea().top);
    }
}

// The margin of -2em would pull the caption 40 units up over the picture. On a slide it has to
// start at or below the picture's end.
TEST_F(ImageLayout, PullsNoCaptionOntoAGallerysPicture) {
    const std::string slide = "<div><img src='300x300.bmp'/><p class='bar'>一</p></div>";
    LaidOutDocument document = layOut("<div class='zq-gallery'>" + slide + slide + "</div>",
                                      ".bar { margin-top: -2em; background: silver }");
    ASSERT_EQ(document.page(0).getSubPages().size(), 2u);
    for (const auto& shown : document.page(0).getSubPages()) {
        ASSERT_EQ(shown->getLineCount(), 2);
        EXPECT_GE(shown->getLine(1)->getRect().top, shown->getLine(0)->getRect().bottom);
    }
}

// What isn't a slide, or has no place on one, is read as any other text.
TEST_F(ImageLayout, LosesNoTextOfGalleries) {
    std::string text;
    for (int i = 0; i < 300; ++i)
        text += "一";
    const std::string picture = "<img src='300x300.bmp'/>";
    const std::string slide = "<div>" + picture + "<p>二</p></div>";
    for (const std::string& body :
         {"<div class='zq-gallery'>" + picture + "<p>" + text + "</p></div>",
          "<div class='zq-gallery'><div>" + picture + "<p>" + text + text + "</p></div>" + slide + "</div>",
          "<table><tr><td><div class='zq-gallery'>" + slide + slide + "</div>" + text +
              "</td></tr></table>"}) {
        LaidOutDocument document = layOut(body);
        size_t elements = 0;
        for (int i = 0; i < document.pageCount(); ++i)
            for (const auto& line : document.page(i).getLines())
                elements +=
                    static_cast<size_t>(line->getEndElementIndex() - line->getStartElementIndex() + 1);
        EXPECT_EQ(elements, document.reader.getElements().size());
    }
    LaidOutDocument screen =
        layOut("<div class='zq-screenBlock'><div class='zq-gallery'>" + slide + slide + "</div></div>");
    EXPECT_EQ(screen.page(screen.pageCount() - 1).getSubPages().size(), 2u);
}

// The three pictures differ in height, yet start at the top of one common frame and stay within
// it, so they don't jump when slides change. The gallery opens at slide 0, and later text begins
// below its area.
TEST_F(ImageLayout, PutsThePicturesOfAGalleryAtOnePlace) {
    LaidOutDocument document =
        layOut("<div class='zq-gallery'><div><img src='300x300.bmp'/><p>一</p></div>"
               "<div><img src='300x200.bmp'/></div><div><img src='300x250.bmp'/></div></div>"
               "<p>二</p>");
    ASSERT_EQ(document.pageCount(), 1);
    const BasePage& page = document.page(0);
    EXPECT_TRUE(page.getPageType() & PageGallery);
    ASSERT_EQ(page.getSubPages().size(), 3u);
    EXPECT_EQ(page.getView().getSlide(), 0);
    for (const auto& slide : page.getSubPages()) {
        Rect picture = slide->getLine(0)->getRect();
        EXPECT_FLOAT_EQ(picture.top, page.getGalleryFrame().top);
        EXPECT_LE(picture.bottom, page.getGalleryFrame().bottom + 0.01f);
    }
    EXPECT_GT(document.baselineOf(U"二"), page.getGalleryArea().bottom);
}

// The negative margin lifts the text by 60 units. That is enough for 10 letters in one line, but
// 60 letters take four lines, about 120 units, and would run out onto the page, where white can't
// be read. The picture is element 0, so place(letters) is the last white letter. The next
// paragraph must still start below the picture.
TEST_F(ImageLayout, KeepsWhiteWordsOnThePictureBehindThem) {
    for (const int letters : {10, 60}) {
        LaidOutDocument document =
            layOut("<p><img src='600x300.bmp'/></p><p class='w'>" + repeat("一", letters) + "</p><p>二</p>",
                   ".w { color: white; margin-top: -3em }");
        EXPECT_LE(document.place(letters).bottom, document.place(0).bottom) << letters;
        EXPECT_GT(document.placeOf(U"二").top, document.place(0).bottom) << letters;
    }
}

}
}
