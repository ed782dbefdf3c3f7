/*
 * Checks how far a reader has come in a book, counted in characters with a weight for pictures,
 * from positions to rates and back.
 */
#include "tests/engine/entry/OpenBook.h"

namespace engine::test {
namespace {

TEST_F(OpenBook, MeasuresReadingByText) {
    const std::string thousand(1000, 'a');
    EpubBuilder builder;
    builder.page("one.xhtml", "<p>" + thousand + thousand + "</p>");
    builder.page("two.xhtml", "<p>" + thousand + thousand + "</p>");
    builder.file("i.png", "image/png", picture(100, 100));
    open(builder.page("three.xhtml", "<p><img src='i.png'/></p>"));
    constexpr BookType type = BookType::Epub;
    // Two files of 2000 characters, and a picture that weighs 12.
    EXPECT_EQ(engine.calcHtmlWeightedCounts(type, 2), 4012);
    EXPECT_FLOAT_EQ(engine.calcReadRate(0, 0, 2, 0, 0, type, 2), 1);
    // From element 1000 of the first file to 999 of the second, both included: 1000 + 1000 of
    // 4000.
    EXPECT_FLOAT_EQ(engine.calcReadRate(0, 1000, 1, 999, 4000, type, 2), 0.5f);
    EXPECT_EQ(engine.calcReadRate(1, 0, 0, 0, 0, type, 2), 0);
    EXPECT_EQ(engine.convertIndexToWeightedIndex(page(0), 500, 2), 500);
    EXPECT_EQ(engine.convertIndexToWeightedIndex(page(0, 2), -1, 2), 12);

    struct Case {
        float rate;
        int file, element;
    };
    // 0.51 is 2040 characters, 40 into the second file, yet the end of the first is the answer. A
    // rate of 2 stops at the last element.
    for (const Case& expected : {Case{0.25f, 0, 999}, {0.75f, 1, 999}, {0.51f, 0, 1999}, {2, 2, 0}}) {
        int file = -1, element = -1;
        engine.calcEndElementIndexByReadRate(0, 0, 4000, file, element, type, expected.rate, 2);
        EXPECT_EQ(file, expected.file) << expected.rate;
        EXPECT_EQ(element, expected.element) << expected.rate;
    }
}

TEST_F(OpenBook, ForgetsTheMeasureOfAnotherBook) {
    openPage("<p>abcd</p>");
    EXPECT_FLOAT_EQ(engine.calcReadRate(0, 0, 0, 1, 0, BookType::Epub, 2), 0.5f);
    openPage("<p>ab</p>");
    // A total kept from the first book would give 2 of 4 again.
    EXPECT_FLOAT_EQ(engine.calcReadRate(0, 0, 0, 1, 0, BookType::Epub, 2), 1);
}

}
}
