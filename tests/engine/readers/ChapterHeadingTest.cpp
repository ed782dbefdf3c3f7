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
                                  u"12章 风起",
                                  u"Chapter 7: The End",
                                  u"CHAPTER 12 The End",
                                  u"前言",
                                  u"前 言"};
    for (const char16_t* line : headings)
        EXPECT_TRUE(isChapterHeading(line)) << engine::utf16ToUtf8(line);

    const char16_t* others[] = {u"第章",
                                u"12章",
                                u"2012年",
                                u"一天早上",
                                u"Chapter 12",
                                u"Chapter One",
                                u"前面",
                                u"",
                                u"他说第一章",
                                u"人人都在这里读着一本 第一章",
                                u"第一章 这一行的字数实在太多了所以它不可能是一个章节的标题而只能是正文"};
    for (const char16_t* line : others)
        EXPECT_FALSE(isChapterHeading(line)) << engine::utf16ToUtf8(line);
}
