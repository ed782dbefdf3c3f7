/*
 * Pins down how a page's width is divided between letters and margins, when the results are kept,
 * and how the path of the style sheet is locked.
 */
#include "engine/css/PageStyle.h"

#include <gtest/gtest.h>

using engine::PageStyle;

TEST(PageStyle, FillsEachLineWithWholeCharacters) {
    struct Case {
        int chars;
        float fontSize, margin;
    };
    // The 460 pixels are divided by the count and rounded, and the margins take the rest: 460 / 15
    // gives 31, 15 * 31 is 465, and 480 - 465 leaves 7.5 on either side.
    for (const Case& c : {Case{15, 31, 7.5}, {16, 29, 8}, {30, 15, 15}, {20, 23, 10}}) {
        PageStyle style;
        EXPECT_EQ(style.getContentWidth(), 460);
        style.setNumberOfCharsOneLine(c.chars);
        EXPECT_EQ(style.getFontSize(), c.fontSize) << c.chars;
        EXPECT_EQ(style.getMarginHorizontal(), c.margin) << c.chars;
        EXPECT_EQ(style.getContentWidth(), int(c.chars * c.fontSize)) << c.chars;
    }
}

TEST(PageStyle, GivesTheSamePageAfterAnyNumberOfChanges) {
    PageStyle style;
    // If a change started from the width that the last one left, rounding would add up and the
    // final 15 would give 29 instead of 31.
    for (int chars : {15, 16, 30, 14, 20, 15}) {
        style.setNumberOfCharsOneLine(chars);
        style.getFontSize();
    }
    EXPECT_EQ(style.getFontSize(), 31);
    EXPECT_EQ(style.getMarginHorizontal(), 7.5);
}

TEST(PageStyle, KeepsTheDefaultFontSizeOnceAsked) {
    PageStyle style;
    EXPECT_EQ(style.getDefaultFontSize(), 31);
    EXPECT_EQ(style.getMarginHorizontal(), 10);
    style.setDefaultNumberOfCharsOneLine(20);
    style.setScreenWidth(900);
    EXPECT_EQ(style.getDefaultFontSize(), 31);
}

TEST(PageStyle, IgnoresAStyleSheetPathWhileItIsLocked) {
    PageStyle style;
    style.setCSSFilePath("/a.css");
    style.setCSSPathLocked(true);
    style.setCSSFilePath("/b.css");
    EXPECT_STREQ(style.getCSSFilePath(), "/a.css");
    style.setCSSPathLocked(false);
    style.setCSSFilePath(nullptr);
    EXPECT_STREQ(style.getCSSFilePath(), "");
}

TEST(PageStyle, SurvivesALineWithoutCharacters) {
    PageStyle style;
    style.setNumberOfCharsOneLine(0);
    // Zero counts as one character, which fills the whole line.
    EXPECT_EQ(style.getFontSize(), 460);
}
