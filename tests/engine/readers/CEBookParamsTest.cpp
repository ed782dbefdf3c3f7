/*
 * Checks how the parameters for opening a book build its cache key, from the path and byte range
 * or from the content itself.
 */
#include "engine/readers/CEBookParams.h"

#include <gtest/gtest.h>

using namespace engine;

TEST(CEBookParams, KeepsFilesAndRangesApart) {
    CEBookParams txt("a.txt", BookType::Txt);
    EXPECT_EQ(txt.getCacheKey(), "");
    txt.setStartByte(0);
    EXPECT_EQ(txt.getCacheKey(), "");
    txt.setEndByte(4096);
    // Path, start and end are joined with no separator.
    EXPECT_EQ(txt.getCacheKey(), "a.txt04096");

    CEBookParams epub(std::string(3000, 'x'), BookType::Epub);
    EXPECT_EQ(epub.getCacheKey(), std::string(3000, 'x'));
    epub.setPageIndex(3);
    epub.setFilePath("");
    EXPECT_EQ(epub.getCacheKey(), std::string(3000, 'x'));
}

TEST(CEBookParams, NamesContentByItself) {
    CEBookParams params("", BookType::Text);
    params.setHtmlString("\xEF\xBB\xBF好", "@2");
    EXPECT_EQ(params.getHtmlString(), u"好");
    EXPECT_EQ(params.getCacheKey(), "\xEF\xBB\xBF好@2");
    // The view is five bytes long; the key ends at the NUL, the buffer does not.
    params.setBuffer(std::string_view("<p>\0x", 5));
    EXPECT_EQ(params.getCacheKey(), "<p>");
    EXPECT_EQ(params.getBuffer().size(), 5u);
}
