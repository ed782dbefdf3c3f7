// Opening, counting, drawing, and what a new page style does.

#include "tests/engine/entry/OpenBook.h"

#include "engine/draw/IBookRender.h"
#include "engine/entry/BookCache.h"
#include "engine/files/FileContent.h"
#include "engine/fonts/InstalledFonts.h"
#include "engine/model/BaseLabel.h"
#include "engine/readers/BookReader.h"

#include <fstream>
#include <future>

namespace engine::test {
namespace {

// Paragraphs have the ids p0, p1 and so on, and each holds the text twice, so the default text
// needs its space at the end.
std::string paragraphs(int count, const std::string& text = "The quick brown fox jumps over the lazy dog. ") {
    std::string body;
    for (int i = 0; i < count; ++i)
        body += "<p id='p" + std::to_string(i) + "'>" + text + text + "</p>";
    return body;
}

// The copy has the same size and format, so the comparison comes down to the pixels.
bool isBlank(const QImage& image) {
    QImage white = image;
    white.fill(0xFFFFFFFF);
    return image == white;
}

// A bare "en" in a document gives way to the "id" that the book names, while the more exact
// "en-GB" is believed.
TEST_F(OpenBook, KnowsItsLanguageBetterThanATemplateDoes) {
    EpubBuilder builder;
    builder.metadata("<dc:language>id</dc:language>");
    for (const std::string language : {"en", "en-GB"})
        builder.file(language + ".xhtml", "application/xhtml+xml", "<html lang='" + language + "'>a</html>");
    open(builder);
    for (const auto& [page, language] : {std::pair{"en", "id"}, {"en-GB", "en-GB"}}) {
        BookReader reader;
        // A file inside a book is named by the book's path, a colon and the path within the
        // archive.
        reader.openFile(path + ":OEBPS/" + page + ".xhtml");
        ASSERT_TRUE(reader.getRootLabel());
        EXPECT_EQ(reader.getRootLabel()->findLanguage(), language);
    }
}

TEST_F(OpenBook, TellsOfPagesThatOnlyAScriptWouldFill) {
    const std::string script = "<script src='a.js'></script>", place = "<div id='game'> </div>";
    // A script makes the difference only where nothing else can be seen: the empty place with a
    // script needs scripts, without one it has no page. A no-break space still counts as empty,
    // while noscript text, a background or a picture counts as something to show.
    const std::pair<std::string, int> cases[] = {
        {place + script, PageNeedsScripts},
        {place, NoSuchPage},
        {"<h1>\u00A0</h1>" + script, PageNeedsScripts},
        {place + script + "<noscript>text</noscript>", PageDrawn},
        {"<div style='background-image: url(a.png); width: 40px; height: 40px'></div>" + script, PageDrawn},
        {"<p><img src='a.png'/></p>" + script, PageDrawn}};
    for (const auto& [body, result] : cases) {
        EpubBuilder builder;
        open(builder.page("one.xhtml", body).file("a.png", "image/png", picture(40, 40)));
        EXPECT_EQ(draw(page(0)), result) << body;
    }
}

TEST_F(OpenBook, ShowsWhatAScriptLetsAppearWhenThePageOpens) {
    // The start tag is left open so that each case can add its own attributes. Both boxes are
    // hidden by their style, and the one with an action for the page's loading has to be drawn in
    // spite of that.
    const std::string box = "<style>._idGenStateHide, .from {visibility: hidden}</style><div class='from "
                            "_idGenStateHide' data-idgenanimationstartstate='from' "
                            "data-idgenanimationendstate='to' ";
    openPage(box + ">a</div>"); // at a tap, perhaps
    draw(page(0));
    EXPECT_TRUE(isBlank(image));
    openPage(box + "data-animationonpageloadactions='play()'>a</div>");
    draw(page(0));
    EXPECT_FALSE(isBlank(image));
}

TEST_F(OpenBook, CountsAndDraws) {
    EpubBuilder builder;
    open(builder.page("one.xhtml", paragraphs(60)).page("two.xhtml", "<p>end</p>"));
    EXPECT_EQ(engine.getHtmlFileList().size(), 2u);

    PageInfo info;
    // Before the first count nothing is known of the layout. The questions fail instead of laying
    // the document out themselves.
    EXPECT_FALSE(engine.getLayoutInfo(page(0), info));
    EXPECT_EQ(engine.getPageIndexByElementIndex(page(0), 0), -1);
    const int count = engine.getPageCount(page(0), 1);
    ASSERT_GT(count, 5);
    ASSERT_TRUE(engine.getLayoutInfo(page(0), info));
    EXPECT_EQ(info.getPageCount(), count);
    // Counting keeps the numbers but not a layout that can be drawn. That one is there after the
    // drawings below.
    EXPECT_FALSE(engine.isPageLayoutReady(page(0)));

    // Every element is on one page, in order, and the drawn pages begin where the counted ones did.
    int next = 0;
    // Next is the first element that no page has held yet. Comparing it with each page's start
    // finds both gaps and overlaps: a page of 0 to 99 must be followed by one that starts at 100.
    for (int i = 0; i < count; ++i) {
        EXPECT_EQ(draw(page(i)), EntryDone);
        EXPECT_FALSE(isBlank(image));
        int first = -1, last = -1;
        EXPECT_TRUE(engine.getPageStartEndIndex(page(i), first, last));
        EXPECT_EQ(first, next);
        // Goes from the element to its place on the screen and back.
        EXPECT_EQ(engine.getElementIndexByPoint(page(i), middleOf(page(i), first)), first);
        EXPECT_EQ(engine.getPageIndexByElementIndex(page(i), last), i);
        next = last + 1;
    }
    EXPECT_TRUE(engine.isPageLayoutReady(page(0)));
    EXPECT_EQ(engine.getPageIndexByAnchor(page(0), "p0"), 0);
    EXPECT_EQ(engine.getPageIndexByAnchor(page(0), "p59"), count - 1);
    EXPECT_EQ(engine.getPageIndexByAnchor(page(0), "none"), -1);
    EXPECT_EQ(engine.getPageCount(page(0, 1), 1), 1);
}

// The sections draw nothing, so their ids have to be tied to what they hold. The second one begins
// on page 0 in the source, but its first words are pushed to page 1, and its anchor must go with
// them. The last tag has nothing behind it and falls to the last page.
TEST_F(OpenBook, FindsTagsThatHaveNoLookOfTheirOwn) {
    openPage("<section id='first'><p>a</p></section>\n<section id='second'>\n"
             "<p style='page-break-before: always'>b<a name='old'/></p></section><aside id='last'/>");
    ASSERT_EQ(engine.getPageCount(page(0), 1), 2);
    EXPECT_EQ(engine.getPageIndexByAnchor(page(0), "first"), 0);
    EXPECT_EQ(engine.getPageIndexByAnchor(page(0), "second"), 1);
    EXPECT_EQ(engine.getPageIndexByAnchor(page(0), "old"), 1);
    EXPECT_EQ(engine.getPageIndexByAnchor(page(0), "last"), 1);
}

TEST_F(OpenBook, KeepsBlankLinesOfPreformattedText) {
    openPage("<pre style='white-space: pre'>a\nc\n\ne</pre>");
    ASSERT_EQ(engine.getPageCount(page(0), 1), 1);
    // The middle of a letter gives the height of its line. One blank line lies between c and e and
    // none between a and c, so the second distance is twice the first: with lines of 24 it would
    // be 48 against 24.
    const auto heightOf = [&](const char* letter) { return middleOf(page(0), find(page(0), letter)).y; };
    EXPECT_NEAR(heightOf("e") - heightOf("c"), 2 * (heightOf("c") - heightOf("a")), 1);
}

TEST_F(OpenBook, TellsWhatCannotBeDrawn) {
    openPage("<p>a</p>");
    image.fill(0xFFFFFFFF);
    // There is one page, so -1 and 1 lie just outside on either side. Neither may leave a mark on
    // the white image.
    EXPECT_EQ(draw(page(-1)), NoSuchPage);
    EXPECT_EQ(draw(page(1)), NoSuchPage);
    EXPECT_TRUE(isBlank(image));
    EXPECT_EQ(draw({path + ":missing.xhtml", BookType::Epub}), NoSuchDocument);
    // A document that can't be read gives a negative number, which can't be taken for an empty
    // count of pages.
    EXPECT_LT(engine.getPageCount({path + ":missing.xhtml", BookType::Epub}, 1), 0);
}

TEST_F(OpenBook, LaysOutAgainForANewStyle) {
    openPage(paragraphs(60));
    const int count = engine.getPageCount(page(0), 1);
    draw(page(0));
    setCharsPerLine(9);
    PageInfo info;
    EXPECT_FALSE(engine.isPageLayoutReady(page(0)));
    EXPECT_FALSE(engine.getLayoutInfo(page(0), info));
    // Half as many characters to a line, in lines twice as high, need about four times the room,
    // so more than double is a careful bound. It also makes the page 2 * count, drawn next, one
    // that exists.
    EXPECT_GT(engine.getPageCount(page(0), 1), 2 * count);
    EXPECT_EQ(draw(page(2 * count)), EntryDone);
    setCharsPerLine(18);
    // The old style must give the old count again, so nothing of the style in between may be left
    // in the layout.
    EXPECT_EQ(engine.getPageCount(page(0), 1), count);
}

TEST_F(OpenBook, FindsThePageThatShowsAPartOfAPicture) {
    // Scaled to the text width of 360 the strip would be 3600 high, more than six times the 560
    // between the margins. Two of them therefore spread one element each over many pages.
    QImage strip(400, 4000, QImage::Format_RGB32);
    strip.fill(Qt::red);
    // This local name hides the fixture's path, which open() still sets to the book.
    const std::string path = folder.path() + "/strip.png";
    strip.save(QString::fromStdString(path));
    std::ifstream file(path, std::ios::binary);
    EpubBuilder builder;
    builder.file("strip.png", "image/png", std::string(std::istreambuf_iterator<char>(file), {}));
    open(builder.page("one.xhtml", "<p>begin</p><p><img src='strip.png'/></p><p><img src='strip.png'/></p>"));
    const int count = engine.getPageCount(page(0), 1);
    ASSERT_GT(count, 12);
    for (int i = 0; i < count; ++i) {
        PageRange range;
        ASSERT_TRUE(engine.getPageRange(page(i), range));
        const int first = range.getStartElementIndex();
        // The picture's index is the same on all its pages, so the index alone can't tell them
        // apart. The part above the page's start decides which page is meant.
        EXPECT_EQ(engine.getPageIndexByElementIndex(page(0), first, range.getPictures().above), i);
        if (i == 0) continue;
        ASSERT_TRUE(engine.getPageRange(page(i - 1), range));
        // Copied, because the range is filled anew for the page that follows.
        const PicturePart before = range.getPictures();
        ASSERT_TRUE(engine.getPageRange(page(i), range));
        // What one page shows of a picture ends where the next page goes on: if it ends at 0.4,
        // the next has 0.4 above it. If the next page has nothing above it, the picture before was
        // finished and ended at 1.
        EXPECT_EQ(before.until, range.getPictures().above > 0 ? range.getPictures().above : 1);
    }
    EXPECT_EQ(engine.getPageIndexByElementIndex(page(0), 5), 0);
}

TEST_F(OpenBook, KeepsThePlaceOfAPageThatHoldsNoWords) {
    const std::string picture =
        "<div style='page-break-before: always; height: 99px; background: red'></div>";
    openPage(paragraphs(40) + picture + "<p style='page-break-before: always'>end</p>" + picture);
    // The book ends with four known pages: the last paragraphs at count - 4, a red box, the word
    // "end", and another red box at count - 1.
    const int count = engine.getPageCount(page(0), 1);
    int first = -1, last = -1, next = -1;
    ASSERT_TRUE(engine.getPageStartEndIndex(page(count - 4), first, last));
    ASSERT_TRUE(engine.getPageStartEndIndex(page(count - 3), next, last));
    EXPECT_GT(next, first);
    // The red box holds no element, so its page takes the index of the words that follow. Looked
    // up, this leads to their page, one further on.
    EXPECT_EQ(engine.getPageIndexByElementIndex(page(0), next), count - 2) << "the words behind it";
    ASSERT_TRUE(engine.getPageStartEndIndex(page(count - 1), next, last));
    // No words follow the last box, so here the index must lead back to the box's own page.
    EXPECT_EQ(engine.getPageIndexByElementIndex(page(0), next), count - 1);
}

// Its cells go on beside each other, and some end earlier.
TEST_F(OpenBook, FindsThePagesOfATablesRowThatIsLongerThanAPage) {
    // The longest cell stands first, in the middle and last, and some cells end pages before
    // others. Element indexes run cell by cell, while the pages cut across all cells.
    for (const std::vector<int>& cells :
         {std::vector{40, 1}, {40, 20}, {40, 60}, {60, 20, 40}, {20, 60, 40}}) {
        std::string row;
        for (const int length : cells)
            row += "<td><p>begin</p>" + paragraphs(length) + "</td>";
        openPage("<table><tr>" + row + "<td id='b'>end</td></tr></table>" + paragraphs(40));
        const int count = engine.getPageCount(page(0), 1);
        ASSERT_GT(count, 5);
        std::vector<int> begins;
        for (int i = 0; i < count; ++i) {
            int first = -1, last = -1;
            ASSERT_TRUE(engine.getPageStartEndIndex(page(i), first, last));
            // A page's start has to lead back to that page, although elements with higher indexes
            // in the next cell may stand on earlier pages.
            EXPECT_EQ(engine.getPageIndexByElementIndex(page(0), first), i);
            begins.push_back(first);
        }
        // The last cell comes after the long ones in the source but begins beside them, on the
        // first page.
        EXPECT_EQ(engine.getPageIndexByAnchor(page(0), "b"), 0);

        setCharsPerLine(14);
        engine.getPageCount(page(0), 1);
        // The places noted under one style are looked up under another, as a bookmark would be.
        // The point test shows that the found page really has the element on it.
        for (const int element : begins) {
            const CEBookParams shown = page(engine.getPageIndexByElementIndex(page(0), element));
            EXPECT_EQ(engine.getElementIndexByPoint(shown, middleOf(shown, element)), element);
        }
        // The next table has to be counted in the first style again.
        setCharsPerLine(18);
    }
}

TEST_F(OpenBook, ShowsADocumentToSeveralThreadsAtOnce) {
    openPage(paragraphs(200));
    // Held until the test ends, while the threads ask about the same document. If holding it kept
    // others out, the calls to get() below would wait for ever.
    const LaidOutReader held = Application::getInstance().getBookCache()->getLaidOutReader(page(0));
    ASSERT_TRUE(held.getPage(0));
    std::vector<std::future<bool>> others;
    for (int i = 0; i < 4; ++i)
        others.push_back(std::async(std::launch::async, [this, i] {
            std::vector<Rect> rects;
            int first = -1, last = -1;
            return engine.getPageStartEndIndex(page(i), first, last) &&
                   engine.getSelectedRectsByIndex(page(i), first, last, rects) && !rects.empty();
        }));
    for (auto& other : others)
        EXPECT_TRUE(other.get());
}

TEST_F(OpenBook, ShowsAWideTableAlone) {
    std::string cells;
    for (int i = 0; i < 30; ++i)
        cells += "<td>word</td>";
    openPage("<div style='padding: 5em; border: 1px solid'><p>before</p><table class='zq-tableActive' "
             "border='1'><tr>" +
             cells + "</tr></table></div>");
    std::vector<InteractiveBlock> blocks;
    ASSERT_TRUE(engine.getInteractiveBlocks(page(0), blocks));
    ASSERT_EQ(blocks.size(), 1u);
    RenderedBitmap bitmap;
    EXPECT_EQ(engine.renderInteractiveBlock(page(0), 0, bitmap), EntryDone);
    EXPECT_GT(bitmap.width, 500);
    // The padding of 5em is 100 at a character size of 20, so above and below it would already
    // take 200. A height under 150 means that the table is drawn without its box.
    EXPECT_LT(bitmap.height, 150) << "without what is around it";
}

TEST_F(OpenBook, KeepsTheDocumentThatIsRead) {
    EpubBuilder builder;
    for (int i = 0; i < 60; ++i)
        builder.page(std::to_string(i) + ".xhtml", "<p>a</p>");
    open(builder);
    // The order matters: document 0 is drawn last and so is the one being read. Counting 58 others
    // afterwards must not push it out, while document 1, drawn before it, gives way.
    draw(page(0, 1));
    draw(page(0, 0));
    for (int i = 2; i < 60; ++i)
        engine.getPageCount(page(0, i), 1);
    EXPECT_TRUE(engine.isPageLayoutReady(page(0, 0)));
    EXPECT_FALSE(engine.isPageLayoutReady(page(0, 1)));
    // A document that was dropped is simply laid out again when it is asked for.
    EXPECT_EQ(engine.getPageCount(page(0, 1), 1), 1);
}

TEST_F(OpenBook, KeepsLongLinesOnFixedPages) {
    EpubBuilder builder;
    builder.metadata("<meta property='rendition:layout'>pre-paginated</meta>");
    open(builder.page("one.xhtml", "<p>The quick brown fox jumps over the lazy dog and runs away.</p>"));
    std::vector<Rect> rects;
    // The last index lies behind the text, so the range covers all of it, with one rectangle for
    // each of its two lines.
    ASSERT_TRUE(engine.getSelectedRectsByIndex(page(0), 0, 999, rects));
    EXPECT_EQ(rects.size(), 2u);
    for (const Rect& rect : rects)
        EXPECT_LE(rect.right, 400);
}

TEST_F(OpenBook, TellsWhichFixedPagesReachIntoItsMargins) {
    // A page of 400 x 600 fills the screen and so lies under the margins of 20. One of 500 leaves
    // 100 of the height free and stays out of them.
    for (const int height : {600, 500}) {
        EpubBuilder builder;
        builder.metadata("<meta property='rendition:layout'>pre-paginated</meta>")
            .file("one.xhtml", "application/xhtml+xml",
                  "<html><head><meta name='viewport' content='width=400, height=" + std::to_string(height) +
                      "'/></head><body><p>text</p></body></html>",
                  "id='one'")
            .spineItem("<itemref idref='one'/>");
        open(builder, std::to_string(height) + ".epub");
        draw(page(0));
        // Other bits of the page type are masked out, so they can't disturb the comparison.
        EXPECT_EQ(pageType & (PageBleedTop | PageBleedBottom),
                  height == 600 ? PageBleedTop | PageBleedBottom : 0);
    }
}

TEST_F(OpenBook, WrapsTheColumnsOfFixedPages) {
    EpubBuilder builder;
    builder.metadata("<meta property='rendition:layout'>pre-paginated</meta>");
    // The style is left open, so the second column can add its own place and forbid wrapping.
    const std::string column = "<div style='position:absolute;left:10px;width:100px;font-size:10px";
    open(builder.page("one.xhtml",
                      column + "'>The quick brown fox jumps over the lazy dog and runs.</div>" + column +
                          ";top:200px;white-space:nowrap'>The quick brown fox jumps over</div>"));
    std::vector<Rect> rects;
    ASSERT_TRUE(engine.getSelectedRectsByIndex(page(0), 0, 999, rects));
    ASSERT_GT(rects.size(), 3u);
    // The column ends at 10 + 100 = 110, and 1 more is allowed for rounding. The wrapped lines
    // must stay within that, and the last rectangle, the line that may not wrap, must not.
    // Comparing addresses picks it out, so the loop has to go by reference.
    for (const Rect& rect : rects)
        EXPECT_EQ(rect.right <= 111, &rect != &rects.back());
}

TEST_F(OpenBook, PaintsTheBoxesOfFixedPagesAlsoAtNight) {
    EpubBuilder builder;
    builder.metadata("<meta property='rendition:layout'>pre-paginated</meta>")
        .page("one.xhtml", "<div style='position:absolute;left:0;top:0;width:400px;height:600px;"
                           "background-image:url(a.png)'></div>"
                           "<div style='position:absolute;left:50px;top:50px'>text</div>");
    open(builder.file("a.png", "image/png", picture(40, 40)));
    draw(page(0));
    const QImage day = image;
    // Lies outside the first 40 x 40 tile, so it is red only if the background is repeated over
    // the box.
    EXPECT_EQ(day.pixel(300, 300), 0xFFFF0000);
    engine.resetColors(0x111111, 0xBBBBBB);
    draw(page(0));
    // The whole image is compared, so the text on the picture must keep its colour too.
    EXPECT_EQ(image, day);
    engine.resetColors(-1, -1);
}

TEST_F(OpenBook, LeavesPicturesOfFixedPagesTheirSizeWhateverStandsOnThem) {
    EpubBuilder builder;
    builder.metadata("<meta property='rendition:layout'>pre-paginated</meta>")
        .page("one.xhtml", "<div><img src='a.png' style='width:400px;height:600px'/>"
                           "<p style='position:absolute;left:50px;top:50px'>text</p></div>");
    open(builder.file("a.png", "image/png", picture(400, 600)));
    draw(page(0));
    // Lies within the 20 pixels at the right and bottom edges. A picture shrunk to fit between the
    // margins would leave it white.
    EXPECT_EQ(image.pixel(390, 590), 0xFFFF0000);
}

TEST_F(OpenBook, TurnsFixedPagesAtNightThatAreDrawings) {
    EpubBuilder builder;
    builder.metadata("<meta property='rendition:layout'>pre-paginated</meta>");
    open(builder.page("one.xhtml", "<svg viewBox='0 0 400 600'><rect y='300' width='400' height='50'/>"
                                   "<text x='50' y='100'>text</text></svg>"));
    engine.resetColors(0x111111, 0xBBBBBB);
    draw(page(0));
    // The rectangle names no fill, which in SVG means black, and covers the heights 300 to 350. At
    // night it has to turn light.
    EXPECT_EQ(image.pixel(200, 320), 0xFFBBBBBB);
    EXPECT_EQ(image.pixel(200, 500), 0xFFFFFFFF) << "the reader's paper, which lies there already";
    engine.resetColors(-1, -1);
}

// Text on a picture stays as it is, and all of the page with it.
TEST_F(OpenBook, DarkensFixedPagesAroundTheirPictures) {
    // The picture covers 200 x 200 from the top left corner. Text that begins at 300 stands below
    // it, at 100 on it. The pixel at 150, 150 is clear of both texts and must stay red, and the
    // one at 300, 150 tells how the page around was treated.
    const auto colourBesidePicture = [this](const std::string& name, const std::string& top) {
        EpubBuilder builder;
        builder.metadata("<meta property='rendition:layout'>pre-paginated</meta>")
            .page("one.xhtml", "<div style='position:absolute;left:0;top:0'><img src='a.png'/></div>"
                               "<div style='position:absolute;left:10px;top:" +
                                   top + "'>text</div>");
        open(builder.file("a.png", "image/png", picture(200, 200)), name);
        engine.resetColors(0x111111, 0xBBBBBB);
        draw(page(0));
        // Set back before the lambda returns, so that neither the next call nor a later test
        // starts with night colours.
        engine.resetColors(-1, -1);
        EXPECT_EQ(image.pixel(150, 150), 0xFFFF0000);
        return image.pixel(300, 150);
    };
    EXPECT_EQ(colourBesidePicture("below.epub", "300px"), 0xFFFFFFFF) << "the reader's paper";
    // With text on the picture the page keeps its own look, so its paper is painted in the light
    // colour instead of being left out.
    EXPECT_EQ(colourBesidePicture("on.epub", "100px"), 0xFFBBBBBB);
}

TEST_F(OpenBook, GivesLettersThatADrawingJoinsOnePlace) {
    EpubBuilder builder;
    builder.metadata("<meta property='rendition:layout'>pre-paginated</meta>");
    // The font joins T and h into one glyph, which uses up one place. The first text then has 50
    // for "Th", 150 for e and 200 for y. In the second, x has 140 and the space 155. Counting T
    // and h apart would move the letters behind them one place on.
    open(builder.page("one.xhtml", "<svg viewBox='0 0 400 600'><text x='50,150,200' y='100'>They</text>"
                                   "<text><tspan x='50,110,125,140,155' y='200'>Thaix </tspan><tspan x='50' "
                                   "y='300'>a</tspan></text></svg>"));
    const auto leftOf = [&](const std::string& letter) {
        std::vector<Rect> rects;
        const int element = find(page(0), letter);
        EXPECT_TRUE(engine.getSelectedRectsByIndex(page(0), element, element, rects));
        return rects.empty() ? 0 : rects[0].left;
    };
    EXPECT_NEAR(leftOf("y"), 200, 1);
    EXPECT_NEAR(leftOf("x"), 140, 1) << "the space has the last place";
}

TEST_F(OpenBook, MovesWordsOfADrawingAsItSays) {
    EpubBuilder builder;
    builder.metadata("<meta property='rendition:layout'>pre-paginated</meta>");
    open(builder.page("one.xhtml",
                      "<svg viewBox='0 0 400 600'><text x='50' y='100' font-size='20'>A<tspan x='50' "
                      "dx='30' dy='40'>B</tspan><tspan x='50' dy='2em'>C</tspan></text></svg>"));
    const auto placeOf = [&](const std::string& letter) {
        std::vector<Rect> rects;
        const int element = find(page(0), letter);
        EXPECT_TRUE(engine.getSelectedRectsByIndex(page(0), element, element, rects));
        return rects.empty() ? Rect() : rects[0];
    };
    const Rect first = placeOf("A");
    EXPECT_NEAR(placeOf("B").left - first.left, 30, 1);
    EXPECT_NEAR(placeOf("B").top - first.top, 40, 1);
    // The shifts add up: B lies 40 below A, and 2em at size 20 takes C another 40 down. Its own x
    // puts C back at the left edge.
    EXPECT_NEAR(placeOf("C").top - first.top, 80, 1);
    // The letters have no spaces between them in the source, but pieces moved apart are read as
    // separate words.
    EXPECT_EQ(text(page(0), 1, 99), "A B C");
}

TEST_F(OpenBook, TakesNewColoursWithoutANewLayout) {
    openPage("<p>a</p>");
    draw(page(0));
    const QImage day = image;
    engine.resetColors(0x111111, 0x00FF00);
    // Colours don't change where anything stands, so unlike a new page style they must leave the
    // layout usable.
    EXPECT_TRUE(engine.isPageLayoutReady(page(0)));
    draw(page(0));
    EXPECT_NE(image, day);
    engine.resetColors(-1, -1);
    draw(page(0));
    EXPECT_EQ(image, day);
}

TEST_F(OpenBook, TakesItsFontsAlong) {
    const std::string body = "<p style='font-family: Strange'>The quick brown fox</p>";
    openPage(body);
    draw(page(0));
    const QImage usual = image;

    // Needs Noto Sans on the machine. Its file serves as the book's own font, under a family name
    // that nothing else provides.
    const FileContent font = readFileContent(InstalledFonts::find("Noto Sans", true, false).path);
    ASSERT_TRUE(font);
    EpubBuilder withFont;
    withFont.file("strange.ttf", "font/ttf", font.bytes());
    // The text closes the body it is put into and opens a head, to get a style sheet into the
    // page. The parser has to accept that order.
    withFont.page("one.xhtml", "</body><head><style>@font-face {font-family: Strange; src: url(strange.ttf)}"
                               "</style></head><body>" +
                                   body);
    open(withFont, "fonts.epub");
    draw(page(0));
    EXPECT_NE(image, usual);

    // The same page without the font file. It must look as it did at first, so the font of the
    // closed book may not be found any longer.
    openPage(body);
    draw(page(0));
    EXPECT_EQ(image, usual);
}

TEST_F(OpenBook, ReadsFilesOfTheBook) {
    EpubBuilder builder;
    open(builder.page("one.xhtml", "<p>a</p>").file("data.bin", "application/octet-stream", "some bytes"));
    std::string data;
    EXPECT_TRUE(engine.readResourceData(path + ":OEBPS/data.bin", data));
    EXPECT_EQ(data, "some bytes");
    EXPECT_FALSE(engine.readResourceData(path + ":OEBPS/none", data));
    const std::string copy = folder.path() + "/copy";
    EXPECT_TRUE(engine.saveFileToDisk(path + ":OEBPS/data.bin", copy));
    // Reads the copy by its plain path, so the call takes files on disk as well as files within a
    // book.
    EXPECT_TRUE(engine.readResourceData(copy, data));
    EXPECT_EQ(data, "some bytes");
    // A file that the book doesn't have is reported, even though the target exists from the copy
    // before.
    EXPECT_FALSE(engine.saveFileToDisk(path + ":OEBPS/none", copy));
}

}
}
