/*
 * Turns taps, points and index ranges into words, rectangles and text, and checks what is found by
 * a search or read aloud. Characters and pictures are elements with an index; the tests look them
 * up by their text, use their middle as the finger and compare the indexes that come back. Hidden
 * characters keep their indexes, though a range that runs across them leaves them out of its text.
 * Reading aloud needs pages that are laid out, which asking for the page count brings about.
 */
#include "tests/engine/entry/OpenBook.h"

namespace engine::test {
namespace {

TEST_F(OpenBook, SelectsWords) {
    openPage("<p>Call me 1851 Ishmael, 我们在北京大学读书。</p><p>A<b>n</b> élan, Анна’s λόγος don't</p>"
             "<p>the 2nd</p><p>1,000 naïve,</p><p>&#160;&emsp;not</p>");
    struct Case {
        std::string at, word;
    };
    // The tap lands on the first character of "at". A space goes with the word before it, as " 18"
    // gives "me", but behind a comma with the next one, as " 我" gives "我们". Neither a tag nor the
    // comma within a number ends a word.
    for (const Case& expected : {Case{"shmael", "Ishmael"},
                                 {"51", "1851"},
                                 {",", ","},
                                 {"们", "我们"},
                                 {"。", "。"},
                                 {"n é", "An"},
                                 {"lan", "élan"},
                                 {"нна", "Анна’s"},
                                 {"όγ", "λόγος"},
                                 {"n't", "don't"},
                                 {"nd", "2nd"},
                                 {"000", "1,000"},
                                 {"ve,", "naïve"},
                                 {" 18", "me"},
                                 {" 我", "我们"},
                                 {"\u00A0\u2003not", "not"},
                                 {"\u2003not", "not"}}) {
        PageRange range;
        std::vector<Rect> rects;
        const Point point = middleOf(page(0), find(page(0), expected.at));
        EXPECT_TRUE(engine.getSelectedRectsAtPoint(page(0), point, range, rects));
        EXPECT_EQ(text(page(0), range.getStartElementIndex(), range.getEndElementIndex()), expected.word);
        EXPECT_EQ(rects.size(), 1u);
    }
    // A paragraph with nothing but a no-break space has no word, and the next paragraph does not
    // lend its own.
    openPage("<p>&#160;</p><p>a</p>");
    PageRange range;
    std::vector<Rect> rects;
    EXPECT_FALSE(engine.getSelectedRectsAtPoint(page(0), middleOf(page(0), 0), range, rects));
}

TEST_F(OpenBook, SelectsFromPointToPoint) {
    openPage("<p>一二三四五六七八九十一二三四五六七八九十</p><p>end</p>");
    const int second = find(page(0), "二"), lastOfAll = find(page(0), "end") + 1;
    const Point from = middleOf(page(0), second), to = middleOf(page(0), lastOfAll);
    int start = -1, end = -1;
    ASSERT_TRUE(engine.getSelectedElementLocation(page(0), from, to, start, end));
    EXPECT_EQ(start, second);
    EXPECT_EQ(end, lastOfAll);
    // The points are not put in order: the start belongs to the first one given, even if it comes
    // later in the text.
    ASSERT_TRUE(engine.getSelectedElementLocation(page(0), to, from, start, end));
    EXPECT_EQ(start, lastOfAll);

    std::vector<Rect> rects;
    ASSERT_TRUE(engine.getSelectedRects(page(0), from, to, rects));
    ASSERT_EQ(rects.size(), 3u);
    // The finger is in the middle of the character while the rectangle starts at its left edge,
    // hence a tolerance of about half a character.
    EXPECT_NEAR(rects[0].left, from.x, 11);
    EXPECT_NEAR(rects[0].right, 380, 1);
    EXPECT_LT(rects[1].left, 21);
    EXPECT_LT(rects[2].right, 100);

    // Beside the text the nearest character counts, though not for a tap.
    ASSERT_TRUE(engine.getSelectedElementLocation(page(0), {5, from.y}, {395, from.y}, start, end));
    EXPECT_EQ(start, 0);
    EXPECT_EQ(engine.getElementIndexByPoint(page(0), {395, from.y}), -1);
}

TEST_F(OpenBook, GivesTheTextOfARange) {
    EpubBuilder builder;
    builder.file("i.png", "image/png", picture(10, 10));
    open(builder.page("one.xhtml", "<p>ab<img src='i.png'/>c<ruby>漢<rt>han</rt></ruby>d</p>"));
    EXPECT_EQ(text(page(0), 0, 99), "ab c漢d");
    // The elements are a, b, the picture and c, so 3 to 1 runs from c back to b: the ends may come
    // in either order.
    EXPECT_EQ(text(page(0), 3, 1), "b c");
    openPage("<p>ti&#173;tle</p>");
    EXPECT_EQ(text(page(0), 0, 99), "title");
    openPage("<h1>a</h1><p><span style='float:left'>b</span>c</p><ul><li>d</li><li>e</li></ul>");
    EXPECT_EQ(text(page(0), 0, 99), "a\nbc\nd\ne");
    openPage("<p>a<br/> b</p><pre style='white-space: pre'>c\n  d\n\ne\n</pre><p>f<br/></p><p>g</p>");
    // A break at the end of a paragraph or of the pre adds no line, but the empty line within the
    // pre stays.
    EXPECT_EQ(text(page(0), 0, 99), "a\nb\nc\n  d\n\ne\nf\ng");
    openPage("<p>a<span style='display: none'>b<b>c</b></span>d</p>");
    EXPECT_EQ(text(page(0), 0, 99), "ad");
    // Asked for by themselves, hidden characters are given.
    EXPECT_EQ(text(page(0), 1, 2), "bc");
    // Numbers of printed pages belong to no sentence.
    const std::string number = "<span style='position: absolute; left: 92%'>";
    openPage("<p>a numb" + number + "12</span>er " + number + "13</span> two" + number +
             "[Pg 14]</span> b</p>");
    EXPECT_EQ(text(page(0), 0, 99), "a number two b");
    // "a numb" takes 0 to 5, so the number has 6 and 7 and can still be had by itself.
    EXPECT_EQ(text(page(0), 6, 7), "12");
    EXPECT_NE(find(page(0), "number two"), -1);
    // Words set aside are text and get spaces around them. So do 1.20 and a number that opens its
    // paragraph, as the next page shows.
    openPage("<p>a" + number + "in 1914</span>b</p>");
    EXPECT_EQ(text(page(0), 0, 99), "a in 1914 b");
    openPage("<p><span style='float: right'>12</span>Chapter</p><p>Tea" + number + "1.20</span></p><p>c</p>");
    EXPECT_EQ(text(page(0), 0, 99), "12 Chapter\nTea 1.20\nc");
    // Marks follow depth and language, unless the text has its own. The apostrophe of dogs’ opens
    // no quotation, so h still gets its marks.
    openPage("<p>a <q>b <q>c</q></q>, <q lang='de'>d</q> “<q>e</q>” <q>'f'</q> <q style='quotes: none'>g</q> "
             "dogs’ <q>h</q></p><p>“i”</p><p><q>j</q></p>");
    EXPECT_EQ(text(page(0), 0, 99), "a “b ‘c’”, „d“ “e” 'f' g dogs’ “h”\n“i”\n“j”");
    openPage("<p>1.<span style='padding-left: 2em'></span>a<b></b>b</p>"
             "<p style='display: flex'><b>c</b><b>d</b></p>");
    EXPECT_EQ(text(page(0), 0, 99), "1. ab\nc d");
    openPage("<style>b:before {content: 'n. '} p:after {content: '.'}</style><p>a <b>c</b></p>");
    EXPECT_EQ(text(page(0), 0, 99), "a n. c.");
    engine.setBig5EncodingEnabled(true);
    openPage("<p>汉</p>");
    engine.setBig5EncodingEnabled(true);
    EXPECT_EQ(text(page(0), 0, 0), "漢");
    engine.setBig5EncodingEnabled(false);
}

TEST_F(OpenBook, SearchesWithoutALayout) {
    EpubBuilder builder;
    open(builder.page("one.xhtml", "<p>The whale.</p><p style='display: none'>whale</p><p>A WHALE!</p>")
             .page("two.xhtml", "<p>no fish</p>"));
    auto count = [&](int file, const SearchRequest& request) {
        return engine.searchText(page(-1, file), request, [](const SearchHit&) { return true; });
    };
    // The hidden paragraph would make it three. The second field asks for the same case, which
    // leaves the first paragraph.
    EXPECT_EQ(count(0, {"whale"}), 2);
    EXPECT_EQ(count(0, {"whale", true}), 1);
    EXPECT_EQ(count(1, {"whale"}), 0);
    engine.searchText(page(-1), {"A WHALE", true, 20}, [](const SearchHit& hit) {
        EXPECT_TRUE(hit.context == U"The whale. A WHALE!");
        return true;
    });
    EXPECT_EQ(engine.searchText({"nowhere", BookType::Epub}, {"a"}, nullptr), -1);
}

TEST_F(OpenBook, ReadsParagraphsAloud) {
    std::string sentences;
    for (int i = 0; i < 200; ++i)
        sentences += "这是一个句子。";
    openPage("<p>" + sentences + "</p><p>second</p>");
    std::u16string spoken;
    PageRange range;
    // No page has been laid out yet; the page count below does that, and then the same start
    // succeeds.
    EXPECT_FALSE(engine.getParagraph(page(0), 0, false, true, 500, spoken, range));
    ASSERT_GT(engine.getPageCount(page(0), 1), 1);

    ASSERT_TRUE(engine.getParagraph(page(0), 0, false, true, 100, spoken, range));
    // Fourteen sentences of 7 characters make 98; a fifteenth would go beyond 100.
    EXPECT_EQ(spoken.size(), 98u);
    EXPECT_EQ(spoken.back(), u'。');

    // A sentence that the page before has begun.
    int first = 0, last = 0;
    ASSERT_TRUE(engine.getPageStartEndIndex(page(1), first, last));
    spoken.clear();
    ASSERT_TRUE(engine.getParagraph(page(1), first, true, true, 100, spoken, range));
    // Rounds down to the start of a sentence: for a page that begins at 500 this gives 497.
    EXPECT_EQ(range.getStartElementIndex(), first / 7 * 7);

    const int second = find(page(0), "second");
    spoken.clear();
    ASSERT_TRUE(engine.getParagraph(page(0), second + 5, false, false, 500, spoken, range));
    EXPECT_EQ(spoken, u"second");
}

TEST_F(OpenBook, LeavesHiddenNotesOutOfWhatIsReadAloud) {
    openPage("<div><p style='display: none'>Note</p>One<p style='display: none'>Note</p></div><p>two</p>");
    ASSERT_GT(engine.getPageCount(page(0), 1), 0);
    std::string spoken;
    // 4 + 3 + 4 + 3 characters, the hidden ones included. After a paragraph the loop goes on
    // behind its end, so that none is spoken twice.
    for (int element = 0; element < 14; ++element) {
        std::u16string text;
        PageRange range;
        if (!engine.getParagraph(page(0), element, false, true, 500, text, range)) continue;
        spoken += QString::fromStdU16String(text).toStdString() + '/';
        element = range.getEndElementIndex();
    }
    EXPECT_EQ(spoken, "One/two/");
}

TEST_F(OpenBook, CutsLongParagraphsBehindASentenceClauseOrWord) {
    openPage("<p>It don’t cost 3.14 pounds. So he said, and went off home again.</p>");
    ASSERT_GT(engine.getPageCount(page(0), 1), 0);
    const auto read = [&](int length) {
        std::u16string spoken;
        PageRange range;
        EXPECT_TRUE(engine.getParagraph(page(0), 0, false, true, length, spoken, range));
        return spoken;
    };
    // The sentence ends after 26 characters. The comma at 38 would fit into 50 as well, but the
    // end of a sentence comes first.
    EXPECT_EQ(read(50), u"It don’t cost 3.14 pounds.");
    // 17 characters would end within 3.14, whose point closes no sentence, so the cut goes back
    // behind the last whole word.
    EXPECT_EQ(read(17), u"It don’t cost");
}

}
}
