#include "engine/readers/ChapterHeading.h"

#include "engine/text/Unicode.h"

#include <gtest/gtest.h>

using engine::isChapterHeading;

TEST(ChapterHeading, KnowsHeadingsFromText) {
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
                                  u"（二十二）",
                                  u"第25篇",
                                  u"EPILOGUE.",
                                  u"BOOK ONE: 1805"};
    for (const char16_t* line : headings)
        EXPECT_TRUE(isChapterHeading(line)) << engine::utf16ToUtf8(line);

    const char16_t* others[] = {u"第章",
                                u"12章",
                                u"2012年",
                                u"一天早上",
                                u"Chapter 7 of this book",
                                u"Chapters 1",
                                u"Part of the crew",
                                u"第一话题",
                                u"第一篇文章",
                                u"17",
                                u"二十",
                                u"1805 to 1806.",
                                u"3 July",
                                u"12 SEPT. 1805",
                                u"7.30 p.m.",
                                u"7 P.M.",
                                u"10 AM",
                                u"序曲响起",
                                u"卷起袖子",
                                u"前面",
                                u"- 2 Eggs",
                                u"——一千年后",
                                u"Introductions were made.",
                                u"",
                                u"他说第一章",
                                u"人人都在这里读着一本 第一章",
                                u"第一章 这一行的字数实在太多了所以它不可能是一个章节的标题而只能是正文"};
    for (const char16_t* line : others)
        EXPECT_FALSE(isChapterHeading(line)) << engine::utf16ToUtf8(line);
}
