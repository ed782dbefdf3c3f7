/*
 * Renders small XHTML pages into an image in memory and judges the engine by the pixels that come
 * out. The fixture writes a page to a temporary folder, opens it with a BookReader, lays it out
 * with a DocumentLayout and has CBookRender draw page 0 into the memory of a QImage. Tests then
 * measure where a pure colour lies, look for ink in a region, or compare whole images. Opening,
 * layout and drawing must follow in that order, and the image keeps its old pixels until it is
 * filled again.
 */
#include "engine/css/PageStyle.h"
#include "engine/draw/CBookRender.h"
#include "engine/layout/DocumentLayout.h"
#include "engine/readers/BookReader.h"
#include "tests/engine/support/TemporaryFolder.h"

#include <fstream>
#include <thread>

#include <QImage>
#include <gmock/gmock.h>

namespace engine {

namespace {

// A QRgb has its alpha in the top byte, so these are opaque, while style.setColors() is given
// colours without that byte.
constexpr QRgb White = 0xFFFFFFFF, Red = 0xFFFF0000, Blue = 0xFF0000FF, Cyan = 0xFF00FFFF;

// The screen is 400 by 600 with margins of 20, which leaves 360 by 560 for the content, and 18
// characters to a line make letters of 360 / 18 = 20 pixels. Expected numbers in the tests rest on
// this: a full-width box starts at x = 20 and is 360 wide, and 1em is 20 pixels. Changing a value
// here shifts them.
struct PageDrawing : testing::Test {
    PageDrawing() {
        style.setScreenWidth(400);
        style.setScreenHeight(600);
        style.setMarginHorizontal(20);
        style.setMarginTop(20);
        style.setMarginBottom(20);
        style.setNumberOfCharsOneLine(18); // of 20 pixels
        target.bitmap = &bitmap;
        target.clip = {0, 0, 400, 600};
        image.fill(White);
    }

    // The test's css follows the rule for p, so at equal weight it wins over the zero indent and
    // margin. A failed ASSERT leaves just this function, not the test that called it, so the
    // layout is then not renewed.
    void open(const std::string& body, const std::string& css = {}) {
        std::string page = "<html><head><style>p {text-indent: 0; margin: 0} " + css +
                           "</style></head><body>" + body + "</body></html>";
        reader = std::make_unique<BookReader>();
        reader->setPageStyle(&style);
        ASSERT_EQ(reader->openFile(folder.write("page.xhtml", page)), Opened);
        layOut();
    }
    // Kept apart from open() so that a test can change the opened reader and lay it out again, as
    // FitsAFixedPageIntoTheScreen does after setting a rendition and a content size.
    void layOut() {
        reader->restyle();
        layout = std::make_unique<DocumentLayout>(*reader);
        layout->run();
    }
    // Doesn't clear the image first. A test that draws twice has to call image.fill() in between
    // wherever pixels of the earlier page could satisfy or spoil its checks.
    void draw(const std::string& body, const std::string& css = {}) {
        open(body, css);
        ASSERT_EQ(render.drawPage(layout.get(), target, {0}), PageDrawn);
    }
    // Draws a page of fixed layout, whose boxes have places of their own. By default its size
    // equals the screen's, so that a pixel of the book is a pixel of the image. Letters are 10
    // pixels here, and the class b stands for an absolute position. The test's rules come last and
    // can override these. Unlike draw() it fills the image with white itself.
    void drawFixed(const std::string& body, int width = 400, int height = 600,
                   const std::string& rules = {}) {
        reader = std::make_unique<BookReader>();
        reader->setPageStyle(&style);
        reader->setRendition(1, 0);
        // A width of 0 leaves the reader without a content size, for books that name none.
        if (width > 0) reader->setContentSize(width, height);
        const std::string css =
            "<style>div, p {margin: 0; font-size: 10px} .b {position: absolute} " + rules + "</style>";
        ASSERT_EQ(reader->openFile(folder.write("page.xhtml", "<html><head>" + css + "</head><body>" + body +
                                                                  "</body></html>")),
                  Opened);
        layOut();
        image.fill(White);
        ASSERT_EQ(render.drawPage(layout.get(), target, {0}), PageDrawn);
    }
    // On the first line.
    Rect placeOf(int element) const { return layout->getPage(0)->getLine(0)->getPlace(element); }
    // Makes a picture whose left half has one colour and whose right half has the other, so that a
    // check can tell mirroring, cropping and tiling apart. The suffix of the name decides the file
    // format. With an odd width the middle column goes to the right half.
    std::string writePicture(const std::string& name, int width, int height, QRgb left, QRgb right) {
        QImage picture(width, height, QImage::Format_RGB32);
        for (int y = 0; y < height; y++)
            for (int x = 0; x < width; x++)
                picture.setPixel(x, y, x < width / 2 ? left : right);
        std::string path = folder.path() + "/" + name;
        picture.save(QString::fromStdString(path));
        return path;
    }

    // Where pixels of the colour lie; empty when there are none.
    QRect areaOf(QRgb colour) const {
        // The result is the box around the matching pixels, not proof that it is filled with them.
        // The match is exact, so pixels blended at smooth edges don't count, and a size can come
        // out slightly smaller than the shape.
        QRect area;
        for (int y = 0; y < image.height(); y++)
            for (int x = 0; x < image.width(); x++)
                if (image.pixel(x, y) == colour) area |= QRect(x, y, 1, 1);
        return area;
    }

    // Takes whatever isn't pure white for ink, so it suits pages on white paper and not those
    // drawn on a dark ground.
    bool hasInk(const QRect& area) const {
        // QRect's bottom() and right() are the last row and column inside the area, hence the <=
        // in both loops.
        for (int y = area.top(); y <= area.bottom(); y++)
            for (int x = area.left(); x <= area.right(); x++)
                if (image.pixel(x, y) != White) return true;
        return false;
    }

    // Members are destroyed in reverse order, and this order relies on it: the layout is built
    // from the reader, and the reader holds a pointer to the style, so each goes before what it
    // refers to.
    test::TemporaryFolder folder;
    PageStyle style;
    std::unique_ptr<BookReader> reader;
    std::unique_ptr<DocumentLayout> layout;
    CBookRender render;
    // Must be declared before bitmap, whose initializer takes the address and the row length of
    // these pixels.
    QImage image{400, 600, QImage::Format_ARGB32_Premultiplied};
    // The renderer writes through this pointer straight into the image. The image must therefore
    // keep its memory: it may be filled again, but not replaced by another or shared with a copy.
    BitmapTarget bitmap{400, 600, PixelFormat::Argb32, image.bytesPerLine(), 326, image.bits()};
    RenderTarget target;
};

// A JPEG may carry long segments before its picture data, and the size and the pixels must be
// found behind them.
TEST_F(PageDrawing, ShowsPicturesWithLongHeaders) {
    std::ifstream file(writePicture("plain.jpg", 300, 300, Red, Red), std::ios::binary);
    std::string bytes(std::istreambuf_iterator<char>(file), {});
    // The segment goes behind the two bytes with which a JPEG begins. Its length, 0xF002, counts
    // its own two bytes and the 0xF000 that follow.
    bytes.insert(2, "\xFF\xEC\xF0\x02" + std::string(0xF000, 'x')); // a camera's notes
    folder.write("long.jpg", bytes);
    draw("<p><img src='long.jpg'/></p>");
    // White paper has a green of 255, so a low value shows that the red picture was drawn. Exact
    // red isn't asked for because JPEG alters colours slightly.
    EXPECT_LT(qGreen(image.pixel(200, 200)), 10);
}

TEST_F(PageDrawing, ShowsPicturesThatStandInThePageItself) {
    std::ifstream file(writePicture("a.png", 40, 40, Red, Red), std::ios::binary);
    const std::string bytes(std::istreambuf_iterator<char>(file), {});
    const std::string link =
        "data:image/png;base64," + QByteArray::fromStdString(bytes).toBase64().toStdString();
    // Four ways to the same red square: an img tag, an image inside a drawing, a background in a
    // style, and a drawing that is written percent-encoded instead of in base64.
    const std::string bodies[] = {
        "<p><img src='" + link + "'/></p>",
        "<svg width='50' height='50'><rect width='9' height='9'/><image width='40' height='40' xlink:href='" +
            link + "'/></svg>",
        "<div style='height: 40px; background: url(" + link + ") no-repeat'>&#160;</div>",
        "<p><img src=\"data:image/svg+xml,%3Csvg xmlns='http://www.w3.org/2000/svg' width='40' "
        "height='40'%3E%3Crect width='40' height='40' fill='red'/%3E%3C/svg%3E\"/></p>",
    };
    for (const std::string& body : bodies) {
        image.fill(White);
        draw(body);
        EXPECT_GE(areaOf(Red).width(), 40) << body;
    }
}

// A transparent picture may hold black lines meant for white paper, so at night white is expected
// under it, while the page below the picture, at y = 590, keeps the dark colour.
TEST_F(PageDrawing, KeepsThePaperUnderPicturesAtNight) {
    QImage clear(300, 300, QImage::Format_ARGB32);
    clear.fill(Qt::transparent);
    clear.save(QString::fromStdString(folder.path() + "/clear.png"));
    style.setColors(0x101010, 0xFFFFFF);
    image.fill(0xFF101010);
    draw("<p><img src='clear.png'/></p>");
    EXPECT_EQ(image.pixel(200, 200), White);
    EXPECT_EQ(image.pixel(200, 590), 0xFF101010);

    // A film is played on it; an ornament has it where it leaves the text alone.
    std::ofstream(folder.path() + "/film.gif", std::ios::binary) << std::string(
        "GIF89a\x2C\x01\x2C\x01\x80\0\0\0\0\0\xFF\xFF\xFF\x21\xF9\x04\x01\0\0\0\0\x2C\0\0\0\0\x01"
        "\0\x01\0\0\x02\x02\x44\x01\0\x3B",
        43);
    // The padding of 300 pixels keeps the text below the picture, so white under the ornament does
    // not reach the letters.
    const std::string ornament = "<div style='padding-top: 300px; background: url(clear.png) no-repeat'>";
    for (const std::string& body :
         {std::string("<p><img src='film.gif'/></p>"), ornament + "<p>text</p></div>",
          std::string("<hr style='border: 0; height: 300px; background: url(clear.png) no-repeat'/>")}) {
        image.fill(0xFF101010);
        draw(body);
        EXPECT_EQ(image.pixel(200, 200), White) << body;
        EXPECT_EQ(image.pixel(200, 590), 0xFF101010);
    }
}

// A small picture between letters is treated by its colours. One that is wholly black turns white
// like a letter, one that is wholly orange stays as it is, and both show the dark page around
// them. With black and orange together the black is kept, and the sign gets white under it.
TEST_F(PageDrawing, LaysNoPaperUnderSignsInTheTextAtNight) {
    constexpr QRgb dark = 0xFF101010, black = 0xFF000000, orange = 0xFFFF8000;
    style.setColors(dark, 0xFFFFFF);
    const struct {
        QRgb left, right, shownLeft, ground;
    } cases[] = {{black, black, White, dark}, // as a letter
                 {orange, orange, orange, dark},
                 {black, orange, black, White}};
    for (const auto& [left, right, shownLeft, ground] : cases) {
        QImage sign(20, 20, QImage::Format_ARGB32);
        sign.fill(Qt::transparent);
        // The coloured square covers pixels 5 to 14 of 20, its left half pixels 5 to 9. The point
        // at 0.4 is pixel 8, inside the left half, and the point at 0.1 is pixel 2, where the sign
        // is transparent.
        for (int y = 5; y < 15; ++y)
            for (int x = 5; x < 15; ++x)
                sign.setPixel(x, y, x < 10 ? left : right);
        const std::string name = "sign" + std::to_string(left) + std::to_string(right) + ".png";
        sign.save(QString::fromStdString(folder.path() + "/" + name));
        image.fill(dark);
        draw("<p>a<img src='" + name + "' style='width: 20px; height: 20px'/>b</p>");
        // The letter a is element 0 of the line, so the picture is element 1.
        const Rect place = placeOf(1);
        const auto at = [&](float x, float y) {
            return image.pixel(static_cast<int>(place.left + x * place.width()),
                               static_cast<int>(place.top + y * place.height()));
        };
        EXPECT_EQ(at(0.4f, 0.5f), shownLeft) << name;
        EXPECT_EQ(at(0.1f, 0.1f), ground) << name;
    }
}

// Covers and titles of parts are often so.
TEST_F(PageDrawing, ShowsPagesThatHoldOnlyABackgroundPicture) {
    writePicture("a.png", 400, 400, Red, Red);
    const std::string rule = "background: url(a.png) no-repeat; background-size: cover; ";
    const std::pair<const char*, const char*> pages[] = {
        {"<div class='a'></div>", "height: 300px"},
        {"<div class='a'></div>", "height: 3000px"},
        {"<div class='a'></div>", "height: 100%"},
        {"<div class='a'></div>", "height: 90vh"},
        {"<div class='a'></div>", "position: absolute; top: 0; width: 100%; height: 100%"},
        {"<div class='a'><h1 style='display: none'>Part one</h1></div>", "height: 300px"},
        {"<h1 style='display: none'>Part one</h1><div><div class='a'></div></div>", "height: 300px"},
    };
    // No page here has visible text, yet it must not be dropped as empty. Nor may a box of 3000
    // pixels, five times the height of the screen, spread over further pages.
    for (const auto& [body, size] : pages) {
        image.fill(White);
        draw(body, ".a {" + rule + size + "}");
        EXPECT_GT(areaOf(Red).height(), 150) << body << size;
        EXPECT_EQ(layout->getPageCount(), 1) << body << size;
    }
    image.fill(White);
    draw("", "body {" + rule + "}");
    // The background of the body covers the margins too, unlike that of a box inside it.
    EXPECT_EQ(areaOf(Red), QRect(0, 0, 400, 600));
    // Of the 560 pixels between the margins, the line of text leaves less than the 550 that the
    // box needs, so the box moves to a second page instead of being squeezed in.
    draw("<p>text</p><div class='a'></div>", ".a {height: 550px; " + rule + "}");
    EXPECT_EQ(layout->getPageCount(), 2); // where it has room
}

// The view box starts at 10, 10 and the group is moved by as much, so the rectangle fills the
// upper half of a square: twice as wide as high. The drawing also names itself as a picture, which
// must not lead to endless nesting.
TEST_F(PageDrawing, ShowsDrawingsAsPictures) {
    folder.write("a.svg",
                 "<?xml version='1.0'?><!-- a --><svg xmlns='http://www.w3.org/2000/svg' "
                 "viewBox='10 10 30 30'><g transform='translate(10 10)'><rect width='30' height='15' "
                 "fill='red'/></g><image href='a.svg' width='30' height='30'/></svg>");
    draw("<p><img src='a.svg' style='width: 300px'/></p>");
    const QRect area = areaOf(Red);
    EXPECT_GT(area.width(), 90);
    EXPECT_NEAR(area.height(), area.width() / 2, 2);
}

// The view box is 100 by 300 with a negative origin and mixed separators. The red square takes its
// top third, from y = -50 to 50, and the word at y = 100 lies in the next third, where the
// translated area looks for ink.
TEST_F(PageDrawing, ShowsDrawingsInTheirShape) {
    folder.write("a.svg", "<svg viewBox='-50,-50 100,300'><rect x='-50' y='-50' width='100' height='100' "
                          "fill='red'/><text x='-40' y='100'>ink</text></svg>");
    draw("<p><img src='a.svg' style='width: 100px'/></p>");
    const QRect area = areaOf(Red);
    EXPECT_NEAR(area.height(), area.width(), 2);
    EXPECT_TRUE(hasInk(area.translated(0, area.height())));
}

TEST_F(PageDrawing, PaintsTheBackgroundOfAWholeDrawing) {
    folder.write("a.svg", "<svg width='100' height='60'><style>svg {background-color: red}</style>"
                          "<text x='20' y='30' font-size='10' fill='blue'>ink</text></svg>");
    draw("<p><img src='a.svg' style='width: 100px'/></p>");
    const QRect area = areaOf(Red);
    // The drawing is 100 by 60, and the colour set for its root has to cover that whole shape, not
    // just the ground behind the word.
    EXPECT_NEAR(area.height(), 0.6 * area.width(), 2);
}

// The red paragraph shows four letters, "a" and "ink", against one blue letter, so it must be more
// than twice as wide. A height below 30 means that the words stand in one line of 20-pixel
// letters, not in a box of the picture's own.
TEST_F(PageDrawing, WritesTheAltTextOfMissingPictures) {
    draw("<p style='color: red'>a<img src='missing.png' alt='ink'/></p><p style='color: blue'>a</p>");
    EXPECT_GT(areaOf(Red).width(), 2 * areaOf(Blue).width());
    EXPECT_LT(areaOf(Red).height(), 30);
    draw("<p><img src='missing.png' alt='ink' style='color: red'/></p>");
    EXPECT_GT(areaOf(Red).width(), 10);
}

// The letters are chosen for their reach: the accent of the capital goes far up and the g goes
// below the baseline. A 2-pixel border is about 2.5 pixels here, so 4 pixels inward from its outer
// edge is already the inside, and the first and last rows there must be bare.
TEST_F(PageDrawing, KeepsAFrameOffTheLetters) {
    draw(
        "<p>a</p><div style='border: 2px solid red'><p style='border: 2px solid blue'>ÉgÉg</p></div><p>a</p>",
        "p { line-height: 1.6 }");
    const QRect outer = areaOf(Red), inner = areaOf(Blue);
    EXPECT_TRUE(outer.contains(inner));
    const QRect inside = inner.adjusted(4, 4, -4, -4);
    EXPECT_FALSE(hasInk({inside.left(), inside.top(), inside.width(), 1}));
    EXPECT_FALSE(hasInk({inside.left(), inside.bottom(), inside.width(), 1}));
}

// Drawing 306 new glyphs at once must give the same picture as meeting them six at a time. The
// loop ends exactly at 306, since 306 is 51 * 6, so its last page has the same text as the first
// drawing.
TEST_F(PageDrawing, DrawsManyNewChineseGlyphsAsItDrawsFew) {
    auto characters = [](int count) {
        std::string text;
        for (int i = 0; i < count; i++)
            text += "&#" + std::to_string(0x4E00 + i) + ";";
        return "<p>" + text + "</p>";
    };
    const std::string css = "p { font-style: italic; text-align: center }";
    draw(characters(306), css);
    // A deep copy is needed here. A plain assignment would share the pixels, and the next fill()
    // would then move the image to memory of its own while bitmap still pointed to the old.
    const QImage together = image.copy();
    // Without the reset the glyphs from the first drawing could be reused, and the loop would not
    // meet them as new.
    render.resetFontEngine();
    for (int count = 6; count <= 306; count += 6) {
        image.fill(White);
        draw(characters(count), css);
    }
    // Guards the comparison below against two pages that are equal because their lower lines are
    // missing from both.
    EXPECT_TRUE(hasInk({20, 400, 360, 40}));
    EXPECT_EQ(image, together);
}

// Each refusal has a result of its own, and the image must stay untouched. The two page numbers
// lie just outside the valid range: -1, and the page count itself, since pages count from 0. A
// layout that ran for counting knows its pages but can't be drawn.
TEST_F(PageDrawing, SaysWhatCannotBeDrawn) {
    EXPECT_EQ(render.drawPage(nullptr, target, {0}), NoReader);
    const BaseReader empty;
    const DocumentLayout nothing(empty);
    EXPECT_EQ(render.drawPage(&nothing, target, {0}), NoPages);
    open("<p>x</p>", "body {background-color: red}");
    EXPECT_EQ(render.drawPage(layout.get(), target, {-1}), NoSuchPage);
    EXPECT_EQ(render.drawPage(layout.get(), target, {layout->getPageCount()}), NoSuchPage);
    DocumentLayout counted(*reader, DocumentLayout::Purpose::Counting);
    counted.run();
    EXPECT_EQ(render.drawPage(&counted, target, {0}), PageNotLaidOut);
    EXPECT_EQ(render.drawPage(layout.get(), {}, {0}), NoTarget);
    // The body is red and its background covers the page up to the edges, so drawing it would take
    // the white from the borders of the image and shrink this area.
    EXPECT_EQ(areaOf(White), image.rect());
}

TEST_F(PageDrawing, PaintsBoxesWithBorders) {
    // 0.2em of 20-pixel letters are 4 pixels, the distance by which the red inside must lie within
    // the blue frame.
    draw("<div><p>x</p></div>", "div {background-color: red; border: 0.2em solid blue; color: red}");
    QRect border = areaOf(Blue), inside = areaOf(Red);
    EXPECT_EQ(border.left(), 20);
    EXPECT_EQ(border.width(), 360);
    EXPECT_EQ(inside, border.adjusted(4, 4, -4, -4));
}

// An inset shadow tints the edge of the box, so pure red begins to the right of x = 20 and the
// margin stays white. The same shadow thrown outward leaves the box red from its first column and
// stains the margin instead.
TEST_F(PageDrawing, KeepsAnInsetShadowInsideItsBox) {
    const std::string box = "div {background-color: red; color: red; box-shadow: 0 0 8px 0 blue";
    draw("<div><p>x</p><p>x</p></div>", box + " inset}");
    const QRect plain = areaOf(Red);
    EXPECT_GT(plain.left(), 20);
    EXPECT_FALSE(hasInk({0, 0, 20, 600}));
    draw("<div><p>x</p><p>x</p></div>", box + "}");
    EXPECT_EQ(areaOf(Red).left(), 20);
    EXPECT_TRUE(hasInk({0, 0, 20, 600}));
}

TEST_F(PageDrawing, ThrowsShadowsAroundBoxesWithoutABackground) {
    draw("<div><p>&#160;</p><p>&#160;</p></div>", "div {box-shadow: 8px 8px 0 blue}");
    EXPECT_GT(areaOf(Blue).right(), 380);
    // A shadow shows around its box and not through it, even though this box has nothing painted
    // over it.
    EXPECT_FALSE(hasInk({30, 24, 300, 30}));
    image.fill(White);
    // The margin of 2em puts the box at 20 + 40 = 60 and makes it 400 - 2 * 60 = 280 wide. Of
    // several shadows the first lies on top, so the blue one, twice as wide as the red, shows as a
    // ring outside it.
    draw("<div><p>&#160;</p><p>&#160;</p></div>",
         "div {margin: 2em; box-shadow: inset 0 0 0 5px cyan, 0 0 0 4px red, 0 0 0 8px blue}");
    const QRect inner = areaOf(Cyan), ring = areaOf(Red);
    EXPECT_EQ(inner, QRect(60, inner.top(), 280, inner.height()));
    EXPECT_EQ(ring, inner.adjusted(-5, -5, 5, 5)); // 4 pixels of the book's, in 20 of the reader's to 16
    EXPECT_EQ(areaOf(Blue), ring.adjusted(-5, -5, 5, 5));
    // The inset of 5 pixels is drawn 6.25 wide, so 7 pixels inward nothing of it may be left.
    EXPECT_FALSE(hasInk(inner.adjusted(7, 7, -7, -7)));
}

TEST_F(PageDrawing, DrawsRulesAsTheirTagsSay) {
    // Lengths grow by 20 / 16: a size of 8 becomes 10, and a width of 160 becomes 200, which ends
    // at x = 380 when aligned right and so starts at 180. 50% is half of the 360 pixels of
    // content. The y of each place is 0 because the test takes it from the drawing.
    const std::tuple<const char*, QRgb, QRect> cases[] = {
        {"color='red' size='8' width='160' align='right'", Red, {180, 0, 200, 10}},
        {"color='#0000ff' size='4' width='50%' align='left'", Blue, {20, 0, 180, 5}},
        {"size='4' noshade='noshade'", 0xFF999999, {20, 0, 360, 5}},
        {"color='red' style='border: none; border-top: 5px solid blue'", Blue, {20, 0, 360, 6}},
    };
    for (const auto& [attributes, colour, place] : cases) {
        image.fill(White);
        draw("<p>&#160;</p><hr " + std::string(attributes) + "/>");
        const QRect line = areaOf(colour);
        EXPECT_EQ(line, place.translated(0, line.top())) << attributes;
    }
    // The last rule names red in an attribute and blue in its style, and the style wins, so no red
    // may be left.
    EXPECT_TRUE(areaOf(Red).isEmpty());

    writePicture("a.png", 8, 8, Red, Red);
    image.fill(White);
    draw("<hr/>",
         "hr {border: none; height: 24px; background-image: url(a.png); background-repeat: no-repeat}");
    // A rule with a background picture and no border shows one tile, and the usual grey line must
    // not appear with it.
    EXPECT_EQ(areaOf(Red).width(), 8);
    EXPECT_TRUE(areaOf(0xFF999999).isEmpty());
    image.fill(White);
    draw("<hr/>", "hr {border: none}");
    EXPECT_TRUE(areaOf(0xFF999999).isEmpty());
}

// A border without a colour takes that of the text, whether it is written in one property or in
// several, and also when it comes from the border attribute of a table.
TEST_F(PageDrawing, BordersHaveTheColourOfTheirText) {
    for (const char* border : {"border: 4px solid", "border-style: solid; border-width: 4px"}) {
        image.fill(White);
        draw("<p>x</p>", std::string("p {color: red; ") + border + "}");
        EXPECT_EQ(areaOf(Red).width(), 360) << border;
    }
    image.fill(White);
    draw("<table border='1'><tr><td>x</td></tr></table>", "table {color: red}");
    EXPECT_GT(areaOf(Red).width(), 300);
    draw("<p>x</p>", "p {background-color: blue; color: white; border: 4px solid}");
    const QRect inside = areaOf(Blue);
    EXPECT_GT(inside.left(), 20);
    // Two pixels left of the blue lies the border, 5 pixels wide here, and it must be white like
    // the text.
    EXPECT_EQ(image.pixel(inside.left() - 2, inside.center().y()), White);
}

// Yellow would glare at night and is darkened, blue is dark enough to stay, and the class
// zq-fixedColor exempts its box. The boxes follow each other down the page, so the untouched
// yellow must lie lower than the darkened one.
TEST_F(PageDrawing, InvertsLightColoursOnADarkPage) {
    style.setColors(0, 0xFFFFFF);
    draw("<div><p>x</p></div><div class='zq-fixedColor'><p>x</p></div><h2>x</h2>",
         "div {background-color: yellow} h2 {background-color: blue}");
    constexpr QRgb yellow = 0xFFFFFF00, darkYellow = 0xFF3A3A00;
    EXPECT_FALSE(areaOf(darkYellow).isEmpty());
    EXPECT_GT(areaOf(yellow).top(), areaOf(darkYellow).top());
    EXPECT_FALSE(areaOf(Blue).isEmpty()) << "suits the night as it is";
}

TEST_F(PageDrawing, ShowsPaleLinesOnADarkPage) {
    constexpr QRgb paper = 0xFF2B2B2B;
    // How much lighter than the paper a line has to be to count as visible. The paper has a grey
    // of 43, so 59 is enough. The rule in #333 has 51, just 8 above the paper, and passes only if
    // it is made lighter.
    constexpr int least = 16;
    style.setColors(0x2B2B2B, 0xA5A5A5);
    for (const char* body :
         {"<hr style='border: 0; border-top: 4px solid #ccc'/>", "<hr style='border: 4px solid #eee'/>",
          "<hr style='border: 0; height: 4px; background: #ddd'/>",
          "<hr style='border: 0; height: 4px; background: #333'/>",
          "<p style='border: 4px solid #ddd'>&#160;</p>",
          "<table style='border: 4px solid #ccc'><tr><td>&#160;</td></tr></table>"}) {
        image.fill(paper);
        draw(body);
        int darkest = 255, lightest = 0;
        // One column through the middle of the page crosses every line that runs over its width.
        for (int y = 0; y < image.height(); y++) {
            darkest = std::min(darkest, qGray(image.pixel(200, y)));
            lightest = std::max(lightest, qGray(image.pixel(200, y)));
        }
        EXPECT_GE(lightest, qGray(paper) + least) << body;
        // Nothing may be darker than the paper: pale boxes and lines are to be toned down, not
        // turned to black holes.
        EXPECT_EQ(darkest, qGray(paper)) << body;
    }
    // Where white lines part pale boxes, dark ones do.
    draw("<p style='background: #ddd; border: 4px solid white'>&#160;</p>");
    EXPECT_FALSE(areaOf(0xFF000000).isEmpty());
}

// These papers are dark enough to be kept at night, so black letters on them must turn white, and
// white ones must stay. The size of 60 pixels gives the letter a stem wide enough for pixels of
// pure white.
TEST_F(PageDrawing, KeepsWordsReadableOnAnyColourAtNight) {
    style.setColors(0, 0xFFFFFF);
    for (const auto& [paper, atNight] :
         {std::pair{"#555555", 0xFF555555}, {"#0066cc", 0xFF0066CC}, {"red", Red}})
        for (const char* text : {"black", "#ffffff"}) {
            image.fill(0xFF000000);
            draw("<p>I</p>", std::string("p {font-size: 60px; color: ") + text + "; background: " + paper +
                                 "; box-shadow: 0 0 10px white}");
            const QRect box = areaOf(atNight);
            ASSERT_FALSE(box.isEmpty()) << paper;
            EXPECT_FALSE(areaOf(White).isEmpty()) << text << paper;
            // Two pixels above the box lies its white shadow, which must not glow on the black
            // page.
            EXPECT_LT(qGray(image.pixel(box.center().x(), box.top() - 2)), 20) << paper;
        }
}

TEST_F(PageDrawing, GivesLettersTheCaseOfTheirStyle) {
    // Each case pairs a text that the rule changes with the same text already written as it should
    // look. The sharp s stays, a sigma at the end of a word takes its final form but one alone
    // doesn't, and a word goes on through tags, apostrophes, soft hyphens and combining accents.
    // Digits are no letters to raise or shrink. Small capitals are capitals at 0.8em, and what was
    // a capital before keeps its size.
    const std::pair<const char*, std::pair<const char*, const char*>> cases[] = {
        {"uppercase", {"Stra\u00DFe, <i>\u00E9t\u00E9</i>", "STRA\u00DFE, <i>\u00C9T\u00C9</i>"}},
        {"lowercase", {"The END", "the end"}},
        {"lowercase",
         {"\u03A3\u039F\u03A3 \u03A3, \u039F\u03A3.", "\u03C3\u03BF\u03C2 \u03C3, \u03BF\u03C2."}},
        {"capitalize",
         {"a man\u2019s <i>old</i>er (best) 2nd end", "A Man\u2019s <i>Old</i>er (Best) 2nd End"}},
        {"capitalize", {"a</p><p>soft\u00ADly re\u0301sum", "A</p><p>Soft\u00ADly Re\u0301sum"}},
        {"none; font-variant: small-caps", {"The 2nd", "T<b>HE</b> 2<b>ND</b>"}},
        {"uppercase; font-variant: small-caps", {"The", "THE"}},
        {"none; font-variant-caps: small-caps", {"The", "T<b>HE</b>"}},
        {"none; font: small-caps 1em serif", {"The", "T<b>HE</b>"}},
        {"none", {"The end", "The end"}}};
    for (const auto& [rule, texts] : cases) {
        image.fill(White);
        draw("<p>" + std::string(texts.second) + "</p>", "b {font-weight: normal; font-size: 0.8em}");
        const QImage expected = image.copy();
        image.fill(White);
        // The rule is pasted in unchanged, so a case can add declarations of its own after a
        // semicolon.
        draw("<p>" + std::string(texts.first) + "</p>", "p {text-transform: " + std::string(rule) + "}");
        EXPECT_EQ(image, expected) << rule;
    }
}

// Black on a black page has to be turned, but no further than the grey that the reader chose for
// the text, here 0x808080. The border takes that grey too.
TEST_F(PageDrawing, OutshinesNoTextOnADarkPage) {
    style.setColors(0, 0x808080);
    image.fill(0xFF000000);
    draw("<p>x</p>", "p {color: black; border: 4px solid black}");
    EXPECT_TRUE(areaOf(White).isEmpty());
    EXPECT_GT(areaOf(0xFF808080).width(), 300);
}

TEST_F(PageDrawing, ShowsOldFontTags) {
    // The first colour lacks its hash sign and must be understood all the same. The sizes are one
    // absolute and one relative to the text around it.
    draw("<p><font color='ff0000' size='7'>x</font><font color='#00f' size='-2'>x</font></p>");
    EXPECT_GT(areaOf(Red).height(), 2 * areaOf(Blue).height());
    EXPECT_FALSE(areaOf(Blue).isEmpty());
}

TEST_F(PageDrawing, ShowsADrawingsWordsInIt) {
    // The rectangle spans x = 100 to 160, and the word is anchored by its middle at 130, so their
    // centres must agree. The rectangle itself is defined elsewhere and takes its colour from the
    // use tag.
    draw("<p>x</p><svg width='200' height='100' viewBox='0 0 200 100'><defs><rect id='r' width='60' "
         "height='60'/>"
         "</defs><use href='#r' x='100' fill='red'/><text x='130' y='40' text-anchor='middle' font-size='20' "
         "fill='blue'>II</text></svg><p>x</p>");
    const QRect red = areaOf(Red), blue = areaOf(Blue);
    EXPECT_NEAR(red.width(), 60, 1);
    EXPECT_TRUE(red.contains(blue));
    EXPECT_NEAR(blue.center().x(), red.center().x(), 3);
    // As large as the room lets it be.
    image.fill(White);
    // 720 pixels have to fit into 360, so everything is halved, the words along with the shapes:
    // the rectangle is 50 wide and the letters have a size of 20.
    draw("<svg width='720' height='360' viewBox='0 0 720 360'><rect width='100' height='100' fill='red'/>"
         "<text x='0' y='50' font-size='40' fill='blue'>I</text></svg>");
    EXPECT_NEAR(areaOf(Red).width(), 50, 2);
    EXPECT_LT(areaOf(Blue).height(), 20);
}

// The word starts at the origin, which the transform moves to 100, 100. Turned by 90 degrees it
// runs down from there, so its old width becomes its height, and scaled by 2 it becomes twice as
// wide.
TEST_F(PageDrawing, TurnsAndStretchesWordsAsTheDrawingDoes) {
    const auto areaOfWord = [this](const std::string& transform) {
        image.fill(White);
        draw("<svg width='200' height='200' viewBox='0 0 200 200'><rect width='10' height='10'/><text x='0' "
             "y='0' "
             "font-size='20' fill='blue' transform='translate(100 100) " +
             transform + "'>IIIII</text></svg>");
        return areaOf(Blue);
    };
    const QRect plain = areaOfWord(""), turned = areaOfWord("rotate(90)"), doubled = areaOfWord("scale(2)");
    EXPECT_GT(plain.width(), 2 * plain.height());
    EXPECT_NEAR(turned.height(), plain.width(), 2);
    EXPECT_NEAR(turned.left(), plain.left(), 6);
    EXPECT_NEAR(doubled.width(), 2 * plain.width(), 6);
}

TEST_F(PageDrawing, PaintsGradientsFromColourToColour) {
    // Below 10% the box is plain red and above 90% plain blue. Its middle is 20 + 360 / 2 = 200,
    // where both colours have an equal share, about 0x80.
    draw("<div><p>&#160;</p></div>", "div {background: linear-gradient(to right, red 10%, blue 90%)}");
    EXPECT_LT(areaOf(Red).right(), areaOf(Blue).left());
    EXPECT_NEAR(qRed(image.pixel(200, areaOf(Red).center().y())), 0x80, 4);
}

// The second gradient takes its stops from the first by reference and lies between x = 100 and 200
// of the drawing. Pure red therefore covers the first 10 pixels, and 80 pixels of mixture follow
// before pure blue. The rule that picks it stands in the sheet of the page, not in the drawing.
TEST_F(PageDrawing, PaintsTheGradientsOfDrawings) {
    const std::string stops =
        "<stop offset='10%' style='stop-color: red'/><stop offset='.9' stop-color='blue'/>";
    draw("<svg width='200' height='100'><defs><linearGradient id='a'>" + stops +
             "</linearGradient><linearGradient id='b' href='#a' gradientUnits='userSpaceOnUse' x1='100' "
             "x2='200'/>"
             "</defs><rect x='100' width='100' height='50' class='c'/></svg>",
         ".c {fill: url(#b)}");
    EXPECT_NEAR(areaOf(Red).width(), 10, 2);
    EXPECT_NEAR(areaOf(Blue).left() - areaOf(Red).right(), 80, 4);
    image.fill(White);
    // Red reaches a tenth of the radius of 50, a spot about 10 wide, and blue is the outer ring,
    // whose box spans nearly the whole circle. Both share one centre.
    draw("<svg width='100' height='100'><radialGradient id='a' cx='.5' cy='.5' r='.5'>" + stops +
         "</radialGradient><circle cx='50' cy='50' r='50' fill='url(#a)'/></svg>");
    EXPECT_NEAR(areaOf(Red).center().x(), areaOf(Blue).center().x(), 1);
    EXPECT_LT(areaOf(Red).width(), 14);
    EXPECT_GT(areaOf(Blue).width(), 90);
}

TEST_F(PageDrawing, PaintsGradientsOnOutlinesAndWords) {
    // Without units of its own the gradient spans the shape that it paints. The outline 100 pixels
    // wide has red up to 20 and blue from 80, so a clear gap must lie between them, and the words
    // must share one gradient instead of starting anew with each letter.
    const std::string gradient =
        "<linearGradient id='a'><stop offset='.2' stop-color='red'/><stop offset='.8' stop-color='blue'/>"
        "</linearGradient>";
    for (const std::string shape :
         {"<rect x='10' y='10' width='100' height='50' fill='none' stroke='url(#a)' "
          "stroke-width='8'/>",
          "<rect width='1' height='1' fill='none'/><text x='10' y='50' "
          "font-size='50' fill='url(#a)'>IIIIIIII</text>",
          "<text x='10' y='50' font-size='50' fill='none' stroke='url(#a)' "
          "stroke-width='4'>IIIIIIII</text>"}) {
        image.fill(White);
        draw("<svg width='200' height='100' viewBox='0 0 200 100'>" + gradient + shape + "</svg>");
        const QRect red = areaOf(Red), blue = areaOf(Blue);
        EXPECT_GT(red.height(), 20) << shape;
        EXPECT_GT(blue.height(), 20) << shape;
        EXPECT_LT(red.right() + 20, blue.left()) << shape;
    }
}

// Two points of each drawing: one that has ink, and one that has none.
TEST_F(PageDrawing, PaintsDrawingsAsTheySay) {
    // Both points are in the units of the drawing, which equal pixels here because its size and
    // its view box are both 100 by 100.
    struct Case {
        const char* shapes;
        QPoint inked, bare;
    };
    // The bare point lies where a misread attribute would leave ink. Dashes of 20 and 10 leave x =
    // 25 empty, but with an offset of 15 the gap runs from 5 to 15. The square cap reaches back
    // from 20 to 10 and up to y = 40, so y = 38 is free. The bevel cuts off 11, 11, which a
    // pointed corner would fill. The marker grows with the line, 4 * 5 = 20, and turns with it, so
    // it covers x = 40 to 60 below y = 50.
    const Case cases[] = {
        {"<path fill-rule='evenodd' d='M0 0H90V90H0ZM30 30H60V60H30Z'/>", {10, 10}, {45, 45}},
        {"<g style='fill-rule: evenodd'><path d='M0 0H90V90H0ZM30 30H60V60H30Z'/></g>", {10, 10}, {45, 45}},
        {"<path d='M0 50H90' stroke='red' stroke-width='8' stroke-dasharray='20, 10'/>", {10, 50}, {25, 50}},
        {"<path d='M0 50H90' stroke='red' stroke-width='8' stroke-dasharray='20 10' stroke-dashoffset='15'/>",
         {20, 50},
         {10, 50}},
        {"<path d='M20 50H70' stroke='red' stroke-width='20' stroke-linecap='square'/>", {12, 42}, {12, 38}},
        {"<path d='M20 80V20H80' fill='none' stroke='red' stroke-width='20' stroke-linejoin='bevel'/>",
         {20, 50},
         {11, 11}},
        {"<rect width='90' height='90' rx='30'/>", {30, 2}, {4, 4}},
        {"<rect width='90' height='40' ry='99'/>", {45, 2}, {4, 4}},
        {"<defs><clipPath id='c'><rect width='50' height='50'/></clipPath></defs>"
         "<g clip-path='url(#c)' transform='translate(20)'><rect width='70' height='90'/></g>",
         {65, 45},
         {75, 45}},
        {"<rect width='90' height='90' style='clip-path: url(#c)'/><clipPath id='c'><use href='#d' x='40'/>"
         "</clipPath><defs><circle id='d' r='40' cy='40'/></defs>",
         {40, 40},
         {5, 5}},
        {"<clipPath id='c' clipPathUnits='objectBoundingBox'><rect width='.5' height='1'/></clipPath>"
         "<rect x='20' width='60' height='60' clip-path='url(#c)'/>",
         {45, 30},
         {55, 30}},
        {"<svg x='50' y='50' width='40' height='40' viewBox='0 0 10 10'><rect width='10' height='10'/></svg>",
         {85, 85},
         {20, 20}},
        {"<symbol id='s' viewBox='0 0 9 9'><rect width='9' height='9'/></symbol>"
         "<use href='#s' x='20' width='60' height='60'/>",
         {75, 55},
         {10, 10}},
        {"<marker id='m' markerWidth='4' markerHeight='4' refY='2' orient='auto'><rect width='4' height='4'/>"
         "</marker><path d='M50 10V50' stroke='red' stroke-width='5' marker-end='url(#m)'/>",
         {42, 60},
         {42, 40}},
        {"<g color='white'><rect width='50' height='90' fill='currentColor'/></g><rect y='90' width='9' "
         "height='9'/>",
         {5, 95},
         {5, 50}},
        {"<rect width='50%' height='1in'/>", {45, 90}, {55, 50}},
        {"<pattern id='p' width='20' height='20' patternUnits='userSpaceOnUse'><rect width='10' height='20'/>"
         "</pattern><rect width='90' height='90' fill='url(#p)'/>",
         {45, 45},
         {55, 45}},
        {"<rect y='90' width='9' height='9'/><switch><foreignObject><p>HHHHHH</p></foreignObject>"
         "<text x='50' y='60' font-size='20'>H</text></switch>",
         {53, 50},
         {5, 5}},
    };
    for (const Case& drawing : cases) {
        image.fill(White);
        draw("<svg width='100' height='100' viewBox='0 0 100 100'>" + std::string(drawing.shapes) + "</svg>");
        // The drawing is the first element of the line, so its place gives the corner from which
        // the points are counted.
        const QPoint corner(static_cast<int>(placeOf(0).left), static_cast<int>(placeOf(0).top));
        EXPECT_NE(image.pixel(corner + drawing.inked), White) << drawing.shapes;
        EXPECT_EQ(image.pixel(corner + drawing.bare), White) << drawing.shapes;
    }
}

TEST_F(PageDrawing, PicturesInDrawingsKeepTheirShape) {
    // The picture is twice as wide as high. In a square of 80 it stays 80 by 40 unless the drawing
    // asks for stretching. With "slice" it fills the square and what hangs over is cut off. A
    // height of 30 alone gives a width of 60.
    writePicture("wide.png", 40, 20, Red, Red);
    const std::pair<const char*, QSize> cases[] = {
        {"width='80' height='80'", {80, 40}},
        {"width='80' height='80' preserveAspectRatio='none'", {80, 80}},
        {"width='60' height='60' preserveAspectRatio='xMinYMin slice'", {60, 60}},
        {"height='30'", {60, 30}},
    };
    for (const auto& [measures, size] : cases) {
        image.fill(White);
        draw("<svg width='100' height='100' viewBox='0 0 100 100'><rect width='1' height='1'/><image "
             "href='wide.png' " +
             std::string(measures) + "/></svg>");
        EXPECT_EQ(areaOf(Red).size(), size) << measures;
    }
}

TEST_F(PageDrawing, DrawingsFillTheirMeasures) {
    // The view box has the ratio 2 to 1, which supplies a missing measure: a width of 200 gives a
    // height of 100, and 5em of 20 pixels are 100 high and so 200 wide. 100% means the 360 pixels
    // of content. Without measures the view box itself is the size, 10 by 5.
    const std::pair<const char*, QSize> cases[] = {
        {"width='200'", {200, 100}},
        {"width='1in' height='1in' preserveAspectRatio='none'", {96, 96}},
        {"style='height: 5em'", {200, 100}},
        {"width='100%' height='100%'", {360, 180}},
        {"", {10, 5}},
    };
    for (const auto& [measures, size] : cases) {
        image.fill(White);
        draw("<svg viewBox='0 0 10 5' " + std::string(measures) +
             "><rect width='10' height='5' fill='red'/></svg>");
        EXPECT_EQ(areaOf(Red).size(), size) << measures;
    }
}

TEST_F(PageDrawing, PaintsRowsOfTablesBehindTheirCells) {
    // The rule for blue matches cells of the type td, which only the last row has, so the two rows
    // of the head show the red behind them. Red that belonged to one row alone would be about as
    // high as the blue.
    draw("<table "
         "width='100%'><thead><tr><th>a</th><th>b</th></tr><tr><th>c</th><th>d</th></tr></thead>"
         "<tr><td>a</td><td>b</td></tr></table>",
         "thead {background: red} tr td {background: blue}");
    EXPECT_GT(areaOf(Red).width(), 200);
    EXPECT_GT(areaOf(Red).height(), 1.5 * areaOf(Blue).height()) << "behind all rows of the head";
    EXPECT_LT(areaOf(Red).bottom(), areaOf(Blue).top());
}

// A shape without a fill is black and would vanish on a black page, so white is expected in its
// place.
TEST_F(PageDrawing, TurnsDrawingsOnADarkPage) {
    style.setColors(0, 0xFFFFFF);
    image.fill(0xFF000000);
    draw("<svg width='200' height='100'><rect width='50' height='50'/></svg>");
    EXPECT_NEAR(areaOf(White).width(), 50, 1);
}

TEST_F(PageDrawing, ShowsEveryCharacterWhereItWasLaid) {
    // The last character lies outside the basic plane of Unicode and takes two units in UTF-16,
    // but must count as one element.
    draw("<p>a汉𠮷</p>", "body {color: blue}");
    for (int i = 0; i < 3; i++) {
        const Rect place = placeOf(i);
        // Letters rise above the top of their place, so the search begins 17 pixels higher and
        // ends just below it.
        EXPECT_TRUE(hasInk({static_cast<int>(place.left), static_cast<int>(place.top) - 17,
                            static_cast<int>(place.width()), 20}))
            << i;
    }
}

TEST_F(PageDrawing, ShowsEmojiInTheirColours) {
    // The indent is zero and the sign is wider than a letter of 20 pixels: the next element must
    // start 25 pixels on. A point near its middle must be clearly red, not the black of the text.
    draw("<p>🟥a</p>", "p {text-indent: 0}");
    const Rect place = placeOf(0);
    EXPECT_NEAR(placeOf(1).left - place.left, 25, 1);
    const QColor middle = image.pixel(static_cast<int>(place.left + 12), static_cast<int>(place.bottom) - 8);
    EXPECT_GT(middle.red(), 150);
    EXPECT_LT(middle.green(), 100);
}

// A colour mark, a key, a letter with an accent of its own.
TEST_F(PageDrawing, ShowsJoinedCharactersAsOne) {
    // Joined signs still count singly: the heart is 0 with its selector at 1, the first a is 2,
    // the key takes 3 to 5, and b is 6. The a with its accent is 7 and 8. The distances from 0 to
    // 2 and from 3 to 6 are therefore each the width of one sign, and the accent at 8 has no
    // width.
    draw("<p>❤️a1️⃣ba\u0308b</p>");
    EXPECT_NEAR(placeOf(2).left - placeOf(0).left, 25, 1);
    EXPECT_NEAR(placeOf(6).left - placeOf(3).left, 25, 1);
    EXPECT_EQ(placeOf(8).width(), 0);
    const Rect heart = placeOf(0), key = placeOf(3);
    const QColor red = image.pixel(static_cast<int>(heart.left + 12), static_cast<int>(heart.bottom) - 8);
    EXPECT_GT(red.red(), 2 * red.green());
    const QColor blue = image.pixel(static_cast<int>(key.left + 5), static_cast<int>(key.bottom) - 8);
    EXPECT_GT(blue.blue(), blue.red() + 20);
    const QImage composed = image.copy();
    image.fill(White);
    // The same text with the accented letter as a single character must give the same pixels.
    draw("<p>❤️a1️⃣b\u00E4b</p>");
    EXPECT_EQ(image, composed);
}

TEST_F(PageDrawing, UnderlinesBelowTheBaseline) {
    draw("<p>aaa <u>aaaa</u></p>", "u {text-decoration: underline; color: red}");
    // Elements 0 to 2 are the plain letters and 3 is the blank, so the underlined ones are 4 to 7.
    // The line lies 0.15 of the letter size below the baseline, 3 pixels here, and must not reach
    // back under the blank.
    int y = static_cast<int>(std::round(placeOf(4).top + 0.15f * 20));
    int x = static_cast<int>(placeOf(4).left);
    EXPECT_EQ(image.pixel(x, y), Red);
    EXPECT_EQ(image.pixel(static_cast<int>(placeOf(7).right) - 1, y), Red);
    EXPECT_EQ(image.pixel(x - 2, y), White);
}

TEST_F(PageDrawing, WavesUnderTitlesOfBooks) {
    draw("<p><u>aaaaaa</u></p>", "u {text-decoration: #777 wavy underline; color: red}");
    const Rect first = placeOf(0), last = placeOf(5);
    // Counts the rows with ink among the eight below the letters. A wave takes up at least four of
    // them, and a straight line no more than two.
    const auto rowsOfInk = [&] {
        int rows = 0;
        for (int y = static_cast<int>(first.bottom) + 1; y < static_cast<int>(first.bottom) + 9; ++y)
            rows +=
                hasInk(QRect(static_cast<int>(first.left), y, static_cast<int>(last.right - first.left), 1));
        return rows;
    };
    EXPECT_GE(rowsOfInk(), 4);
    image.fill(White);
    draw("<p><u>aaaaaa</u></p>", "u {text-decoration: underline; color: red}");
    EXPECT_LE(rowsOfInk(), 2);
}

TEST_F(PageDrawing, MarksEmphasizedLetters) {
    // A comma has no mark.
    for (const auto& [css, above, below] :
         {std::tuple{"-epub-text-emphasis-style: sesame", true, false},
          {"-webkit-text-emphasis: filled dot red; text-emphasis-position: under right", false, true},
          {"text-emphasis: none", false, false}}) {
        image.fill(White);
        draw("<p lang='ja' style=\"" + std::string(css) + "\">一，</p>");
        const Rect letter = placeOf(0), comma = placeOf(1);
        // Looks through a strip of six rows, which starts 25 pixels above the bottom of the place
        // for marks over a letter of 20 pixels, or 3 pixels below it for marks under the letter.
        const auto hasMark = [&](const Rect& place, float top) {
            return hasInk(QRect(int(place.left), int(top), int(place.width()), 6));
        };
        EXPECT_EQ(hasMark(letter, letter.bottom - 25), above) << css;
        EXPECT_EQ(hasMark(letter, letter.bottom + 3), below) << css;
        EXPECT_FALSE(hasMark(comma, comma.bottom - 25)) << css;
    }
}

TEST_F(PageDrawing, RepeatsABackgroundPictureWithoutMirroring) {
    writePicture("tile.png", 8, 8, Red, Blue);
    draw("<div><p>&#160;</p></div>", "div {background-image: url(tile.png); background-repeat: repeat}");
    QRect area = areaOf(Red) | areaOf(Blue);
    // The tile is red on its left and blue on its right. If every second tile were mirrored, the
    // one at x = 8 would begin with blue.
    for (int x = 0; x < 32; x += 8) {
        EXPECT_EQ(image.pixel(area.left() + x, area.top()), Red);
        EXPECT_EQ(image.pixel(area.left() + x + 7, area.top()), Blue);
    }
}

// The middle tile is centred and the others go out from it both ways. On either side 160 pixels
// remain, exactly four tiles of 40, so the left edge begins with a whole tile and is red.
TEST_F(PageDrawing, RepeatsABackgroundPictureToBothSidesOfItsPlace) {
    writePicture("tile.png", 40, 8, Red, Blue);
    for (const std::string place : {"center", "50% 0"}) {
        image.fill(White);
        draw("<div><p>&#160;</p></div>", "div {background: url(tile.png) repeat-x " + place + "}");
        const QRect area = areaOf(Red) | areaOf(Blue);
        EXPECT_EQ(area.width(), 360);
        EXPECT_EQ(areaOf(Red).height(), 8);
        EXPECT_EQ(image.pixel(area.center().x() - 5, area.center().y()), Red) << "the left half of a tile";
        EXPECT_EQ(image.pixel(area.center().x() + 5, area.center().y()), Blue);
        EXPECT_EQ(image.pixel(area.left(), area.center().y()), Red);
    }
}

TEST_F(PageDrawing, GivesBackgroundPicturesTheSizeThatTheSheetSays) {
    writePicture("a.png", 40, 40, Red, Red);
    const struct {
        std::string css;
        // Least sizes, checked with a pixel of tolerance. The paragraph is higher than its padding
        // of 200 because of its line, and lengths in pixels may grow with the reader's letters,
        // for which the factor of 1.3 leaves room.
        QSize expected;
    } cases[] = {{"100% 100%", {360, 200}}, {"50% 50px", {180, 50}}, {"80px", {80, 80}}};
    for (const auto& [size, expected] : cases) {
        image.fill(White);
        draw("<p>x</p>",
             "p {font-size: 16px; padding: 0 0 200px; color: red; background: url(a.png) no-repeat; "
             "background-size: " +
                 size + "}");
        const QSize shown = areaOf(Red).size();
        EXPECT_GE(shown.width(), expected.width() - 1) << size;
        EXPECT_GE(shown.height(), expected.height() - 1) << size;
        EXPECT_LE(shown.width(), expected.width() * 1.3) << size;
    }
}

// A light picture that covers the ground of the text needs dark letters at night, and one that
// leaves the text on the bare page needs light ones. The first three sheets cover it; a single
// tile of 40 by 60 or a strip down the left edge doesn't.
TEST_F(PageDrawing, KeepsTheTextDarkOnPapersAtNight) {
    writePicture("paper.png", 40, 60, White, White);
    style.setColors(0x101010, 0xC0C0C0);
    const struct {
        std::string css;
        bool isCovered;
    } cases[] = {{"body {background: url(paper.png) no-repeat; background-size: 100% 100%}", true},
                 {"body {background: url(paper.png)}", true},
                 {"div {background: url(paper.png) no-repeat center / cover}", true},
                 {"div {background: url(paper.png) no-repeat}", false},
                 {"div {background: url(paper.png) repeat-y; padding-left: 50px}", false}};
    for (const auto& [css, isCovered] : cases) {
        image.fill(0xFF101010);
        draw("<div><p>&#8195;&#8195;&#8195;&#8195;一一一一一一</p><p>一</p><p>一</p></div>", css);
        int darkest = 255, lightest = 0;
        // The window lies beyond the blanks at the start of the line, away from the left edge that
        // the uncovered cases do paint. Light and dark must both occur in it, whichever of them is
        // the letter.
        for (int x = 200; x < 300; ++x)
            for (int y = 25; y < 45; ++y) {
                darkest = std::min(darkest, qGreen(image.pixel(x, y)));
                lightest = std::max(lightest, qGreen(image.pixel(x, y)));
            }
        EXPECT_GT(lightest - darkest, 100) << css;
        // This point lies above the stroke of the letter, so it shows the ground.
        EXPECT_EQ(qGreen(image.pixel(210, 22)) > 100, isCovered) << css;
    }
}

TEST_F(PageDrawing, LaysThePictureOfAFixedPageUnderItsTexts) {
    writePicture("half.png", 200, 100, Red, Blue);
    for (const bool isNight : {false, true}) {
        if (isNight) style.setColors(0x101010, 0xC0C0C0);
        // In the middle of the screen, twice as large.
        drawFixed("<p class='b' style='left:0;top:0'>x</p>", 200, 100,
                  "body {background: url(half.png) no-repeat}");
        const QRect shown = areaOf(Blue);
        EXPECT_NEAR(shown.left(), 200, 2) << isNight;
        EXPECT_NEAR(shown.top(), 200, 2) << isNight;
        EXPECT_NEAR(shown.height(), 200, 2) << isNight;
    }
}

TEST_F(PageDrawing, CoversNoPictureWithTheDrawingOnIt) {
    writePicture("a.png", 40, 60, Red, Red);
    style.setColors(0x101010, 0xC0C0C0);
    // The drawing lies over the whole picture but holds just a small picture in its corner. If it
    // got a ground of its own at night, the red in the middle of the page would be hidden.
    drawFixed("<img class='b' src='a.png' style='left:0;top:0;width:400px;height:600px'/>"
              "<svg class='b' style='left:0;top:0' width='400' height='600' viewBox='0 0 400 600'>"
              "<image width='20' height='20' xlink:href='a.png'/></svg>");
    EXPECT_EQ(image.pixel(200, 300), Red);
}

TEST_F(PageDrawing, LeavesNoTextInTheColourOfItsPaper) {
    writePicture("a.png", 40, 20, Blue, Blue);
    const std::string word = "<p class='t'>一一一</p>";
    const std::string onPicture = "<div class='r'><img src='a.png'/>" + word + "</div>";
    // The cases would leave the words unreadable if followed to the letter. Transparent words take
    // the first colour of their gradient, white ones beside a picture on white paper turn black
    // but stay white where their box is red, and words that an animation would fade in are shown
    // at once.
    const struct {
        std::string body, css;
        QRgb expected; // the letters' colour
    } cases[] = {
        {word, "html {background: #000; color: red}", Red},
        {word, ".t {background: linear-gradient(red, #fff); background-clip: text; color: transparent}", Red},
        {onPicture, ".r {position: relative} .t {position: absolute; top: 5px; color: #fff}", 0xFF000000},
        {onPicture, ".r {position: relative; background: red} .t {position: absolute; top: 5px; color: #fff}",
         White},
        {"<div class='r'><img src='a.png'/><p>一一一</p></div>",
         ".r {position: relative} img {position: absolute; top: 0; z-index: -1} p {color: #fff}", 0xFF000000},
        {word, "@keyframes in {from {opacity: 0}} .t {color: red; opacity: 0; animation: .5s in}", Red},
    };
    for (const auto& [body, css, expected] : cases) {
        image.fill(White);
        draw(body, css);
        EXPECT_FALSE(areaOf(expected).isEmpty()) << css;
    }
}

TEST_F(PageDrawing, CutsRoundCornersOffPictures) {
    writePicture("a.png", 100, 100, Red, Red);
    draw("<p><img src='a.png' style='border-radius: 50%'/></p>");
    const QRect place = areaOf(Red);
    EXPECT_GT(place.width(), 50);
    // The corner of the box around the circle lies outside the circle, so the paper must show
    // there.
    EXPECT_EQ(image.pixel(place.topLeft()), White);
    EXPECT_EQ(image.pixel(place.center()), Red);
}

TEST_F(PageDrawing, FramesLargePicturesOnly) {
    writePicture("large.png", 600, 500, Red, Red);
    writePicture("small.png", 100, 100, Red, Red);
    // Looks 3 pixels to the left of the red, where a frame would stand. The first test keeps a
    // picture that is missing altogether from passing as framed.
    auto isFramed = [&] {
        QRect picture = areaOf(Red);
        return !picture.isEmpty() && image.pixel(picture.left() - 3, picture.center().y()) != White;
    };
    draw("<p><img src='large.png'/></p>");
    EXPECT_TRUE(isFramed());
    image.fill(White);
    // This class marks a picture that gets no frame however large it is.
    draw("<p><img class='signImg' src='large.png'/></p>");
    EXPECT_FALSE(isFramed());
    image.fill(White);
    draw("<p><img src='small.png'/></p>");
    EXPECT_FALSE(isFramed());
    // Whatever the screen's pixels.
    writePicture("low.png", 150, 150, Red, Red);
    writePicture("high.png", 220, 210, Red, Red);
    style.setPictureScale(1.5);
    for (const auto& [name, framed] : {std::pair{"low.png", false}, {"high.png", true}}) {
        image.fill(White);
        draw("<p style='text-align: left'><img src='" + std::string(name) + "'/></p>");
        EXPECT_EQ(isFramed(), framed) << name;
    }
}

TEST_F(PageDrawing, ShowsThePartOfAPictureThatTheBookNames) {
    writePicture("halves.png", 100, 100, Red, Blue);
    // The two pairs are the upper left and the lower right corner of the part, so x = 50 to 100
    // leaves the blue half, 50 by 100.
    draw("<p style='text-align: left'><img src='halves.png' cut='50,0;100,100'/></p>");
    EXPECT_TRUE(areaOf(Red).isEmpty());
    EXPECT_EQ(areaOf(Blue).size(), QSize(50, 100));
}

TEST_F(PageDrawing, ShowsQuotationMarks) {
    draw("<p>“a”b</p>");
    const QImage written = image.copy();
    image.fill(White);
    draw("<p><q>a</q>b</p>");
    EXPECT_TRUE(image == written);
}

// A fraction is written with a slash, and a denominator of several parts needs brackets, so the
// result must equal the same formula typed as plain text. The sheet gives zq-raised the look of
// sup, for otherwise the exponents would differ.
TEST_F(PageDrawing, ShowsAFormulaAsWrittenInOneLine) {
    const std::string css = "sup, zq-raised {font-size: 0.7em; vertical-align: super}";
    draw("<p>x/(1+y<sup>2</sup>)z</p>", css);
    const QImage written = image.copy();
    image.fill(White);
    draw(
        "<p><math><mfrac><mi>x</mi><mrow><mn>1</mn><mo>+</mo><msup><mi>y</mi><mn>2</mn></msup></mrow></mfrac>"
        "</math>z</p>",
        css);
    EXPECT_TRUE(image == written); // the last bracket, too, stands on the line again
}

TEST_F(PageDrawing, HidesWhatIsInvisible) {
    // Neither ink, background nor border may show, but the paragraph keeps its room, so the next
    // one still starts in the second line.
    draw("<p style='visibility: hidden; background: red; border: 1px solid'>ink</p><p>一</p>");
    EXPECT_FALSE(hasInk({0, 0, 400, 45}));
    EXPECT_TRUE(hasInk({0, 50, 400, 40}));
    // A visible part inside a hidden one shows and stays where it was: the first 50 pixels are
    // empty, and the red word follows.
    draw("<p style='visibility: hidden'>ink <b style='visibility: visible; color: red'>ink</b></p>");
    EXPECT_FALSE(hasInk({0, 0, 50, 50}));
    EXPECT_TRUE(hasInk({50, 0, 50, 50}));
}

TEST_F(PageDrawing, FitsAFixedPageIntoTheScreen) {
    open("<div><p>x</p></div>", "div {background-color: red; color: red}");
    // Set on the reader after the book is open, so the page has to be laid out once more. The
    // factor is 400 / 200 = 2, and the page reaches x = 0 because the reader's margins don't apply
    // to it.
    reader->setRendition(1, 0);
    reader->setContentSize(200, 150);
    layOut();
    ASSERT_EQ(render.drawPage(layout.get(), target, {0}), PageDrawn);
    QRect page = areaOf(Red);
    EXPECT_EQ(page.left(), 0);
    EXPECT_EQ(page.width(), 400);
    EXPECT_GE(page.top(), 150); // the page is 300 high, in the middle
}

TEST_F(PageDrawing, FixedPagesWithoutASizeAreAsLargeAsTheirPicture) {
    writePicture("a.png", 40, 30, Red, Red);
    // Whatever size the tag gives, the picture of 40 by 30 makes the page, which is enlarged ten
    // times to 400 by 300 and leaves 150 above it.
    for (const std::string size : {"", "width='20' height='15'", "style='width: 80px'"}) {
        drawFixed("<div><img src='a.png' " + size + "/></div>", 0, 0);
        EXPECT_EQ(areaOf(Red).size(), QSize(400, 300)) << size;
        EXPECT_EQ(areaOf(Red).top(), 150) << size;
    }
    writePicture("b.png", 40, 30, Blue, Blue);
    drawFixed("<div><img src='a.png'/></div><div><img src='b.png'/></div>", 0, 0);
    EXPECT_FALSE(areaOf(Blue).isEmpty());
}

TEST_F(PageDrawing, GivesTheBoxesOfFixedPagesTheirPlaceAndSize) {
    // The screen equals the page, so the numbers are those of CSS. Padding adds to the width
    // unless the box sizing forbids it: 80 + 2 * 5 = 90, and the margin moves the box from 50 to
    // 57. Opposite edges give the size, 400 - 50 - 60 = 290. 10vw are 40 and 10vh are 60. 3rem are
    // 48, so rem counts 16 pixels here and not the reader's 20.
    const struct {
        std::string style;
        QRect expected;
    } cases[] = {
        {"left:50px;top:100px;width:80px;height:90px", {50, 100, 80, 90}},
        {"left:50px;top:100px;width:80px;height:90px;padding:5px;margin:7px", {57, 107, 90, 100}},
        {"left:50px;top:100px;width:80px;height:90px;padding:5px;box-sizing:border-box", {50, 100, 80, 90}},
        {"left:0;right:0;bottom:0;height:50px", {0, 550, 400, 50}},
        {"inset:70px 60px 80px 50px", {50, 70, 290, 450}},
        {"right:20px;top:10px;width:100px;height:30px", {280, 10, 100, 30}},
        {"left:25%;top:10%;width:50%;height:20%", {100, 60, 200, 120}},
        {"left:0;right:0;top:0;width:100px;height:50px;margin:0 auto", {150, 0, 100, 50}},
        {"position:static;width:100px;height:80px", {0, 0, 100, 80}},
        {"left:10vw;top:20vh;width:50vw;height:10vh", {40, 120, 200, 60}},
        {"left:3rem;top:5rem;width:10rem;height:1rem", {48, 80, 160, 16}},
        {"left:calc(50% - 100px);top:calc(10vh + 40px);width:80px;height:50px", {100, 100, 80, 50}},
        {"left:0;top:0;width:80px;height:50px;transform:translate(10vw, 30px)", {40, 30, 80, 50}},
    };
    for (const auto& [boxStyle, expected] : cases)
        for (const std::string text : {"", "x"}) {
            drawFixed("<div class='b' style='background:red;" + boxStyle + "'>" + text + "</div>");
            EXPECT_EQ(areaOf(Red), expected) << boxStyle << text;
        }
}

TEST_F(PageDrawing, PlacesTheWordsOfFixedPagesInTheirBoxes) {
    // The baseline lies 10 pixels, one letter size, below the top of the box. An inner box counts
    // from the edge of the outer one's padding, not from its content: 100 + 10 + 10 = 120. Without
    // a top of its own a box stays where the flow put it, below the 200 pixels before it.
    const struct {
        std::string body;
        Point expected; // the left end of the baseline
    } cases[] = {
        {"<div class='b' style='left:0;right:0;bottom:0;height:50px'>x</div>", {0, 560}},
        {"<div class='b' style='left:100px;top:50px;text-align:center'>x</div>", {100, 60}},
        {"<div class='b' style='left:100px;top:100px;width:200px;height:100px;padding:20px'>"
         "<p class='b' style='left:5px;top:10px'>x</p></div>",
         {105, 120}},
        {"<div style='height:200px'></div><div style='position:relative;height:100px'>"
         "<p class='b' style='left:5px;top:10px'>x</p></div>",
         {5, 220}},
        {"<div style='height:200px'></div><p class='b' style='left:5px'>x</p>", {5, 210}},
    };
    for (const auto& [body, expected] : cases) {
        drawFixed(body);
        const PageLine& line = *layout->getPage(0)->getLine(0);
        const Rect place = line.getPlace(line.getStartElementIndex());
        EXPECT_NEAR(place.left, expected.x, 0.1) << body;
        EXPECT_NEAR(place.bottom, expected.y, 0.1) << body;
    }
}

TEST_F(PageDrawing, LaysHigherBoxesOfFixedPagesOnTop) {
    const std::string box = "<div class='b' style='width:100px;height:100px;left:0;top:0;";
    // The blue box comes later in the page and would cover the red one if the order alone decided.
    drawFixed(box + "z-index:2;background:red'>x</div>" + box + "z-index:1;background:blue'>x</div>");
    EXPECT_TRUE(areaOf(Blue).isEmpty());

    drawFixed("<div style='height:100px;width:100px;background:red'>x</div>" + box +
              "z-index:-1;background:blue'>x</div>");
    EXPECT_TRUE(areaOf(Blue).isEmpty()) << "under the text's box";
}

TEST_F(PageDrawing, HidesOnlyWhatLeavesABoxOfItsOwnSize) {
    const std::string picture = "<img src='a.png' style='width:200px;height:200px'/>";
    writePicture("a.png", 200, 200, Red, Red);
    // On fixed pages a box cuts off what hangs over if it has a size of its own, positioned or
    // not. The body doesn't cut, nor does a box without a size, whose picture is positioned and
    // takes no room in it.
    const struct {
        std::string body;
        QSize shown;
    } fixedPages[] = {
        {"<div>" + picture + "</div>", {200, 200}},
        {"<div class='b' style='width:120px;height:90px;overflow:hidden'>" + picture + "</div>", {120, 90}},
        {"<div style='width:120px;height:90px;overflow:hidden'>" + picture + "</div>", {120, 90}},
        {"<div style='overflow:hidden'><div class='b'>" + picture + "</div></div>", {200, 200}},
    };
    for (const auto& [body, shown] : fixedPages) {
        drawFixed(body, 400, 600, "body {overflow: hidden}");
        EXPECT_EQ(areaOf(Red).size(), shown) << body;
    }

    // On pages that flow boxes grow with the reader's letters, and nobody could scroll to what they hide.
    const std::string text = "<p style='position:relative;left:30px'>gypsy gypsy <i>gypsy</i></p>";
    for (const std::string css : {"body", "div", "p", "body, div, p {line-height: 1} div"}) {
        image.fill(White);
        // The selector is pasted before the rule, so the last case can put a whole rule of its own
        // ahead of it.
        draw("<div>" + text + "</div>", css + " {line-height: 1; height: 10px; overflow: hidden}");
        const QImage hiding = image.copy();
        image.fill(White);
        draw("<div>" + text + "</div>", css + " {line-height: 1; height: 10px}");
        // Equal images prove nothing if both are blank, hence the check for ink.
        EXPECT_TRUE(hiding == image && hasInk({0, 0, 400, 100})) << css;
    }
}

TEST_F(PageDrawing, TellsAndDecodesPictures) {
    std::string path = writePicture("picture.png", 30, 20, Red, Blue);
    // Neither value can be a real size, so a call that wrote nothing would be noticed.
    int width = -1, height = -1;
    render.getImageFileSize(path, &width, &height, false);
    EXPECT_EQ(QSize(width, height), QSize(30, 20));
    // The caller provides the room, one QRgb for each pixel of the size asked for. That is twice
    // the size of the file here, so decoding has to scale as well.
    std::vector<QRgb> pixels(60 * 40);
    render.decodeImageFile(path, 60, 40, pixels.data(), PixelFormat::Argb32, false);
    EXPECT_EQ(pixels.front(), Red);
    EXPECT_EQ(pixels.back(), Blue);
    render.getImageFileSize(folder.path() + "/none.png", &width, &height, false);
    // A file that can't be read gives zeros instead of keeping the size from the call before.
    EXPECT_EQ(QSize(width, height), QSize(0, 0));
}

// The drawing is 200 by 100 with a red square as its left half and the word in its right half. It
// also refers to itself, and must come to an end all the same, both on a page and when decoded
// alone.
TEST_F(PageDrawing, DrawsFilesOfDrawings) {
    const std::string path = folder.write(
        "a.svg", "<svg viewBox='0 0 200 100'><rect width='100' height='100' fill='red'/>"
                 "<image width='200' height='100' href='a.svg'/><text x='120' y='50'>ink</text></svg>");
    draw("<p><img src='a.svg'/></p>");
    const QRect red = areaOf(Red);
    EXPECT_GE(red.width(), 100);
    EXPECT_NEAR(red.width(), red.height(), 1);
    EXPECT_TRUE(hasInk(red.translated(red.width() + 5, 0)));

    std::vector<QRgb> pixels(60 * 30);
    render.decodeImageFile(path, 60, 30, pixels.data(), PixelFormat::Argb32, false);
    EXPECT_EQ(pixels.front(), Red);
    // Where the drawing paints nothing, the decoded pixel is wholly transparent, not white.
    EXPECT_EQ(pixels.back(), 0u);
}

TEST_F(PageDrawing, DrawsWhileAnotherThreadLaysOut) {
    draw("<p>中文 and English</p>", "body {color: blue}");
    QImage before = image.copy();
    // The thread has a reader of its own and shares just the style and the folder with the test.
    // Declared after what it uses, the jthread is joined first on leaving, even when an ASSERT
    // ends the test early.
    std::jthread other([&] {
        BookReader second;
        second.setPageStyle(&style);
        second.openFile(folder.write("other.xhtml",
                                     "<html><body><p style='font-weight: bold'>中文 bold</p></body></html>"));
        for (int i = 0; i < 50; i++)
            DocumentLayout(second).run();
    });
    for (int i = 0; i < 50; i++) {
        image.fill(White);
        render.drawPage(layout.get(), target, {0});
        // The layout stays the same throughout, so a single differing pixel means that the other
        // thread's work with fonts has reached into this drawing.
        ASSERT_EQ(image, before);
    }
}

}

}
