/*
 * Holds tables of single lines that findHeading must take as a chapter heading, take as one only
 * with doubt, or refuse, and then the numbers it must read from them. A line's kind says whether
 * it is a heading at all, and isUnsure whether the headings around it have to settle the matter.
 * The loops print the failing line in UTF-8, so a broken case can be found in its table.
 */
#include "engine/readers/ChapterHeading.h"

#include "engine/text/Unicode.h"

#include <gtest/gtest.h>

using engine::ChapterHeading;
using engine::findHeading;
using engine::HeadingKind;

namespace {
// True for unsure headings as well, so a test that wants certainty has to look at isUnsure too.
bool isHeading(const ChapterHeading& line) { return line.kind != HeadingKind::None; }
}

TEST(ChapterHeading, KnowsHeadingsFromText) {
    // Some entries differ from an unsure or refused line by a small detail. 第一部分 风起, with a space,
    // is sure, while 第一部分人走了 further down is unsure; 12章 风起 passes with its title, while 12章 alone
    // is refused; 3 Marches is a title, while 3 July is a date.
    const char16_t* headings[] = {u"第一章 风起",
                                  u"第一章",
                                  u"　　第十二回",
                                  u"第 3 节",
                                  u"1. Intro",
                                  u"12、",
                                  u"3 Notes",
                                  u"3 Marches",
                                  u"1.1 概述",
                                  u"1.2概述",
                                  u"2015.7.30",
                                  u"12章 风起",
                                  u"Chapter 7: The End",
                                  u"CHAPTER 12 The End",
                                  u"前言",
                                  u"前 言",
                                  u"Chapter 12",
                                  u"CHAPTER XII.",
                                  u"Chapter One",
                                  u"Chapter 9. The Adventure of the Speckled Band",
                                  u"楔子",
                                  u"序章",
                                  u"尾声",
                                  u"后记",
                                  u"番外二 重逢",
                                  u"番外·旧事",
                                  u"番外——旧事",
                                  u"【第八章】风起",
                                  u"第２章",
                                  u"第〇四章",
                                  u"第27節",
                                  u"第24话 重逢",
                                  u"第拾贰章",
                                  u"PART TWENTY",
                                  u"Part II: The Sea",
                                  u"Volume 1 Chapter 2",
                                  u"卷七 风起",
                                  u"☆、第四章",
                                  u"====第六章====",
                                  u"（第三章）风起",
                                  u"正文第九章 风起",
                                  u"《长夜》第九章 风起",
                                  u"大结局",
                                  u"大结局（上）",
                                  u"最终章",
                                  u"最终章 归途",
                                  u"上架感言",
                                  u"后记（一）",
                                  u"【序言】",
                                  u"番外之重逢",
                                  u"（二十二）",
                                  u"第25篇",
                                  u"第一回：风起。",
                                  u"第三节 她走了。",
                                  u"第三回合 决战",
                                  u"第一部分 风起",
                                  u"第三节 目录",
                                  u"第一部 分水岭",
                                  u"第二回 贾夫人仙逝扬州城",
                                  u"第十二章（上）",
                                  u"第十二章下",
                                  u"EPILOGUE.",
                                  u"BOOK ONE: 1805",
                                  u"CHAPTER THE FIRST.",
                                  u"Chapter the Twenty-Second",
                                  u"结局",
                                  u"致谢"};
    // Both halves matter: a kind other than None, and no doubt about it.
    for (const char16_t* line : headings)
        EXPECT_TRUE(isHeading(findHeading(line)) && !findHeading(line).isUnsure) << engine::utf16ToUtf8(line);

    // Only the headings around tell.
    for (const char16_t* line :
         {u"第八章春暖花开", u"第八章你，给我站住！", u"第一部分人走了", u"第三节目是唱歌", u"第一话题",
          u"17", u"二十", u"IV.", u"XIX", u"IV. THE STORM", u"Twenty-One"})
        EXPECT_TRUE(isHeading(findHeading(line)) && findHeading(line).isUnsure) << engine::utf16ToUtf8(line);

    // Near misses. 第章 has no number, IIX. is no well-formed Roman numeral, 7 P.M. is a time,
    // （第一章完） and 第二卷 完 mark an end, and 他说第一章 has the heading words inside a sentence. The last
    // line begins just like 第一章 风起 but runs on too long for a title. A rule that accepts more
    // headings has to leave these alone.
    const char16_t* others[] = {u"第章",
                                u"12章",
                                u"2012年",
                                u"一天早上",
                                u"Chapter 7 of this book",
                                u"Chapters 1",
                                u"Part of the crew",
                                u"第一节课，老师走进教室。",
                                u"第一回来的时候，他问：“你是谁？”",
                                u"第二部车来了。",
                                u"（第一章完）",
                                u"第二卷 完",
                                u"第三章说的就是这件事。",
                                u"Chapter the book begins with",
                                u"IIX.",
                                u"I. am not here",
                                u"One day",
                                u"1805 to 1806.",
                                u"3 July",
                                u"12 SEPT. 1805",
                                u"7.30 p.m.",
                                u"7 P.M.",
                                u"10 AM",
                                u"序曲响起",
                                u"最终章程没有变。",
                                u"后记得很清楚",
                                u"大结局了，他想。",
                                u"卷起袖子",
                                u"前面",
                                u"- 2 Eggs",
                                u"——一千年后",
                                u"Introductions were made.",
                                u"",
                                u"他说第一章",
                                u"人人都在这里读着一本 第一章",
                                u"第一章 这一行的字数实在太多了所以它不可能是一个章节的标题而只能是正文"};
    // Fails for an unsure heading too, so these lines must be refused outright, whatever stands
    // around them.
    for (const char16_t* line : others)
        EXPECT_FALSE(isHeading(findHeading(line))) << engine::utf16ToUtf8(line);
}

TEST(ChapterHeading, KnowsItsNumberHoweverWritten) {
    // 第一二章 gives its digits by place, 1 then 2, and so means 12, as 第十二章 does with 10 + 2.
    // 第一千三百二十章 is 1000 + 3 × 100 + 2 × 10 = 1320, 廿 counts as 20, and 零 in 第一百零三章 only fills the
    // empty tens. XLIV. is 40 + 4.
    const std::pair<const char16_t*, int> cases[] = {
        {u"第12章", 12},        {u"第１２章", 12}, {u"第十二章", 12},
        {u"第一二章", 12},      {u"第廿二章", 22}, {u"第拾贰章", 12},
        {u"第一百零三章", 103}, {u"第二〇章", 20}, {u"第一千三百二十章", 1320},
        {u"第 3 章", 3},        {u"XLIV.", 44},    {u"Thirty-two", 32}};
    // Only the number is compared here, not the kind or the doubt.
    for (const auto& [line, number] : cases)
        EXPECT_EQ(findHeading(line).number, number) << engine::utf16ToUtf8(line);
}
