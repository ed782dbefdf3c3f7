/*
 * Checks the style sheet that is loaded from the resources folder next to the running program. The
 * tests look its rules up by selector, merge it with a book's own rules, and lay out a small
 * document with it, so that both its text and its effect on a page are covered. They share nothing
 * but findSheet().
 */
#include "engine/css/CSSStyleSheet.h"
#include "engine/files/FileContent.h"
#include "engine/files/ZLFile.h"
#include "tests/engine/layout/LaidOutDocument.h"

#include <filesystem>
#include <gtest/gtest.h>

using namespace engine;

namespace {

// That the application ships, beside the test program.
std::string findSheet() {
    // /proc/self/exe links to the running program, so the path doesn't depend on the working
    // directory.
    return std::filesystem::read_symlink("/proc/self/exe").parent_path() / "resources/style.css";
}

}

TEST(DefaultStyleSheet, SaysSomethingForEachKindOfText) {
    CSSStyleSheet sheet;
    sheet.loadFile(ZLFile(findSheet()));
    for (const char* key : {"body", "p", "h1", "h6", "blockquote", "ul", "li", "td", "pre", "pre>code", "a",
                            "rt", ".sectionHeading", ".bodyContent"}) {
        const CSSDeclarationMap* rule = sheet.findRule(key);
        // The ASSERT ends the test on a null pointer, before the next check dereferences it.
        ASSERT_TRUE(rule) << key;
        EXPECT_FALSE(rule->empty()) << key;
    }
    // Else paragraphs that begin with blanks of their own would be indented twice.
    EXPECT_FALSE(sheet.findRule("p")->contains(CSSPropertyId::TextIndent));
    EXPECT_FALSE(sheet.findRule("body")->contains(CSSPropertyId::TextIndent));
}

TEST(DefaultStyleSheet, RaisesExponentsWhateverABookSaysOfAllTags) {
    CSSStyleSheet readers, books;
    readers.loadFile(ZLFile(findSheet()));
    books.parseText("* {vertical-align: baseline}", {});
    // The book's rule matches every tag, yet zq-raised must come out as Super after the merge.
    books.mergeReaders(&readers);
    EXPECT_EQ(*books.getDeclarations("zq-raised").get<int32_t>(CSSPropertyId::VerticalAlign),
              VerticalAlign::Super);
}

TEST(DefaultStyleSheet, MakesLettersOfInnerTablesNoSmaller) {
    const test::LaidOutDocument document(
        "<table><tr><td>一<table><tr><td>二</td></tr></table></td></tr></table>",
        std::string(readFileContent(findSheet()).bytes()));
    EXPECT_FLOAT_EQ(document.placeOf(U"二").height(), document.placeOf(U"一").height());
}
