/*
 * Feeds style sheet text to the parser and checks what can be looked up afterwards: rules by
 * selector key, font faces, keyframes and list markers. Rules with the same key share one
 * declaration map, so a test can tell a replaced property from a lost one by its value and the
 * map's size. Lookups with several keys lay the maps over each other in the order of the keys. The
 * last tests cover merging two sheets and loading one from disk.
 */
#include "engine/css/CSSStyleSheet.h"
#include "engine/files/ZLFile.h"
#include "tests/engine/support/TemporaryFolder.h"

#include <filesystem>
#include <fstream>
#include <gtest/gtest.h>

using namespace engine;
using Id = CSSPropertyId;

namespace {

// The path gives relative urls their base: ../fonts/a.ttf is found from /b/OEBPS/css and becomes
// /b/OEBPS/fonts/a.ttf.
CSSStyleSheet parse(std::string_view text) {
    CSSStyleSheet sheet;
    sheet.parseText(text, "/b/OEBPS/css/s.css");
    return sheet;
}

// The colour that applies; -1 when none does.
int32_t colorFor(const CSSStyleSheet& sheet, std::string_view keys) {
    const CSSDeclarationMap declarations = sheet.getDeclarations(keys);
    const int32_t* color = declarations.get<int32_t>(Id::Color);
    return color ? *color : -1;
}

// Parsed colours carry no alpha, which leaves -1 free to mean that there is none.
constexpr int32_t red = 0xFF0000, blue = 0x0000FF;

}

TEST(CSSStyleSheet, FilesRulesUnderTheirSelectors) {
    struct Case {
        const char* text;
        const char* key;
        int32_t color;
    };
    // In keys, @ joins a descendant, > a child and + a sibling; tag names are lowered but class
    // names keep their case. An important value yields only to a later important one. Variables
    // are looked up across the sheet, whatever selector sets them, and the value from :root stands
    // even if .dark sets another later. A variable without value or fallback leaves the earlier
    // colour. An unclosed rule still counts, while an unclosed comment swallows the rest.
    const Case cases[] = {
        {"p {color: red; color: blue}", "p", blue},
        {"p {color: red ! IMPORTANT; color: blue;}", "p", red},
        {"p {color: red !important} p {color: blue}", "p", red},
        {"p {color: red !important} p {color: blue!important}", "p", blue},
        {"p {color: red !ie; color: blue}", "p", blue},
        {"h1 , h2 {color: red}", "h2", red},
        {"div  p {color: red}", "div@p", red},
        {"div > p {color: red}", "div>p", red},
        {"h1 + p {color: red}", "h1+p", red},
        {"ul li a {color: red}", "ul@li@a", red},
        {"\xEF\xBB\xBFp {color: red}", "p", red},
        {"/* a */ p /* b */ {/* c */ color: red}", "p", red},
        {"p {color /* a */ : red /* b */; /* c */}", "p", red},
        {"DIV.Note P {COLOR: red}", "div.Note@p", red},
        {"<!-- /* a */ p {color: red} -->", "p", red},
        {"@supports (a: b) {p {color: blue} p {color: blue}} p {color: red}", "p", red},
        {"@page {margin: 0; @top-left {color: blue}} p {color: red}", "p", red},
        {"@charset \"utf-8\"; p {color: red}", "p", red},
        {"@import url(a.css);\np {color: red}", "p", red},
        {"a;b {color: blue} p {color: red}", "p", red},
        {"p {color: var(--ink)} .dark {--ink: blue}", "p", blue},
        {":root {--a: red; --b: var( --a )} p {color: var(--b, blue)} .dark {--b: blue}", "p", red},
        {"p {color: var(--a, var(--b, red)); color: var(--c)}", "p", red},
        {"a {color: var(--a} p {color: red}", "p", red},
        {"p {color: red", "p", red},
        {"/* p {color: red}", "p", -1},
    };
    for (const Case& c : cases) {
        const CSSStyleSheet sheet = parse(c.text);
        const CSSDeclarationMap* rule = sheet.findRule(c.key);
        const int32_t* color = rule ? rule->get<int32_t>(Id::Color) : nullptr;
        EXPECT_EQ(color ? *color : -1, c.color) << c.text;
    }
    // A property without a value is dropped, but its rule is still filed, so findRule gives an
    // empty map and not null.
    EXPECT_TRUE(parse("p {color}").findRule("p")->empty());
}

TEST(CSSStyleSheet, TakesOnlyTheMediaRulesThatHoldOnThePage) {
    struct Case {
        const char* query;
        bool applies;
    };
    // Queries are pasted right after @media, so those without a leading space also check that none
    // is needed. The page is at least 20em wide and less than 60em. The word not turns round the
    // whole query: monochrome fails here, so "not all and (monochrome)" holds.
    const Case cases[] = {{" all ", true},
                          {" Only Screen", true},
                          {" print, screen", true},
                          {" print", false},
                          {"(prefers-color-scheme:dark)", false},
                          {" screen and (min-width: 60em)", false},
                          {" screen and (min-width: 20em)", true},
                          {"(min-width:100px) and (max-width: 300px)", false},
                          {" not print", true},
                          {" not all and (monochrome)", true},
                          {" all and (orientation:portrait)", true},
                          {"(orientation:landscape)", false},
                          {" amzn-kf8", false},
                          {" not (hover)", false}};
    for (const Case& c : cases) {
        // The brace in the comment must not close the block. The h3 rule shows that reading goes
        // on at the right place, whether the block was taken or skipped.
        const CSSStyleSheet sheet = parse("h1 {color: red}            @media" + std::string(c.query) +
                                          "{h1 {color: blue} /* } */ h2 {color: blue}} h3 {color: red}");
        EXPECT_EQ(colorFor(sheet, "h1"), c.applies ? blue : red) << c.query;
        EXPECT_EQ(colorFor(sheet, "h2"), c.applies ? blue : -1) << c.query;
        EXPECT_EQ(colorFor(sheet, "h3"), red) << c.query;
    }
}

TEST(CSSStyleSheet, LaterRulesWinPropertyByProperty) {
    const CSSStyleSheet sheet = parse("p {color: red; font-size: 2em} p {color: blue}");
    // Both rules land in one map, which holds the font size of the first and the colour of the
    // second.
    EXPECT_EQ(sheet.findRule("p")->size(), 2u);
    EXPECT_EQ(colorFor(sheet, "p"), blue);
}

TEST(CSSStyleSheet, LaterKeysWin) {
    const CSSStyleSheet sheet = parse("p {color: red; margin-top: 1em} p.note {color: blue}");
    // The order of the keys decides, not that of the rules in the sheet: with p last, its red
    // covers the blue of p.note. A key without a rule, such as .note, is passed over.
    EXPECT_EQ(colorFor(sheet, "p .note p.note"), blue);
    EXPECT_EQ(colorFor(sheet, "p.note p"), red);
    EXPECT_TRUE(sheet.getDeclarations("p .note p.note").contains(Id::MarginTop));
    EXPECT_TRUE(sheet.getDeclarations("").empty());
}

TEST(CSSStyleSheet, GathersFontFaces) {
    const CSSStyleSheet sheet =
        parse("@font-face {font-family: 'My Font'; src: local('My Font'), url(../fonts/a.ttf);"
              "font-weight: 700}");
    // The local source is skipped in favour of the url. That file needn't exist to be listed when
    // it is the sole choice.
    const std::vector<CSSFontFace> faces{{"My Font", "/b/OEBPS/fonts/a.ttf", 700, 0}};
    EXPECT_EQ(sheet.fontFaces(), faces);
    EXPECT_TRUE(sheet.getRules().empty());
    EXPECT_EQ(parse("@font-face{font-family:A;src:url(a.ttf)}").fontFaces().size(), 1u);
    EXPECT_EQ(parse("@Media Screen {@FONT-FACE{font-family:A;src:url(a.ttf)}}").fontFaces().size(), 1u);
}

TEST(CSSStyleSheet, TakesTheFontFileThatTheBookHas) {
    test::TemporaryFolder folder;
    const std::string font = folder.write("b.ttf", "x");
    CSSStyleSheet sheet;
    // Just b.ttf is on disk, so it is taken although it stands second in the list.
    sheet.parseText("@font-face {font-family: A; src: url(res:///a.ttf), url('b.ttf'), url(c.ttf)}",
                    folder.path() + "/a.css");
    ASSERT_EQ(sheet.fontFaces().size(), 1u);
    EXPECT_EQ(sheet.fontFaces()[0].src, font);
}

TEST(CSSStyleSheet, ReadsKeyframes) {
    const CSSStyleSheet sheet =
        parse("@keyframes fly { from {left: 0; color: red} 50% {left: 10px;} to {left: 20px} }"
              "@keyframes fly { from {left: 5px} }"
              "p {color: blue}");
    const auto frames = sheet.getKeyframes("fly");
    ASSERT_TRUE(frames);
    ASSERT_EQ(frames->size(), 3u);
    EXPECT_EQ(frames->at(1).offset, 0.5f);
    EXPECT_EQ(frames->at(0).declarations.size(), 2u);
    EXPECT_EQ(frames->at(2).declarations.get<CSSLength>(Id::Left)->value, 20);
    EXPECT_EQ(colorFor(sheet, "p"), blue);
    EXPECT_FALSE(sheet.getKeyframes("run"));
}

TEST(CSSStyleSheet, TakesTextBeforeListItemsForTheirMarkers) {
    // The written text is sorted into a marker type: a bullet sign gives Disc, a counter its named
    // style or else Decimal, and empty text None. Content that can't be sorted, like open-quote,
    // leaves no entry.
    for (const auto& [content, type] : {std::pair{"\"●  \"", ListStyleType::Disc},
                                        {"'' counter(a-0,decimal) '. '", ListStyleType::Decimal},
                                        {"counter(a, lower-roman)", ListStyleType::LowerRoman},
                                        {"counters(a, '.')", ListStyleType::Decimal},
                                        {"''", ListStyleType::None},
                                        {"none", ListStyleType::None},
                                        {"open-quote", ListStyleType::Unset}}) {
        const CSSStyleSheet sheet =
            parse("ul {list-style: none} .a > li {list-style-type: none} .a > li::before {content: " +
                  std::string(content) + "}");
        // The marker is filed under the key of the item itself, without ::before, and apart from
        // the list style type that the sheet sets to none.
        const int32_t* marker = sheet.getDeclarations(".a>li").get<int32_t>(Id::WrittenMarker);
        EXPECT_EQ(marker ? *marker : ListStyleType::Unset, type) << content;
    }
    const CSSStyleSheet sheet = parse("li.note {list-style: none} li.note:before {content: '◆'}");
    EXPECT_EQ(*sheet.getDeclarations("li.note").get<int32_t>(Id::WrittenMarker), ListStyleType::Disc);
}

TEST(CSSStyleSheet, MergingKeepsItsOwnDeclarations) {
    CSSStyleSheet sheet = parse("p {color: red}");
    const CSSStyleSheet other = parse("p {color: blue; margin: 0} h1 {color: blue} .note {color: blue}"
                                      "div.zq-bleedBottom {color: blue} #main {color: blue}");
    // This merge comes first because the full one below would bring in .note and spoil the check
    // that it is left out. It takes tag rules and div.zq-bleedBottom, but not .note or #main. The
    // size of 5 is the sheet's own colour plus the four sides that margin sets.
    sheet.mergeReaders(&other);
    EXPECT_EQ(colorFor(sheet, "p"), red);
    EXPECT_EQ(sheet.findRule("p")->size(), 5u);
    EXPECT_EQ(colorFor(sheet, "h1"), blue);
    EXPECT_EQ(colorFor(sheet, "div.zq-bleedBottom"), blue);
    EXPECT_EQ(colorFor(sheet, ".note #main"), -1);
    sheet.merge(&other);
    EXPECT_EQ(colorFor(sheet, ".note"), blue);
    EXPECT_FALSE(sheet.merge(nullptr));
}

TEST(CSSStyleSheet, ReadsFilesInAnyUnicodeEncoding) {
    const std::string path = std::filesystem::temp_directory_path() / "CSSStyleSheetTest.css";
    const std::string rule = "p{color:red}";
    // A little-endian UTF-16 mark. Each ASCII letter then follows as its byte and a zero, added as
    // a list because a C string would end at the zero.
    std::string wide = "\xFF\xFE";
    for (char c : rule)
        wide.append({c, '\0'});
    for (const std::string& text : {rule, wide}) {
        // The unnamed stream closes at the end of this statement, so the text is on disk before
        // the sheet loads it.
        std::ofstream(path, std::ios::binary) << text;
        CSSStyleSheet sheet;
        sheet.loadFile(ZLFile(path));
        EXPECT_EQ(colorFor(sheet, "p"), red);
    }
    // With the file gone, the same path serves to show that loading a missing file leaves an empty
    // sheet.
    std::filesystem::remove(path);
    CSSStyleSheet missing;
    missing.loadFile(ZLFile(path));
    EXPECT_TRUE(missing.getRules().empty());
}
