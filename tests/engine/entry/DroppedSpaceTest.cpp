/*
 * Checks the spaces that are dropped beside inline tags: they take no element index, yet have to
 * come back wherever text is read, searched, spoken or selected. Stored places such as bookmarks
 * count elements, so giving these spaces an index would move them.
 */
#include "tests/engine/entry/OpenBook.h"

namespace engine::test {
namespace {

using DroppedSpaces = OpenBook;

TEST_F(DroppedSpaces, PartWordsOnlyWithinALine) {
    // Spaces on both sides of a tag come back as one, and none is added where a line begins. A
    // hidden block neither adds text nor breaks the line, while a visible paragraph or a break
    // does.
    const std::pair<std::string, std::string> cases[] = {
        {"said <abbr>Mr.</abbr> Bennet", "said Mr. Bennet"},
        {"<bdi>a</bdi>\n<mark>b</mark><time>c</time>", "a bc"},
        {"a<abbr> b </abbr>c <a>d </a>e", "a b c d e"},
        {"a <bdi> <i> b</i></bdi>", "a b"},
        {"a <script>x</script> b", "a b"},
        {"a <div style='display: none'>x</div> b<div style='display: none'>y</div>, c", "a b, c"},
        {"<p>a </p> <p> <bdi>b</bdi></p>", "a\nb"},
        {"a <br/> b", "a\nb"},
        {"<hr>a <b>b</b> c", " \na b c"},
        {"<ruby> <rb>漢</rb> <rt>kan</rt> </ruby>字", "漢字"},
        {"if <math> <mi>x</mi> <mn>1</mn> </math> is", "if x1 is"},
    };
    for (const auto& [body, expected] : cases) {
        engine.destroyContext();
        openPage(body);
        EXPECT_EQ(text(page(0), 0, 99), expected) << body;
    }
}

TEST_F(DroppedSpaces, MoveNoStoredPlace) {
    openPage("<p>said <abbr>Mr.</abbr> Bennet to her</p>");
    // As marks have always counted: "saidMr.Bennet to her".
    EXPECT_EQ(text(page(0), 4, 6), "Mr.");
    // The spaces around the abbreviation have no index: "said" is 0 to 3, "Mr." 4 to 6 and
    // "Bennet" 7 to 12. Those in "to her" do count, which puts "her" at 17 to 19.
    EXPECT_EQ(text(page(0), 7, 12), "Bennet");
    EXPECT_EQ(text(page(0), 17, 19), "her");
}

TEST_F(DroppedSpaces, AreSearchedSpokenAndSelectedAsSpaces) {
    openPage("<p>said <abbr>Mr.</abbr> Bennet</p>");
    EXPECT_EQ(find(page(0), "saidMr"), -1);
    std::vector<SearchHit> hits;
    // The spaces in the searched text match dropped ones, so the hit covers the three characters
    // of "Mr." and nothing beside them.
    engine.searchText(page(0), {" mr. ", false, 9}, [&](const SearchHit& hit) {
        hits.push_back(hit);
        return true;
    });
    ASSERT_EQ(hits.size(), 1u);
    EXPECT_EQ(std::pair(hits[0].first, hits[0].last), std::pair(4, 6));
    EXPECT_TRUE(hits[0].context == U"said Mr. Bennet");

    // The count is not needed, but the call lays the document out before the paragraph is asked
    // for.
    engine.getPageCount(page(0), 0);
    std::u16string spoken;
    PageRange range;
    ASSERT_TRUE(engine.getParagraph(page(0), 0, true, true, 100, spoken, range));
    EXPECT_TRUE(spoken == u"said Mr. Bennet");

    std::vector<Rect> rects;
    ASSERT_TRUE(engine.getSelectedRectsAtPoint(page(0), middleOf(page(0), 1), range, rects));
    // The word ends at the "d" of "said", index 3, although the next letter follows directly at 4.
    EXPECT_EQ(range.getEndElementIndex(), 3);
}

}
}
