/*
 * Opens books with extreme lengths, very deep nesting or huge numbers of elements and expects the
 * engine either to draw them or to answer with a failure code. In both cases the chapter behind
 * must still be drawn. A table of named bodies feeds one parameterised test, so a body that ends
 * the program can be told by its name and run alone. A last test checks the step that turns a
 * failed allocation into an answer.
 */
#include "engine/base/Attempt.h"
#include "engine/draw/IBookRender.h"
#include "engine/readers/BaseReader.h"
#include "tests/engine/entry/OpenBook.h"
#include "tests/engine/support/LogCapture.h"

namespace engine::test {
namespace {

// A count of 0 or less gives an empty string. Many cases repeat an opening tag without closing it,
// so 250 repeats make a nest 250 deep, and the parser has to close it at the end of the document.
std::string times(int count, const std::string& piece) {
    std::string all;
    while (count-- > 0)
        all += piece;
    return all;
}

// The style stands in single quotes, so it must not hold one itself. The content may.
std::string styled(const std::string& style, const std::string& content = "some words") {
    return "<div style='" + style + "'>" + content + "</div>";
}

// The first refusal shows already in the page count. With the second the pages can be counted and
// fail only when drawn. Both make draw() answer PageFailed.
enum class Outcome { Shown, LayoutRefused, DrawingRefused };

// The name becomes part of the test's name, so it has to be unique and made of letters and digits.
// Cases that name no outcome are expected to be shown.
struct HostileCase {
    const char* name;
    std::string body;
    Outcome outcome = Outcome::Shown;
};

// GoogleTest finds this by argument lookup and prints the name where it would otherwise print the
// case's contents. A body can be huge: 800,000 breaks of five characters are four million
// characters.
void PrintTo(const HostileCase& hostile, std::ostream* out) { *out << hostile.name; }

// What `tools/fuzz pages` and damaged books have found. Most of them ended the program or never ended.
std::vector<HostileCase> hostileCases() {
    using enum Outcome;
    const std::string text = times(200, "some words ");
    return {
        {"WideTextShadow", styled("text-shadow:0 0 99999px red", text)},
        {"WideBoxShadows", times(40, styled("background-color:#eee;box-shadow:0 0 99999px 0 red"))},
        {"LongDottedBorder", styled("border:0.002px dotted red;margin:0 -9999999px;border-radius:99999px")},
        {"WideDashedBorder", styled("border:9999999px dashed red;border-radius:50%")},
        {"WideClip", styled("clip:circle(50%,50%,9999999px)")},
        {"NestedClips", times(250, "<div style='clip:circle(50%,50%,99%);transform:rotate(1deg)'>") + "a"},
        {"NestedZooms", times(250, "<div style='transform:scale(9999,9999);border:1px solid red'>") + "a"},
        {"StretchedGlyphs", styled("transform:matrix(9999,0,0,0.0001,0,0);transform-origin:0 0")},
        {"HugePicture", styled("transform:scale(9999,9999)", "<img src='a.png'/>")},
        {"EndlessAnimation", styled("animation:a 9999999s ease 9999999s 9999999 alternate")},
        {"NestedBlocks", times(5000, "<div>") + times(20, "<p>" + text + "</p>")},
        {"MillionsOfBreaks", times(800'000, "<br/>")},
        {"HiddenNeighbours", "<p>a</p>" + times(100'000, "<p style='display:none'>a</p>")},
        {"HiddenAnchorsOnManyPages", times(20'000, "<p style='page-break-after:always'>a</p>") +
                                         times(60'000, "<a id='b' style='display:none'>b</a>")},
        {"PicturesBehindWords", "<div style='position:relative'>" + times(100, "<div>") +
                                    times(5'000, "<img src='a.png' style='position:absolute;top:0'/>")},
        {"BoxesBehindHiddenWords",
         styled("display:none", times(50'000, "<i>a</i>")) +
             times(30'000, "<div style='position:absolute;top:0;height:5%;background:red'></div>") + "a"},
        {"FloatsInABox", "<div>" + times(40'000, "<p style='float:left'>a</p>")},
        {"ManyStyleTags",
         "<head>" + times(3000, "<style>p { color: red }</style>") + "</head><body>a</body>"},
        {"LongRow", "<table><tr>" + times(5000, "<td>a</td>"), LayoutRefused},
        {"CoverInPositionedFloat",
         styled("position:absolute", "<p>a</p><div style='float:left'><p>b</p><p>"
                                     "<img src='a.png' class='frontCover'/></p></div>")},
        {"PagePictureBelowAMargin", "<div class='zq-subscreenBlock' style='margin-top:2em'>"
                                    "<img src='a.png' class='zq-acrossPage'/></div>"},
        {"LowRubyInPositionedBox",
         styled("position:absolute;padding-top:99999em", "<ruby>a<rt>b</rt></ruby>")},
        {"OneHiddenCharacter", "<p><b><script>a</script></b></p><p>text</p>"},
        {"HiddenWordsBelowANegativeMargin",
         "<p style='margin-bottom:-9px'>a</p><p><b><script>ab</script></b></p>"},
        {"LongRuby", "<ruby>" + times(100'000, "some words ") + "<rt>note</rt></ruby>"},
        {"MarginBesideFloat", "<img src='a.png' style='float:left;border:3px double red'/>" +
                                  styled("margin-top:32768em;padding-bottom:999em", text)},
        {"ListThatMovesOffClosedPages",
         "<p>a</p><ul style='page-break-inside:avoid'><li>b<p style='page-break-before:always'>c</p>"
         "<p style='page-break-before:always'>d</p><p style='position:absolute'>e</p></li></ul>"},
        {"ListsThatAvoidBreaks",
         "<p>a</p>" + times(100, "<ul style='page-break-inside:avoid'><li>a</li><li>") + times(9000, "w ")},
        {"LongClasses",
         times(250, "<div class='" + times(200, "zq-x ") + "'>") + times(3000, "<b class='c'>a </b>")},
        {"WideTextOutline", styled("text-stroke-width:4294967296em", text)},
        {"CrowdedPath",
         "<svg width='300' height='300'><path d='M0 0" + times(20000, "L300 300L9 0") + "'/></svg>",
         DrawingRefused},
        {"FloatsInFloats", times(100, "<p>a</p><span style='float:right'>b") + "c"},
        {"TablesInTables",
         times(60, "<table border='1'><tr><td>" + times(40, "a word ") + "</td><td>") + "b"},
        {"NestedFrames", times(250, "<div style='border:1px solid red'>") + times(99, "<h1>a</h1><p>b</p>")},
        {"PileOfBoxes",
         times(5000,
               styled("position:absolute;top:0;padding:999px;background-color:red", "<img src='a.png'/>")),
         DrawingRefused},
    };
}

class HostileBook : public OpenBook, public testing::WithParamInterface<HostileCase> {};

TEST_P(HostileBook, IsShownOrRefusedAndTheNextChapterIsRead) {
    // Catches what is logged while the test runs.
    const LogCapture log;
    EpubBuilder builder;
    // The second chapter is harmless. It shows whether the engine still works after the first one.
    builder.page("one.xhtml", GetParam().body).page("two.xhtml", "<p>next</p>");
    open(builder.file("a.png", "image/png", picture(40, 40)));

    const int count = engine.getPageCount(page(0), 0);
    if (GetParam().outcome == Outcome::LayoutRefused)
        EXPECT_EQ(count, LayoutFailed);
    else
        EXPECT_GT(count, 0);
    // A refused layout must also refuse to draw, so just the outcome Shown expects a drawn page.
    const int expected = GetParam().outcome == Outcome::Shown ? PageDrawn : PageFailed;
    EXPECT_EQ(draw(page(0)), expected);
    // Takes the last page, where the layout has gone through the whole body. A refusal gives no
    // usable count, and max() keeps the index from falling below 0. With one page, page 0 is drawn
    // again.
    EXPECT_EQ(draw(page(std::max(count - 1, 0))), expected);
    EXPECT_EQ(draw(page(0, 1)), PageDrawn);
}

// Names the tests after their cases instead of numbering them, so that one can be picked with a
// filter.
INSTANTIATE_TEST_SUITE_P(All, HostileBook, testing::ValuesIn(hostileCases()),
                         [](const auto& info) { return info.param.name; });

TEST(Attempt, TurnsWantOfMemoryIntoAnAnswer) {
    const LogCapture log;
    // The exception must not leave attempt(). The caller gets false, and the log tells the reason.
    EXPECT_FALSE(attempt("one.xhtml", [] { throw std::bad_alloc(); }));
    EXPECT_THAT(log.text(), testing::HasSubstr("too much memory"));
}

}
}
