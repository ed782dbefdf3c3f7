/*
 * Taps pages and checks what each point turns out to be, such as a picture, link, note or form
 * control, together with the data that goes with it. A test writes a small book, opens it and taps
 * either a fixed point or the middle of an element found by its text. From the drawing that fills
 * its page onwards the books have fixed pages, which are scaled to a screen of 400 x 600, and
 * points, rectangles and pixels have to agree there. Form controls keep their state between taps,
 * so the order of taps counts.
 */
#include "tests/engine/entry/OpenBook.h"

#include "engine/model/ALabel.h"

namespace engine::test {
namespace {

using testing::AllOf;
using testing::Field;

// A picture and what a tap on it should give. A case that names no text expects an empty one.
struct Tapped {
    std::string markup;
    int type;
    std::string text = {};
};

class TapsOnPictures : public OpenBook, public testing::WithParamInterface<Tapped> {};

TEST_P(TapsOnPictures, KnowsTheirRole) {
    EpubBuilder builder;
    builder.page("one.xhtml", GetParam().markup);
    builder.file("small.png", "image/png", picture(150, 120));
    builder.file("tall.png", "image/png", picture(150, 300));
    builder.file("moving.gif", "image/gif", picture(150, 300));
    open(builder);
    const int element = 0;
    CClickResult result;
    draw(page(0));
    ASSERT_TRUE(engine.clickOnPage(page(0), {200, 60}, result)) << element;
    EXPECT_EQ(result.type, GetParam().type);
    EXPECT_EQ(QString::fromStdU16String(result.text).toStdString(), GetParam().text);
}

// The small picture cannot be enlarged unless zq-click says so, while the tall one needs no class;
// zq-noClick holds back even an animation. A path may start at the root of the book, and what
// follows ? or # does not matter for finding the file. A footnote takes its text from alt, with
// the no-break space turned into a plain one. For a body picture the title comes before the
// description, though the markup has them the other way round. A link around the picture overrides
// its role.
INSTANTIATE_TEST_SUITE_P(
    Roles, TapsOnPictures,
    testing::Values(Tapped{"<p><img src='small.png'/></p>", ClickFixedPicture},
                    Tapped{"<p><img class='zq-click' src='small.png'/></p>", ClickPicture},
                    Tapped{"<p><img src='tall.png'/></p>", ClickPicture},
                    Tapped{"<p><img src='/OEBPS/tall.png'/></p>", ClickPicture}, // from the book's own folder
                    Tapped{"<p><img src='tall.png?w=9#a'/></p>", ClickPicture},
                    Tapped{"<p><img src='moving.gif'/></p>", ClickAnimatedPicture},
                    Tapped{"<p><img class='zq-noClick' src='moving.gif'/></p>", ClickFixedPicture},
                    Tapped{"<p><img class='zq-footnote' src='tall.png' alt='a&#160;note'/></p>",
                           ClickFootnote, "a note"},
                    Tapped{"<div class='zq-bodyPic'><img src='tall.png'/><p class='imgDescript'>below</p>"
                           "<p class='tableCaption'>title</p></div>",
                           ClickBodyPicture, "title\r\nbelow"},
                    Tapped{"<p><a href='http://example.com/'><img src='tall.png'/></a></p>", ClickNothing}));

TEST_F(OpenBook, FollowsLinks) {
    // Sixty paragraphs push each target to the last page of its file, so that a page index left at
    // 0 would be noticed.
    std::string filler;
    for (int i = 0; i < 60; ++i)
        filler += "<p>filler filler filler filler filler</p>";
    EpubBuilder builder;
    builder.page("one.xhtml", "<p>plain</p><p><a href='two.xhtml#there'>away</a></p>"
                              "<p><a href='TWO.XHTML#there'>loud</a></p>"
                              "<p><a href='#here'>down</a></p><p><a href='http://example.com/'>web</a></p>" +
                                  filler + "<p id='here'>here</p>");
    open(builder.page("two.xhtml", filler + "<p id='there'>there</p>"));

    auto tap = [&](const std::string& text) {
        CClickResult result;
        EXPECT_TRUE(engine.clickOnPage(page(0), middleOf(page(0), find(page(0), text)), result));
        return result;
    };
    EXPECT_EQ(tap("plain").aType, LinkType::None);
    CClickResult link = tap("away");
    // A link has no click type of its own: type says nothing, and aType tells where it leads.
    EXPECT_EQ(link.type, ClickNothing);
    EXPECT_EQ(link.aType, LinkType::File);
    EXPECT_EQ(link.href, engine.getHtmlFileList()[1]);
    EXPECT_EQ(link.tagId, "there");
    EXPECT_EQ(link.anchorPageIndex, engine.getPageCount(page(0, 1), 1) - 1);
    // The name in capitals still leads to the file, and href gives the name as the book lists it.
    EXPECT_EQ(tap("loud").href, link.href);
    link = tap("down");
    EXPECT_EQ(link.aType, LinkType::Anchor);
    EXPECT_EQ(link.href, engine.getHtmlFileList()[0]);
    EXPECT_EQ(link.anchorPageIndex, engine.getPageCount(page(0), 1) - 1);
    link = tap("web");
    EXPECT_EQ(link.aType, LinkType::Web);
    // A web address has no page in the book.
    EXPECT_EQ(link.anchorPageIndex, -1);

    CClickResult missed;
    // The corner lies outside the text, and the book has no page 99: both return false and not an
    // empty result.
    EXPECT_FALSE(engine.clickOnPage(page(0), {5, 5}, missed));
    EXPECT_FALSE(engine.clickOnPage(page(99), {100, 100}, missed));
}

TEST_F(OpenBook, ShowsTheNotesThatABookHides) {
    EpubBuilder builder;
    // n1 is a whole paragraph inside a hidden aside. n2 is an empty anchor, so its note has to
    // come from the paragraph around it, and from another file as well.
    builder.page("one.xhtml",
                 "<p>a <a href='#n1'>21</a> b <a href='two.xhtml#n2'><sup>[22]</sup></a> c "
                 "<a href='#n3'>23</a> d <a href='#n4'>24</a> e <a href='#n1'>the whole list</a></p>"
                 "<aside style='display: none'><p id='n1'><a href='#r'>1</a>. One <b>note</b>. "
                 "<a href='#r'>&#x21A9;</a></p></aside>"
                 "<p id='n3'>Shown</p><h2 id='n4' style='display: none'>Title</h2>"
                 "<p><a href='two.xhtml#n2'>II</a></p><p>Whale, <a href='#p9'>99</a></p>"
                 "<p><a epub:type='noteref' href='two.xhtml#n2'>25</a></p>"
                 "<p><span id='p9' style='display: none'>99</span>words</p>");
    open(builder.page("two.xhtml", "<div style='display: none'><p><a id='n2'></a>Two</p></div><p>c</p>"));
    const auto tap = [&](const std::string& text) {
        CClickResult result;
        EXPECT_TRUE(engine.clickOnPage(page(0), middleOf(page(0), find(page(0), text)), result));
        // Tells three outcomes apart: the text of a note, "link" for a link that is simply
        // followed, and nothing for plain text.
        if (result.type != ClickFootnote) return std::string(result.aType == LinkType::None ? "" : "link");
        return QString::fromStdU16String(result.text).toStdString();
    };
    // The number in front stays although it links back itself, but the arrow that leads back is
    // dropped.
    EXPECT_EQ(tap("21"), "1. One note.");
    EXPECT_EQ(tap("22"), "Two");
    EXPECT_EQ(tap("25"), "Two");
    // These stay links, each for its own reason: 23 leads to a paragraph that is shown, 24 to a
    // hidden heading, "the whole list" and II have labels that are no number, and 99 leads to a
    // hidden span that holds just the same number.
    for (const char* link : {"23", "24", "whole", "II", "99"})
        EXPECT_EQ(tap(link), "link") << link;
}

TEST_F(OpenBook, PlaysWhatIsTapped) {
    // The audio stands before the tapped paragraph and must not answer for it. The span has no
    // address, so url carries its own word.
    openPage("<p>before</p><audio src='song.mp3' controls='controls' loop='loop'><p>listen</p></audio>"
             "<p>a <span class='conLink'>word</span></p>");
    CClickResult result;
    ASSERT_TRUE(engine.clickOnPage(page(0), middleOf(page(0), find(page(0), "word")), result));
    EXPECT_EQ(result.type, ClickConLink);
    EXPECT_EQ(result.url, "word");
}

TEST_F(OpenBook, AnswersQuizzes) {
    for (std::string icon : {"checkbox", "checkbox-unchecked", "button"})
        folder.write("FormIcon/" + icon + ".png", picture(30, 20));
    Application::getInstance().setResourceFolder(folder.path());
    EpubBuilder builder;
    // The script judges one field at a time by its first value: "yes" is right. The checkbox has
    // that value once it is checked, while the text field holds "no" and stays wrong.
    builder.file("one.xhtml", "application/xhtml+xml",
                 "<html><head><script>function judge() {recordResult(answer.value[0] == 'yes', 5, '', '')}"
                 "</script></head><body><form><p>one <input type='checkbox' name='one' value='yes'/></p>"
                 "<p>two <input type='text' name='two' value='no'/></p>"
                 "<p>end <input type='button' onclick='judge()'/></p></form></body></html>",
                 "id='one'");
    open(builder.spineItem("<itemref idref='one'/>"));
    auto tapBehind = [&](const std::string& word) {
        CClickResult result;
        // Skips the letters of the word and the space behind them: for "one" the control is 3 + 1
        // elements after the o.
        const int control = find(page(0), word) + static_cast<int>(word.size()) + 1;
        EXPECT_TRUE(engine.clickOnPage(page(0), middleOf(page(0), control), result));
        return result;
    };
    EXPECT_EQ(tapBehind("one").type, ClickChoice);
    CClickResult result = tapBehind("two");
    EXPECT_EQ(result.type, ClickTextInput);
    ASSERT_EQ(result.formResults.size(), 1u);
    EXPECT_EQ(result.formResults[0].answer, "no");
    result = tapBehind("end");
    EXPECT_EQ(result.type, ClickButton);
    ASSERT_EQ(result.formResults.size(), 2u);
    EXPECT_TRUE(result.formResults[0].isRight);
    EXPECT_FALSE(result.formResults[1].isRight);
    // The second tap takes the check away again, so the same button now finds the first answer
    // wrong.
    tapBehind("one");
    EXPECT_FALSE(tapBehind("end").formResults[0].isRight);
}

TEST_F(OpenBook, FillsAFixedPageWithItsOnlyDrawing) {
    EpubBuilder builder;
    builder.metadata("<meta property='rendition:layout'>pre-paginated</meta>");
    // The page of 800 x 1200 is shown at half its size, and the drawing of 200 x 300 fills it, so
    // one unit of the drawing is 2 pixels on the screen.
    builder.file("one.xhtml", "application/xhtml+xml",
                 "<html><head><meta name='viewport' content='width=800, height=1200'/></head><body>"
                 "<svg viewBox='0 0 200 300'><style>.big { font-size: 40px }</style>"
                 "<g transform='scale(2)'><rect x='10' y='10' width='10' height='10' fill='red'/></g>"
                 "<g transform='translate(50 0)'><text transform='matrix(1 0 0 1 0 100)'>"
                 "<tspan class='big' x='10,70' y='50'>MN</tspan></text></g></svg></body></html>",
                 "id='one'");
    open(builder.spineItem("<itemref idref='one'/>"));
    draw(page(0));
    // The square lies at 10 to 20, doubled by its group to 20 to 40, which is 40 to 80 on the
    // screen; 60 is its middle.
    EXPECT_EQ(image.pixel(60, 60), 0xFFFF0000);
    std::vector<Rect> rects;
    const int second = find(page(0), "N");
    ASSERT_TRUE(engine.getSelectedRectsByIndex(page(0), second, second, rects));
    ASSERT_EQ(rects.size(), 1u);
    // N has the second x of the list: 70 + 50 from the group makes 120, which is 240 on the
    // screen.
    EXPECT_NEAR(rects[0].left, 240, 1);
    EXPECT_NEAR(rects[0].top, 240, 2) << "equally high for all letters";
    // The font size of 40 becomes 80 pixels, from 240 to 320. This also shows that the class from
    // the style inside the drawing is applied.
    EXPECT_NEAR(rects[0].bottom, 320, 2);
    EXPECT_EQ(engine.getElementIndexByPoint(page(0), middleOf(page(0), second)), second);
}

TEST_F(OpenBook, TurnsPagesThatArePictures) {
    const auto tapOnPicture = [this](const std::string& name, int width) {
        EpubBuilder builder;
        builder.metadata("<meta property='rendition:layout'>pre-paginated</meta>")
            .page("one.xhtml", "<div style='position:absolute;left:0;top:0'><img src='a.png'/></div>");
        open(builder.file("a.png", "image/png", picture(width, 600)), name);
        draw(page(0));
        CClickResult result;
        // The point lies within both pictures, so the difference in type comes from how much of
        // the page they cover and not from where the tap falls.
        EXPECT_TRUE(engine.clickOnPage(page(0), {100, 300}, result));
        return result.type;
    };
    // 400 x 600 covers the whole screen; the picture 250 wide leaves a part of it free.
    EXPECT_EQ(tapOnPicture("page.epub", 400), ClickFullScreenPicture);
    EXPECT_EQ(tapOnPicture("part.epub", 250), ClickPicture);
}

TEST_F(OpenBook, FindsWordsBeforeThePictureOfAFixedPage) {
    // The style is left open at its end, so that the second body can add a z-index before closing
    // it.
    const std::string placed = "<img src='a.png' style='position: absolute; left: 0; top: 0",
                      words = "<div style='position: absolute; left: 50px; top: 100px'>"
                              "<p><a href='#x'>MM</a></p><p>NN</p></div>";
    // In both bodies the words lie over a picture as large as the page: once because they come
    // later, once because the picture is sent behind them. A tap must reach the words either way.
    for (const std::string& body : {placed + "'/>" + words, words + placed + "; z-index: -1'/>"}) {
        EpubBuilder builder;
        builder.metadata("<meta property='rendition:layout'>pre-paginated</meta>").page("one.xhtml", body);
        open(builder.file("a.png", "image/png", picture(400, 600)));
        draw(page(0));
        CClickResult result;
        const Point link = middleOf(page(0), find(page(0), "MM"));
        ASSERT_TRUE(engine.clickOnPage(page(0), link, result));
        EXPECT_EQ(result.aType, LinkType::Anchor) << body;
        const int second = find(page(0), "NN");
        const Point below = middleOf(page(0), second);
        PageRange range;
        std::vector<Rect> rects;
        ASSERT_TRUE(engine.getSelectedRectsAtPoint(page(0), below, range, rects));
        EXPECT_EQ(range.getStartElementIndex(), second);
        int start = -1, end = -1; // a finger that has left the words
        // At 500 the finger is far below the words but still on the picture. The end must stay
        // with the nearest word and not become the picture.
        ASSERT_TRUE(engine.getSelectedElementLocation(page(0), link, {below.x, 500}, start, end));
        EXPECT_EQ(end, second);
    }
}

// A drawing puts its words on lines that lie closely together.
TEST_F(OpenBook, FindsTheWordsOfDrawings) {
    EpubBuilder builder;
    builder.metadata("<meta property='rendition:layout'>pre-paginated</meta>");
    // The lines are 12 apart with letters of size 20, so the boxes of neighbouring lines overlap
    // and a point can lie in two of them.
    open(builder.page("one.xhtml",
                      "<svg viewBox='0 0 400 600'><g font-size='20'><text x='20' y='100'>one</text>"
                      "<text x='20 34 48' y='112' style='letter-spacing: 12px'>two</text><text x='20' "
                      "y='124'>six</text></g></svg>"));
    for (const char* word : {"one", "two", "six"}) {
        const int first = find(page(0), word);
        PageRange range;
        std::vector<Rect> rects;
        ASSERT_TRUE(engine.getSelectedRectsAtPoint(page(0), middleOf(page(0), first), range, rects));
        EXPECT_EQ(range.getStartElementIndex(), first) << word;
    }
    // Letters that it places one by one may reach under the next.
    const int last = find(page(0), "two") + 2;
    std::vector<Rect> rects;
    ASSERT_TRUE(engine.getSelectedRectsByIndex(page(0), last, last, rects));
    // The w starts at 34, and the spacing of 12 widens its box beyond 48, where the o starts. The
    // point is thus in both boxes, and the letter that starts there has to win.
    EXPECT_EQ(engine.getElementIndexByPoint(page(0), {rects[0].left + 2, rects[0].bottom - 5}), last);
}

// A page of 800 x 600 is shown at half its size in the middle of the screen.
TEST_F(OpenBook, FindsWhatAFixedPageShows) {
    EpubBuilder builder;
    builder.metadata("<meta property='rendition:layout'>pre-paginated</meta>");
    builder.file("one.xhtml", "application/xhtml+xml",
                 "<html><head><meta name='viewport' content='width=800, height=600'/></head><body>"
                 "<div style='position: absolute; left: 400px; top: 200px; font-size: 100px'>"
                 "<a href='http://example.com/'>MM</a></div></body></html>",
                 "id='one'");
    open(builder.spineItem("<itemref idref='one'/>"));
    // Asked before and after drawing: the places must not depend on whether the page has been on
    // the screen.
    for (bool isDrawn : {false, true}) {
        if (isDrawn) draw(page(0));
        std::vector<Rect> rects;
        ASSERT_TRUE(engine.getSelectedRectsByIndex(page(0), 0, 0, rects));
        ASSERT_EQ(rects.size(), 1u);
        // 400 on the page, halved.
        EXPECT_NEAR(rects[0].left, 200, 2);
        // The page is 300 high on the screen and starts at (600 - 300) / 2 = 150. The block at 200
        // thus starts at 150 + 100 = 250, and without the shift to the middle it would be near
        // 100.
        EXPECT_GT(rects[0].top, 230);
        CClickResult result;
        EXPECT_TRUE(engine.clickOnPage(page(0), {rects[0].left + 5, rects[0].top + 10}, result));
        EXPECT_EQ(result.aType, LinkType::Web);
        // At the height of the link but to its left, where the page is empty.
        EXPECT_FALSE(engine.clickOnPage(page(0), {100, 250}, result));
    }
}

}
}
