/*
 * Checks how addresses of book covers are rewritten for the size of a view, marked with
 * pbookcover, and built from a book's number. The functions are plain text conversions, so each
 * test compares input with output and needs no app or server.
 */
#include "app/ZQFramework/Category/ImageURLFormatter.h"
#include "app/ZQFramework/Category/ZQBookCover.h"
#include "app/ZQFramework/Spare/ZQBookCover.h"

#include <gtest/gtest.h>

using namespace ImageURLFormatter;

TEST(CoverAddresses, AskForTheSizeThatFitsTheView) {
    struct Case {
        const char* address;
        QSizeF size;
        const char* expected;
    };
    // The part between the underscores names the size. 105 by 150 and 210 by 300 both turn "ii"
    // into "aa", doubled as before. An address without the pbookcover mark, or a view of 1 by 1,
    // leaves it as it is.
    const Case cases[] = {
        {"http://h/1_ii_c.jpg?pbookcover=0", {105, 150}, "http://h/1_aa_c.jpg?pbookcover=0"},
        {"http://h/1_ii_c.jpg?pbookcover=0", {210, 300}, "http://h/1_aa_c.jpg?pbookcover=0"},
        {"http://h/a_b/1_ii_c.jpg?pbookcover=0", {210, 300}, "http://h/a_aa_c.jpg?pbookcover=0"},
        {"http://h/1_x_2.jpg?pbookcover=1", {84, 120}, "http://h/1_b_2.jpg?pbookcover=1"},
        {"http://h/1_ii_c.jpg?pbookcover=0", {1, 1}, "http://h/1_ii_c.jpg?pbookcover=0"},
        {"http://h/1_ii_c.jpg", {105, 150}, "http://h/1_ii_c.jpg"},
    };
    for (const Case& each : cases)
        EXPECT_EQ(formatBookCoverURL(each.address, each.size).toStdString(), each.expected);
}

TEST(CoverAddresses, AreMarkedOnce) {
    EXPECT_EQ(normalizeCoverURL("http://h/1.jpg?a=b", true), "http://h/1.jpg?a=b&pbookcover=1");
    EXPECT_EQ(normalizeCoverURL("http://h/1.jpg", false), "http://h/1.jpg?pbookcover=0");
    // A mark that is already there wins over the argument, so a second pass changes nothing.
    EXPECT_EQ(normalizeCoverURL("http://h/1.jpg?pbookcover=0", true), "http://h/1.jpg?pbookcover=0");
    EXPECT_TRUE(normalizeCoverURL({}, true).isNull());
}

TEST(CoverAddresses, AreMadeFromABooksNumber) {
    using namespace ZQBookCover;
    const QString address = ebookCoverURLStringForBookShelfWithProductID("1900123456");
    // Only the end is compared, which leaves the host open.
    EXPECT_TRUE(address.endsWith("/imgother10/22/0/1900123456_cover_c_epub.jpg")) << address.toStdString();
    EXPECT_EQ(ebookCoverURLStringWithBaseURLString("http://h/1_COVER_c_epub.jpg", {210, 300}),
              "http://h/1_COVER_a_epub.jpg");
    EXPECT_EQ(ebookCoverURLStringWithBaseURLString("http://h/1.jpg", {210, 300}), "http://h/1.jpg");
    EXPECT_EQ(ebookCoverSizeStringWithImageSize({100, 100}), "c");
}
