#include "engine/css/CSSStyleSheet.h"
#include "engine/files/ZLFile.h"

#include <filesystem>
#include <gtest/gtest.h>

using namespace engine;

// The sheet that the application ships, beside the test program.
TEST(DefaultStyleSheet, SaysSomethingForEachKindOfText) {
    const auto program = std::filesystem::read_symlink("/proc/self/exe");
    CSSStyleSheet sheet;
    sheet.loadFile(ZLFile(program.parent_path() / "resources/style.css"));
    for (const char* key : {"body", "p", "h1", "h6", "blockquote", "ul", "li", "td", "pre", "pre>code", "a",
                            "rt", ".sectionHeading", ".bodyContent"}) {
        const CSSDeclarationMap* rule = sheet.findRule(key);
        ASSERT_TRUE(rule) << key;
        EXPECT_FALSE(rule->empty()) << key;
    }
    // Else paragraphs that begin with blanks of their own would be indented twice.
    EXPECT_FALSE(sheet.findRule("p")->contains(CSSPropertyId::TextIndent));
    EXPECT_FALSE(sheet.findRule("body")->contains(CSSPropertyId::TextIndent));
}
