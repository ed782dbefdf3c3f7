/*
 * Checks how paths are tidied, how links resolve against the chapter that holds them and what lies
 * in a folder. A colon parts a book's file from the entry inside it.
 */
#include "engine/text/Paths.h"

#include <gtest/gtest.h>

namespace engine::test {
namespace {

TEST(PathsTest, Normalises) {
    // Steps upwards stop at the colon or at the root, but a relative path keeps those it can't
    // resolve: "../../a/../b" becomes "../../b".
    const std::pair<const char*, const char*> cases[] = {
        {"", ""},
        {"~", ""},
        {"~/a", "/a"},
        {"/a/./../b", "/b"},
        {"/a//b/", "/a/b"},
        {"/a/b/../c", "/a/c"},
        {"/a/b/..", "/a"},
        {"/a/b/.", "/a/b"},
        {"/a/..", "/"},
        {"/.", "/"},
        {"/../a", "/a"},
        {"a/../c", "c"},
        {"a/..", ""},
        {"///", "/"},
        {"a\\b", "a/b"},
        {"/x/b.epub:OEBPS/Text/../../a.png", "/x/b.epub:a.png"},
        {"/x/b.epub:../a.png", "/x/b.epub:a.png"}, // nothing is above a book's own folder
        {"/x/b.epub:OEBPS/Text/../../../../a.png", "/x/b.epub:a.png"},
        {"/x/b.epub:./a.png", "/x/b.epub:a.png"},
        {"/x/b.epub:dir/..", "/x/b.epub"},
        {"../a:b.png", "../a:b.png"},
        {"../../a/../b", "../../b"},
        {"/x/../a:b.png", "/a:b.png"},
    };
    for (const auto& [path, expected] : cases)
        EXPECT_EQ(normalizePath(path), expected) << path;
}

TEST(PathsTest, ResolvesLinks) {
    const std::string chapter = "/x/b.epub:OEBPS/Text/c1.xhtml";
    // Codes are decoded once, and those that are malformed or stand for a zero byte stay:
    // "%25%zz%00" becomes "%%zz%00". A leading slash still starts from the chapter's folder.
    const std::pair<const char*, const char*> cases[] = {
        {"../Images/a%20b.png", "/x/b.epub:OEBPS/Images/a b.png"},
        {"HTTP://a.b/%20", "HTTP://a.b/%20"},
        {"/Images/a.png", "/x/b.epub:OEBPS/Text/Images/a.png"},
        {"100%.png", "/x/b.epub:OEBPS/Text/100%.png"},
        {"50%25%zz%00.png", "/x/b.epub:OEBPS/Text/50%%zz%00.png"},
    };
    for (const auto& [link, expected] : cases)
        EXPECT_EQ(resolveHref(chapter, link, false), expected);
    EXPECT_EQ(resolveRelativePath("/x/b.epub:OEBPS", "toc.ncx", true), "/x/b.epub:OEBPS/toc.ncx");
    // Directly behind the colon no slash is put in.
    EXPECT_EQ(resolveRelativePath("/x/b.epub:", "toc.ncx", true), "/x/b.epub:toc.ncx");
    EXPECT_EQ(resolveRelativePath("", "./a", false), "./a");
    EXPECT_EQ(stripBookPathPrefix("/x/b.epub:OEBPS/a"), "OEBPS/a");
}

TEST(PathsTest, KnowsWhatLiesInAFolder) {
    EXPECT_TRUE(isInsideFolder("/a/book/x", "/a/book"));
    EXPECT_TRUE(isInsideFolder("/a/b.epub:x", "/a/b.epub"));
    // A shared beginning isn't enough; a separator must follow the folder's name.
    EXPECT_FALSE(isInsideFolder("/a/bookshelf", "/a/book"));
}

}
}
