/*
 * Takes styles through the steps of layout and checks the resulting sizes, boxes, colours,
 * pictures and markers. Declarations are applied first, then the font size is computed from page
 * and parent, and then the rest is inherited. Lengths stay in their CSS units until they are asked
 * for, so a style can be measured again after the page changes. Most expected numbers rest on the
 * page font size of 20, against which a CSS pixel counts 20/16, or 1.25. The last tests need no
 * page and check the text written for markers and values.
 */
#include "engine/css/CSSStyle.h"
#include "engine/css/PageStyle.h"
#include "tests/engine/support/PictureFile.h"

#include <gtest/gtest.h>

using namespace engine;

namespace {

constexpr int32_t black = int32_t(0xFF000000);

CSSDeclarationMap declared(const std::string& text) {
    return CSSStyleSheet::parseInlineStyle(".{" + text + "}", "/b/s.css");
}

// A page with a font size of 20 and a content height of 700.
PageStyle makePage(float spaceFactor = 1) {
    // Both 15 characters giving 20 and 30 giving 10 fit a text width of 300, so 20 of the 320 go
    // to the sides.
    PageStyle page;
    page.setScreenWidth(320);
    page.setScreenHeight(720);
    page.setNumberOfCharsOneLine(15);
    page.setVerticalSpaceFactor(spaceFactor);
    return page;
}

// The parent must have been through the same steps: em and percent sizes build on its computed
// font size, and it hands on what it inherited itself.
CSSStyle makeStyle(const std::string& text, const CSSStyle* parent = nullptr, PageStyle page = makePage()) {
    CSSStyle style;
    style.applyDeclarations(declared(text));
    style.computeFontSize(page, parent);
    style.inheritFrom(parent);
    return style;
}

}

TEST(CSSStyle, StartsWithABooksDefaults) {
    const CSSStyle style = makeStyle("");
    EXPECT_EQ(style.fontSize, 20);
    // One and a half times the font size for a line, and two characters of 20 for the indent.
    EXPECT_EQ(style.resolveLength(style.lineHeight, 0), 30);
    EXPECT_EQ(style.resolveLength(style.textIndent, 0), 40);
    EXPECT_FALSE(style.hasBorder());
    EXPECT_FALSE(style.isOutOfFlow());
}

TEST(CSSStyle, ResolvesFontSizesAgainstParentOrPage) {
    const CSSStyle parent = makeStyle("font-size: 2em");
    EXPECT_EQ(parent.fontSize, 40);
    struct Case {
        const char* text;
        float size;
    };
    // Em, percent, larger and smaller go by the parent's 40, so larger is 40 * 1.2. Pixels, points
    // and large go by the page: 8px is 8 * 1.25, 12pt is 16px and so 20, and large is 20 * 1.2.
    for (const Case& c : {Case{"", 40},
                          {"font-size: 0.5em", 20},
                          {"font-size: 8px", 10},
                          {"font-size: 12pt", 20},
                          {"font-size: large", 24},
                          {"font-size: 50%", 20},
                          {"font-size: larger", 48},
                          {"font-size: smaller", 32},
                          {"font-size: inherit", 40}})
        EXPECT_FLOAT_EQ(makeStyle(c.text, &parent).fontSize, c.size) << c.text;
}

TEST(CSSStyle, TakesAllOfItsParentsFontWhenTold) {
    const CSSStyle parent = makeStyle("font-size: 2em; font-style: italic");
    // The shorthand fills in size, weight and style as inherited, so addMissing finds them present
    // and drops the weaker values. Otherwise the size would be 40 * 1.5, or 60, and the weight
    // bold.
    CSSDeclarationMap heading = declared("font: inherit");
    heading.addMissing(declared("font-size: 1.5em; font-weight: bold")); // weaker rules
    CSSStyle style;
    PageStyle page = makePage();
    style.applyDeclarations(heading);
    style.computeFontSize(page, &parent);
    style.inheritFrom(&parent);
    EXPECT_EQ(style.fontSize, 40);
    EXPECT_EQ(style.fontWeight, 400);
    EXPECT_EQ(style.fontStyle, 1);
}

TEST(CSSStyle, FollowsANewPageWithoutANewParse) {
    const CSSStyle parent = makeStyle("font-size: larger");
    CSSStyle child = makeStyle("font-size: 0.5em; margin-left: 16px", &parent);
    PageStyle page = makePage();
    page.setNumberOfCharsOneLine(30);
    EXPECT_EQ(page.getFontSize(), 10);
    // Computing the size again is enough; the text isn't parsed anew. Half of the page's 10 is 5,
    // and 16px now comes to 10, since the margin is resolved when asked for.
    child.computeFontSize(page);
    EXPECT_FLOAT_EQ(child.fontSize, 5);
    EXPECT_FLOAT_EQ(child.getMargin(SideLeft, 0), 10);
}

TEST(CSSStyle, LetsPixelsGrowWithTheText) {
    EXPECT_EQ(makeStyle("margin-left: 32px").getMargin(SideLeft, 0), 40);
    // The element's own font size doesn't count for pixels, just the page's: 32 * 1.25 is 40 in
    // both cases.
    EXPECT_EQ(makeStyle("margin-left: 32px; font-size: 2em").getMargin(SideLeft, 0), 40);

    CSSStyle fixed;
    // Set before the declarations are applied. Pixels then stay as written, and the base is 16 in
    // place of the page's 20, so 150% is 24 and not 30.
    fixed.setKeepPixelUnits(true);
    fixed.applyDeclarations(declared("margin-left: 32px; font-size: 150%"));
    PageStyle page = makePage();
    fixed.computeFontSize(page);
    EXPECT_EQ(fixed.getMargin(SideLeft, 0), 32);
    EXPECT_EQ(fixed.fontSize, 24);
}

TEST(CSSStyle, KeepsTheReadersTypeSizeOutOfPagesLaidOutInPixels) {
    PageStyle page = makePage();
    // The steps of makeStyle, with the pixel flag set ahead of them.
    const auto make = [&](const char* text, const CSSStyle* parent) {
        CSSStyle style;
        style.setKeepPixelUnits(true);
        style.applyDeclarations(declared(text));
        style.computeFontSize(page, parent);
        style.inheritFrom(parent);
        return style;
    };
    const CSSStyle body = make("", nullptr);
    CSSStyle plain = make("", &body);
    CSSStyle larger = make("font-size: larger", &body);
    // The page's font size goes from 20 to 10, but both sizes stay put: 16, and 16 * 1.2 for
    // larger.
    for (int chars : {15, 30}) {
        page.setNumberOfCharsOneLine(chars);
        plain.computeFontSize(page);
        larger.computeFontSize(page);
        EXPECT_FLOAT_EQ(plain.fontSize, 16);
        EXPECT_FLOAT_EQ(larger.fontSize, 19.2f);
    }
}

TEST(CSSStyle, MeasuresTheSidesOfABox) {
    // The space factor of 1.5 stretches the top margin from 20 to 30 but leaves the padding at 20.
    // A border needs a style to show: the top one has no width and gets 1, while the left one has
    // a width but no style and gets 0. The right edge adds margin, border and padding, 20 each. A
    // side outside the four gives 0.
    const CSSStyle style = makeStyle("margin: 1em 10% auto -5%; padding: 1em; border-top-style: solid;"
                                     "border-left-width: 3px; border-right: 16px solid red",
                                     nullptr, makePage(1.5));
    EXPECT_EQ(style.getMargin(SideTop, 200), 30);
    EXPECT_EQ(style.getMargin(SideRight, 200), 20);
    EXPECT_EQ(style.getMargin(SideBottom, 200), 0);
    EXPECT_EQ(style.getMarginUnit(SideBottom), CSSLength::Auto);
    EXPECT_EQ(style.getMargin(SideLeft, 200), -10);
    EXPECT_EQ(style.getPadding(SideTop, 200), 20);
    EXPECT_EQ(style.getBorderWidth(SideTop), 1);
    EXPECT_EQ(style.getBorderWidth(SideLeft), 0);
    EXPECT_EQ(style.getBorderWidth(SideRight), 20);
    EXPECT_EQ(style.getBoxEdge(SideRight, 200), 60);
    EXPECT_EQ(style.getMargin(4, 200), 0);

    const CSSStyle inPage =
        makeStyle("zq-margin-top-inpage: 10%; zq-padding-bottom-inpage: 5%", nullptr, makePage(2));
    EXPECT_EQ(inPage.getMargin(SideTop, 0), 70);
    EXPECT_EQ(inPage.getPadding(SideBottom, 0), 35);
}

TEST(CSSStyle, InheritsAcrossGenerations) {
    const CSSStyle body =
        makeStyle("color: red; text-align: center; font-family: A; margin: 1em; text-indent: 0");
    const CSSStyle paragraph = makeStyle("font-family: B; text-align: left", &body);
    const CSSStyle span = makeStyle("", &paragraph);
    // The colour passes through the paragraph, which sets none, while the alignment and font come
    // from the paragraph itself. An indent of 0 must also pass down, or the default of two
    // characters would return. Margins aren't inherited.
    EXPECT_EQ(span.color, 0xFF0000);
    EXPECT_EQ(span.textAlign, TextAlign::Left);
    EXPECT_EQ(span.fontFamilies, std::vector<std::string>{"B"});
    EXPECT_EQ(span.textIndent, CSSLength());
    EXPECT_EQ(span.getMargin(SideLeft, 100), 0);
    // An inherited value counts as declared; a plain default doesn't.
    EXPECT_TRUE(span.isDeclared(CSSPropertyId::Color));
    EXPECT_FALSE(span.isDeclared(CSSPropertyId::FontWeight));
}

TEST(CSSStyle, ChoosesColorsForThePage) {
    const CSSStyle plain = makeStyle("");
    // Here -1 means that the reader chose no colour.
    EXPECT_EQ(plain.getTextColor(-1, true), black);
    EXPECT_EQ(plain.getTextColor(0x112233, true), int32_t(0xFF112233));
    EXPECT_EQ(plain.getBackgroundColorValue(), 0xFFFFFF);

    const CSSStyle red = makeStyle("color: red; background-color: red");
    EXPECT_EQ(red.getTextColor(0, false), int32_t(0xFFFF0000));
    EXPECT_EQ(red.getTextColor(0, true), int32_t(0xFFFF6767));
    EXPECT_EQ(red.getBackgroundColor(-1, true, false, true), int32_t(0xFFFF0000));
    EXPECT_EQ(red.getBackgroundColor(0x202020, true, true, true), int32_t(0xFFFF6767));
    // The lightened red 0xFF6767 mixed with the reader's background, seven parts to three: 255 *
    // 0.7 + 32 * 0.3 is 188, or 0xBC.
    EXPECT_EQ(red.getBackgroundColor(0x202020, true, false, true), int32_t(0xFFBC5151));
    const CSSStyle cream = makeStyle("background-color: #fffdf9");
    // The alpha of 1 leaves this colour all but invisible.
    EXPECT_EQ(cream.getBackgroundColor(0x202020, true, false, true), 0x01202020) << "shows the reader's own";
    EXPECT_EQ(cream.getBackgroundColor(-1, false, false, true), int32_t(0xFFFFFDF9));
}

TEST(CSSStyle, SizesBackgroundImagesWithTheirOwnProportions) {
    struct Case {
        const char* size;
        float width, height;
    };
    for (const Case& c :
         {Case{"auto auto", 40, 20}, {"50% auto", 100, 50}, {"auto 50%", 100, 50}, {"50% 10%", 100, 10}}) {
        float width = 40, height = 20;
        const CSSStyle style = makeStyle(std::string("background-size: ") + c.size);
        const bool resized = style.getBackgroundImageSize(width, height, 200, 100);
        EXPECT_EQ(resized, width != 40) << c.size;
        EXPECT_EQ(width, c.width) << c.size;
        EXPECT_EQ(height, c.height) << c.size;
    }
    // A picture without a size has no proportions to divide by, so the open side stays 0.
    float width = 0, height = 0;
    makeStyle("background-size: auto 50%").getBackgroundImageSize(width, height, 200, 100);
    EXPECT_EQ(width, 0);
    EXPECT_EQ(height, 50);
}

TEST(CSSStyle, KnowsWhetherAPictureCoversTheBox) {
    const test::TemporaryFolder folder;
    // The sheet path in declared puts the base at /b, so the leading .. climbs to the root and the
    // picture's full path follows from there.
    const std::string picture =
        "background-image: url(.." + test::writePicture(folder, "a.bmp", 9, 9) + "); ";
    struct Case {
        const char* css;
        bool covers;
    };
    // Repeating both ways, which is also the default, or a size of cover fills the box. One
    // direction alone or contain may leave gaps, and a picture that can't be found covers nothing.
    for (const Case& c : {Case{"", true},
                          {"background-repeat: repeat", true},
                          {"background-repeat: repeat-x", false},
                          {"background-repeat: no-repeat", false},
                          {"background-repeat: no-repeat; background-size: cover", true},
                          {"background-size: contain", false}})
        EXPECT_EQ(makeStyle(picture + c.css).isCoveredByPicture(), c.covers) << c.css;
    EXPECT_FALSE(makeStyle("background-image: url(/none.png)").isCoveredByPicture());
}

TEST(CSSStyle, GivesTablesTheirDefaultBorder) {
    CSSStyle style = makeStyle("border-top: 4px dashed blue");
    // Sides that the book has styled keep their border, so the top stays dashed. The colour is
    // stored without its alpha, which turns 0xFF000004 into 4.
    style.setDefaultBorder(1, 2, 3, int32_t(0xFF000004), 2);
    EXPECT_EQ(style.border[SideTop].style, BorderStyle::Dashed);
    EXPECT_EQ(style.border[SideBottom].color, 4);
    EXPECT_EQ(style.getBorderWidth(SideLeft), 2);
    style.setWidthIfUnset({CSSLength::Percent, 50});
    // The width is no longer unset, so this second call changes nothing.
    style.setWidthIfUnset({CSSLength::Percent, 70});
    EXPECT_EQ(style.getWidth(100), 50);
}

TEST(CSSStyle, FormatsListMarkers) {
    struct Case {
        int32_t type, depth, index;
        const char16_t* marker;
    };
    // The index starts at 0, so 9 is written as 10. Roman numerals stop at 3999 and Chinese ones
    // below 1000 change form: 4000 falls back to digits, and 1000 is spelled digit by digit.
    // Letters carry on with pairs, as 26 gives AA. Numbers below 1 come out as plain digits, and
    // an unknown type gives no marker.
    const Case cases[] = {
        {ListStyleType::Disc, 1, 0, u"●"},
        {ListStyleType::Disc, 2, 0, u"■"},
        {ListStyleType::Circle, 0, 0, u"○"},
        {ListStyleType::None, 1, 0, u""},
        {ListStyleType::Decimal, 1, 9, u"10"},
        {ListStyleType::DecimalLeadingZero, 1, 8, u"09"},
        {ListStyleType::DecimalLeadingZero, 1, 9, u"10"},
        {ListStyleType::LowerRoman, 1, 3, u"iv"},
        {ListStyleType::LowerRoman, 1, 3999, u"4000"},
        {ListStyleType::UpperAlpha, 1, 26, u"AA"},
        {ListStyleType::UpperAlpha, 1, -1, u"0"},
        {ListStyleType::LowerGreek, 1, 0, u"α"},
        {ListStyleType::Hiragana, 1, 1, u"い"},
        {ListStyleType::KatakanaIroha, 1, 1, u"ロ"},
        {ListStyleType::Katakana, 1, 48, u"アア"},
        {ListStyleType::CjkIdeographic, 1, 9, u"十"},
        {ListStyleType::CjkIdeographic, 1, 14, u"十五"},
        {ListStyleType::CjkIdeographic, 1, 19, u"二十"},
        {ListStyleType::CjkIdeographic, 1, 104, u"一百零五"},
        {ListStyleType::CjkIdeographic, 1, 109, u"一百一十"},
        {ListStyleType::CjkIdeographic, 1, 999, u"一零零零"},
        {ListStyleType::CjkIdeographic, 1, -6, u"-5"},
        {99, 1, 0, u""},
    };
    for (const Case& c : cases)
        EXPECT_EQ(formatListMarker(c.type, c.depth, c.index), c.marker) << c.type << " " << c.index;
}

TEST(CSSStyle, WritesValuesAsCSS) {
    EXPECT_EQ(lengthToCSS({CSSLength::Em, 1.5}), "1.5em");
    EXPECT_EQ(lengthToCSS({CSSLength::Auto, 0}), "auto");
    EXPECT_EQ(backgroundSizeToCSS({CSSBackgroundSize::Cover, {}, {}}), "cover");
    // With lengths given, the two 1s don't show in the text. Whole numbers are still written with
    // one decimal.
    const CSSBackgroundPosition lengths{
        CSSBackgroundPosition::Lengths, 1, 1, {CSSLength::Px, 10}, {CSSLength::Percent, 50}};
    EXPECT_EQ(backgroundPositionToCSS(lengths), "10.0px 50.0%");
    EXPECT_EQ(backgroundPositionToCSS({}), "center center ");
}
