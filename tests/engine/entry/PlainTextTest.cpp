/*
 * Loads a small text as a book, reads its chapters and pages back, and checks that a zip archive
 * is refused as text.
 */
#include "engine/entry/CTxtInterface.h"
#include "tests/engine/entry/OpenBook.h"

namespace engine::test {
namespace {

TEST_F(OpenBook, ReadsPlainText) {
    CTxtInterface& reader = CTxtInterface::getInstance();
    path = folder.write("book.txt", "第一章 开始\n春眠不觉晓，\n处处闻啼鸟。\n第二章 结束\n夜来风雨声。\n");
    CEBookParams params(path, BookType::Txt);
    ASSERT_EQ(reader.loadDocument(params), 0);
    EXPECT_EQ(reader.loadDocument({path + "x", BookType::Txt}), -1);
    // Loaded once more because the call above has failed: the text must still open after that.
    ASSERT_EQ(reader.loadDocument(params), 0);
    std::vector<CChapter> chapters;
    ASSERT_EQ(reader.getOutlines(params, chapters), Opened);
    ASSERT_EQ(chapters.size(), 2u);

    params.setStartByte(static_cast<int>(chapters[1].startByte));
    params.setEndByte(static_cast<int>(chapters[1].endByte));
    params.setPageIndex(0);
    EXPECT_EQ(reader.getPageCount(params, 1), 1);
    EXPECT_EQ(draw(params), EntryDone);
    const int rain = find(params, "雨");
    EXPECT_EQ(reader.getElementIndexByPoint(params, middleOf(params, rain)), rain);
    EXPECT_EQ(text(params, 0, 99), "第二章 结束\n夜来风雨声。");
}

TEST_F(OpenBook, TakesNoArchiveForAText) {
    // The length is given because the string holds zero bytes: without the 16 it would end after
    // four.
    path = folder.write("book.txt", std::string("PK\3\4\0\0 and so on", 16));
    EXPECT_EQ(CTxtInterface::getInstance().loadDocument({path, BookType::Txt}), -1);
}

}
}
