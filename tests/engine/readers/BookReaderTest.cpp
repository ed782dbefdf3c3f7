/*
 * Checks how markup becomes a flat list of elements and a tree of labels, and which style a label
 * ends up with. Most tests open a small document, compare its outline or look up a label, and read
 * positions, colours or attributes from it. The path given to openBuffer matters, because links,
 * pictures and sheets are resolved against it. A rule runs through many tests: text that is not
 * shown may still hold its places in the element list, where they can be null, so that later text
 * keeps its index.
 */
#include "engine/readers/BookReader.h"

#include "engine/css/CSSStyle.h"
#include "engine/model/ALabel.h"
#include "engine/model/MediaLabel.h"
#include "engine/model/TdLabel.h"
#include "tests/engine/readers/DocumentOutline.h"
#include "tests/engine/support/LogCapture.h"
#include "tests/engine/support/TemporaryFolder.h"

#include <gtest/gtest.h>

#include <QImage>

namespace engine::test {
namespace {

// One document body and its expected outline. The name becomes part of the test's name, so it has
// to be unique within its group and made of letters and digits.
struct BodyCase {
    const char* name;
    const char* body;
    const char* outline;
};

class BodyTest : public testing::TestWithParam<BodyCase> {};

// In an outline, text stands in quotes and a label's content in brackets after its tag. A line
// break shows as |, a rule as ~, a drawing as ?, and a picture as its path in square brackets.
TEST_P(BodyTest, BecomesElementsAndLabels) { EXPECT_EQ(outlineOfBody(GetParam().body), GetParam().outline); }

// White space collapses to one blank inside a line and vanishes at the edges of blocks, but
// ideographic and no-break spaces are kept. In pre, a tab becomes four blanks, a carriage return
// with its line feed counts as one break, and three breaks in a row are cut to two.
INSTANTIATE_TEST_SUITE_P(
    WhiteSpace, BodyTest,
    testing::Values(BodyCase{"TrimsAndCollapses", "<p>  a \n\t b  </p>", R"(body(p("a b")))"},
                    BodyCase{"StaysAroundInlineTags", "<p>Hello <b>world</b> !</p>",
                             R"(body(p("Hello " b("world") " !")))"},
                    BodyCase{"StaysInsideInlineTags", "<p>a<span> b </span>c</p>",
                             R"(body(p("a" span(" b ") "c")))"},
                    BodyCase{"BetweenInlineTagsIsOneSpace", "<p><i>a</i>\n <i>b</i></p>",
                             R"(body(p(i("a") " " i("b"))))"},
                    BodyCase{"BetweenBlocksDisappears", "\n<p>a</p>\n\n<p>b</p>\n", R"(body(p("a") p("b")))"},
                    BodyCase{"KeepsOtherBlanks", "<p>\u3000\u00a0a</p>", "body(p(\"\u3000\u00a0a\"))"},
                    BodyCase{"StaysInPre", "<pre style='white-space:pre'> x\r\ny\n\n\n\tz </pre>",
                             R"(body(pre(" x|y||    z ")))"}),
    [](const auto& info) { return info.param.name; });

// Tags without a label of their own hand their content to the parent, which is why b and c join
// into one text. An svg that merely frames a picture becomes that picture, while one with words
// stays a drawing. Picture paths are resolved and their %20 decoded, and an img without a source
// adds nothing. Numbers such as 147 are read as Windows-1252 quotes, but 129 has no character
// there and stays as it is.
INSTANTIATE_TEST_SUITE_P(
    Tags, BodyTest,
    testing::Values(
        BodyCase{"AnyCase", "<P>a</P>", R"(body(p("a")))"},
        BodyCase{"UnknownOnesPassTheirContentOn", "<fieldset><p>a</p>b<blink>c</blink></fieldset>",
                 R"(body(p("a") "bc"))"},
        BodyCase{"FormulasOnALineOfTheirOwn", "<p>a<math display='block'><mi>b</mi></math></p>",
                 R"(body(p("a" math("b"))))"},
        BodyCase{"GroupsOfTitles", "<hgroup><h1>a</h1><p>b</p></hgroup>", R"(body(hgroup(h1("a") p("b"))))"},
        BodyCase{"Sections", "<section><p>a</p>b<figcaption>c</figcaption></section>",
                 R"(body(section(p("a") "b" figcaption("c"))))"},
        BodyCase{"BreaksAndRules", "<p>a<br/>b</p><hr/>", R"(body(p("a" br("|") "b") hr("~")))"},
        BodyCase{"Ruby", "<ruby>漢<rp>(</rp><rt>かん</rt><rp>)</rp></ruby>",
                 R"(body(ruby("漢" rp() rt("かん") rp())))"},
        BodyCase{"Lists", "<ul><li>a</li><li>b<ol><li>c</li></ol></li></ul>",
                 R"(body(ul(li("a") li("b" ol(li("c"))))))"},
        BodyCase{"Images", "<p>a<img src='../i/b%20c.png'/>d<img alt='none'/></p>",
                 R"(body(p("a" img("[/book.epub:i/b c.png]") "d")))"},
        BodyCase{"Drawings", "<svg><rect/><text>a</text></svg><p>b</p>",
                 R"(body(svg("?" rect() text("a")) p("b")))"},
        BodyCase{"DrawnLines", "<svg>a<tspan y='1'>b</tspan><tspan y='1'>c</tspan></svg>",
                 R"(body(svg("?a" tspan("|b") tspan("c"))))"},
        BodyCase{"FramedPictures", "<svg><title>a</title><image xlink:href='b'/></svg>",
                 R"(body(svg(img("[/book.epub:text/b]"))))"},
        BodyCase{"PicturesWithWords", "<svg><image xlink:href='b'/><text>a</text></svg>",
                 R"(body(svg("?" svg:image() text("a"))))"},
        BodyCase{"FormulasWithTheirSource",
                 "<math><semantics><mi>a</mi><annotation>x</annotation></semantics></math><p>b</p>",
                 R"(body("a" p("b")))"},
        BodyCase{"OldNumbersOfMarks", "<p>&#147;it&#146;s&#x94;&#129;</p>", "body(p(\"“it’s”\u0081\"))"},
        BodyCase{"Entities", "<p>a&nbsp;&eacute;&amp;&#x1F600;</p>", "body(p(\"a\u00a0é&\U0001F600\"))"}),
    [](const auto& info) { return info.param.name; });

// An img or hr that is not closed must not swallow what follows as its content, and an end tag
// that matches nothing open is ignored, so that the b around it still ends at its own tag.
INSTANTIATE_TEST_SUITE_P(
    Damage, BodyTest,
    testing::Values(BodyCase{"UnclosedImage", "<p><img src='a'><b>c</b></p>",
                             R"(body(p(img("[/book.epub:text/a]") b("c"))))"},
                    BodyCase{"TextBehindAnUnclosedImage", "<p><img src='a'>b <i>c</i></p>",
                             R"(body(p(img("[/book.epub:text/a]") "b" i("c"))))"},
                    BodyCase{"TextBehindAnUnclosedRule", "<hr>a<p>b</p>", R"(body(hr("~") "a" p("b")))"},
                    BodyCase{"MismatchedEnd", "<p>a<b>c</i></b>d</p>", R"(body(p("a" b("c") "d")))"}),
    [](const auto& info) { return info.param.name; });

TEST(BookReader, KeepsWhatIsNotMeantToBeReadOutOfTheText) {
    LogCapture log;
    BookReader reader;
    std::string hidden = "b {c: d}";
    reader.openBuffer(makeDocument("<p>a</p><style>" + hidden + "</style><p>x<script>y</script>z</p>"),
                      "/one");
    EXPECT_EQ(outlineOf(reader), R"(body(p("a") p("x" "z")))");
    // What comes after keeps the place that readers' marks know it by.
    EXPECT_EQ(getCharacter(*reader.getElement(static_cast<int>(1 + hidden.size()))), U'x');
    EXPECT_EQ(log.text(), "");
}

TEST(BookReader, GivesFirstLettersThatHaveRulesALabel) {
    BookReader reader;
    reader.openBuffer(
        makeDocument("<p class='a'>“He <b>is</b></p><p>He</p><p class='a'><img src='a.png'/>He</p>"
                     "<div class='a'><p><i>He</i></p><p>He</p></div><p class='a'>“<i>He</i></p>",
                     "<style>p.a:first-letter, div > p::First-Letter {color: red}</style>"),
        "/one.xhtml");
    // An opening quote is taken along with the letter, and the new span goes inside the i that
    // holds it. No span is made where a picture comes first, or where the quote and the letter lie
    // in different labels, as in the last paragraph.
    EXPECT_EQ(outlineOf(reader), R"(body(p(span("“H") "e " b("is")) p("He") p(img("[/a.png]") "He") )"
                                 R"(div(p(i(span("H") "e")) p(span("H") "e")) p("“" i("He"))))");
    EXPECT_EQ(reader.getElement(0)->getTagLabel()->getComputedStyle()->color, 0xFF0000);
}

TEST(BookReader, StylesTheLastChildWithAllInIt) {
    BookReader reader;
    reader.openBuffer(
        makeDocument("<ul><li>a</li><li>b<i>c</i></li></ul><div><p>f</p><p>g</p><h2>h</h2></div><table><tr>"
                     "<td>d</td><td width='50%'>e</td></tr></table>",
                     "<style>li:last-child, td:last-child, p:last-of-type {color: red}</style>"),
        "/one.xhtml");
    std::string red;
    // Collecting the red letters shows which labels matched. The c is red by inheritance from its
    // li, and g because it is the last p although an h2 follows it.
    for (const BaseElement* element : reader.getElements())
        if (element->getTagLabel()->getComputedStyle()->color == 0xFF0000)
            red += static_cast<char>(getCharacter(*element));
    EXPECT_EQ(red, "bcge");
    const CSSStyle& cell = *reader.getElements().back()->getTagLabel()->getComputedStyle();
    // The width from the attribute must survive next to the colour from the rule, both on the same
    // cell.
    EXPECT_EQ(cell.width, (CSSLength{CSSLength::Percent, 50}));
}

// As high as two lines, which its own size would miss.
TEST(BookReader, FitsDropCapsToTheLinesBesideThem) {
    BookReader reader;
    reader.openBuffer(makeDocument("<p><span class='a'>H</span>e</p><p>a <span class='a'>b</span></p>",
                                   "<style>.a {float: left; font-size: 3.2em; line-height: 1}</style>"),
                      "/one.xhtml");
    reader.restyle();
    // This gives the label of an element, not its style. The elements are H, e, a, a blank and b,
    // so index 4 is the b.
    const auto styleOf = [&](int element) { return reader.getElement(element)->getTagLabel(); };
    EXPECT_TRUE(styleOf(0)->isDropCap());
    // The sheet asks for 3.2 em, but beside the text the letter is set to 2.5 times the size of
    // its neighbour. The b has the same class but does not begin its paragraph, so it is no drop
    // cap.
    EXPECT_FLOAT_EQ(styleOf(0)->getComputedStyle()->fontSize,
                    2.5f * styleOf(1)->getComputedStyle()->fontSize);
    EXPECT_FALSE(styleOf(4)->isDropCap());
}

TEST(BookReader, CountsACharacterBeyondTheBasicPlaneAsOneElement) {
    BookReader reader;
    ASSERT_EQ(reader.openBuffer(makeDocument("<p>a\U00020000b</p>"), "/one.xhtml"), Opened);
    // The middle character takes four bytes in UTF-8 and two units in UTF-16, yet it must count
    // once, or the positions behind it would shift.
    ASSERT_EQ(reader.getElements().size(), 3u);
    EXPECT_EQ(getCharacter(*reader.getElement(1)), U'\U00020000');
}

TEST(BookReader, LabelsCoverTheirElements) {
    BookReader reader;
    reader.openBuffer(makeDocument("<p>ab<b>cd</b></p><p></p>"), "/one.xhtml");
    const BaseLabel* body = reader.getRootLabel();
    EXPECT_EQ(reader.getLabels().size(), 1u);
    // Both ends of a label's range are included: the four letters are 0 to 3, and the bold ones 2
    // to 3.
    EXPECT_EQ(body->getEndIndex(), 3);
    const BaseLabel* bold = findLabel(reader, TagKind::B);
    EXPECT_EQ(bold->getStartIndex(), 2);
    EXPECT_EQ(bold->getEndIndex(), 3);
    EXPECT_EQ(reader.getElement(3)->getTagLabel(), bold);
    const BaseLabel* empty = body->getChildren().back();
    // An empty label has its start after its end, so a loop from one to the other does not run at
    // all.
    EXPECT_GT(empty->getStartIndex(), empty->getEndIndex());
}

TEST(BookReader, TellsWhereNothingCanBeRead) {
    LogCapture log;
    BookReader reader;
    // A missing file and an empty buffer both give OpenFailed, and for the file the log has to
    // name the path.
    EXPECT_EQ(reader.openFile("/missing.xhtml"), OpenFailed);
    EXPECT_EQ(BookReader().openBuffer("", "/empty.xhtml"), OpenFailed);
    EXPECT_NE(log.text().find("/missing.xhtml"), std::string::npos);
}

TEST(BookReader, NestsLabelsOnlySoDeep) {
    std::string body;
    for (int i = 0; i < 5000; ++i)
        body += "<div>";
    BookReader reader;
    ASSERT_EQ(reader.openBuffer(makeDocument(body + "deep"), "/one.xhtml"), Opened);
    // The tags beyond the limit are dropped, but the four letters inside them are not.
    EXPECT_EQ(reader.getElements().size(), 4u);
    int depth = 0;
    for (const BaseLabel* label = reader.getElement(0)->getLabel(); label; label = label->getParent())
        ++depth;
    EXPECT_LT(depth, 300);
}

// Counts the elements after 5000 repetitions of a line. In both cases the b must still be the last
// element, so cutting breaks may not cost any of the text behind them.
TEST(BookReader, EndsARunOfCountlessBreaks) {
    const auto countElements = [](std::string_view line) {
        std::string lines;
        for (int i = 0; i < 5000; ++i)
            lines += line;
        BookReader reader;
        reader.openBuffer(makeDocument("<p>" + lines + "<a id='end'/>b</p>"), "/one.xhtml");
        EXPECT_EQ(getCharacter(*reader.getElements().back()), U'b');
        return reader.getElements().size();
    };
    // Nothing but breaks is cut short, yet a single letter between them starts the run anew: 5000
    // letters, 5000 breaks and the b make 10001.
    EXPECT_LT(countElements("<br/>\n"), 1500u);
    EXPECT_EQ(countElements("a<br>"), 10001u);
}

TEST(BookReader, ReadsNoMoreOfAHiddenNoteThanATapShows) {
    // The note is longer than the part that is read, by half a million characters, so that the cut
    // can be seen.
    constexpr int length = 1'500'000, read = 1'000'000;
    const auto textOf = [](const std::string& style) {
        BookReader reader;
        reader.openBuffer(makeDocument("<aside style='" + style + "'><p>" + std::string(length, 'a') +
                                       "</p></aside><p>b</p>"),
                          "/one.xhtml");
        // The b keeps index 1,500,000 in either case: letters left unread still hold their places.
        EXPECT_EQ(getCharacter(*reader.getElement(length)), U'b'); // where it has always been
        // Places without an element are null, so this counts what was really read: a million
        // letters and the b for the hidden note, everything for the visible one.
        return std::ranges::count_if(reader.getElements(), [](const BaseElement* one) { return one; });
    };
    EXPECT_EQ(textOf("display:none"), read + 1);
    EXPECT_EQ(textOf(""), length + 1);
}

TEST(BookReader, ResolvesLinks) {
    BookReader reader;
    reader.openBuffer(makeDocument("<a href='two.xhtml#note'>x</a>"), "/book.epub:text/one.xhtml");
    auto* link = static_cast<ALabel*>(findLabel(reader, TagKind::A));
    EXPECT_EQ(link->getLinkType(), LinkType::File);
    // The link is resolved against the folder of the document inside the book, and the part after
    // # is split off as the anchor.
    EXPECT_EQ(link->getHrefPath(), "/book.epub:text/two.xhtml");
    EXPECT_EQ(link->getHrefAnchor(), "note");
}

TEST(BookReader, BoundsTheSizesOfPictures) {
    BookReader reader;
    reader.openBuffer(makeDocument("<img src='a' width='2147483647' height='2147483647'/>"
                                   "<img src='a' width='-5' height='9'/>"),
                      "/one.xhtml");
    // The product of two such sides does not fit into an int, so the sizes have to be limited
    // before they are multiplied, or the count could turn negative.
    EXPECT_GT(reader.getWeightedCount(1), 0);
    auto& picture = static_cast<ImageElement&>(*reader.getElement(1));
    // A negative width is no size at all and gives way to the picture's own. That file does not
    // exist, which leaves zero.
    EXPECT_EQ(picture.getSize().width, 0) << "the file's own, which is missing";
}

TEST(BookReader, KnowsWhatMediaTagsSay) {
    BookReader reader;
    reader.openBuffer(
        makeDocument("<audio controls='controls' autoplay='true'><source src='rtmp://a'/></audio>"
                     "<video src='v.mp4' poster='p.png' width='40' height='30px'>"
                     "<source src='w.mp4'/></video>"),
        "/one.xhtml");
    auto* audio = static_cast<AudioLabel*>(findLabel(reader, TagKind::Audio));
    // The tag has no src of its own, so the address comes from the source inside it. A full
    // address stays as it is and counts as remote.
    EXPECT_EQ(audio->getSrc(), "rtmp://a");
    EXPECT_TRUE(audio->isRemote());
    EXPECT_TRUE(audio->hasControls());
    EXPECT_FALSE(audio->isAutoplay());
    auto* video = static_cast<CVideoLabel*>(findLabel(reader, TagKind::Video));
    // The label takes the address of the source inside, w.mp4, while the element further down
    // keeps the one from the tag itself, v.mp4. The height is read although it carries a unit.
    EXPECT_EQ(video->getSrc(), "/w.mp4");
    EXPECT_EQ(video->getHeight(), 30);
    ASSERT_EQ(reader.getElements().size(), 2u) << "a sound has an icon to tap";
    const auto* element = static_cast<const VideoElement*>(reader.getElement(1));
    EXPECT_EQ(element->getSrc(), "/v.mp4");
    EXPECT_EQ(element->getPoster(), "/p.png");
}

// What follows keeps its place among the elements, which readers' marks know it by.
TEST(BookReader, LeavesOutWhatStandsInForPicturesAndMedia) {
    TemporaryFolder folder;
    // The file has to exist, because an object shows its inner text when its picture cannot be
    // found, as the case with missing.png expects.
    QImage(4, 4, QImage::Format_RGB32).save(QString::fromStdString(folder.path() + "/a.png"));
    // wordsAt is the index at which the text after the tag begins, and isShown tells whether the
    // text inside the tag is visible. The object with 11 characters inside takes 11 places and the
    // picture adds none, while an empty one takes a single place. A video adds its own place to
    // the eight of its two words and the break, which makes 9.
    const struct {
        const char* body;
        int wordsAt;
        bool isShown;
    } cases[] = {
        {"<object data='a.png' type='image/png'>no <i>pictures</i></object>", 11, false},
        {"<object data='a.png'><img src='b.png'/></object>", 1, false},
        {"<object data='a.png'/>", 1, false},
        {"<embed src='a.png'/>", 1, false},
        {"<object data='missing.png'>no</object>", 2, true},
        {"<object data='a.pdf' type='application/pdf'>no</object>", 2, true},
        {"<video src='v.mp4'><source src='w.mp4'/><p>no<br/>films</p></video>", 9, false},
        {"<audio src='a.mp3' controls='controls'>Your browser plays none</audio>", 23, false},
        {"<audio src='a.mp3' controls='controls'>listen</audio>", 6, true},
        {"<audio src='a.mp3' autoplay=''>Your browser plays none</audio>", 23, false},
        {"<audio src='a.mp3'/>", 0, false},
        {"<audio src='a.mp3' controls=''/>", 1, false},
    };
    for (const auto& [tag, wordsAt, isShown] : cases) {
        BookReader reader;
        reader.openBuffer(makeDocument(std::string(tag) + "<p>words</p>"), folder.path() + "/one.xhtml");
        const int count = static_cast<int>(reader.getElements().size());
        // The five letters of the word behind come last, so the total gives away where they begin.
        EXPECT_EQ(count, wordsAt + 5) << tag;
        std::string text;
        // Places left empty and things other than text are skipped, so anything beyond the word
        // itself must be text from inside the tag.
        for (const BaseElement* element : reader.getElements())
            if (element && element->isText()) text += static_cast<char>(getCharacter(*element));
        EXPECT_EQ(text != "words", isShown) << tag << text;
        EXPECT_TRUE(reader.getElement(count - 5)->getLabel()) << tag;
        const BaseElement* first = reader.getElement(0);
        // If the first element is a picture or a medium, its label must end at index 0, so that
        // the places held behind it do not belong to it.
        EXPECT_TRUE(!first || first->isText() || first->getTagLabel()->getEndIndex() == 0)
            << "stands alone: " << tag;
    }
}

TEST(BookReader, ReadsTalkingBooksAndTagsWithAPrefix) {
    // The wrappers of a talking book pass their content on, and a prefix such as h: is taken off
    // before a tag is looked up. The title in the head adds no text.
    const std::pair<const char*, const char*> cases[] = {
        {"<dtbook><book><bodymatter><level1><h1>a</h1><line>b</line></level1></bodymatter></book></dtbook>",
         R"(body(h1("a") line("b")))"},
        {"<h:html><h:head><h:title>no</h:title></h:head><h:body><h:h1>a</h:h1><h:p>b</h:p></h:body></h:html>",
         R"(body(h1("a") p("b")))"}};
    for (const auto& [document, outline] : cases) {
        BookReader reader;
        reader.openBuffer(document, "/one.xhtml");
        EXPECT_EQ(outlineOf(reader), outline);
    }
}

TEST(BookReader, ReadsTheSizeOfAFixedPage) {
    // Commas, semicolons or mere blanks may separate the values, and units, quotes and capitals do
    // not matter. Fractions are cut off, not rounded: 800.89 gives 800.
    for (const char* size : {"width=600, height=800", "width=600.28,height=800.89", "height=800; width=600",
                             "width=600px height=800px", "width=&quot;600&quot;, height=&quot;800&quot;",
                             "Width = 600 , Height = 800, initial-scale=1.0"}) {
        BookReader reader;
        reader.openBuffer(makeDocument("", std::string("<meta name='viewport' content='") + size + "'/>"),
                          "/one.xhtml");
        EXPECT_EQ(reader.getContentBox(), (Rect{0, 0, 600, 800})) << size;
    }
}

TEST(BookReader, KeepsTheHeadsScriptsForForms) {
    BookReader reader;
    reader.openBuffer(makeDocument("<p>a</p>", "<script>var a = 1;</script><script>var b;</script>"),
                      "/one.xhtml");
    // The scripts are joined in their order with nothing between them, and they leave no elements
    // behind: the a is the only one.
    EXPECT_EQ(reader.getDocumentTag(), "var a = 1;var b;");
    EXPECT_EQ(reader.getElements().size(), 1u);
}

TEST(BookReader, TakesDashesAndEllipsesAsWesternOnlyAmongLatinLetters) {
    // The first character is judged by its neighbours: Latin letters alone make it western, but
    // one Chinese character among them, or no letter at all, does not.
    for (const auto& [text, isWestern] :
         {std::pair{"…and", true}, {"—and", true}, {"…a好", false}, {"……", false}, {"——", false}}) {
        BookReader reader;
        reader.openBuffer(makeDocument(std::string("<p>") + text + "</p>"), "/one.xhtml");
        EXPECT_EQ(reader.getElements()[0]->isWestern(), isWestern) << text;
    }
}

// Lets a test tell by a colour which rule has won. The default sheet gives p the colour 1 and the
// class c the colour 2, and the tests use other small numbers for their own rules. A result of 1
// therefore means that no other rule took hold.
class BookReaderStyleTest : public testing::Test {
protected:
    // The reader is made anew with the default sheet, and the document lies in the same folder, so
    // that href='a.css' finds a sheet the test has written there before.
    int colorOf(TagKind kind, const std::string& body, const std::string& head = {}) {
        reader =
            std::make_unique<BookReader>(folder.write("default.css", "p{color:#000001} .c{color:#000002}"));
        reader->openBuffer(makeDocument(body, head), folder.path() + "/one.xhtml");
        return findLabel(*reader, kind)->getComputedStyle()->color;
    }

    // Declared before the reader, so that the folder is destroyed after it.
    TemporaryFolder folder;
    std::unique_ptr<BookReader> reader;
};

TEST(BookReader, ReadsTheBulletsOfWordProcessors) {
    // Word processors also write these signs with 61440 added: 61607 - 61440 = 167, which is §
    // again, and 61623 gives the middle dot in the same way. Characters without a counterpart, and
    // text outside the font tag, stay as they are.
    EXPECT_EQ(
        outlineOfBody("<font face='Wingdings'>§ü &#61607;</font><font face='symbol'>·ab&#61623;中</font>§"),
        R"(body(font("▪✓ ▪") font("•αβ•中") "§"))");
    // Describing the font without naming a file for it must not switch the replacement off.
    const std::string described = "<style>@font-face { font-family: Wingdings; panose-1: 5 0 }</style>";
    EXPECT_EQ(outlineOfBody(described + "<font face='Wingdings'>§</font>"), R"(body(font("▪")))");
}

TEST(BookReader, ShowsTextOutsideOfTheBody) {
    // The pages lack a body, tags or ends of tags, or have text before or after the body. It is
    // gathered into one body in reading order, so that x and y on both sides of the tag join into
    // one text. A body tag inside a script or a comment does not count as the beginning, and
    // titles, scripts and styles add no text.
    const std::pair<const char*, const char*> cases[] = {
        {"<HTML><HEAD><TITLE>t</TITLE></HEAD><H1>a</H1><P>b</HTML>", R"(body(h1("a") p("b")))"},
        {"<html><title>t</title><head><title>t</title><p>a</p>b</html>", R"(body(p("a") "b"))"},
        {"<p>a</p>b", R"(body(p("a") "b"))"},
        {"<h1>a<p>b<p>c", R"(body(h1("a") p("b") p("c")))"},
        {"<hr><p>a</p>b", R"(body(hr("~") p("a") "b"))"},
        {"<b><p>a</b> b</p><p>c</p>", R"(body(p(b("a") " b") p("c")))"},
        {"a<p>b</p>", R"(body("a" p("b")))"},
        {"<html>&nbsp;<body><div>a</body></html><p>b</p>c", R"(body(div("a") p("b") "c"))"},
        {"<html>x<center>y&amp;</center>\n<body id='t'><p>a</body></html>",
         R"(body("x" center("y&") p("a")))"},
        {"<html><head></head>x<body>y", R"(body("xy"))"},
        {"<head><title>t</title></head><b>a</b> b", R"(body(b("a") " b"))"},
        {"<head></head>a", R"(body("a"))"},
        {"<title>t</title>a", R"(body("a"))"},
        {"<font color='red'>a</font> b<p>c", R"(body(font("a") " b" p("c")))"},
        {"<table><tr><td>a</table>b", R"(body(table(tr(td("a"))) "b"))"},
        {"<html><body>a</body> <script>x</script> </html>", R"(body("a"))"},
        {"<html><script>write('<body>')</script><!-- no <body> --><p>a</p>b</html>", R"(body(p("a") "b"))"},
        {"<script>write('<body>')</script><p>a</p>b", R"(body(p("a") "b"))"},
        {"<title>t</title><p>a</p>b", R"(body(p("a") "b"))"},
        {"<style>p {color: red}</style><p>a</p>b", R"(body(p("a") "b"))"},
        {"<link rel='stylesheet' href='a'><p>a</p>b", R"(body(p("a") "b"))"},
        {"<html><head><script src='a'/></head>x<BODY><p>a</p><script>b</script></BODY></html>",
         R"(body("x" p("a")))"},
    };
    for (const auto& [page, outline] : cases) {
        BookReader reader;
        reader.openBuffer(page, "/book.epub:one.html");
        EXPECT_EQ(outlineOf(reader), outline) << page;
    }
}

TEST_F(BookReaderStyleTest, TakesRulesFromAllSheets) {
    folder.write("a.css", "p{color:#00000a}");
    folder.write("b.css", "p{color:#00000b} i{color:#00000c}");
    const std::string links = "<link rel='stylesheet' type='text/css' href='a.css'/>"
                              "<link rel='stylesheet' type='text/css' href='b.css'/>"
                              "<link rel='stylesheet' type='text/css' href='missing.css'/>";
    EXPECT_EQ(colorOf(TagKind::P, "<p>x</p>"), 1);
    EXPECT_EQ(colorOf(TagKind::P, "<p class='c'>x</p>"), 2);
    // Both sheets have a rule for p, and the later one wins. The missing third is passed over
    // without harm to the others.
    EXPECT_EQ(colorOf(TagKind::P, "<p>x</p>", links), 0xb);
    // By specificity alone .c would beat p, but the default sheet ranks below the book's own
    // sheets as a whole.
    EXPECT_EQ(colorOf(TagKind::P, "<p class='c'>x</p>", links), 0xb)
        << "default class rules give way to links";
    EXPECT_EQ(colorOf(TagKind::P, "<p>x</p>", "<style>p{color:#00000d}</style>"), 0xd);
    // Between links and style tags the order in the head decides: whichever comes last gives the
    // colour.
    EXPECT_EQ(colorOf(TagKind::P, "<p>x</p>", links + "<style>p{color:#00000d}</style>"), 0xd);
    EXPECT_EQ(colorOf(TagKind::P, "<p>x</p>", "<style>p{color:#00000d}</style>" + links), 0xb);
    // The second style tag says nothing about p, and it adds to the first instead of replacing it.
    EXPECT_EQ(colorOf(TagKind::P, "<p>x</p>", "<style>p{color:#00000d}</style><style>i{margin:0}</style>"),
              0xd);
    EXPECT_EQ(colorOf(TagKind::P, "<p style='color:#00000e'>x</p>", links), 0xe);
    const std::string link = "<style>a{color:#00000e} a:link{color:#00000d}</style>";
    // An a with just an id is not a link, so a:link passes it by and the plain rule holds.
    EXPECT_EQ(colorOf(TagKind::A, "<p><a href='x'>x</a></p>", link), 0xd);
    EXPECT_EQ(colorOf(TagKind::A, "<p><a id='x'>x</a></p>", link), 0xe);
    // A style tag in the body counts for the whole document and comes after the links of the head.
    // The one for print would win by its place, but it is left out.
    const std::string inText = "<div><style>p{color:#00000f}</style>"
                               "<style media='print'>p{color:#00000e}</style></div><p>x</p>";
    EXPECT_EQ(colorOf(TagKind::P, inText, links), 0xf);
    EXPECT_EQ(colorOf(TagKind::P, "<div><link rel='stylesheet' href='a.css'/></div><p>x</p>"), 0xa);
}

TEST_F(BookReaderStyleTest, FindsLinkedAndImportedSheets) {
    folder.write("a.css", "p{color:#00000a}");
    // The sheet imports itself, which has to end without a loop. If the import for print were
    // followed, p would become 0xc instead of 0xa.
    folder.write("b.css", "@import 'a.css'; @import url(b.css); @import \"c.css\" print; i{color:#00000b}");
    folder.write("c.css", "p{color:#00000c}");
    struct Case {
        const char* head;
        int color;
    };
    // The number 1 is the default colour and means that the sheet was rightly not used: it is
    // meant for another medium, is an alternate, or has a foreign type. Capitals and a charset in
    // the type do not matter, and ?v=2 is not part of the file's name. The data address contains a
    // semicolon, and the rule behind it must still be read.
    const Case cases[] = {{"<link rel='stylesheet' href='a.css'/>", 0xa},
                          {"<link rel='StyleSheet' type='text/CSS' href='a.css'/>", 0xa},
                          {"<link rel='stylesheet' type='text/x-oeb1-css' href='a.css'/>", 0xa},
                          {"<link rel='stylesheet' href='b.css'/>", 0xa},
                          {"<style>@import url('a.css');</style>", 0xa},
                          {"<style>@import url( \"a.css?v=2\" );</style>", 0xa},
                          {"<link rel='stylesheet' href='a.css?v=2' type='text/css; charset=utf-8'/>", 0xa},
                          {"<style><!-- p{color:#00000d} --></style>", 0xd},
                          {"<style media='print'>p{color:#00000d}</style>", 1},
                          {"<style media='(min-width: 9000px)'>p{color:#00000d}</style>", 1},
                          {"<style>@import url(data:text/css;x);p{color:#00000d}</style>", 0xd},
                          {"<link rel='stylesheet' href='a.css' media='print'/>", 1},
                          {"<link rel='alternate stylesheet' href='a.css'/>", 1},
                          {"<link rel='stylesheet' type='text/less' href='a.css'/>", 1}};
    for (const Case& c : cases)
        EXPECT_EQ(colorOf(TagKind::P, "<p>x</p>", c.head), c.color) << c.head;

    // Instructions count in their order, so c.css wins when it comes second. Those in comments,
    // alternates and those for print are ignored, and a broken one must not keep the page from
    // being read.
    const Case instructions[] = {
        {"<?xml-stylesheet href='a.css' type='text/css'?>", 0xa},
        {"<?xml-stylesheet type=\"text/css\" href=\"a.css\"?><?xml-stylesheet href='c.css'?>", 0xc},
        {"<!-- <?xml-stylesheet href='a.css'?> -->", 1},
        {"<?xml-stylesheet href='a.css' alternate='yes'?>", 1},
        {"<?xml-stylesheet href='a.css' media='print'?>", 1},
        {"<?xml-stylesheet /><b", 1}};
    for (const Case& c : instructions) {
        BookReader reader(folder.path() + "/default.css");
        // The instructions belong before the DOCTYPE, outside both head and body, so the page is
        // put together here.
        const std::string page = "<?xml version='1.0'?>" + std::string(c.head) +
                                 "<!DOCTYPE html><html><head></head><body><p>x</p></body></html>";
        reader.openBuffer(page, folder.path() + "/page.html");
        EXPECT_EQ(findLabel(reader, TagKind::P)->getComputedStyle()->color, c.color) << c.head;
    }
}

TEST_F(BookReaderStyleTest, ColoursOnlyWhatLeadsSomewhereAsALink) {
    // The built-in link rule is placed first in the sheet, so that the tests can see whether a
    // rule behind it takes over.
    const auto colorWith = [&](const std::string& rule, const std::string& attribute) {
        return colorOf(TagKind::A, "<p><a " + attribute + ">x</a></p>",
                       "<style>-zq-link{color:#000003}" + rule + "</style>");
    };
    EXPECT_EQ(colorWith("", "href='y'"), 3);
    // Without an href the a is no link and inherits the 1 of its paragraph.
    EXPECT_EQ(colorWith("", "name='y'"), 1);
    EXPECT_EQ(colorWith("a{color:#000004}", "href='y'"), 4);
    EXPECT_EQ(colorWith("a:link{color:#000004}", "href='y'"), 4);
    EXPECT_EQ(colorWith("a:link{color:#000004}", "name='y'"), 1);
}

TEST_F(BookReaderStyleTest, KnowsTagsByTheirNames) {
    const std::string head = "<style>span{color:#000003}mark{color:#000004}s{color:#000005}</style>";
    // A mark gets the same kind of label as a span, and an s the same as a del, but rules go by
    // the name that was written: the mark gets 4, not the 3 of span.
    EXPECT_EQ(colorOf(TagKind::Span, "<p>a <mark>x</mark> b</p>", head), 4);
    EXPECT_EQ(colorOf(TagKind::Del, "<p><s>x</s></p>", head), 5);
}

TEST_F(BookReaderStyleTest, MatchesSelectorsThatBeginWithTheRoot) {
    // The outline begins with body, so html has to be matched although no label stands for it. It
    // counts as the parent of body and as the root.
    for (const char* selector : {"html p", ":root p", "html > body > p", "html:root body p.c", "html .c"})
        EXPECT_EQ(colorOf(TagKind::P, "<p class='c'>x</p>",
                          "<style>" + std::string(selector) + "{color:#000004}</style>"),
                  4)
            << selector;
    // These must fail: the root has no class d, p is no direct child of html, and html does not
    // lie inside body. The paragraph then keeps another colour, so the test merely rules out 4.
    for (const char* selector : {"html.d p", "html > p", "body html p"})
        EXPECT_NE(colorOf(TagKind::P, "<p class='c'>x</p>",
                          "<style>" + std::string(selector) + "{color:#000004}</style>"),
                  4)
            << selector;
}

TEST_F(BookReaderStyleTest, InheritsFromTheLabelAround) {
    EXPECT_EQ(colorOf(TagKind::B, "<p style='color:#00000e'><b>x</b></p>"), 0xe);
    // The same tags under another parent.
    EXPECT_EQ(colorOf(TagKind::I, "<p><b>x</b></p><p style='color:#00000f'><b>y<i>z</i></b></p>"), 0xf);
}

TEST(BookReader, ReadsPicturesAsPages) {
    TemporaryFolder folder;
    QImage picture(30, 40, QImage::Format_RGB32);
    // A new QImage has undefined pixels, so it is filled before it is saved.
    picture.fill(Qt::red);
    ASSERT_TRUE(picture.save(QString::fromStdString(folder.path() + "/a.PNG"), "png"));
    BookReader reader;
    // The ending in capitals is recognised too, and the page consists of the picture as its single
    // element.
    ASSERT_EQ(reader.openFile(folder.path() + "/a.PNG"), Opened);
    ASSERT_EQ(reader.getElements().size(), 1u);
    EXPECT_EQ(reader.getElement(0)->getType(), ElementType::Image);
    // The ending alone is not enough: content that is no picture makes opening fail.
    EXPECT_EQ(BookReader().openFile(folder.write("b.png", "no picture")), OpenFailed);
}

TEST(BookReader, ReadsTables) {
    BookReader reader;
    reader.openBuffer(
        makeDocument("<table><tr><td rowspan='2'>a</td><td>b<table><tr><td>c</td></tr></table></td>"
                     "</tr><tr><td colspan='0'>d</td></tr></table>"),
        "/one.xhtml");
    EXPECT_EQ(outlineOf(reader), R"(body(table(tr(td("a") td("b" table(tr(td("c"))))) tr(td("d")))))");
    auto* cell = static_cast<TdLabel*>(reader.getElement(3)->getTagLabel());
    // The elements are a, b, c and d, so index 3 is the d. Column 0 of its row is taken by a,
    // which spans two rows, and this puts it into column 1. The table inside b does not disturb
    // the count of the outer one.
    EXPECT_EQ(cell->getColumn(), 1);
    EXPECT_EQ(cell->getRow(), 1);
    // A colspan of 0 is treated as 1, so that the cell still takes up a column.
    EXPECT_EQ(cell->getColspan(), 1);
}

}
}
