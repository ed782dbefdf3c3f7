/*
 * Checks what the engine hands out besides plain pages: bitmaps of HTML strings and of single
 * tables, gallery and video records, cover rectangles, and the list of a comic's pictures. A test
 * builds a small book through the fixture, asks the shared engine about it, and compares sizes,
 * records or the area that was inked. The page type is written by a drawing, so it is read after
 * one. Colours that a test changes outlive it in the engine and have to be put back.
 */
#include "tests/engine/entry/OpenBook.h"

#include "engine/draw/IBookRender.h"

namespace engine::test {
namespace {

// A QImage built over foreign bytes does not own them. The deep copy keeps the result valid when
// the bitmap is filled again or goes away. The row length is passed because rows may be wider than
// their pixels.
QImage toImage(const RenderedBitmap& bitmap) {
    return QImage(bitmap.pixels.data(), bitmap.width, bitmap.height, bitmap.rowBytes, QImage::Format_RGB32)
        .copy();
}

// Where anything but the background is seen.
QRect inkOf(const QImage& image) {
    // Starts as a null rectangle, which takes on the first pixel united with it and stays empty
    // for a picture of one colour. The top left pixel stands for the background, so a picture with
    // ink in that corner would be measured wrongly.
    QRect ink;
    for (int y = 0; y < image.height(); ++y)
        for (int x = 0; x < image.width(); ++x)
            if (image.pixel(x, y) != image.pixel(0, 0)) ink |= QRect(x, y, 1, 1);
    return ink;
}

TEST_F(OpenBook, DrawsTextsOfTheirOwn) {
    const std::string centred = "<p style='text-align: center; text-indent: 0'>centred</p>";
    RenderedBitmap bitmap;
    // A height of 0 leaves the height to the content: the width comes out as asked, while one line
    // of text stays far below 100.
    ASSERT_EQ(engine.renderHtmlString(centred, true, {300, 0}, bitmap), EntryDone);
    EXPECT_EQ(bitmap.width, 300);
    QRect ink = inkOf(toImage(bitmap));
    EXPECT_NEAR(ink.center().x(), 150, 2);
    EXPECT_LT(bitmap.height, 100);

    // Without a width the picture is as wide as the text and the page's margins.
    ASSERT_EQ(engine.renderHtmlString(centred, true, {}, bitmap), EntryDone);
    ink = inkOf(toImage(bitmap));
    EXPECT_NEAR(ink.left(), 20, 2);
    // QRect::right() is the last inked column, so this difference is one more than the blank
    // columns: ink that ends at 79 in a width of 100 leaves 20 blank columns but gives 21. The
    // tolerance of 3 takes that in.
    EXPECT_NEAR(bitmap.width - ink.right(), 20, 3);

    engine.resetColors(0x111111, 0xFFFFFF);
    ASSERT_EQ(engine.renderHtmlString("a < b", false, {200, 50}, bitmap), EntryDone);
    EXPECT_EQ(bitmap.height, 50);
    EXPECT_FALSE(inkOf(toImage(bitmap)).isEmpty());
    // Brings back the usual colours. The engine is one object for the whole program, so later
    // tests would otherwise draw with these.
    engine.resetColors(-1, -1);
    EXPECT_NE(engine.renderHtmlString("", true, {}, bitmap), EntryDone);
}

TEST_F(OpenBook, DrawsWideTablesWhole) {
    std::string row = "<tr>";
    for (int i = 0; i < 12; ++i)
        row += "<td>column " + std::to_string(i) + "</td>";
    // 900 pixels are more than twice the page's 400, so the page can't show the table whole and is
    // marked as having a wide one.
    openPage("<p>before</p><table class='zq-tableActive' border='1' style='width: 900px'>" + row +
             "</tr></table>");
    EXPECT_EQ(draw(page(0)), EntryDone);
    EXPECT_TRUE(pageType & PageWideTable);
    std::vector<InteractiveBlock> blocks;
    ASSERT_TRUE(engine.getInteractiveBlocks(page(0), blocks));
    ASSERT_EQ(blocks.size(), 1u);
    RenderedBitmap bitmap;
    // The page has one block, so index 1 is just past the end. The call is refused and the bitmap
    // keeps its width of 0.
    EXPECT_EQ(engine.renderInteractiveBlock(page(0), 1, bitmap), NoSuchBlock);
    EXPECT_EQ(bitmap.width, 0);
    ASSERT_EQ(engine.renderInteractiveBlock(page(0), 0, bitmap), EntryDone);
    EXPECT_GT(bitmap.width, blocks[0].tableWidth);
    const QRect ink = inkOf(toImage(bitmap));
    EXPECT_GT(ink.width(), 400);
    // The border puts ink on the table's right edge, so ink that ends before the last 10 columns
    // shows that the edge wasn't cut off.
    EXPECT_LT(ink.right(), bitmap.width - 10);
}

TEST_F(OpenBook, ShowsGalleriesAndVideos) {
    EpubBuilder builder;
    builder.file("a.png", "image/png", picture(300, 200))
        .file("b.png", "image/png", picture(300, 200, 0xFF0000FF));
    builder.page("one.xhtml",
                 "<div class='zq-gallery'>"
                 "<div><img src='a.png'/><p class='imgDescript'>first</p></div>"
                 "<div><img src='b.png'/><p class='imgDescript'><b>The</b> <i>second</i></p></div></div>");
    open(builder.page("two.xhtml",
                      "<p>a</p><video src='film.mp4' poster='a.png' controls='controls'></video>"));

    EXPECT_EQ(draw(page(0)), EntryDone);
    EXPECT_TRUE(pageType & PageGallery);
    EXPECT_TRUE(engine.hasTextInGallery(page(0)));
    const auto pictures = engine.getGalleryPictures(page(0));
    ASSERT_EQ(pictures.size(), 2u);
    EXPECT_THAT(pictures[1].source, testing::EndsWith("b.png"));
    // The caption's tags fall away, but the space between the bold and the italic word has to
    // stay.
    EXPECT_EQ(pictures[1].description, "The second");
    const Rect scrolled = engine.getGalleryScrollRect(page(0));
    EXPECT_GE(pictures[0].place.top, scrolled.top);
    EXPECT_LT(pictures[1].place.bottom, scrolled.bottom - 10) << "above its caption";
    // The screen lays the pictures over the page, so only their text is drawn.
    const Rect area = engine.getGalleryScrollRect(page(0));
    EXPECT_GT(area.bottom - area.top, 200);
    // The gallery index travels in the parameters, so this copy asks about the same page with the
    // second picture turned up. Drawing, searching and hit testing must then work on the second
    // caption.
    CEBookParams second = page(0);
    second.setGalleryImageIndex(1);
    // QImage shares its pixels until one side writes. The fill in draw() parts the two, so this
    // one keeps the first caption.
    const QImage firstText = image;
    EXPECT_EQ(draw(second), EntryDone);
    EXPECT_NE(image, firstText);
    const int caption = find(second, "second");
    EXPECT_EQ(engine.getElementIndexByPoint(second, middleOf(second, caption)), caption);
    EXPECT_EQ(engine.getGalleryScrollRect(page(9)), Rect{});

    std::vector<VideoRecord> videos;
    ASSERT_TRUE(engine.getVideoInfos(page(0, 1), videos));
    ASSERT_EQ(videos.size(), 1u);
    EXPECT_THAT(videos[0].source, testing::EndsWith("film.mp4"));
    EXPECT_FALSE(engine.getVideoInfos(page(9, 1), videos));
}

TEST_F(OpenBook, CoversAnswers) {
    openPage("<p class='TagBoxP'><span class='AnsTag'>Answer:</span> forty-two</p>");
    draw(page(0));
    const QImage covered = image;
    ASSERT_EQ(engine.getCoverRects(page(0)).size(), 1u);
    engine.changeCoverRectState(page(0), 0);
    // There is no rectangle 7. Had this call reached rectangle 0, it would have been changed twice
    // and be shown again below.
    engine.changeCoverRectState(page(0), 7);
    EXPECT_FALSE(engine.getCoverRects(page(0))[0].shown);
    engine.changeCoverRectState(page(0), 0);
    EXPECT_TRUE(engine.getCoverRects(page(0))[0].shown);
}

TEST_F(OpenBook, ListsThePicturesOfAComic) {
    EpubBuilder builder;
    builder.file("a.png", "image/png", picture(30, 40)).file("b.png", "image/png", picture(50, 60));
    // The anchor is empty and stands between the pictures, so it has to lead to the one that
    // follows it, index 1.
    open(builder.page("one.xhtml", "<div><img src='a.png'/></div><a id='b'/><div><img src='b.png'/></div>"));
    const auto pictures = engine.getCartoonPageList(page(-1));
    ASSERT_EQ(pictures.size(), 2u);
    EXPECT_EQ(pictures[1].width, 50);
    EXPECT_EQ(pictures[1].height, 60);
    EXPECT_EQ(engine.getCartoonPageIndexByAnchor(page(-1), "b"), 1);
    EXPECT_EQ(engine.getCartoonPageIndexByAnchor(page(-1), "none"), -1);
}

}
}
