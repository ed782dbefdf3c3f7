/*
 * Checks what a reader offers once a document is open: searching the text with its context,
 * measuring reading amounts, and following the page's colours and font size, along with what the
 * application forgets when a book is closed. Most tests pass markup through read and then ask the
 * one reader of the fixture. Positions are indexes of elements, where a picture takes one place
 * just as a character does. Search hits arrive through a callback, whose answer decides whether
 * the search goes on.
 */
#include "engine/readers/BaseReader.h"

#include "engine/css/CSSStyle.h"
#include "engine/css/PageStyle.h"
#include "engine/entry/Application.h"
#include "engine/model/TableLabel.h"
#include "tests/engine/readers/DocumentOutline.h"

#include <gmock/gmock.h>

namespace engine::test {
namespace {

class BaseReaderTest : public testing::Test {
protected:
    void read(const std::string& body) { reader.openBuffer(makeDocument(body), "/book.epub:one.xhtml"); }

    BookReader reader;
};

TEST_F(BaseReaderTest, RefusesWhatItCannotOpen) {
    // The base class opens nothing by itself, and both ways of opening say so instead of failing.
    BaseReader plain;
    EXPECT_EQ(plain.openFile("/a"), OpenUnsupported);
    EXPECT_EQ(plain.openText(u"a"), OpenUnsupported);
}

TEST_F(BaseReaderTest, FindsTextAcrossPictures) {
    read("<p>ABab<img src='i.png'/>cabc</p>");
    std::vector<SearchHit> hits;
    auto collect = [&hits](const SearchHit& hit) {
        hits.push_back(hit);
        return true;
    };
    ASSERT_EQ(reader.searchText({"abc", false, 2}, collect), 2);
    // The elements are A, B, a, b, the picture at 4, then c, a, b, c. The first match runs from 2
    // to 5 across the picture, which shows as a space in the context.
    EXPECT_EQ(hits[0].first, 2);
    EXPECT_EQ(hits[0].last, 5);
    EXPECT_EQ(hits[0].contextFirst, 0);
    EXPECT_EQ(hits[0].context, U"ABab ca");
    EXPECT_EQ(hits[1].first, 6);

    // With the case respected, AB is found at 0 alone. Without it there would be three hits, at 0,
    // 2 and 6, but the callback's false ends the search after one.
    EXPECT_EQ(reader.searchText({"AB", true, 0}, collect), 1);
    EXPECT_EQ(reader.searchText({"ab", false, 0}, [](const SearchHit&) { return false; }), 1);
    EXPECT_EQ(reader.searchText({"", false, 0}, collect), 0);
}

TEST_F(BaseReaderTest, FindsWordsAsTheyAreRead) {
    read("<p>Ein ti&#173;tle. 汉<ruby>字<rp>(</rp><rt>zi</rt><rp>)</rp></ruby>的。 Ärger ЁЛКА</p>");
    // Soft hyphens count neither in the text nor in the query, and readings in ruby are passed
    // over, so that 汉字的 is found in one piece. Letters beyond ASCII also match without regard to
    // case.
    const std::pair<const char*, std::u32string> cases[] = {{"title", U"title"},
                                                            {"ti\u00ADtle", U"title"},
                                                            {"汉字的", U"汉字的"},
                                                            {"ärger", U"Ärger"},
                                                            {"ёлка", U"ЁЛКА"}};
    for (const auto& [query, found] : cases) {
        std::u32string context;
        reader.searchText({query, false, 4}, [&](const SearchHit& hit) {
            context = hit.context;
            return true;
        });
        EXPECT_NE(context.find(found), context.npos) << query;
    }
}

TEST_F(BaseReaderTest, CutsNoWordAroundWhatItFinds) {
    read("<p>One sunny morning everybody <b>went</b> walking.</p><p>internationally</p>");
    const auto contextOf = [&](const char* text, int length) {
        std::u32string context;
        reader.searchText({text, false, length}, [&](const SearchHit& hit) {
            context = hit.context;
            return false;
        });
        return context;
    };
    // Of the words around, went fits into six characters and is kept, while morning and walking do
    // not fit and are left out whole.
    EXPECT_EQ(contextOf("everybody", 6), U"everybody went");
    EXPECT_EQ(contextOf("every", 5), U"everybody");
    // Here the limits fall inside the word that holds the match, so that word is cut after all.
    EXPECT_EQ(contextOf("nation", 3), U"nternational");
    EXPECT_EQ(contextOf("walking", 5), U"went walking"); // not from the space before
}

TEST_F(BaseReaderTest, FindsWhereAReadingAmountEnds) {
    read("<p>" + std::string(1000, 'a') + "</p>");
    EXPECT_EQ(reader.getWeightedCount(1), 1000);
    EXPECT_EQ(reader.getWeightedCountOfRange(1000, -1, 1), 0);
    EXPECT_EQ(reader.getWeightedCountOfRange(10, 19, 1), 10);
    int end = 0;
    EXPECT_TRUE(reader.findEndElementByWeight(0, 50, 1000, end, 1));
    // A target of 50 gives an end before the start, an empty range. One of 950 leaves just 50 of
    // the thousand and takes them along, up to the last element, 999.
    EXPECT_EQ(end, -1);
    EXPECT_TRUE(reader.findEndElementByWeight(0, 950, 1000, end, 1));
    EXPECT_EQ(end, 999);
    EXPECT_TRUE(reader.findEndElementByWeight(100, 300, 1000, end, 1));
    // The end is included: 300 letters from 100 on reach to 399.
    EXPECT_EQ(end, 399);
    EXPECT_FALSE(reader.findEndElementByWeight(0, 1200, 1000, end, 1));
    // When the text runs out, the result is false and end is the number of elements, one past the
    // last.
    EXPECT_EQ(end, 1000);
}

TEST_F(BaseReaderTest, KnowsWhenThePageInvertsTheBook) {
    read("<p>a</p>");
    PageStyle page;
    reader.setPageStyle(&page);
    EXPECT_FALSE(reader.getColours().isInverted);
    page.setColors(0x101010, 0xffffff);
    // The reader holds on to the page style and sees its later changes without being told. Here
    // the text has become lighter than its background.
    EXPECT_TRUE(reader.getColours().isInverted);
    EXPECT_EQ(reader.getColours().text, 0xffffff);
}

TEST_F(BaseReaderTest, RestylesForANewFontSize) {
    read("<p>a<small style='font-size:0.5em'>b</small></p>");
    PageStyle page;
    reader.setPageStyle(&page);
    page.setNumberOfCharsOneLine(20);
    reader.restyle();
    EXPECT_EQ(findLabel(reader, TagKind::P)->getComputedStyle()->fontSize, 23);
    // The small text follows its parent's new size, half of 23, so the fraction must not be
    // rounded away.
    EXPECT_EQ(findLabel(reader, TagKind::Small)->getComputedStyle()->fontSize, 11.5);
}

TEST(Application, KnowsColours) {
    EXPECT_EQ(Application::getColorByName("darkviolet"), 0x9400D3);
    EXPECT_EQ(Application::getColorByName("greyish"), -1);
}

TEST(Application, ForgetsTheBook) {
    Application& application = Application::getInstance();
    auto sheet = std::make_shared<CSSStyleSheet>();
    StyleSheetCache& sheets = BookResources::getInstance().getStyleSheets();
    sheets.put("a", sheet);
    EXPECT_EQ(sheets.get("a"), sheet);
    auto book = application.getEpubBook();
    EXPECT_EQ(application.getEpubBook(), book);
    application.closeBook();
    // The local pointer still keeps the sheet alive, so a null here shows that the cache itself
    // has let go of it.
    EXPECT_EQ(sheets.get("a"), nullptr);
    EXPECT_NE(application.getEpubBook(), book);
}

}
}
