/*
 * Runs small and very large texts through the plain text readers and compares the lines, headings
 * and byte ranges that come out. TxtBookReaderForChapterList cuts a file into titled byte ranges,
 * and TxtBookReader turns a file or one such range into labels over single characters. Some tests
 * feed the ranges of the first into the second, because both must agree on what a heading is.
 * Texts reach these two as files in the fixture's temporary folder, while CStringReader, tested
 * last, takes its text from memory.
 */
#include "engine/css/CSSStyle.h"
#include "engine/model/BaseLabel.h"
#include "engine/model/TextElement.h"
#include "engine/readers/CStringReader.h"
#include "engine/readers/TxtBookReader.h"
#include "engine/readers/TxtBookReaderForChapterList.h"
#include "engine/text/CodeConverter.h"
#include "engine/text/Unicode.h"
#include "tests/engine/support/TemporaryFolder.h"

#include <gtest/gtest.h>

namespace engine::test {

namespace {

class TxtReaderTest : public testing::Test {
protected:
    std::string write(const std::string& text) { return folder.write("book.txt", text); }

    // A failed opening is reported but does not stop the test, so callers that index the result
    // check its size first or use at().
    std::vector<CChapter> findChapters(const std::string& text, TextEncoding encoding = TextEncoding::Utf8) {
        TxtBookReaderForChapterList reader(encoding);
        EXPECT_EQ(reader.openFile(write(text)), Opened);
        return reader.getChapters();
    }

    TemporaryFolder folder;
};

// The lines of a document, one a row, headings marked with "#".
std::string linesOf(const BaseReader& reader) {
    std::string text;
    for (const BaseLabel* line : reader.getRootLabel()->getChildren()) {
        if (line->getKind() == TagKind::H2) text += '#';
        for (int i = line->getStartIndex(); i <= line->getEndIndex(); ++i)
            appendUtf8(getCharacter(*reader.getElement(i)), text);
        text += '\n';
    }
    return text;
}

// Adds whole copies until the size in bytes is reached, so the result may be longer than asked.
// The text must not be empty, or the loop would never end.
std::string repeat(const std::string& text, size_t size) {
    std::string result;
    while (result.size() < size)
        result += text;
    return result;
}

}

TEST_F(TxtReaderTest, ReadsEachEncodingLineByLine) {
    // Covers the three line ends \r\n, \n and a lone \r, blank lines, an indent of ideographic
    // spaces, a tab, and 𠀀, which needs a surrogate pair in UTF-16. The result has no blank lines
    // or indent, and the tab has become a space.
    const std::string text = "第一章 上\r\n\r\n　　上下𠀀。\n \nb\td\rc";
    struct Case {
        TextEncoding encoding;
        const char* name;
    };
    for (const Case& c : {Case{TextEncoding::Utf8, "UTF-8"},
                          {TextEncoding::Utf16LE, "UTF-16LE"},
                          {TextEncoding::Utf16BE, "UTF-16BE"}}) {
        TxtBookReader reader({}, c.encoding);
        ASSERT_EQ(reader.openFile(write(convertEncoding("UTF-8", c.name, "\xEF\xBB\xBF" + text))), Opened)
            << c.name;
        EXPECT_EQ(linesOf(reader), "#第一章 上\n上下𠀀。\nb d\nc\n") << c.name;
    }
    TxtBookReader gbk({}, TextEncoding::Gbk);
    // The literal is split before b because \xFFb would be read as one hex escape. The broken byte
    // becomes a single U+FFFD and must not swallow the b after it.
    gbk.openFile(write(convertEncoding("UTF-8", "GB18030", "上・海\n") + "\xFF"
                                                                         "b"));
    EXPECT_EQ(linesOf(gbk), "上・海\n\uFFFDb\n");
}

TEST_F(TxtReaderTest, BuildsLabelsForItsRange) {
    TxtBookReader reader({}, TextEncoding::Utf8);
    // The range is [5, 23): skip and its line end take 5 bytes, “a” takes 3 + 1 + 3 + 1 = 8 and
    // “好” takes 9 + 1 = 10. Line ends make no elements, so the two lines hold the indexes 0 to 2
    // and 3 to 5.
    ASSERT_EQ(reader.openByteRange(write("skip\n“a”\n“好”\nrest"), 5, 23), Opened);
    EXPECT_EQ(linesOf(reader), "“a”\n“好”\n");
    const BaseLabel* root = reader.getRootLabel();
    EXPECT_EQ(root->getEndIndex(), 5);
    const BaseLabel* western = root->getChildren()[0];
    const BaseLabel* chinese = root->getChildren()[1];
    EXPECT_TRUE(western->hasWesternQuotes());
    EXPECT_FALSE(chinese->hasWesternQuotes());
    EXPECT_EQ(chinese->getStartIndex(), 3);
    ASSERT_EQ(chinese->getChildCount(), 1);
    EXPECT_EQ(chinese->getChildren()[0]->getEndIndex(), 5);
    EXPECT_TRUE(chinese->getChildren()[0]->getComputedStyle());
}

TEST_F(TxtReaderTest, JoinsTheLinesOfWrappedText) {
    // Five lines must remain: two wrapped paragraphs, Short and verse, which are too short to be
    // wrapped, and the last paragraph with its 1851.
    const std::string wrapped =
        "It is a truth universally acknowledged, that a single man in possession\r\n"
        "of a good fortune, must be in want of a wife.\r\n\r\n"
        "However little known the feelings or views of such a man may be on his\r\n"
        "first entering a neighbourhood, this truth is so well fixed in the minds\r\n"
        "of the surrounding families, that he is considered the rightful property--\r\n"
        "of some one or other of their daughters.\r\n\r\n"
        "Short\r\nverse\r\n\r\n"
        "They had always intended to visit him, though to the last always assuring\r\n"
        "his wife that he should not go, until the last long summer of the year\r\n"
        "1851.\r\n";
    TxtBookReader reader({}, TextEncoding::Utf8);
    reader.openFile(write(wrapped));
    const std::string lines = linesOf(reader);
    EXPECT_EQ(std::ranges::count(lines, '\n'), 5) << lines;
    // Turns a place in the joined string into an element index by taking off the line ends before
    // it, which have no element. This works only because the text is ASCII, one byte for each
    // character, and has no # marks.
    const auto begins = [&](const char* text) {
        const size_t place = lines.find(text);
        return reader
            .getElement(static_cast<int>(place - std::count(lines.begin(), lines.begin() + place, '\n')))
            ->followsSpace();
    };
    EXPECT_TRUE(begins("of a good"));
    // No space belongs after the dashes of property--, unlike after possession above.
    EXPECT_FALSE(begins("of some one"));
    EXPECT_EQ(findChapters(wrapped).size(), 1u); // "1851." alone would be a heading

    // A full line is 35 characters wide. The first line of the paragraph swaps its first two
    // characters, 6 bytes in UTF-8, for two ideographic spaces and so keeps that width.
    const std::string fullLine = "天下大势，分久必合，合久必分。周末七国分争，并入于秦。及秦灭之后，楚、\n",
                      paragraph = "　　" + fullLine.substr(6) + fullLine + "汉分争\n";
    TxtBookReader novel({}, TextEncoding::Utf8);
    novel.openFile(write(paragraph + paragraph + paragraph));
    EXPECT_EQ(std::ranges::count(linesOf(novel), '\n'), 3) << linesOf(novel);
    // Without its indent the first line holds elements 0 to 32, so 33 is the first character of
    // the joined second line. Chinese lines join without a space.
    EXPECT_FALSE(novel.getElement(33)->followsSpace());
    // A full line may also be a chapter's last.
    const std::string last = fullLine.substr(0, fullLine.find("楚")) + "楚。\n";
    // The last line is 35 characters wide too but ends in a full stop. If the heading below were
    // joined to it, only one chapter would be found.
    EXPECT_EQ(findChapters(paragraph + paragraph + last + "第二章 风起\n" + paragraph).size(), 2u);

    // Neither verse nor text with a line for each paragraph is wrapped.
    for (const std::string line :
         {"The mother of mankind, what time his pride had cast him out,\n", "“Yes,” said he, and left.\n",
          "天下大势，分久必合，合久必分。周末七国分争，并入于秦。\n"}) {
        TxtBookReader plain({}, TextEncoding::Utf8);
        plain.openFile(write(repeat(line, 900) + "\n\nEnd"));
        // Two copies in a row at the very start show that the line ends were kept.
        EXPECT_EQ(linesOf(plain).find(line + line), 0u);
    }
    // Nor are poems and lists below indented titles.
    for (const std::string line : {"秦时明月汉时关，万里长征人未还。但使龙城飞将在，不教胡马度阴山。\n",
                                   "01 天下大势，分久必合，合久必分。周末七国分争，并入于秦\n"}) {
        TxtBookReader poems({}, TextEncoding::Utf8);
        // For the poem, the inner call gives 10 lines of 97 bytes, and the outer one repeats them
        // with their indented title and author until 5000 bytes are reached. The titles come
        // first, so the check below searches the whole text and not just its start.
        poems.openFile(write(repeat("　　出塞\n　　王昌龄\n" + repeat(line, 900), 5000)));
        EXPECT_NE(linesOf(poems).find(line + line), std::string::npos);
    }
}

TEST_F(TxtReaderTest, TellsWhyAFileCannotBeRead) {
    // An unreadable encoding counts as empty even though the file has a byte in it, while a
    // missing file is unsupported. A file of blank lines does open, and its root has the empty
    // range that ends at -1.
    EXPECT_EQ(TxtBookReader({}, TextEncoding::Unreadable).openFile(write("a")), OpenEmpty);
    EXPECT_EQ(TxtBookReader({}, TextEncoding::Utf8).openFile("/no/such.txt"), OpenUnsupported);
    TxtBookReader blank({}, TextEncoding::Utf8);
    EXPECT_EQ(blank.openFile(write("\n \n")), Opened);
    EXPECT_EQ(blank.getRootLabel()->getEndIndex(), -1);
}

TEST_F(TxtReaderTest, FindsChapters) {
    const std::vector<CChapter> chapters = findChapters("preface\n第一章 风起\n\ntext\n第三章 云涌\nend");
    ASSERT_EQ(chapters.size(), 3u);
    // Text before the first heading forms a chapter of its own with an empty title. It is 8 bytes
    // long with its line end, which is why the next one starts at 8.
    EXPECT_EQ(chapters[0].title, "");
    EXPECT_EQ(chapters[1].title, "第一章 风起");
    EXPECT_EQ(chapters[1].startByte, 8u);
    EXPECT_EQ(chapters[1].endByte, chapters[2].startByte);
    EXPECT_EQ(chapters[2].title, "第三章 云涌");
    // A byte order mark and blank lines before the first heading do not count as such text, so no
    // untitled chapter is made for them.
    EXPECT_EQ(findChapters("\xEF\xBB\xBF\n　第一章\ntext").size(), 1u);
    EXPECT_EQ(findChapters("no heading").at(0).endByte, 10u);
    EXPECT_TRUE(findChapters("").empty());
}

TEST_F(TxtReaderTest, OfHeadingsInARowTheLastHeadsTheText) {
    // Headings with no text between them share one chapter: the entries of a table of contents
    // stay with 目录, and 第一卷 takes in the 第一章 below it. In the last case the numbered items are a
    // list inside the prose and start no chapter, not even 4、 right below a real heading.
    const std::pair<const char*, std::vector<std::string>> cases[] = {
        {"目录\n第一章 甲\n第二章 乙\n\n第一章 甲\ntext\n第二章 乙\ntext",
         {"目录", "第一章 甲", "第二章 乙"}},
        {"第一卷\n第一章\ntext\n第二卷\n\n第二章\ntext", {"第一卷", "第二卷"}},
        {"第一章\n第一节\ntext\n第二节\ntext", {"第一章", "第二节"}},
        {"1. A\n2. B\n\n1. A\ntext\n2. B\ntext", {"1. A", "1. A", "2. B"}},
        {"第一章 甲\n他有：\n1、苹果\n2、梨\n3、桃\n第二章 乙\n4、柿子\ntext", {"第一章 甲", "第二章 乙"}},
    };
    for (const auto& [text, expected] : cases) {
        std::vector<std::string> beginnings;
        for (const CChapter& chapter : findChapters(text)) {
            // Reads the first line at startByte instead of the title, since a title may be put
            // together from several headings, as in 第一卷 第三章 below.
            const std::string content = std::string(text).substr(chapter.startByte);
            beginnings.push_back(content.substr(0, content.find('\n')));
        }
        EXPECT_EQ(beginnings, expected) << text;
    }
    EXPECT_EQ(findChapters("第一卷\n第三章\ntext").at(0).title, "第一卷 第三章");
    EXPECT_EQ(findChapters("CHAPTER IV\n\nIntroduction\n\ntext").at(0).title, "CHAPTER IV Introduction");
}

TEST_F(TxtReaderTest, ShowsTitlesThatStandTwiceOnce) {
    const std::string text = "第一卷\n第一章 甲\n第一章 甲\n他说\n\n第二章\n\n第二章 乙\n她说\n1、梨\n2、桃";
    std::string pages;
    for (const CChapter& chapter : findChapters(text)) {
        TxtBookReader reader({}, TextEncoding::Utf8);
        reader.openByteRange(write(text), chapter.startByte, chapter.endByte);
        // The bar closes the page of one chapter, so the expected string also shows where the text
        // was cut. The bare 第二章 gives way to the fuller 第二章 乙, and the numbered items stay plain
        // lines.
        pages += linesOf(reader) + '|';
    }
    EXPECT_EQ(pages, "#第一卷\n#第一章 甲\n#第一章 甲\n他说\n|#第二章 乙\n她说\n1、梨\n2、桃\n|");
}

TEST_F(TxtReaderTest, TellsAListBelowATitleFromAFirstSection) {
    for (const auto& [text, expected] :
         {std::pair{"第一章 甲\n\n1、梨\n2、桃\n3、柿子\n话", "#第一章 甲\n1、梨\n2、桃\n3、柿子\n话\n"},
          {"Chapter 1 A\n1. Pears\n\nShe left.\n2. Plums",
           "#Chapter 1 A\n#1. Pears\nShe left.\n2. Plums\n"}}) {
        TxtBookReader reader({}, TextEncoding::Utf8);
        reader.openFile(write(text));
        EXPECT_EQ(linesOf(reader), expected);
        // The second line has the section class exactly when it is expected as a heading. The
        // search begins with a line end and so passes over the # of the title itself.
        EXPECT_EQ(reader.getRootLabel()->getChildren()[1]->getClass() == ".sectionHeading",
                  std::string_view(expected).find("\n#") != std::string_view::npos);
    }
}

TEST_F(TxtReaderTest, TellsProseFromTitlesByTheHeadingsAround) {
    // The same wording can go either way. 第十二章她走了 is a title among neighbours written alike, while
    // 第二章我还没有看 is prose beside headings set off by a space. 第一章写得最好 comes after chapter 3 and
    // stays text, and bare numbers that break up a sentence are no headings.
    const std::pair<const char*, std::vector<std::string>> cases[] = {
        {"第一章 晚会\n第一部分人走了\n他们坐下\n第三节目是唱歌\n第二章我还没有看\n他说\n第二章 散场\n灯灭了",
         {"第一章 晚会", "第二章 散场"}},
        {"第十一章风起\n话\n第十二章她走了\n话\n第十三章你，给我站住！\n话\n第十五章归来\n话",
         {"第十一章风起", "第十二章她走了", "第十三章你，给我站住！", "第十五章归来"}},
        {"第一章 风起\n话\n第二章云涌\n话\n第三章 雨落\n话\n第一章写得最好\n话",
         {"第一章 风起", "第二章云涌", "第三章 雨落"}},
        {"话\n第一章风起\n第一章风起\n话\n第二章云涌\n第二章云涌\n话", {"", "第一章风起", "第二章云涌"}},
        {"第一部分认识自己\n话\n第二部分认识别人\n话", {"第一部分认识自己", "第二部分认识别人"}},
        {"第一章风起\n话\n　　第二章我还没有看\n话\n第二章云涌\n话\n　　第二章我还没有看",
         {"第一章风起", "第二章云涌"}},
        {"第八章春暖花开\n话\n第一回他没有来\n话", {"第八章春暖花开"}},
        {"SEA\nI. A\nII. B\n\nI. A\nShe left.\nII. B\nHe came.", {"", "I. A", "II. B"}},
        {"One\nShe left.\nTwo\nHe came.\nPart 7\nShe sat.", {"One", "Two", "Part 7"}},
        {"She\n1\nleft the\n2\nhouse. He\n3\ncame.", {""}},
        {"We need:\nI. Eggs\nII. Milk\nIII. Tea\nor so.", {""}},
        {"Chapter 1\nI\nShe left.\nII\nHe came.", {"Chapter 1"}},
    };
    for (const auto& [text, expected] : cases) {
        std::vector<std::string> titles;
        for (const CChapter& chapter : findChapters(text)) {
            titles.push_back(chapter.title);
            TxtBookReader reader({}, TextEncoding::Utf8);
            // Opens the chapter again from its byte range alone, so the reader must reach the same
            // verdict on the first line without seeing the rest of the book.
            reader.openByteRange(write(text), chapter.startByte, chapter.endByte);
            const std::string lines = linesOf(reader);
            // The page starts with a heading exactly when the chapter has a title.
            EXPECT_EQ(lines.starts_with('#'), !chapter.title.empty()) << lines;
            EXPECT_EQ(lines.find("\n#第一部分人"), std::string::npos) << lines;
        }
        EXPECT_EQ(titles, expected) << text;
    }
}

TEST_F(TxtReaderTest, KeepsAListOfHeadingsInBounds) {
    // Six bytes a copy make 500,000 possible headings. The list must stay far shorter, yet its
    // last chapter must still reach the end of the file.
    const std::vector<CChapter> chapters = findChapters(repeat("1 A\nx\n", 3000000));
    EXPECT_LT(chapters.size(), 21000u);
    EXPECT_EQ(chapters.back().endByte, 3000000u);
}

// Each took hours once.
TEST_F(TxtReaderTest, ReadsMillionsOfBlankLinesAndBrokenCharacters) {
    constexpr size_t size = 8'000'000;
    EXPECT_EQ(findChapters(repeat("\n", size)).back().endByte, size);
    // In UTF-16LE these two bytes are D800, the first half of a surrogate pair, and no second half
    // ever follows. The explicit length 2 is needed because the first byte is a NUL, which would
    // end a C string at once.
    EXPECT_EQ(findChapters(repeat({"\x00\xD8", 2}, size), TextEncoding::Utf16LE).back().endByte, size);
}

TEST_F(TxtReaderTest, CutsLongChaptersWhereTheTextPauses) {
    struct Case {
        const char* text;
        TextEncoding encoding;
        const char* name;
        const char* endOfPiece;
    };
    // Shows the order of preference for a cut: after a line end, else after a space, else after a
    // full stop. With none of these an empty endOfPiece accepts any place, but still not the
    // middle of a character.
    const Case cases[] = {
        {"第十章 风起云涌的日子\n一行字\n", TextEncoding::Utf8, "UTF-8", "\n"},
        {"一行字\n", TextEncoding::Gbk, "GBK", "\n"},
        {"没有换行只有 空格", TextEncoding::Gbk, "GBK", " "},
        {"没有换行只有 空格", TextEncoding::Utf8, "UTF-8", " "},
        {"没有换行只有。句号", TextEncoding::Utf16LE, "UTF-16LE", "。"},
        {"没有换行只有。句号", TextEncoding::Utf16BE, "UTF-16BE", "。"},
        {"什么都没有a", TextEncoding::Gbk, "GBK", ""},
        {"什么都没有a", TextEncoding::Utf8, "UTF-8", ""},
        {"𠀀", TextEncoding::Utf16LE, "UTF-16LE", "𠀀"},
    };
    for (const Case& c : cases) {
        const std::string unit = convertEncoding("UTF-8", c.name, c.text);
        // The leading a shifts what follows, so characters do not start at multiples of their own
        // size. In the last case the pairs start at bytes 2, 6, 10 and so on, and a cut at 102400
        // would split one.
        const std::string text = convertEncoding("UTF-8", c.name, "a") + repeat(unit, 250000);
        const std::vector<CChapter> chapters = findChapters(text, c.encoding);
        std::string joined;
        size_t end = 0;
        for (const CChapter& chapter : chapters) {
            // Each chapter starts where the one before ended, and the first at 0, so there are no
            // gaps or overlaps.
            EXPECT_EQ(chapter.startByte, end);
            EXPECT_LE(chapter.endByte - chapter.startByte, 102402u);
            end = chapter.endByte;
            const std::string piece = convertEncoding(
                c.name, "UTF-8", text.substr(chapter.startByte, end - chapter.startByte), "?");
            // A character cut in two would show up as the replacement ?, which is not in the texts
            // themselves.
            EXPECT_EQ(piece.find('?'), std::string::npos) << c.text << " " << c.name;
            // The last piece may end anywhere, since the text simply stops there.
            EXPECT_TRUE(end == text.size() || piece.ends_with(c.endOfPiece)) << c.text << " " << c.name;
            joined += piece;
        }
        EXPECT_EQ(end, text.size()) << c.text;
        EXPECT_EQ(joined, convertEncoding(c.name, "UTF-8", text)) << c.text;
    }
}

TEST(CStringReader, KeepsTheTextAsItIs) {
    CStringReader reader;
    ASSERT_EQ(reader.openText(u"<b>\n𠀀"), Opened);
    // The tag is not parsed, the line end is an element here, and the surrogate pair of 𠀀 counts
    // as one: 3 + 1 + 1 = 5.
    EXPECT_EQ(reader.getElements().size(), 5u);
    const BaseLabel* root = reader.getRootLabel();
    EXPECT_EQ(root->getEndIndex(), 4);
    EXPECT_EQ(root->getChildCount(), 1);
    EXPECT_EQ(reader.getElement(4)->getLabel(), root);
    EXPECT_EQ(root->getComputedStyle()->textIndent, CSSLength());
    CStringReader empty;
    EXPECT_EQ(empty.openText({}), Opened);
    EXPECT_EQ(empty.getRootLabel()->getEndIndex(), -1);
}

}
